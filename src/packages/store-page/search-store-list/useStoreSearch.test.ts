/*
 * Runs the store search against two mocked requests, one finding stores by their name (ids 3 and 1
 * by default) and one by their goods (1 and 2). Tests lay their own answers, failures or delays
 * over these defaults, then restart, extend or repeat the search and compare the ids that the list
 * shows.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { getDIYStoreListDataApi, getProductSearch_tmp } from '@/api/home'
import { closePage } from '@/platform/pages'
import { useStoreSearch } from './useStoreSearch'

vi.mock('@/api/home')
vi.mock('@/platform/page-hooks')
vi.mock('@/platform/pages')
vi.mock('@/utils/toast')

const rows = (...ids: number[]) => ({ stores: ids.map(id => ({ id, title: `店${id}` })) })
const failure = { code: 0, msg: '连接错误' }
const shown = ({ list }: ReturnType<typeof useStoreSearch>) => list.items.value.map(({ id }) => id)

// The reset also drops one-time answers that a test left unused, so the defaults have to be set
// again each time.
beforeEach(() => {
  vi.resetAllMocks()
  vi.spyOn(console, 'error').mockReturnValue()
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.mocked(getDIYStoreListDataApi).mockResolvedValue(rows(3, 1))
  vi.mocked(getProductSearch_tmp).mockResolvedValue(rows(1, 2))
})

it('shows a store once that is found by its name and by its goods', async () => {
  const search = useStoreSearch('茶')
  await search.list.restart()
  // By name come 3 and 1, by goods 1 and 2: the second 1 has a key that is already there and is
  // dropped.
  expect(shown(search)).toEqual([3, 1, 2])
  await search.switchMode()
  expect(shown(search)).toEqual([1, 2])
})

it('ends the stores with a short page of theirs, not the goods', async () => {
  vi.mocked(getProductSearch_tmp).mockResolvedValueOnce(rows(1, 2)).mockResolvedValueOnce(rows(4))
  const search = useStoreSearch('茶')
  search.this_search_type.value = 1
  await search.list.restart()
  await search.list.loadMore()
  expect(shown(search)).toEqual([1, 2, 4])

  // Two stores are fewer than the 20 of a full page, so page 2 asks for no more names. It only
  // collects late goods, finds none, and the empty page ends the list.
  await search.switchMode()
  await search.list.loadMore()
  expect(search.list.status.value).toBe('nomore')
  expect(getDIYStoreListDataApi).toHaveBeenCalledOnce()
})

it('shows the half of an answer, and no failure as "nothing found"', async () => {
  vi.mocked(getProductSearch_tmp).mockRejectedValue(failure)
  const search = useStoreSearch('茶')
  await search.list.restart()
  expect(shown(search)).toEqual([3, 1])

  // An answer without stores counts as an empty one. The failed search by goods then is the whole
  // result, and its error must reach the list.
  vi.mocked(getDIYStoreListDataApi).mockResolvedValue({})
  await search.search()
  expect([search.list.isEmpty.value, search.list.error.value?.msg]).toEqual([false, '连接错误'])
  expect(closePage).not.toHaveBeenCalled()
})

it('shows what it found by goods however long that takes, and under its own word', async () => {
  vi.useFakeTimers()
  const after = (ms: number, found: object) => () =>
    new Promise<object>(resolve => setTimeout(() => resolve(found), ms))
  vi.mocked(getProductSearch_tmp)
    .mockImplementationOnce(after(8000, rows(9)))
    .mockImplementationOnce(after(8000, rows(1, 2)))
  const search = useStoreSearch('面')
  search.list.restart()
  await vi.advanceTimersByTimeAsync(1000)
  search.keyword.value = '茶'
  search.search()
  // The clock stands at 7000 ms. The second word was searched at 1000 and waited 5000 for its
  // goods, which arrive only at 9000.
  await vi.advanceTimersByTimeAsync(6000)
  expect(shown(search)).toEqual([3, 1])
  // Not awaited, because the answer needs the fake clock to move on. Store 9 belongs to the first
  // word and must stay out.
  search.list.loadMore()
  await vi.advanceTimersByTimeAsync(6000)
  expect(shown(search)).toEqual([3, 1, 2])
  vi.useRealTimers()
})

it('tries again to find by goods', async () => {
  // The first failure hits the opening page, the second the repeated request of the next page. The
  // third request gets the default answer.
  vi.mocked(getProductSearch_tmp).mockRejectedValueOnce(failure).mockRejectedValueOnce(failure)
  const search = useStoreSearch('茶')
  await search.list.restart()
  await search.list.loadMore()
  expect([shown(search), search.list.error.value?.msg]).toEqual([[3, 1], '连接错误'])
  await search.list.loadMore()
  expect(shown(search)).toEqual([3, 1, 2])
})

it('goes back without stores, and only while nothing is shown', async () => {
  vi.mocked(getDIYStoreListDataApi)
    .mockResolvedValueOnce(rows(...Array.from({ length: 20 }, (_, id) => id)))
    .mockRejectedValue(failure)
  const search = useStoreSearch('茶')
  await search.list.restart()
  // Twenty stores make a full page, so the names are asked for again, and this time they fail.
  await search.list.loadMore()
  expect(search.list.error.value?.msg).toBe('连接错误')
  expect(closePage).not.toHaveBeenCalled()

  await search.search()
  // The page is closed by a watcher on the list's error, which may run after the search has
  // settled.
  await vi.waitFor(() => expect(closePage).toHaveBeenCalledOnce())
})

it('keeps to the searched word while the next one is typed', async () => {
  // A full page is needed here too, or page 2 would not ask for names at all.
  vi.mocked(getDIYStoreListDataApi).mockResolvedValue(rows(...Array.from({ length: 20 }, (_, id) => id)))
  const search = useStoreSearch('茶')
  await search.list.restart()
  search.keyword.value = '面'
  await search.list.loadMore()
  const asked = vi.mocked(getDIYStoreListDataApi).mock.calls.map(([{ keyword, page }]) => [keyword, page])
  expect(asked).toEqual([
    ['茶', 1],
    ['茶', 2],
  ])
})
