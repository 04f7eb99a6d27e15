/*
 * Checks the store menu against a simulated server that replaces the request helper. Each test
 * opens a menu, lets restart read the first answer and then loads further pages, categories, child
 * categories or searches. The results are read from the menu's categories, and the recorded
 * parameters show which requests were made for them. Tests with another layout or way of paging
 * put their own server in place of the common one.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { GoodsRow, StoreMenu } from '@/api/store'
import request from '@/utils/request'
import { isEmptyCategory } from './goods'
import { useStoreMenu } from './useStoreMenu'

vi.mock('@/utils/request', () => ({ default: { get: vi.fn(), post: vi.fn() } }))
const get = vi.mocked(request.get)
/**
 * The parameters of a request, counted from 0, which is the one made by restart.
 */
const query = (call: number) => get.mock.calls[call]?.[1]

/**
 * Twenty goods fill two and a half categories of eight, so the first page ends inside category 3
 * with four of its goods still to come.
 */
const PAGE = 20
/** Ten categories of eight goods; the server goes on with the next category as long as a page has room. */
const rows: GoodsRow[] = Array.from({ length: 80 }, (_, place) => ({
  id: place + 1,
  cid: Math.floor(place / 8) + 1,
  title: place === 41 ? 'Chai latte' : `goods ${place + 1}`,
  thumb: '',
}))
const category = Array.from({ length: 10 }, (_, place) => ({
  id: place + 1,
  title: `c${place + 1}`,
  goods_count: 8,
}))

/**
 * Here cid means from this category on, not this category alone: cid 9 lists goods 65 to 80, those
 * of categories 9 and 10. The page counts within that list, so page 1 of cid 9 is not page 1 of
 * the menu.
 */
function answer(params: object, template_page = 1): StoreMenu {
  const { cid, page, search } = { cid: '', page: 1, search: '', ...params }
  const listed = rows.filter(row => Number(row.cid) >= Number(cid || 1) && row.title.includes(search))
  const goods = listed.slice((page - 1) * PAGE, page * PAGE)
  return { template_page, result: { goods, category, cindex: 0, psize: PAGE } }
}

const open = (fields = {}) => useStoreMenu(() => ({ sid: 7, order_type: 'takeout', ...fields }))
/**
 * The ids in the order of the shown categories, whatever the order in which they were fetched.
 */
const loadedIds = (menu: ReturnType<typeof open>) =>
  menu.shownCategories.value.flatMap(({ goods }) => goods.map(({ id }) => id))

// The reset also drops recorded calls and one-time answers left over, so that query(0) is the
// first request of the test at hand.
beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  get.mockReset().mockImplementation(async (_, params = {}) => answer(params))
})

it('asks for the first page of store 7, opened for goods 57', async () => {
  await open({ chrid: '57' }).restart()
  expect(query(0)).toMatchObject({
    sid: 7,
    page: 1,
    chrid: '57',
    version: 2,
    slide: 1,
    psize: 20,
    is_promotion: -1,
    is_takeout: -1,
    order_type: 'takeout',
  })
})

it('reads the menu from where the user looks, and no page twice', async () => {
  const menu = open()
  await menu.restart()
  // The first page ended in the third category: its rest is on the next one.
  await menu.loadCategory(3)
  expect(query(1)).toMatchObject({ cid: '', page: 2 })
  // Category 9 begins with goods 65, while the pages read so far end at 40. The menu jumps there
  // instead of reading what lies between.
  await menu.loadCategory(9)
  expect(query(2)).toMatchObject({ cid: 9, page: 1 })
  // Both categories are complete by now, so neither call may send a request.
  await menu.loadCategory(9)
  await menu.loadCategory(1)
  expect(get).toHaveBeenCalledTimes(3)

  // The jump left a gap from 41 to 64. Once nothing is missing, the ids must run from 1 to 80 in
  // order, so goods that arrive late still land in their own categories.
  while (menu.categoriesNow.value.some(({ missing }) => missing)) await menu.loadMore()
  expect(loadedIds(menu)).toEqual(rows.map(({ id }) => id))
  const asked = get.mock.calls.map(([, params]) => JSON.stringify(params))
  expect(new Set(asked).size).toBe(asked.length)
})

