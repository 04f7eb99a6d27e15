import { computed, ref } from 'vue'
import type { Id } from '@/api/wire'
import { aside } from '@/base/aside'
import { useStoreMenu } from '@/common/menu/useStoreMenu'
import { onLoad, onShow, onUnload, usePageQuery } from '@/platform/page-hooks'
import type { PageQuery } from '@/platform/pages'
import { useEntryDialogs } from './useEntryDialogs'
import { type BrandTitle, useStore } from './useStore'
import { forgetCard } from './view'

/** A store in a tab of the entry page has no page of its own to leave or to replace. */
interface StoreTab {
  /** The user has come from another branch, and has had the tab's offer there. */
  isSwitched: boolean
  fail: (reason: string) => void
  showBranch: (sid: Id) => void
}

interface ShowcaseOptions {
  /** What the store is opened with, where the page's own query doesn't say */
  query?: PageQuery
  tab?: StoreTab
  /** Fetches the whole menu ahead instead of the part that the user looks at. */
  wholeMenu?: boolean
  /** Asks how the user wants to eat where cards make a difference. */
  asksMode?: boolean
  /** The title of a branch that an outside brand's system serves */
  brandTitle?: BrandTitle
}

/** Opens the store that the query names: its record and its menu are fetched side by side. */
export function useShowcase({
  query = usePageQuery(),
  tab,
  wholeMenu = false,
  asksMode = true,
  brandTitle,
}: ShowcaseOptions = {}) {
  const dialogs = useEntryDialogs({ asksMode })
  const shop = useStore({
    query,
    brandTitle,
    fail: tab?.fail,
    onRecord: record => {
      dialogs.open(record, { isTable: Boolean(shop.tableId.value), codeInfo: shop.codeInfo.value })
      if (!tab?.isSwitched) dialogs.offer(record)
    },
  })
  const encrypted_data = query.encrypted_data

  const menu = useStoreMenu(
    () => ({
      sid: shop.sid.value,
      orderId: query.order_id,
      chrid: query.goods_id,
      is_api_shop: shop.is_api_shop.value,
      storeCode: shop.storeCode.value,
      api_brand: shop.brand.value,
      order_type: shop.tableId.value ? 'tangshi' : 'takeout',
      encrypted_data,
      write_off_type: tab ? '' : query.write_off_type || 'alipay',
    }),
    {
      whole: wholeMenu,
      inTab: Boolean(tab),
      storeLayout: () => shop.record.value?.pageShowType || shop.cardLayout,
    },
  )
  /** 1 and 2: a rail beside the goods, 3: tabs above them. */
  const pageShowType = computed(() => menu.layout.value || 2)
  const class_type = computed(() => shop.record.value?.class_type || 2)
  /** False: delivery, true: pickup. */
  const delivery_type = ref(!['', '1'].includes(query.delivery_type ?? ''))

  function getPageData() {
    menu.restart()
    shop.getStoreInfo()
  }

  async function open() {
    if (!(await shop.identify())) return
    let isLate = false
    // A store of a brand has a menu of its own there, however late that is known.
    const brand = shop.identifyBrand().then(() => isLate && shop.brand.value && getPageData())
    await aside(brand, undefined, '[store]获取品牌失败')
    isLate = true
    getPageData()
  }
  onLoad(open)
  onShow(() => {
    if (shop.canTryAgain()) open()
  })
  onUnload(() => forgetCard(shop.sid.value))

  return { query, tab, shop, open, menu, dialogs, pageShowType, class_type, delivery_type, encrypted_data }
}

export type Showcase = ReturnType<typeof useShowcase>
