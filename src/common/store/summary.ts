/*
 * Turns the server's store row into the summary that cards read, giving most missing fields a
 * neutral value so that cards needn't check for them. The red-packet variant adjusts the title
 * before this mapping and the fees after it.
 */
import type { StoreRow, StoreSummary } from '@/api/store'

const DELIVERY_TITLE = 'Korrin配送'

/** The server's store record as the store card shows it; every store list goes through here. */
export const toStoreSummary = (row: StoreRow): StoreSummary => ({
  id: row.id,
  title: row.title,
  logo: row.logo || '',
  label: '',
  content: row.content,
  score: Number(row.score) || 0,
  sailed: row.sailed,
  isRest: row.is_rest || 0,
  isInBusiness: row.is_in_business || 0,
  rest_reserve_cn: row.rest_reserve_cn || '',
  deliveryTime: row.delivery_time || 0,
  delivery_title: row.delivery_title || DELIVERY_TITLE,
  delivery_type: row.delivery_type,
  delivery_fee_mode: row.delivery_fee_mode,
  deliveryPrice: row.delivery_price || 0,
  deliveryFreePrice: row.delivery_free_price || 0,
  freeDeliveryFee: row.free_deliveryfee || 0,
  sendPrice: row.send_price || 0,
  distance: row.distance || 0,
  address_type: row.address_type || 0,
  activityLabels: row.activity?.labels || [],
  discountCardInfo: row.discountCardInfo,
  vip_is_open: row.vip_is_open || 0,
  is_haodian: row.is_haodian,
  custom_links: row.custom_links,
  store_diy_page_id: row.store_diy_page_id || 0,
  store_type: row.store_type ?? '',
  tie_num: row.tie_num || 0,
  show_store_info: row.show_store_info || '',
  pageShowType: row.pageShowType,
  isShowGoodsBanner: row.isShowGoodsBanner || 0,
  commend_goods: row.commend_goods || [],
  tuangouquanInfo: row.tuangouquanInfo || [],
  goods: row.goods,
})

/** The lists of the red-packet pages: their stores may waive the delivery fee. */
export function toRedpacketStoreSummary(row: StoreRow, deliveryTitle = DELIVERY_TITLE): StoreSummary {
  // The title has to be filled in before the mapping: afterwards the default would already stand
  // there, and the list's own title could no longer take its place.
  const store = toStoreSummary({ ...row, delivery_title: row.delivery_title || deliveryTitle })
  // Only the number 1 waives the fee. Price and threshold are both cleared, so a row with 3 and 30
  // ends with 0 and 0; `freeDeliveryFee` still says 1.
  return row.free_deliveryfee === 1 ? { ...store, deliveryPrice: 0, deliveryFreePrice: 0 } : store
}
