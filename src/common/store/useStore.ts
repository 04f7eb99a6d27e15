import { computed, ref, shallowRef } from 'vue'
import {
  type CodeInfo,
  getBrandApi,
  getCodeInfoByCodeApi,
  getIsBrandStoreApi,
  getOrderDinnerStoreIdApi,
  getStoreInfoApi,
  type StoreRecord,
} from '@/api/store'
import type { Id } from '@/api/wire'
import { useOwnPage } from '@/base/useOwnPage'
import { readBrandChoice } from '@/common/store/brand-choice'
import { isResting } from '@/common/store/open-state'
import { readScan } from '@/common/store/scan'
import { emptyStore, menuLayoutFromCard, storeFromCard, toStoreView } from '@/common/store/view'
import type { PageQuery } from '@/platform/pages'
import { isEmptyAnswer, isLoginExpired, toApiError } from '@/utils/request'
import { pageUrl } from '@/utils/route'
import { getTokenFromCache } from '@/utils/user-cache'

/** `stored` is the name that the user picked in the brand's own store finder. */
export type BrandTitle = (names: { stored: string; own: string; brand?: string }) => string

interface StoreOptions {
  query: PageQuery
  onRecord: (record: StoreRecord) => void
  brandTitle?: BrandTitle
  /** The store can't be shown; without this its page says why and is left. */
  fail?: (reason: string) => void
}

/** Which store the page was opened for, and all that is known of it. */
export function useStore({
  query,
  onRecord,
  brandTitle = ({ stored, own }) => stored || own,
  fail,
}: StoreOptions) {
  const own = useOwnPage()
  const scan = query.q ? readScan(query.q) : null

  const sid = ref<Id>(scan ? scan.sid : (query.sid ?? ''))
  const tableId = ref<Id>(query.table_id ?? '')
  const codeInfo = shallowRef<CodeInfo | null>(null)
  const brand = ref(query.brand ?? '')
  const storeCode = ref((brand.value && query.storeCode) || '')
  /** The store stands for a branch of an outside brand. */
  const is_api_shop = ref(false)
  const system_brand_id = ref<Id>(0)

  const record = shallowRef<StoreRecord | null>(null)
  const card = shallowRef(sid.value ? storeFromCard(sid.value) : null)
  const store = computed(() => {
    const view = record.value ? toStoreView(record.value) : (card.value ?? emptyStore)
    if (!is_api_shop.value) return view
    const picked = readBrandChoice(brand.value, storeCode.value)
    return {
      ...view,
      title: brandTitle({
        stored: picked?.storeName ?? '',
        own: view.title,
        brand: record.value?.brand,
      }),
      logo: picked?.storeImage || view.logo,
      address: picked?.address || view.address,
    }
  })
  const isRest = computed(() => isResting(store.value))

  /** The expired login with which the store was asked for. */
  const refusedLogin = ref<string | null>()
  /** The connection was lost before the store was known. */
  const isLost = ref(false)

  const isScan = scan?.isScan || 'is_scan' in query
  const returnPage = computed(() => (isScan ? (record.value?.return_page ?? 0) : 1))
  const showNavbarBack = computed(() => returnPage.value !== 3)
  const bakurl = computed(() =>
    scan?.isScan && record.value && returnPage.value !== 1
      ? pageUrl('/store-page/store-index/store-index', { sid: sid.value })
      : undefined,
  )

  async function leave(content: string) {
    if (fail) return fail(content)
    await own.ask({ title: '提示', content })
    own.close()
  }

  async function getCodeInfoByCode(code: string) {
    const info = await getCodeInfoByCodeApi(code)
    codeInfo.value = info
    sid.value = info.sid
    tableId.value = info.table_id || ''
    card.value = storeFromCard(info.sid)
  }

  /** The store and table of the page; false when there is none and the page is left. */
  async function identify() {
    refusedLogin.value = undefined
    isLost.value = false
    try {
      if (scan?.code) await getCodeInfoByCode(scan.code)
    } catch (error) {
      await explain(error)
      return false
    }
    if (sid.value) return true
    await leave('缺少必要参数')
    return false
  }

  /** The user has logged in anew, or goes on as a guest. */
  const canTryAgain = () => refusedLogin.value !== undefined && refusedLogin.value !== getTokenFromCache()

  /** Whether an outside brand's system serves the store; most stores belong to none. */
  async function identifyBrand() {
    try {
      if (!brand.value) {
        const { type = '', code = '' } = await getBrandApi(sid.value)
        brand.value = type
        storeCode.value = brand.value && code
      }
      if (!brand.value) return
      const branch = await getOrderDinnerStoreIdApi({ type: brand.value, storeCode: storeCode.value })
      is_api_shop.value = String(branch?.sid) === String(sid.value)
    } catch (error) {
      console.warn('[store]获取品牌失败', error)
    }
  }

  async function identifyChain({ id, is_system_brand }: StoreRecord) {
    system_brand_id.value = is_system_brand || 0
    if (is_system_brand) return
    try {
      system_brand_id.value = (await getIsBrandStoreApi(id))[0]?.id ?? 0
    } catch (error) {
      console.warn('[store]获取连锁品牌失败', error)
    }
  }

  async function getStoreInfo() {
    try {
      const answer = await getStoreInfoApi({
        sid: sid.value,
        table_id: tableId.value,
        storeCode: storeCode.value,
        brand: brand.value,
      })
      const isFirst = !record.value
      record.value = answer.store
      if (!isFirst) return
      onRecord(answer.store)
      identifyChain(answer.store)
    } catch (error) {
      await explain(error)
    }
  }

  async function explain(error: unknown) {
    if (isLoginExpired(error)) {
      refusedLogin.value = getTokenFromCache()
      return
    }
    const { msg, answered } = toApiError(error)
    const isGone = isEmptyAnswer(error)
    if (!answered && !isGone && !fail) {
      isLost.value = true
      return
    }
    await leave(msg && msg !== '未知错误' && !isGone ? msg : '获取店铺信息失败')
  }

  return {
    sid,
    tableId,
    codeInfo,
    brand,
    storeCode,
    is_api_shop,
    system_brand_id,
    record,
    store,
    isRest,
    /** What stands in place of the store */
    obstacle: computed(() => {
      if (record.value) return undefined
      if (refusedLogin.value !== undefined) return 'login'
      return isLost.value ? 'failed' : undefined
    }),
    canTryAgain,
    cardLayout: menuLayoutFromCard(sid.value),
    showNavbarBack,
    bakurl,
    identify,
    identifyBrand,
    getStoreInfo,
  }
}
