import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { getCurrentPages, navigateBack, navigateTo, openForResult, reLaunch } from './pages'

vi.mock('./page-files', () => ({ pageFile: () => async () => ({}) }))

const WALLET = '/tngRecharge/index'
const opened = () => getCurrentPages().map(({ url }) => url)

beforeEach(async () => {
  vi.useFakeTimers()
  await reLaunch('/pages/index/index')
})
afterEach(() => vi.useRealTimers())

it.each([
  ['a page', navigateTo],
  ['a page that answers', openForResult],
])('opens %s once for two quick taps', async (_, open) => {
  open(WALLET)
  vi.advanceTimersByTime(200)
  open(WALLET)
  expect(opened()).toEqual(['pages/index/index', 'tngRecharge/index'])
})

it('opens the same page again for whoever wants it twice', () => {
  navigateTo(WALLET)
  vi.advanceTimersByTime(1000)
  navigateTo(WALLET)
  navigateTo(`${WALLET}?id=2`)
  navigateBack()
  navigateBack()
  navigateBack()
  navigateTo(WALLET)
  expect(opened()).toEqual(['pages/index/index', 'tngRecharge/index'])
})
