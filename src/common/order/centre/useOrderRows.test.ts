/*
 * Replays a user's return to an order list. The page hooks are mocks, so the list is first loaded
 * by `restart`, and the captured show hook then sets off the reload whose scrolls are counted.
 */
import { expect, it, vi } from 'vitest'
import { usePagedList } from '@/base/usePagedList'
import { useOrderRows } from './useOrderRows'

const { view, hooks } = vi.hoisted(() => ({
  view: { scroller: { scrollTo: vi.fn() }, refreshing: { value: false } },
  hooks: { show: (_: string) => {} },
}))
vi.mock('@/platform/page-hooks', () => ({
  useView: () => view,
  onShow: (hook: (reason: string) => void) => {
    hooks.show = hook
  },
  onPullDownRefresh: () => {},
}))
vi.mock('@/utils/user-cache', () => ({ getTokenFromCache: () => 'mine' }))
vi.mock('vue', async load => ({ ...(await load<object>()), onMounted: () => {} }))

it.each([
  ['goes to its top for a new order', [3, 2, 1], 1],
  ['stays where it is without one', [2, 1], 0],
  ['stays when its first order has left it', [1], 0],
])('%s', async (_, answer, moves) => {
  view.scroller.scrollTo.mockClear()
  let ids = [2, 1]
  const orders = usePagedList({ load: async () => ids.map(id => ({ id })), key: ({ id }) => id })
  useOrderRows(orders)
  await orders.restart()
  ids = answer
  hooks.show('return')
  await vi.waitFor(() => expect(orders.items.value).toHaveLength(answer.length))
  // With [2, 1] the length already fits before the reload has ended; one more turn of the event
  // loop lets a late scroll be counted.
  await new Promise(resolve => setTimeout(resolve))
  expect(view.scroller.scrollTo).toHaveBeenCalledTimes(moves)
})
