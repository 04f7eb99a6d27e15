import { computed, onScopeDispose, reactive, ref, shallowRef } from 'vue'
import { type GoodsQuery, getStoreGoodsListApi, type StoreMenu } from '@/api/store'
import { type Id, isSameId } from '@/api/wire'
import {
  addGoods,
  isOnMenu,
  type MenuCategory,
  renewGoods,
  toGoodsItem,
  toMenuCategory,
  toWholeCategory,
} from './goods'

type StoreQuery = Pick<
  GoodsQuery,
  | 'sid'
  | 'orderId'
  | 'is_api_shop'
  | 'storeCode'
  | 'api_brand'
  | 'order_type'
  | 'encrypted_data'
  | 'write_off_type'
  | 'chrid'
>

/** The pages from one category on; a menu may be read from several places at once. */
interface Run {
  /** Empty: from the start of the menu. */
  cid: Id
  child_id?: Id
  page: number
  /** Goods asked for so far */
  offset: number
  /** The category that the last page reached. */
  place: number
  layout: number
  loading: boolean
  ended: boolean
}

interface MenuOptions {
  whole?: boolean
  /** For the store tab: the store decides on the layout, every category shows, and the server searches. */
  inTab?: boolean
  /** What the store's record says about the layout; on a page the menu's own answer goes before it. */
  storeLayout?: () => number | undefined
}

const PAGE_SIZE = 20
/** A whole menu comes in growing chunks, with a pause for the screen between them. */
const CHUNKS = [PAGE_SIZE, 100, 200]
const CHUNK_PAUSE = 300
const FOUND_ID = -1

/**
 * The store's menu. The first answer names every category and how much it holds, so the list has its full
 * length at once, and the goods are fetched for the part that the user looks at; with `whole` all of them
 * are fetched ahead.
 */
