/*
 * Collects the page paths without a component, so a failure names them.
 */
import { expect, it } from 'vitest'
import { pagePaths } from '@/config/page-table'
import { pageFile } from './page-files'

it('has the code of every page that opens', () => {
  expect([...pagePaths].filter(path => !pageFile(path))).toEqual([])
})
