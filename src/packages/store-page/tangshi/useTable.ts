import { ref } from 'vue'
import {
  type CodeInfo,
  getCodeInfoByCodeApi,
  getStoreInfoApi,
  getStoreTangshiGoodsListApi,
  type StoreRecord,
} from '@/api/store'
import type { Id } from '@/api/wire'
import { useOwnPage } from '@/base/useOwnPage'
import { useLoad, usePageData } from '@/base/usePageData'
import { isVisitOver, noteMeal } from '@/common/cart/table-visit'
import { toWholeCategory } from '@/common/menu/goods'
import { readScan } from '@/common/store/scan'
import { onReconnect, onShow, usePageQuery } from '@/platform/page-hooks'
import { ApiError, isLoginExpired, toApiError } from '@/utils/request'
import { clearTangshiCacheInfoData, setTangshiInfoDataToCache } from '@/utils/user-cache'

/** The table that the page was opened for, its store and its menu. */
export function useTable(onOpen: (store: StoreRecord, codeInfo: CodeInfo | null) => void) {
  const query = usePageQuery()
  const own = useOwnPage()
  const sid = ref<Id>('')
  const tableId = ref<Id>('')
  const searchValue = ref('')
  let isLeaving = false
  /** What fails later can be tried again in place. */
  let isMenuKnown = false

  async function identify() {
    const code = query.q ? readScan(query.q).code : ''
    const codeInfo = code ? await getCodeInfoByCodeApi(code) : null
    const named = query.q ? codeInfo : query
    if (!named?.sid) throw new ApiError({ code: 0, msg: '缺少必要参数' })
    sid.value = named.sid
    tableId.value = named.table_id || ''
    return codeInfo
  }

  const store = usePageData(
    async () => {
      try {
        const codeInfo = await identify()
        menu.load()
        const answer = await getStoreInfoApi({ sid: sid.value, table_id: tableId.value })
        onOpen(answer.store, codeInfo)
        // Not on the way back from the home: that would never end.
        if (isVisitOver(sid.value)) noteMeal(sid.value)
        remember()
        return answer.store
      } catch (error) {
        giveUp(error, '获取店铺信息失败')
        throw error
      }
    },
    { log: '[store-template-1]获取店铺信息失败', onlyOnce: true },
  )

  /** The load that begins answers another guest's change. */
  let clear = false
  const menu = useLoad(async () => {
    try {
      const { cate_has_goods = [] } = await getStoreTangshiGoodsListApi({
        sid: sid.value,
        tableId: tableId.value,
        search: searchValue.value,
        clear,
      })
      isMenuKnown = true
      if (store.data.value) remember()
      return cate_has_goods.map(toWholeCategory)
    } catch (error) {
      if (!isMenuKnown) giveUp(error, '获取店铺商品列表失败')
      throw error
    }
  }, '[store-template-1]获取店铺商品列表失败')

  function handleSearchEvent(keyword: string) {
    searchValue.value = keyword
    menu.data.value = undefined
    return menu.load()
  }

  /** Another guest has changed what the table holds. */
  function refreshMenu() {
    clear = true
    menu.load()
    clear = false
  }

  /** While the visit lasts, the app's first tab leads back to this table. */
  function remember() {
    if (!isLeaving) setTangshiInfoDataToCache(true, sid.value, tableId.value)
  }
  onShow(() => {
    if (store.data.value) remember()
  })
  onReconnect(() => {
    if (menu.state.value === 'failed') menu.load()
  })

  /** What the server refuses ends the visit; a lost connection comes back, and the page with it. */
  async function giveUp(error: unknown, failure: string) {
    // The first tab must not lead back to the same failure.
    clearTangshiCacheInfoData()
    const { msg, answered } = toApiError(error)
    if (isLeaving || !answered || isLoginExpired(error)) return
    isLeaving = true
    await own.ask({ title: '提示', content: msg && msg !== '未知错误' ? msg : failure })
    own.close()
  }

  return { sid, tableId, store, menu, refreshMenu, handleSearchEvent }
}
