import { expect, it } from 'vitest'
import { pagePaths } from './page-table'

const sources = import.meta.glob<string>(['/src/**/*.{ts,vue}', '/server/areas/**/*.ts', '!/**/*.test.ts'], {
  query: '?raw',
  import: 'default',
  eager: true,
})
const roots = new Set([...pagePaths].map(path => path.split('/', 1)[0] ?? ''))
/** Names of tabs, of a goods choice that only the platform could bring, and of a cashier's own page */
const NO_PAGES = new Set([
  '/pages/index/pages/template-1',
  '/tray-page/tray/index',
  '/store-page/milkTeaSpecification/milkTeaSpecification',
  '/pages/embedded/embedded',
])
const LINK = /(?<=['"`])\/([\w-]+)\/[\w/-]+/g

it('knows every page that the app or the platform links to', () => {
  const links = Object.entries(sources).flatMap(([file, text]) =>
    [...text.matchAll(LINK)].filter(([, root = '']) => roots.has(root)).map(([link]) => ({ file, link })),
  )
  expect(links.length).toBeGreaterThan(100)
  expect(links.filter(({ link }) => !pagePaths.has(link.slice(1)) && !NO_PAGES.has(link))).toEqual([])
})
