import { computed, ref } from 'vue'
import { forgetCard } from '@/common/store/view'
import { onLoad, onShow, onUnload, usePageQuery } from '@/platform/page-hooks'
import { decodeText } from '@/utils/route'
import { useEntryDialogs } from './useEntryDialogs'
import { useStore } from './useStore'
import { useStoreMenu } from './useStoreMenu'

/** Opens the store that the page's query names: its record and its menu are fetched side by side. */
export function useShowcase() {
  const query = usePageQuery()
  const dialogs = useEntryDialogs()
  const shop = useStore({
    onRecord: record =>
      dialogs.open(record, { isTable: Boolean(shop.tableId.value), codeInfo: shop.codeInfo.value }),
  })
  const encrypted_data = decodeText(query.encrypted_data)

  const menu = useStoreMenu(() => ({
    sid: shop.sid.value,
    orderId: query.order_id,
    chrid: query.goods_id,
    is_api_shop: shop.is_api_shop.value,
    storeCode: shop.storeCode.value,
    api_brand: shop.brand.value,
    order_type: shop.tableId.value ? 'tangshi' : 'takeout',
    encrypted_data,
    write_off_type: decodeText(query.write_off_type) || 'alipay',
  }))
  /** 1 and 2: a rail beside the goods, 3: tabs above them. */
  const pageShowType = computed(
    () => menu.layout.value ?? shop.record.value?.pageShowType ?? shop.cardLayout ?? 2,
  )
  const class_type = computed(() => shop.record.value?.class_type ?? 2)
  /** False: delivery, true: pickup. */
  const delivery_type = ref(query.delivery_type === '2')

  function getPageData() {
    menu.restart()
    shop.getStoreInfo()
  }

  async function open() {
    if (!(await shop.identify())) return
    const isBrandKnown = Boolean(shop.brand.value)
    if (!isBrandKnown) getPageData()
    await shop.identifyBrand()
    // Most stores belong to no brand and need not wait for the answer.
    if (shop.brand.value) getPageData()
  }
  onLoad(open)
  onShow(() => {
    if (shop.canTryAgain()) open()
  })
  onUnload(() => forgetCard(shop.sid.value))

  return { query, shop, menu, dialogs, pageShowType, class_type, delivery_type, encrypted_data }
}
