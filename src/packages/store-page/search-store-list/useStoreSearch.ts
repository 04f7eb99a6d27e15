import { ref, watch } from 'vue'
import { getDIYStoreListDataApi, getProductSearch_tmp } from '@/api/home'
import type { StoreRow, StoreSummary } from '@/api/store'
import { aside } from '@/base/aside'
import { useOwnPage } from '@/base/useOwnPage'
import { usePagedList } from '@/base/usePagedList'
import { toStoreSummary } from '@/common/store/summary'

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

/** Stores by their name, then those that sell something of that name. */
async function findStores(search: SearchPage): Promise<StoreRow[]> {
  const selling = findByGoods(search, BY_STORE)
  const soon = aside(selling, [], '[search]按商品搜索失败', SELLING_TIME)
  const { stores = [] } = await getDIYStoreListDataApi(search)
  // Half an answer is worth showing; none at all must not look like "nothing found".
  return stores.length ? [...stores, ...(await soon)] : selling
}

export function useStoreSearch(first: string) {
  const own = useOwnPage()
  const keyword = ref(first)
  const this_search_type = ref(BY_STORE)
  /** What the list is about, while the user types the next word. */
  let searched = first

  /** Found by its goods, a store may stand in the list several times. */
  const keyOf = ({ id, goods }: StoreSummary) =>
    this_search_type.value === BY_GOODS ? `${id}-${goods?.[0]?.id}` : id

  const list = usePagedList({
    // A short page says nothing about the next one: only an empty page ends the results.
    pageSize: 1,
    load: async number => {
      const search = { keyword: searched, page: number, psize: RESULTS }
      const rows =
        this_search_type.value === BY_GOODS ? await findByGoods(search, BY_GOODS) : await findStores(search)
      return rows.map(toStoreSummary)
    },
    key: keyOf,
  })

  function search() {
    searched = keyword.value.trim()
    return list.restart()
  }
  function switchMode() {
    this_search_type.value = this_search_type.value === BY_STORE ? BY_GOODS : BY_STORE
    return search()
  }

  // With nothing on the page the user may as well leave; a later page is tried again at the list's end.
  watch(list.error, async error => {
    if (!error || list.loaded.value) return
    const again = await own.ask({
      title: '提示',
      content: error.msg,
      showCancel: true,
      cancelText: '返回',
      confirmText: '重试',
    })
    if (list.error.value !== error) return
    if (again) list.loadMore()
    else own.close()
  })

  return { keyword, this_search_type, list, keyOf, search, switchMode }
}
