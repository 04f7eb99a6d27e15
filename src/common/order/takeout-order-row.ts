/*
 * Flattens a store order from the server into the row that the order lists draw. The goods are
 * reduced first and the count is summed from that result, so hidden lines and goods without a
 * number are in neither. Absent optional numbers become 0 and absent texts become empty, but
 * is_haodian may stay undefined.
 */
import type { StoreOrderRow } from '@/api/order'
import type { Amount, Id } from '@/api/wire'
import { isShownLine } from '@/common/goods/pseudo-goods'

export interface OrderedGoods {
  title: string
  image: string
  num: number
}

/** A store order as the order lists draw it. */
export interface TakeoutOrderRow {
  id: Id
  sid: Id
  storeInfo: { title: string; image: string; business: 0 | 1; custom_links: string; is_haodian?: number }
  isPay: number
  isComment: number
  orderType: number
  zitiType: number
  orderStatus: number
  createTime: string
  orderPrice: Amount
  goodsInfo: OrderedGoods[]
  /**
   * Pieces, not lines: two goods with 2 and 3 give 5.
   */
  goodsCount: number
  consumer_is_can_applyrefund: number
  refund_status: number
  custom_status_text: string
  is_clothes: number
  delivery_status_cn: string
}

/** The first chosen spec of every goods stands for it. */
const toGoods = (goods: StoreOrderRow['goods'] = []): OrderedGoods[] =>
  goods
    .filter(isShownLine)
    .flatMap(({ options }) => Object.values(options).slice(0, 1))
    .map(({ title, thumb, num }) => ({ title, image: thumb, num }))
    .filter(({ num }) => num)

/**
 * The id falls back to aid, then to 0, and useTakeoutOrders keys its list by it.
 */
export function toTakeoutOrderRow(order: StoreOrderRow): TakeoutOrderRow {
  const { store, clothes } = order
  // Closed needs both is_rest set and is_in_business other than 1; an order without store data
  // counts as open.
  const isOpen = !store?.is_rest || store.is_in_business === 1
  const goodsInfo = toGoods(order.goods)
  return {
    id: order.id || order.aid || 0,
    sid: order.sid,
    storeInfo: {
      title: order.title ?? '',
      image: order.logo ?? '',
      business: isOpen ? 1 : 0,
      custom_links: store?.custom_links ?? '',
      is_haodian: store?.is_haodian,
    },
    isPay: order.is_pay ?? 0,
    isComment: order.is_comment ?? 0,
    orderType: order.order_type,
    zitiType: order.ziti_type ?? 0,
    orderStatus: order.status,
    createTime: order.addtime ?? '',
    orderPrice: order.total_fee,
    goodsInfo,
    goodsCount: goodsInfo.reduce((sum, { num }) => sum + num, 0),
    consumer_is_can_applyrefund: order.consumer_is_can_applyrefund ?? 0,
    refund_status: order.refund_status ?? 0,
    custom_status_text: order.custom_status_text ?? '',
    is_clothes: order.is_clothes ?? 0,
    delivery_status_cn: clothes?.delivery_status_cn ?? '',
  }
}
