/*
 * Checks when useHomeStores asks the server, what stays on screen meanwhile and whose answer
 * counts. The calls to the server are mocked; the paging and the position cache are real. Tests
 * that call start() set a position first, because its coordinates decide between a refresh and a
 * restart.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { getDIYStoreListAdStoreDataApi, getDIYStoreListDataApi, getStoreAdImageApi } from '@/api/home'
import type { StoreListConfig } from '@/components/diy/blocks'
import { setLocationInfoToCache } from '@/utils/user-cache'
import { placeAdImages, useHomeStores } from './useHomeStores'

vi.mock('@/api/home')

const stores = (count: number, title = '') =>
  Array.from({ length: count }, (_, id) => ({ id, title: `${title}${id}` }))
/**
 * The query of each list request so far, oldest first.
 */
const queries = () => vi.mocked(getDIYStoreListDataApi).mock.calls.map(([query]) => query)

beforeEach(() => {
  // The reset has to come first, or it would wipe the empty answers for the ads that start() also
  // asks for.
  vi.resetAllMocks()
  vi.mocked(getDIYStoreListAdStoreDataApi).mockResolvedValue({})
  vi.mocked(getStoreAdImageApi).mockResolvedValue({ storeListNum: 0 })
  vi.spyOn(console, 'error').mockReturnValue()
})

it('starts before the design is known and asks again only when the design wants other stores', async () => {
  setLocationInfoToCache({ lat: 3.1, lng: 101.7 })
  vi.mocked(getDIYStoreListDataApi).mockResolvedValue({ stores: stores(15) })
  const design = ref<StoreListConfig>()
  const list = useHomeStores(
    () => design.value,
    () => Boolean(design.value),
  )
  await list.start()
  // Same filters as the usual design: 5 for the goods banner, and titleStyle is not part of the
  // query. The watcher compares the filters as JSON, so a new object alone triggers nothing.
  design.value = { type: 1, status: 1, isShowGoodsBanner: 5, titleStyle: 2 }
  await nextTick()
  expect(queries()).toHaveLength(1)

  // The categories count only with isChooseCid on. The banner setting is left out, so it falls
  // from 5 to 0.
  design.value = { type: 1, status: 1, isChooseCid: 1, cids: [4] }
  await nextTick()
  expect(queries()[1]).toMatchObject({ page: 1, cids: [4], isShowGoodsBanner: 0 })
})

it('keeps the shown stores for a refresh at the same place, not for another place', async () => {
  setLocationInfoToCache({ lat: 3.1, lng: 101.7 })
  vi.mocked(getDIYStoreListDataApi).mockResolvedValueOnce({ stores: stores(2) })
  const list = useHomeStores(
    () => ({ type: 1 }),
    () => true,
  )
  await list.start()
  vi.mocked(getDIYStoreListDataApi).mockRejectedValue({ code: 0, msg: '连接错误' })
  // Same coordinates: a refresh, whose failure leaves the two stores standing.
  await list.start()
  expect(list.items.value).toHaveLength(2)
  setLocationInfoToCache({ lat: 5.4, lng: 100.3 })
  const loading = list.start()
  // Read before the answer is in: a restart empties the list at once.
  expect(list.items.value).toEqual([])
  await loading
  expect([list.items.value, list.loaded.value, list.error.value?.msg]).toEqual([[], false, '连接错误'])
})

it('drops the answer of a tab that was left', async () => {
  setLocationInfoToCache({ lat: 3.1, lng: 101.7 })
  // Holds the answers back, so that the test decides their order.
  const answers: (() => void)[] = []
  vi.mocked(getDIYStoreListDataApi).mockImplementation(
    query =>
      new Promise(resolve => answers.push(() => resolve({ stores: stores(2, `标签${query.tabIndex}-`) }))),
  )
  const list = useHomeStores(
    () => ({ type: 1, status: 1 }),
    () => true,
  )
  // Not awaited: its answer comes only from the loop below, and waiting here would never end.
  list.start()
  list.tabIndex.value = 2
  await nextTick()
  // Reversed, tab 2 is answered first and the tab that was left comes in late.
  for (const answer of answers.reverse()) answer()
  await vi.waitFor(() => expect(list.loaded.value).toBe(true))
  expect(list.items.value.map(({ title }) => title)).toEqual(['标签2-0', '标签2-1'])
})

it('places ad pictures after the store that they name', () => {
  // Positions count from 1 and the map from 0, so 3 becomes 2. The 15 matters only for randomly
  // placed pictures.
  const images = placeAdImages([{ image: 'a', is_random: 0, position_index: 3 }], 15)
  expect([...images]).toEqual([[2, 'a']])
})
