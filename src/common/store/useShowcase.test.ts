/*
 * Runs the whole showcase against the test server and counts its requests. A branch opened by its
 * sid alone must first be recognised as one of an outside brand, and only then may its record and
 * menu be fetched, each a single time.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { httpRequest } from '@/platform/http'
import { outsideBranches } from '../../../server/areas/stores/catalog'
import { startTestPlatform } from '../../../server/testing'
import { useShowcase } from './useShowcase'

/**
 * `vi.mock` is moved above the imports, so what its factories use has to be hoisted with it.
 */
const page = vi.hoisted(() => ({}))
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => page,
  // Runs the hook during setup, which starts `open` without a real page.
  onLoad: (hook: () => void) => hook(),
  onShow: () => {},
  onUnload: () => {},
}))

it('asks for the branch of a brand once, and as that', async () => {
  const platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  const [branch] = outsideBranches(platform, 'mcdonalds')
  // The scope owns the watchers and computed values that a component would otherwise own.
  const showcase = effectScope().run(() => useShowcase({ query: { sid: String(branch?.id) } }))
  await vi.waitFor(() => {
    expect([showcase?.shop.record.value, showcase?.menu.loaded.value]).toEqual([expect.anything(), true])
  })
  const queries = (path: string) =>
    vi
      .mocked(httpRequest)
      .mock.calls.map(([{ url }]) => new URL(url, 'https://velnora.test'))
      .filter(({ pathname }) => pathname.endsWith(path))
      .map(({ searchParams }) => Object.fromEntries(searchParams))
  const storeCode = branch?.traits.outside?.code
  // `toMatchObject` also compares the length of the list, so a second request without the brand
  // would fail here.
  expect(queries('store.store/index')).toMatchObject([{ brand: 'mcdonalds', storeCode }])
  expect(queries('store.goods/goods')).toMatchObject([
    { api_brand: 'mcdonalds', storeCode, is_api_shop: 'true' },
  ])
})
