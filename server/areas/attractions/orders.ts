/*
 * Holds the ticket orders of a platform, prices them, and registers the calls that submit, list,
 * cancel and refund them. An order stores no state of its own: stateOf derives it from the bill
 * and the clock, and stockOf derives the remaining tickets from those states. An unpaid order that
 * runs out therefore frees its tickets without a timer or counter. A submit checks its input and
 * the stock before it opens a bill and adds the order.
 */
import type * as client from '@/api/ticket'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import { sum, toRinggit } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { METHOD_NAMES, openBill, PAYMENT_TIME, refund } from '../payments/bills'
import { findOrder, type LineOrder, ordersOf, pastOrder } from '../payments/line-orders'
import { type Kind, pictureOf, SIGHTS, type Sight } from './sights'

const DAY = 86_400_000
/** From the payment to the ticket */
const ISSUE_TIME = 30_000
/**
 * In cents and per ticket; it applies to tickets for one day, not to those with a period.
 */
const WEEKEND_EXTRA = 500

/**
 * The price is fixed when the order is made, with any weekend extra in it, so later catalogue
 * prices don't alter it.
 */
interface SightOrder extends LineOrder {
  sight: Sight
  kind: Kind
  num: number
  /** The unit's, in cents */
  price: number
  /**
   * The day of the visit, or the day of purchase for a ticket with a period, as YYYY-MM-DD.
   */
  start: string
  /**
   * Set for tickets with a period alone; orderRecord tells the two types apart by it.
   */
  end?: string
  name: string
  mobile: string
}
const sightOrders = owned((): SightOrder[] => [])

/**
 * Throws instead of returning undefined, so callers can use the result at once. A NaN id equals no
 * row and is refused as well.
 */
export function findSight(id: number) {
  const sight = SIGHTS.find(row => row.id === id)
  if (!sight) throw new Refusal('门票不存在或已下架')
  return sight
}

/**
 * getUTCDay counts Sunday as 0, which becomes 7 here to match closedOn and to make the weekend
 * everything above 5. The date is read and asked in UTC, so the server's time zone can't move it
 * to another day.
 */
const weekdayOf = (date: string) => new Date(`${date}T00:00:00Z`).getUTCDay() || 7
/**
 * In cents: the adult ticket of sight 1 costs 4990 on a Friday and 4990 + 500 = 5490 on a
 * Saturday.
 */
export const priceOn = (sight: Sight, kind: Kind, date: string) =>
  kind.price + (!sight.validDays && weekdayOf(date) > 5 ? WEEKEND_EXTRA : 0)

/**
 * 0 waits for payment, 1 is paid, 2 is issued, 3 is refunded, 4 is closed or past its deadline.
 * The refund is tested first so that it wins over the payment. A bill without a deadline doesn't
 * run out.
 */
function stateOf({ clock }: Platform, { bill }: SightOrder) {
  if (bill.refundedAt) return 3
  if (bill.paid) return clock.now() - bill.paid.at < ISSUE_TIME ? 1 : 2
  return bill.closedAt || (bill.deadline ?? Infinity) <= clock.now() ? 4 : 0
}

/** What is left of a kind; of tickets for one day, on that day. */
export function stockOf(platform: Platform, sight: Sight, kind: Kind, date: string) {
  // A weekly closing day leaves nothing to sell, but a ticket with a period isn't tied to that
  // day.
  if (sight.closedOn === weekdayOf(date) && !sight.validDays) return 0
  // States below 3 hold tickets, so an unpaid order reserves its own until the deadline. Kinds are
  // compared as objects, so an order must keep the catalogue's own object and not a copy.
  const sold = sightOrders(platform)
    .filter(order => order.kind === kind && (sight.validDays || order.start === date))
    .filter(order => stateOf(platform, order) < 3)
  return kind.stock - sum(sold.map(({ num }) => num))
}

/** The one line of a cart, which comes as a list or as its JSON. */
export function readLine(value: unknown) {
  const list: unknown = typeof value === 'string' ? JSON.parse(value) : value
  // Lines after the first are ignored. Anything but a list becomes an empty one, whose missing id
  // makes findSight refuse.
  const [line]: client.TicketCartLine[] = Array.isArray(list) ? list : []
  const sight = findSight(Number(line?.goods_id))
  // attr_id counts from 1: 2 picks kinds[1]. A missing one gives index -1, hence no kind and a
  // refusal below.
  const kind = sight.kinds[(line?.attr?.[0]?.attr_id ?? 0) - 1]
  const num = Number(line?.num)
  if (!kind || !Number.isInteger(num) || num < 1) throw new Refusal('请选择商品')
  return { sight, kind, num }
}

/** The period of a ticket that is bought today */
export const periodOf = ({ clock }: Platform, { validDays = 0 }: Sight) => ({
  start: clock.local().date,
  end: clock.local(clock.now() + validDays * DAY).date,
})