it('keeps what is shown when a later page fails, and asks for that page again', async () => {
  const menu = open()
  await menu.restart()
  // Only the next request fails; the one after it gets the usual answer. The failed page must not
  // count as read, or goods 21 to 40 would be skipped.
  get.mockRejectedValueOnce(new Error('offline'))
  await menu.loadMore()
  expect([menu.failed.value, loadedIds(menu).length]).toEqual([true, 20])
  await menu.loadMore()
  expect([menu.failed.value, loadedIds(menu).length]).toEqual([false, 40])
  expect(query(2)).toMatchObject({ page: 2 })
})

it('shows what has changed of all that was read, in its place', async () => {
  const menu = open()
  await menu.restart()
  await menu.loadCategory(9)
  const before = loadedIds(menu)
  // From here on every row comes with a total of 3, which becomes the max of its goods. A set with
  // only 3 in it proves that the goods of the first page and those of the jump to category 9 were
  // all renewed.
  get.mockImplementation(async (_, params = {}) => {
    const { result } = answer(params)
    return { result: { ...result, goods: result?.goods?.map(row => ({ ...row, total: 3 })) } }
  })
  await menu.refresh()
  const left = menu.shownCategories.value.flatMap(({ goods }) => goods.map(({ max }) => max))
  expect([loadedIds(menu), new Set(left)]).toEqual([before, new Set([3])])
})

it('drops the answer of an older search', async () => {
  const menu = open()
  await menu.restart()
  let late = (_: StoreMenu) => {}
  // The first search gets an answer that the test holds back until the second search is done. If
  // it were still accepted, goods 1 and 10 to 19 would take the place of goods 42.
  get.mockReturnValueOnce(new Promise<StoreMenu>(resolve => (late = resolve)))
  const old = menu.search('goods 1')
  await menu.search('Chai')
  late(answer({ search: 'goods 1' }))
  // Waiting for the old search lets its late answer be handled before the check.
  await old
  expect(loadedIds(menu)).toEqual([42])
})

it('judges an order by the whole menu while a search shows less', async () => {
  const menu = open()
  await menu.restart()
  const found = answer({ search: 'Chai' })
  // The answer to the search names only category 6, the one with the Chai latte. The shown menu
  // shrinks to it, but the whole menu keeps its ten categories.
  get.mockResolvedValueOnce({ ...found, result: { ...found.result, category: category.slice(5, 6) } })
  await menu.search('Chai')
  expect([menu.shownCategories.value.length, menu.wholeMenuNow.value.length]).toEqual([1, 10])
})

it('searches layout 1 on the device and leaves the menu whole', async () => {
  // This answer brings all the goods at once, inside their categories, so a search needs no
  // further request. The capitals in the search show that case doesn't matter on the device.
  get.mockImplementation(async (_, params = {}) => ({
    ...answer(params, 0),
    cate_has_goods: category.map(row => ({ ...row, goods: rows.filter(({ cid }) => cid === row.id) })),
  }))
  const menu = open()
  await menu.restart()
  await menu.search('CHA')
  expect(loadedIds(menu)).toEqual([42])
  await menu.search('')
  expect(loadedIds(menu)).toHaveLength(80)
  expect(get).toHaveBeenCalledTimes(1)
})

it('shows all of the menu in the tab, in the layout of the store, and lets the server search it', async () => {
  // An empty week matches no day, so isOnMenu would refuse these categories at any hour. In the
  // tab all 80 goods must show nevertheless.
  const closed = { is_showtime: 1, week: '', start_time: '00:00', end_time: '00:00' }
  get.mockImplementation(async (_, params = {}) => {
    const { search } = { search: '', ...params }
    const found = rows.filter(({ title }) => title.includes(search))
    const cate_has_goods = category.map(row => ({
      ...row,
      ...closed,
      goods: found.filter(({ cid }) => cid === row.id),
    }))
    return { template_page: 2, cate_has_goods }
  })
  // The answers speak of template_page 2, yet the layout given for the store wins and stays 1.
  const menu = useStoreMenu(() => ({ sid: 7 }), { inTab: true, storeLayout: () => 1 })
  await menu.restart()
  expect([menu.layout.value, loadedIds(menu).length]).toEqual([1, 80])
  await menu.search('Chai')
  expect(query(1)).toMatchObject({ search: 'Chai', cid: '', page: 1, psize: '' })
  expect(loadedIds(menu)).toEqual([42])
})