export function useStoreMenu(
  store: () => StoreQuery,
  { whole = false, inTab = false, storeLayout = () => undefined }: MenuOptions = {},
) {
  /** Every category of the store, also those that are not on the menu now. */
  const categories = shallowRef<MenuCategory[]>([])
  /** The same without a filter, with all goods seen so far: what an order is judged by. */
  const wholeMenu = shallowRef<MenuCategory[]>([])
  const runs = ref<Run[]>([])
  const answeredLayout = ref<number>()
  /** 1 and 2: a rail beside the list, 3: tabs */
  const layout = computed(() =>
    inTab ? (storeLayout() ?? answeredLayout.value) : (answeredLayout.value ?? storeLayout()),
  )
  const loaded = ref(false)
  const failed = ref(false)
  const loading = computed(() => runs.value.some(run => run.loading))
  /** The category that the server puts first. */
  const preferredId = ref<Id>()
  const now = shallowRef(new Date())

  const searchValue = ref('')
  const is_promotion = ref(-1)
  /** 1 delivery, 0 in the store, -1 not chosen. */
  const is_takeout = ref(-1)
  /** In layout 1 the search narrows what is shown and leaves the menu whole. */
  const searchesHere = computed(() => layout.value === 1 && !inTab)
  const isFilteredByServer = computed(
    () => is_promotion.value === 1 || (searchValue.value !== '' && !searchesHere.value),
  )
  /** Only what was found shows. The tab keeps every category: each is searched once it is chosen. */
  const isFiltered = computed(() => !inTab && (is_promotion.value === 1 || searchValue.value !== ''))

  const isOn = (category: MenuCategory) => inTab || isOnMenu(category, now.value)
  const categoriesNow = computed(() => categories.value.filter(isOn))
  const wholeMenuNow = computed(() => wholeMenu.value.filter(isOn))

  const shownCategories = computed(() => {
    if (!isFiltered.value) return withFoundGoods(categoriesNow.value)
    const text = searchesHere.value ? searchValue.value.toLowerCase() : ''
    return categoriesNow.value
      .map(category => ({
        ...category,
        goods: category.goods.filter(({ title }) => title.toLowerCase().includes(text)),
        missing: 0,
      }))
      .filter(({ goods }) => goods.length)
  })
  /** What a filtered list may still find; a whole menu keeps the place of what it misses. */
  const hasMore = computed(() => {
    if (!isFiltered.value) return false
    if (isFilteredByServer.value && runs.value.some(goesOn)) return true
    // Under the tabs an answer may hold the finds of one category alone.
    const asksEach = !isFilteredByServer.value || !isSliding(layout.value)
    return asksEach && categoriesNow.value.some(({ missing }) => missing)
  })

  /** The goods for which the page was opened stands first, in a category of its own that is always on. */
  function withFoundGoods(list: MenuCategory[]) {
    const { chrid } = store()
    if (!chrid || (layout.value !== 1 && !whole)) return list
    const found = categories.value.flatMap(({ goods }) => goods).find(({ id }) => isSameId(id, chrid))
    if (!found) return list
    return [{ id: FOUND_ID, title: '刚刚搜索', is_mandatory: 0, goods: [found], missing: 0 }, ...list]
  }

  /** Pages that go on with the next category, in a layout that shows them all in one list. */
  const isSliding = (shown?: number) => whole || (shown !== 3 && !inTab)

  /** A run of another page size cannot go on in the tabs. */
  const goesOn = (run: Run) => !run.ended && isSliding(layout.value) === isSliding(run.layout)

  function startRun(cid: Id, place: number, child_id?: Id): Run {
    const run = reactive({
      cid,
      child_id,
      place,
      page: 1,
      offset: 0,
      layout: layout.value ?? 2,
      loading: false,
      ended: false,
    })
    runs.value.push(run)
    return run
  }

  let nextChunk = 0
  /** What has been asked for and answered since the menu began */
  let answered: GoodsQuery[] = []
  let refreshes = 0
  function stop() {
    clearTimeout(nextChunk)
    runs.value = []
    answered = []
    refreshes++
  }
  onScopeDispose(stop, true)

  function chunkOf({ page, offset }: Run) {
    if (!whole) return isSliding(layout.value) ? { version: 2, slide: 1, psize: PAGE_SIZE } : {}
    return { version: 2, slide: 1, psize: CHUNKS[page - 1] ?? CHUNKS.at(-1), offset }
  }

  async function loadPage(run: Run) {
    if (run.loading || run.ended) return
    clearTimeout(nextChunk)
    run.loading = true
    failed.value = false
    const chunk = chunkOf(run)
    try {
      const asked = {
        ...store(),
        search: isFilteredByServer.value ? searchValue.value : '',
        cid: run.cid,
        child_id: run.child_id,
        page: run.page,
        is_promotion: is_promotion.value,
        is_takeout: is_takeout.value,
        ...chunk,
        // Parts of a category are the platform's own, also where an outside brand serves the store.
        ...(run.child_id ? { is_api_shop: false, api_brand: '' } : {}),
      }
      const answer = await getStoreGoodsListApi(asked)
      if (!runs.value.includes(run)) return
      take(run, answer)
      answered.push(asked)
      run.offset += chunk.psize ?? PAGE_SIZE
      if (whole && !run.ended) nextChunk = window.setTimeout(() => loadPage(run), CHUNK_PAUSE)
    } catch (error) {
      console.error('[store]获取商品列表失败', error)
      if (runs.value.includes(run)) failed.value = true
    } finally {
      run.loading = false
    }
  }

  function take(run: Run, { template_page, result, cate_has_goods = [] }: StoreMenu) {
    const page = template_page !== undefined && template_page >= 0 ? template_page : result?.template_page
    if (page !== undefined) answeredLayout.value = page + 1
    const isFirst = !loaded.value
    if (isFirst) {
      // A count doesn't tell how much a filter finds.
      const counted = isFilteredByServer.value ? { goods_count: undefined } : {}
      categories.value = cate_has_goods.length
        ? cate_has_goods.map(toWholeCategory)
        : (result?.category ?? []).map(row => toMenuCategory({ ...row, ...counted }))
      if (!isFilteredByServer.value) wholeMenu.value = categories.value
      preferredId.value = result?.cindex ? categories.value[result.cindex]?.id : undefined
      now.value = new Date()
      loaded.value = true
    }
    const askedFor = run.cid || categories.value[result?.cindex ?? run.place]?.id
    const rows = (result?.goods ?? []).map(row => toGoodsItem({ ...row, cid: row.cid || askedFor }))
    // A menu may begin in its middle: what stands before is still to come.
    if (isFirst && !whole && !(isFilteredByServer.value && isSliding(run.layout))) {
      const begun = categories.value.findIndex(({ id }) => rows.some(({ cid }) => cid === id))
      run.place = isSliding(run.layout) ? Math.max(0, begun) : (result?.cindex ?? 0)
    }
    // Where one category shows at a time, all that a search finds stands in it.
    const listed = inTab && !cate_has_goods.length ? rows.map(row => ({ ...row, cid: askedFor })) : rows
    const reached = categories.value.findIndex(({ id }) => id === listed.at(-1)?.cid)
    const place = Math.max(run.place, reached)
    // A short page is the last one.
    const isLast = rows.length < (result?.psize || PAGE_SIZE)
    run.ended = isLast
    const passed = { from: run.place, to: isLast ? (whole ? categories.value.length : place) : place - 1 }
    categories.value = addGoods(categories.value, listed, passed)
    const isPart = isFilteredByServer.value || run.child_id
    wholeMenu.value = addGoods(wholeMenu.value, rows, isPart ? {} : passed)
    run.place = place
    run.page++
  }

  /** A whole menu arrives by itself, unless a chunk has failed. */
  async function goOn() {
    const [run] = runs.value
    if (run && failed.value) await loadPage(run)
  }

  /** Fetches the next goods of a category, on the way of a run that comes by or from there. */
  async function loadCategory(id: Id) {
    if (whole) return goOn()
    const place = categories.value.findIndex(category => category.id === id)
    if (!categories.value[place]?.missing) return
    const nextPlace = (run: Run) =>
      isSliding(layout.value)
        ? categories.value.findIndex(({ missing }, index) => index >= run.place && missing)
        : run.place
    const run = runs.value.find(candidate => goesOn(candidate) && nextPlace(candidate) === place)
    await loadPage(run ?? startRun(id, place))
  }

  /** Narrows a category to one of its children; 0 shows all of it again. */
  async function loadChild(id: Id, child_id: Id) {
    const place = categories.value.findIndex(category => category.id === id)
    runs.value = runs.value.filter(run => run.place !== place)
    categories.value = categories.value.map((category, index) =>
      index === place ? { ...category, child_id, goods: [], missing: 1 } : category,
    )
    await loadPage(startRun(id, place, child_id))
  }

  async function loadMore() {
    const [first] = runs.value
    const category = categoriesNow.value.find(({ missing }) => missing)
    if (!loaded.value) await restart()
    else if (whole) await goOn()
    else if (isFilteredByServer.value && first && !first.ended) await loadPage(first)
    else if (category) await loadCategory(category.id)
  }

  /** Asks anew; answers to earlier questions no longer count. */
  function restart() {
    stop()
    loaded.value = false
    return loadPage(startRun('', 0))
  }

  /** Asks again for all that has been read, the newest first; it stays on the screen meanwhile. */
  async function refresh() {
    const turn = ++refreshes
    try {
      for (const asked of [...answered].reverse()) {
        const { result, cate_has_goods = [] } = await getStoreGoodsListApi(asked)
        if (turn !== refreshes) return
        const rows = [...(result?.goods ?? []), ...cate_has_goods.flatMap(({ goods }) => goods)]
        const items = rows.map(toGoodsItem)
        categories.value = renewGoods(categories.value, items)
        wholeMenu.value = renewGoods(wholeMenu.value, items)
      }
    } catch (error) {
      console.warn('[store]刷新商品列表失败', error)
    }
  }

  async function search(text: string) {
    if (text === searchValue.value) return
    searchValue.value = text
    if (!searchesHere.value) await restart()
  }

  async function filterPromotion(value: number) {
    if (value === is_promotion.value) return
    is_promotion.value = value
    await restart()
  }

  async function chooseTakeout(value: 0 | 1) {
    if (value === is_takeout.value) return
    is_takeout.value = value
    await restart()
  }

  return {
    layout,
    loaded,
    loading,
    failed,
    preferredId,
    is_takeout,
    categoriesNow,
    wholeMenuNow,
    shownCategories,
    hasMore,
    restart,
    refresh,
    loadCategory,
    loadChild,
    loadMore,
    search,
    filterPromotion,
    chooseTakeout,
  }
}