function submit(platform: Platform, { input, user }: UserCall) {
  // Each refusal comes before openBill, so a rejected submit leaves no bill behind.
  const { sight, kind, num } = readLine(input.fields.cart_list)
  const name = input.text('name')
  const mobile = input.text('mobile')
  if (!name || !mobile) throw new Refusal('请填写游客信息')
  const today = platform.clock.local().date
  // A ticket with a period starts today, whatever start_time was sent.
  const start = sight.validDays ? today : input.text('start_time')
  // The pattern comes first because comparing with today as text works for this form alone. Today
  // itself is allowed.
  if (!/^\d{4}-\d\d-\d\d$/.test(start) || start < today) throw new Refusal('请选择购买时间')
  // Nothing is awaited between this check and the push below, so no other submit can take the same
  // tickets in between.
  if (stockOf(platform, sight, kind, start) < num) throw new Refusal('余票不足，请选择其他日期或减少数量')
  const price = priceOn(sight, kind, start)
  // Two adult tickets of sight 1 on a Saturday make a fee of 5490 * 2 = 10980 cents. Past the
  // deadline stateOf gives 4 and the tickets count as free again.
  const bill = openBill(platform, {
    type: 'ticket',
    uid: user.uid,
    title: sight.name,
    fee: price * num,
    deadline: platform.clock.now() + PAYMENT_TIME,
  })
  const end = sight.validDays ? periodOf(platform, sight).end : undefined
  sightOrders(platform).push({ uid: user.uid, bill, sight, kind, num, price, start, end, name, mobile })
  return bill.id
}

function orderRecord(platform: Platform, order: SightOrder, origin: string): client.TicketOrder {
  const { bill, sight, kind, num } = order
  // Read once, so the status and the voucher in the record agree; the voucher is the end of the
  // bill's number and stays empty unless the state is 2.
  const status = stateOf(platform, order)
  const [lat, lng] = sight.at
  return {
    id: bill.id,
    status,
    snapshot: [
      {
        cover: origin + pictureOf(sight),
        name: sight.name,
        num,
        price: toRinggit(order.price),
        attr_str: kind.name,
      },
    ],
    goods_num: num,
    pay_price: toRinggit(bill.fee),
    total_price: toRinggit(bill.fee),
    type: order.end ? 1 : 0,
    start_time: order.start,
    end_time: order.end,
    name: order.name,
    mobile: order.mobile,
    order_no: bill.sn,
    create_time: platform.clock.text(bill.openedAt),
    pay_time_cn: bill.paid && platform.clock.text(bill.paid.at),
    pay_type_cn: bill.paid && (METHOD_NAMES[bill.paid.method] ?? bill.paid.method),
    voucher: status === 2 ? bill.sn.slice(-10) : '',
    goods_info: { service: SERVICE, tel: '0321445588', lat, lng, address: sight.address },
  }
}

/**
 * States the rule that the refund call below enforces, so the two must change together.
 */
export const SERVICE = '<p>出票前可全额退款；出票后不支持退改。</p><p>请携带证件，凭凭证码换票入园。</p>'

export function orderCalls({ post }: Api, platform: Platform) {
  const path = (name: string) => `api/user.ticket.goods_order/${name}`
  post<typeof client.ticketGoodsOrderSubmit>(path('submit'), call => ({ data: submit(platform, call) }))
  post<typeof client.getTicketGoodsOrderList>(path('list'), call => {
    // 0 is a real state, so a missing status has to be -1, which lists all orders.
    const status = call.input.number('status', -1)
    // The state exists just in the built record, so records are made first, then filtered, then
    // paged; paging earlier would leave gaps.
    const rows = ordersOf(sightOrders(platform), call).map(order => orderRecord(platform, order, call.origin))
    return { data: call.input.page(rows.filter(row => status < 0 || row.status === status)) }
  })
  const find = (call: UserCall) => findOrder(sightOrders(platform), call, 'order_id')
  post<typeof client.getTicketGoodsOrderDetails>(path('details'), call => ({
    data: orderRecord(platform, find(call), call.origin),
  }))
  post<typeof client.ticketGoodsOrderCancel>(path('cancel'), call => {
    const order = find(call)
    // Only an unpaid order can be cancelled; a paid one goes through the refund call.
    if (stateOf(platform, order) !== 0) throw new Refusal('当前订单不能取消')
    // Turns the state to 4, which also returns the tickets to stock.
    order.bill.closedAt = platform.clock.now()
    return { msg: '订单已取消' }
  })
  post<typeof client.ticketGoodsRefund>(path('refund'), call => {
    const order = find(call)
    // State 1 lasts for ISSUE_TIME after the payment, which is the whole window for a refund.
    if (stateOf(platform, order) !== 1) throw new Refusal('已出票的订单不能退款')
    refund(platform, order.bill)
    return { msg: '退款成功' }
  })
}

/** A visit that is over, one to come, and one that the user never paid. */
export function seedOrders(platform: Platform) {
  const rows = [
    { daysAgo: 21, inDays: -20 },
    { daysAgo: 2, inDays: 3 },
    { daysAgo: 9, inDays: -8, unpaid: true },
  ]
  // inDays is split off because the rest is spread into the draft of the past order.
  rows.forEach(({ inDays, ...placed }, place) => {
    // Sights 1, 5 and 4 have no validDays, so the orders below need a start but no end.
    const sight = findSight([1, 5, 4][place] ?? 1)
    const [kind] = sight.kinds
    if (!kind) return
    const start = platform.clock.local(platform.clock.now() + inDays * DAY).date
    const price = priceOn(sight, kind, start)
    // The ids run from 961 to 963. The fee is for two tickets and must match the num stored below.
    const draft = { id: 961 + place, type: 'ticket', title: sight.name, fee: price * 2, ...placed }
    const order = pastOrder(platform, draft)
    // Closes the unpaid bill at the end of its payment time, so that it shows as state 4.
    if (placed.unpaid) order.bill.closedAt = order.bill.openedAt + PAYMENT_TIME
    const visitor = { name: '陈小满', mobile: '13800138000' }
    sightOrders(platform).push({ ...order, sight, kind, num: 2, price, start, ...visitor })
  })
}
