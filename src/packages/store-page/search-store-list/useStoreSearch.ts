import { ref, watch } from 'vue'
import { getDIYStoreListDataApi, getProductSearch_tmp } from '@/api/home'
import type { StoreRow, StoreSummary } from '@/api/store'
import { aside } from '@/base/aside'
import { tellFailure } from '@/base/failure'
import { useOwnPage } from '@/base/useOwnPage'
import { usePagedList } from '@/base/usePagedList'
import { toStoreSummary } from '@/common/store/summary'
import { isLoginExpired } from '@/utils/request'

const RESULTS = 20
/** ms that stores found by their name wait for the others */
const SELLING_TIME = 5000
const BY_STORE = 0
const BY_GOODS = 1

interface SearchPage {
  keyword: string
  page: number
  psize: number
}

const findByGoods = async (search: SearchPage, this_search_type: number) =>
  (await getProductSearch_tmp({ ...search, this_search_type })).stores ?? []

export function useStoreSearch(first: string) {
  const own = useOwnPage()
  const keyword = ref(first)
  const this_search_type = ref(BY_STORE)
  /** What the list is about, while the user types the next word. */
  let searched = first

  /** Found by its goods, a store may stand in the list several times. */
  const keyOf = ({ id, goods }: StoreSummary) =>
    this_search_type.value === BY_GOODS ? `${id}-${goods?.[0]?.id}` : id

  /** Whether the stores of a word are all there; nothing until they have been answered */
  const isComplete = new Map<string, boolean>()
  /** What was found by its goods too late for its page, or not at all yet */
  const late = new Map<SearchPage, Promise<StoreRow[]>>()

  /** Stores by their name, then those that sell something of that name. A short page of the former is the last. */
  async function findStores(search: SearchPage): Promise<StoreRow[]> {
    const selling = findByGoods(search, BY_STORE)
    const soon = aside(selling, undefined, '[search]按商品搜索失败', SELLING_TIME)
    const { stores = [] } = await getDIYStoreListDataApi(search)
    isComplete.set(search.keyword, stores.length < RESULTS)
    // Half an answer is worth showing; none at all must not look like "nothing found".
    if (!stores.length) return selling
    const inTime = await soon
    if (!inTime) late.set(search, selling)
    return [...stores, ...(inTime ?? [])]
  }

  /** Follows when all others are shown; what has failed is asked for again. */
  async function findLate(keyword: string) {
    const missed = [...late].filter(([search]) => search.keyword === keyword)
    const rows = await Promise.all(
      missed.map(([search, answer]) => answer.catch(() => findByGoods(search, BY_STORE))),
    )
    for (const [search] of missed) late.delete(search)
    return rows.flat()
  }

  async function findPage(search: SearchPage) {
    if (this_search_type.value === BY_GOODS) return findByGoods(search, BY_GOODS)
    const isOver = search.page > 1 && isComplete.get(search.keyword)
    return isOver ? findLate(search.keyword) : findStores(search)
  }

  const list = usePagedList({
    // Of goods a short page says nothing about the next one: only an empty page ends the results.
    pageSize: 1,
    load: async page => (await findPage({ keyword: searched, page, psize: RESULTS })).map(toStoreSummary),
    key: keyOf,
  })

  function search() {
    searched = keyword.value.trim()
    isComplete.delete(searched)
    return list.restart()
  }
  function switchMode() {
    this_search_type.value = this_search_type.value === BY_STORE ? BY_GOODS : BY_STORE
    return search()
  }

  // Without stores there is nothing to stay for; a later page is tried again at the list's end.
  watch(list.error, error => {
    if (!error || list.loaded.value || this_search_type.value === BY_GOODS || isLoginExpired(error)) return
    // Only the goods failed: the list says so and tries again.
    if (isComplete.has(searched)) return
    tellFailure(error, '[search]搜索店铺失败')
    own.close()
  })

  return { keyword, this_search_type, list, keyOf, search, switchMode }
}