it('searches the tab where one category shows at a time: all that is found first, then by category', async () => {
  get.mockImplementation(async (_, params = {}) => {
    const { cid, page, search } = { cid: '', page: 1, search: '', ...params }
    // Without a cid this server lists everything that matches, across the categories. All titles
    // but the Chai latte contain a g.
    const found = rows.filter(row => row.title.includes(search) && (!cid || row.cid === cid))
    const goods = found.slice((page - 1) * PAGE, page * PAGE)
    return { result: { goods, category, cindex: cid ? Number(cid) - 1 : 1, psize: PAGE } }
  })
  const menu = useStoreMenu(() => ({ sid: 7 }), { inTab: true, storeLayout: () => 2 })
  const held = () => menu.shownCategories.value.map(({ goods }) => goods.length)
  await menu.restart()
  await menu.search('g')
  // The first 20 found belong to categories 1 to 3 but are all held by category 2, to which cindex
  // 1 points.
  expect([menu.preferredId.value, held().slice(0, 4)]).toEqual([2, [0, PAGE, 0, 0]])
  // Going on in category 2 reads the second page of all that was found, which makes 40. Category 4
  // is then asked for by its own id and gets just its eight goods.
  await menu.loadCategory(2)
  await menu.loadCategory(4)
  expect(held().slice(0, 4)).toEqual([0, 2 * PAGE, 0, 8])
  expect(query(3)).toMatchObject({ search: 'g', cid: 4, page: 1 })
})

it('puts the goods it was opened for first in layout 1, at any hour of its category', async () => {
  // Category 2, to which goods 12 belongs, is given no day at all and so is never on the menu. The
  // goods must still show, under a heading of its own, while its category stays away and nine
  // remain.
  const timed = category.map(row => (row.id === 2 ? { ...row, is_showtime: 1, week: '' } : row))
  get.mockImplementation(async (_, params = {}) => {
    const { result } = answer(params)
    return { template_page: 0, result: { ...result, category: timed } }
  })
  const menu = open({ chrid: '12' })
  await menu.restart()
  expect(menu.shownCategories.value[0]).toMatchObject({ title: '刚刚搜索', goods: [{ id: 12 }] })
  expect(menu.categoriesNow.value).toHaveLength(9)
})

it('asks the tabs of layout 3 for one category with the server’s own page size', async () => {
  get.mockImplementation(async (_, params = {}) => answer(params, 2))
  const menu = open()
  await menu.restart()
  await menu.loadCategory(3)
  // The first request of the menu asks with version 2, slide 1 and a size of 20; for a single tab
  // these three are left empty.
  expect(query(1)).toMatchObject({ cid: 3, page: 1, version: '', slide: '', psize: '' })
})

// One promotion sits in every second category: 16 in category 2, 32 in category 4, up to 80 in
// category 10. Reading on must pass the categories without any, and when the tabs begin with
// category 4 it must also come back to those before it.
it.each([1, 4])(
  'finds the promotions of every category under tabs that begin with number %i',
  async begun => {
    get.mockImplementation(async (_, params = {}) => {
      const { cid, is_promotion } = { cid: '', is_promotion: -1, ...params }
      const goods = rows.filter(row => row.cid === (cid || begun) && (is_promotion < 1 || row.id % 16 === 0))
      return { template_page: 2, result: { goods, category, cindex: begun - 1, psize: PAGE } }
    })
    const menu = open()
    await menu.restart()
    await menu.filterPromotion(1)
    while (menu.hasMore.value) await menu.loadMore()
    expect(loadedIds(menu)).toEqual([16, 32, 48, 64, 80])
  },
)

it('reads one category at a time, and of it the part that was chosen, page by page', async () => {
  get.mockImplementation(async (_, params = {}) => {
    const { cid, page, child_id } = { cid: '', page: 1, child_id: '', ...params }
    // Without a cid the server begins with the third category. Each category has 30 goods and its
    // chosen part 25, with ids set off by 50 so that the two never overlap.
    const place = cid ? Number(cid) - 1 : 2
    const listed = Array.from({ length: child_id ? 25 : 30 }, (_, row) => ({
      id: place * 100 + row + (child_id ? 50 : 0),
      cid: place + 1,
      title: '',
      thumb: '',
    }))
    const goods = listed.slice((page - 1) * PAGE, page * PAGE)
    const counted = category.map(row => ({ ...row, goods_count: 30 }))
    return { template_page: 1, result: { goods, category: counted, cindex: place, psize: PAGE } }
  })
  const menu = useStoreMenu(() => ({ sid: 7 }), { inTab: true })
  const held = () => menu.categoriesNow.value.map(({ goods, missing }) => [goods.length, missing])
  await menu.restart()
  expect(query(0)).toMatchObject({ version: '', slide: '', psize: '' })
  expect([menu.preferredId.value, held()[1], held()[2]]).toEqual([3, [0, 30], [20, 10]])
  await menu.loadCategory(3)
  await menu.loadCategory(2)
  // Category 3 got its second page and is complete, while category 2 has only its first.
  expect([held()[0], held()[1], held()[2]]).toEqual([
    [0, 30],
    [20, 10],
    [30, 0],
  ])

  // Choosing a part starts again at page 1 with 20 goods, and the next load of the category goes
  // on within that part. After 25 nothing is missing, although the category itself counts 30.
  await menu.loadChild(3, 5)
  await menu.loadCategory(3)
  expect(query(4)).toMatchObject({ cid: 3, child_id: 5, page: 2 })
  expect(held()[2]).toEqual([25, 0])
})

