/*
 * Defines the purchase record for goods by post and derives what is shown of it. No state is
 * stored: stateOf reads it from the times on the bill and the order, and the passing of time alone
 * moves a paid order from waiting to sent. The same departure time feeds the parcel's journey, so
 * state and journey agree on whether it has left. List rows and details share one base record.
 * Amounts are kept in cents and written out only at the end.
 */
import type { Logistics, MallOrder, MallOrderButton, MallOrderDetail } from '@/api/order/mall'
import { sum, writtenCents } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import type { OrderLine } from '../orders/orders'
import { refund } from '../payments/bills'
import type { LineOrder } from '../payments/line-orders'
import { payTypeText } from '../payments/service-pay'
import { findStore } from '../stores/catalog'

const MINUTE = 60_000
const REFUND_TIME = MINUTE

/** Goods that come by post. */
export interface MallPurchase extends LineOrder {
  sid: number
  lines: OrderLine[]
  freight: number
  remark: string
  /** The group chain that it joined */
  chain?: number
  /** When the parcel leaves; a few minutes after the payment unless set */
  sentAt?: number
  /**
   * Set when the user confirms; it also ends the parcel's journey.
   */
  receivedAt?: number
  refundAsked?: number
  review?: { quality: number; note: string }
  /** The user had nothing to say. */
  isCompleted?: boolean
}
export const mallPurchases = owned((): MallPurchase[] => [])

interface MallState {
  code: string
  name: string
  btns: MallOrderButton[]
}
/**
 * Two states share the code finish and differ in name and buttons, so the code alone doesn't tell
 * whether a review is still awaited.
 */
const STATES = {
  nopay: { code: 'nopay', name: '待付款', btns: ['pay', 'cancel'] },
  nosend: { code: 'nosend', name: '待发货', btns: ['cancel'] },
  noget: { code: 'noget', name: '待收货', btns: ['express', 'confirm', 'aftersale'] },
  received: { code: 'finish', name: '待评价', btns: ['express', 'comment', 'buy_again', 'aftersale'] },
  reviewed: { code: 'finish', name: '已完成', btns: ['express', 'buy_again'] },
  refunding: { code: 'refund_ing', name: '退款中', btns: ['express'] },
  refunded: { code: 'refund_finish', name: '已退款', btns: ['buy_again'] },
  cancelled: { code: 'cancel', name: '已取消', btns: ['buy_again'] },
} satisfies Record<string, MallState>

/**
 * An unpaid order gets infinity, so every comparison with the clock finds it not yet sent. An
 * order paid at 10:00 leaves at 10:02 unless a time was set.
 */
const sentAt = (order: MallPurchase) =>
  order.sentAt ?? (order.bill.paid ? order.bill.paid.at + 2 * MINUTE : Number.POSITIVE_INFINITY)

/**
 * The first match wins, so the order of the tests matters. Earlier marks stay on an order: a
 * refunded one still has refundAsked and perhaps receivedAt, and would show as refunding or
 * received if those were tested first.
 */
export function stateOf({ clock }: Platform, order: MallPurchase): MallState {
  const { bill, refundAsked, receivedAt, review, isCompleted } = order
  if (bill.closedAt) return STATES.cancelled
  if (bill.refundedAt) return STATES.refunded
  if (refundAsked) return STATES.refunding
  if (!bill.paid) return STATES.nopay
  if (review || isCompleted) return STATES.reviewed
  if (receivedAt) return STATES.received
  return sentAt(order) <= clock.now() ? STATES.noget : STATES.nosend
}

/** Pays back what was asked for a while ago. */
export function settleRefunds(platform: Platform) {
  for (const { bill, refundAsked } of mallPurchases(platform))
    if (refundAsked && refundAsked + REFUND_TIME <= platform.clock.now()) refund(platform, bill)
}

const COURIER = '大马快运'
const parcelNumber = ({ bill }: MallPurchase) => `DM${bill.id}${bill.sn.slice(4, 12)}MY`

/**
 * Hours count from the departure and must stay ascending, as journey reverses the list without
 * sorting it.
 */
const STOPS: [hours: number, text: string][] = [
  [0, '【莎阿南】商家已将包裹交给快递员'],
  [3, '【莎阿南转运中心】包裹已发出，下一站吉隆坡'],
  [14, '【吉隆坡安邦站】包裹已到达'],
  [17, '【吉隆坡安邦站】快递员阿明正在派送，电话 012-448 9031'],
]

export function journey({ clock }: Platform, order: MallPurchase): Logistics {
  const start = sentAt(order)
  const stops = STOPS.map(([hours, text]) => ({ at: start + hours * 60 * MINUTE, text }))
  // The delivery goes after the planned stops, which makes it the first entry once reversed.
  const delivered = order.receivedAt ? [{ at: order.receivedAt, text: '包裹已签收，感谢使用大马快运' }] : []
  const isSent = start <= clock.now()
  return {
    order: { express_name: isSent ? COURIER : '', express_no: isSent ? parcelNumber(order) : '' },
    list: [...stops, ...delivered]
      .filter(({ at }) => at <= Math.min(clock.now(), order.receivedAt ?? Number.POSITIVE_INFINITY))
      .toReversed()
      .map(({ at, text }) => ({ AcceptStation: text, AcceptTime: clock.text(at) })),
  }
}

function baseRecord(platform: Platform, order: MallPurchase, origin: string) {
  const { code, name, btns } = stateOf(platform, order)
  return {
    sid: order.sid,
    status_code: code,
    status_name: name,
    btns,
    is_pay: order.bill.paid ? 1 : 0,
    mallOrderItem: order.lines.map(line => ({
      goods_image: origin + line.picture,
      goods_title: line.title,
      goods_sku_text: line.spec,
      goods_price: writtenCents(line.price),
      goods_num: line.num,
    })),
    total_fee: writtenCents(order.bill.fee),
  }
}

export function mallRow(platform: Platform, order: MallPurchase, origin: string): MallOrder {
  const store = findStore(platform, order.sid)
  return {
    ...baseRecord(platform, order, origin),
    id: order.bill.id,
    store: { logo: origin + store.logo, title: store.title },
    storeInfo: { business: true },
    total_goods_num: sum(order.lines.map(({ num }) => num)),
    createtime: platform.clock.text(order.bill.openedAt),
  }
}

export function mallDetail(platform: Platform, order: MallPurchase, origin: string): MallOrderDetail {
  const store = findStore(platform, order.sid)
  // The discount is whatever the bill falls short of goods plus freight. For the seeded sample
  // that is 2 * 888 * 6 = 10656 less a fee of 1368, so 9288 cents. Orders from checkout come to 0,
  // because their fee is this very total.
  const goods = sum(order.lines.map(({ price, num }) => price * num))
  const total = goods + order.freight
  return {
    ...baseRecord(platform, order, origin),
    store: { logo: origin + store.logo, title: store.title, telephone: store.telephone },
    goods_amount: writtenCents(goods),
    dispatch_amount: writtenCents(order.freight),
    total_amount: writtenCents(total),
    discount_fee: writtenCents(total - order.bill.fee),
    order_sn: order.bill.sn,
    pay_type: payTypeText(order.bill),
    ...journey(platform, order).order,
    remark: order.remark,
  }
}
