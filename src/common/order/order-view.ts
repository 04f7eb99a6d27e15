/*
 * Derives what the order page shows from one order detail, without changing it or keeping any
 * state. Status texts take the special wording first and the usual one after it. Goods come from
 * the cart, or from the separate goods list when the order has price differences. Amounts may
 * arrive as strings, so they are compared and reckoned through `toAmount`.
 */
import type { OrderCartLine, StoreOrder, StoreOrderDetail } from '@/api/order'
import type { Amount, Id } from '@/api/wire'
import type { FeeLine } from '@/common/checkout/fee-lines'
import { isShownLine, PSEUDO_GOODS } from '@/common/goods/pseudo-goods'
import { twoDecimals } from '@/common/money'
import { isPaid, ownStatusText } from './order-texts'
import { orderStatusValueTow } from './orderStatus'

export const DELIVERY = 1
export const PICKUP = 2
export const DINE_IN = 3

/**
 * Takes '12.50' as 12.5; null, an empty string and text that is no number become 0. Negative
 * amounts pass.
 */
export const toAmount = (value?: Amount | null) => Number(value) || 0

export const isMealFinished = ({ order, is_finishMeal }: StoreOrderDetail) =>
  order.order_type === DINE_IN && Boolean(is_finishMeal)

export const statusText = (detail: StoreOrderDetail) =>
  ownStatusText({
    status: detail.order.status,
    custom_status_text: detail.order.custom_status_text,
    is_clothes: detail.is_clothes,
    delivery_status_cn: detail.clothes?.delivery_status_cn,
  }) || orderStatusValueTow(detail.order, isMealFinished(detail))

/** The line under the status; while the food is on its way, that is when it comes. */
export function statusTips({ order, log }: StoreOrderDetail) {
  const { status, order_type, delivery_status, delivery_time, is_spellrice } = order
  if (status >= 2 && status <= 4 && order_type === DELIVERY && delivery_time)
    return `配送时间:${delivery_time}`
  // A log without a note ends here with an empty line; the text about the shared order is not
  // tried.
  if (delivery_status !== 7 && log) return log.note ?? ''
  return is_spellrice === 1 ? '该订单为拼饭订单' : ''
}

/** The way of a paid order to the user, and how far it has come; null for an order that goes no such way. */
export function progress(detail: StoreOrderDetail) {
  const { status, order_type } = detail.order
  if (status === 6 || !isPaid(detail.order) || detail.is_clothes === 1 || isMealFinished(detail)) return null
  const steps = order_type === DELIVERY ? ['接单', '备货', '配送', '送达'] : ['接单', '备货', '完成']
  const last = steps.length - 1
  // The table gives the step for statuses 0 to 4, others start at 0. The cap keeps the last step
  // for status 5: at status 4 a delivery stands at 2, but a pickup at min(2, 1) = 1.
  return { steps, reached: status === 5 ? last : Math.min([0, 0, 1, 1, 2][status] ?? 0, last - 1) }
}

export interface PriceDifference {
  id: Id
  text: string
  amount: number
}

export interface GoodsLine {
  title: string
  image: string
  spec: string
  price: number
  num: number
  /** What the store asks for in addition. */
  difference?: PriceDifference
}

function cartLines(cart: NonNullable<StoreOrder['data']>['cart'] = {}): OrderCartLine[] {
  // The keys of a list are mere positions, so only those of a keyed cart are compared with the
  // pseudo id. `Object.values` reads options that are a list or a record.
  return Object.entries(cart)
    .filter(([key]) => Array.isArray(cart) || Number(key) !== PSEUDO_GOODS)
    .flatMap(([, { options }]) => Object.values(options))
    .filter(isShownLine)
}

/**
 * A cart price of 0 is kept, but a missing or negative one gives way to `price_total`: -1 with
 * '25.00' shows 25.
 */
export function goodsLines({ order, goods = [] }: StoreOrderDetail): GoodsLine[] {
  if (!order.isPriceDifference)
    return cartLines(order.data?.cart).map(({ title, thumb, option_title, price, price_total, num }) => ({
      title,
      image: thumb,
      spec: option_title,
      price: toAmount(price !== undefined && Number(price) >= 0 ? price : price_total),
      num: toAmount(num),
    }))
  return goods.map(line => {
    const amount = toAmount(line.op_price_difference)
    // Without an id there is nothing to pay for, and a difference of zero or less is not owed.
    const isOwed = line.op_id && line.op_status === 0 && amount > 0
    return {
      title: line.goods_title,
      image: line.thumb,
      spec: line.goods_options_title ?? '',
      price: toAmount(line.goods_price),
      num: line.goods_num,
      difference: isOwed && line.op_id ? { id: line.op_id, text: line.op_remarks ?? '', amount } : undefined,
    }
  })
}

/** The fees that the order has, as the server writes them. */
export function feeLines({ order, store }: StoreOrderDetail): FeeLine[] {
  // Fees appear in this sequence.
  const fees: [string, Amount | undefined][] = [
    ['平台服务费', order.extra_fee],
    ['商户服务费', order.store_extra_fee],
    ['商品总价', order.price],
    ['餐盒费', order.box_price],
    ['打包费', order.packing_price],
    ['配送费', order.delivery_fee],
    [store.cn?.pack_fee || '包装费', order.pack_fee],
  ]
  // Empty fees drop out, except the goods total, which is shown even at 0. Amounts keep their
  // form: '4.50' stays a string.
  return fees
    .map(([title, amount = 0]) => ({ title, amount }))
    .filter(({ title, amount }) => toAmount(amount) || title === '商品总价')
}

/** What was taken off. */
export const discountLines = ({ activityed = [] }: StoreOrderDetail, unit: string): FeeLine[] =>
  activityed.map(({ name, fee }) => ({ title: name, text: `-${unit}${twoDecimals(fee)}` }))