it('gives goods that name no category to the one that was asked for', async () => {
  const nameless = (first: number) =>
    [0, 1].map(place => ({ id: first + place, title: `g${first + place}`, thumb: '' }))
  // The three answers are used in the order of the calls below: the start, then category 3, then
  // category 5. Their cindex is the only hint to where the goods belong, and the total of 6 shows
  // that none went anywhere else as well.
  get
    .mockResolvedValueOnce({ result: { goods: nameless(1), category, cindex: 2, psize: 2 } })
    .mockResolvedValueOnce({ result: { goods: nameless(3), category, cindex: 2, psize: 20 } })
    .mockResolvedValueOnce({ result: { goods: nameless(5), category, cindex: 4, psize: 20 } })
  const menu = useStoreMenu(() => ({ sid: 7 }), { inTab: true, storeLayout: () => 2 })
  await menu.restart()
  await menu.loadCategory(3)
  await menu.loadCategory(5)
  const held = menu.categoriesNow.value.map(({ goods }) => goods.map(({ id }) => id))
  expect([held[2], held[4], held.flat().length]).toEqual([[1, 2, 3, 4], [5, 6], 6])
})

it('takes a whole menu without a layout or counts, in the layout of the store', async () => {
  // Neither a count nor a cid is sent. The goods take the id of the category around them, and
  // nothing may be left as missing, since the menu came whole.
  const cate_has_goods = [1, 2].map(id => ({ id, title: '', goods: [{ id: id * 10, title: '', thumb: '' }] }))
  get.mockResolvedValueOnce({ cate_has_goods })
  const menu = useStoreMenu(() => ({ sid: 7 }), { inTab: true, storeLayout: () => 1 })
  await menu.restart()
  const held = menu.categoriesNow.value.map(({ goods, missing }) => [goods[0]?.id, goods[0]?.cid, missing])
  expect([menu.layout.value, held]).toEqual([
    1,
    [
      [10, 1, 0],
      [20, 2, 0],
    ],
  ])
})

it('keeps the goods of the whole menu in mind while one part of a category shows', async () => {
  const menu = open()
  await menu.restart()
  // The part that was chosen holds a single goods. The category shows only that one, but the whole
  // menu must still know all eight read before.
  get.mockResolvedValueOnce({ template_page: 1, result: { goods: rows.slice(0, 1), category } })
  await menu.loadChild(1, 5)
  expect([menu.categoriesNow.value[0], menu.wholeMenuNow.value[0]].map(row => row?.goods.length)).toEqual([
    1, 8,
  ])
})

it('reaches the categories before the one with which the server begins', async () => {
  get.mockImplementation(async (_, params = {}) => {
    const { cid } = { cid: '', ...params }
    // A request without a cid is answered from category 5 on, so the four categories before it are
    // known only by their counts until they are asked for by id.
    const { result } = answer({ ...params, cid: cid || 5 })
    return { template_page: 1, result: { goods: [], ...result, category, cindex: 4 } }
  })
  const menu = open()
  await menu.restart()
  expect([menu.preferredId.value, menu.categoriesNow.value[0]?.missing]).toEqual([5, 8])
  await menu.loadCategory(1)
  expect(menu.categoriesNow.value[0]?.goods).toHaveLength(8)
})

it('leaves a category open of which the chosen part is empty', async () => {
  const menu = open()
  await menu.restart()
  get.mockResolvedValueOnce({ template_page: 1, result: { goods: [], category } })
  await menu.loadChild(1, 5)
  // With no goods to show, the chosen child is what keeps isEmptyCategory from being true;
  // otherwise the category would count as empty and the user could lose the way back to its other
  // parts.
  expect(menu.categoriesNow.value.slice(0, 1).map(isEmptyCategory)).toEqual([false])
})
