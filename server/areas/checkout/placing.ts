/*
 * Turns a priced cart into a stored order with an open bill, and lets an unpaid order grow.
 * placeOrder gathers the user's choices into a draft; createOrder gives the draft its serial and
 * bill, stores it, and only then moves the stock and empties the cart. addToOrder changes an
 * existing order and its bill in place, with a round number keeping each addition apart. Opening
 * hours, stock and minimums aren't checked here, so callers must do that first.
 */
import type { UserCall } from '../../kit/api'
import { toCents } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import type { Benefit } from '../benefits/benefits'
import { givePackets, type readPack } from '../benefits/meal-packs'
import { joinMeal } from '../group-meals/meals'
import { DELIVERY, moveStock, type Order, type OrderLine, orders, PICKUP } from '../orders/orders'
import { type Discount, priceOf } from '../orders/pricing'
import { openBill, PAYMENT_TIME, startedPayments } from '../payments/bills'
import { dropLines } from '../stores/cart'
import { storeById } from '../stores/catalog'
import { batchTime } from './batches'
import type { Checkout } from './checkout'
import { readVisit } from './visits'

type Cart = Checkout['cart']
type Draft = Omit<Order, 'serial' | 'bill' | 'placedAt' | 'reminders'>

/**
 * Title, picture and price are written into the line, so a later change in the catalog doesn't
 * alter what was ordered. A line without a round is read as round 0 by roundsOf.
 */
export const orderLines = ({ lines }: Cart, round?: number): OrderLine[] =>
  lines.map(({ line, goods, title, price }) => ({
    goodsId: goods.id,
    title: goods.title,
    picture: goods.picture,
    spec: title,
    choice: line.choice,
    price: toCents(price),
    num: line.num,
    round,
  }))

/** What was ordered has left the shelf and the cart. */
function takeGoods(platform: Platform, lines: OrderLine[], cart: Cart) {
  for (const line of lines) moveStock(platform, line, -1)
  dropLines(
    platform,
    cart.lines.map(({ line }) => line),
  )
}

/** The order exists, unpaid, and its goods have left the cart. */
export function createOrder(platform: Platform, draft: Draft, cart: Cart, timeToPay = PAYMENT_TIME): Order {
  const { clock } = platform
  const { id, uid, sid, group, price } = draft
  const now = clock.now()
  const store = storeById(platform, sid)
  const isToday = (at: number) => clock.local(at).date === clock.local().date
  // The serial counts the store's orders of the same local day before this one is added: after
  // four orders today the next gets 5, and the first of a day gets 1.
  const order: Order = {
    ...draft,
    serial: 1 + orders(platform).filter(other => other.sid === sid && isToday(other.placedAt)).length,
    bill: openBill(platform, {
      id,
      group: group === undefined ? undefined : { type: 'one_touch', id: group },
      uid,
      type: 'takeout',
      title: store?.title ?? '',
      fee: price.final,
      deadline: now + timeToPay,
      brand: store?.traits.brand,
    }),
    placedAt: now,
    reminders: [],
    tookStock: true,
  }
  orders(platform).push(order)
  // Stock moves for all lines of the order, including those that a table order took over from
  // unpaid ones, while only the lines of this cart are dropped.
  takeGoods(platform, order.lines, cart)
  return order
}

/** The table's cart joins an order that is still unpaid. */
export function addToOrder(platform: Platform, order: Order, cart: Cart) {
  // Rounds are counted before the new lines are pushed. An order with only round 0 has one round,
  // so the addition becomes round 1, and the next one round 2.
  const lines = orderLines(cart, roundsOf(order.lines).length)
  order.lines.push(...lines)
  // Only the goods grow; the other fees are passed on as they were. With goods of 3000 cents and a
  // cart of 12.50, the order is priced anew for 4250 cents of goods.
  order.price = priceOf({ ...order.price, goods: order.price.goods + toCents(cart.goodsTotal) }, [])
  order.bill.fee = order.price.final
  // Who is paying meanwhile was asked for less.
  for (const [reference, { bills }] of startedPayments(platform))
    if (bills.includes(order.bill)) startedPayments(platform).delete(reference)
  // Only the new lines are passed: the earlier ones already moved the stock when they were
  // ordered.
  takeGoods(platform, lines, cart)
}

/** The lines as they were ordered, one time after the other. */
export const roundsOf = (lines: OrderLine[]): OrderLine[][] => {
  // A Set keeps the order in which values were first seen, so the rounds come out in the order of
  // the lines. Lines with rounds undefined, undefined and 1 give two groups, of two lines and one.
  const rounds = new Set(lines.map(({ round = 0 }) => round))
  return [...rounds].map(number => lines.filter(({ round = 0 }) => round === number))
}

/** What the user decided beside the goods. */
interface Choices {
  /** Red packets and vouchers to take off */
  benefits: Benefit[]
  /**
   * In cents, already summed up
   */
  surcharges: number
  pack?: ReturnType<typeof readPack>
  group?: number
}

export function placeOrder(
  platform: Platform,
  call: UserCall,
  checkout: Checkout,
  { benefits, surcharges, pack, group }: Choices,
): Order {
  const { input, user } = call
  const { store, cart, service, address, fees, day, slot } = checkout
  const { clock } = platform
  // A visit that can't be booked throws here, before an id is used or any packets are given.
  const visit = readVisit(platform, store, input)
  const id = platform.nextId()
  // The packets of a bought pack are given at once, tied to this order's id, and the one at the
  // place pack.used is taken off this same order, ahead of the other benefits.
  const bought = pack && givePackets(platform, user.uid, pack.pack, id)[pack.used]
  const applied = bought ? [bought, ...benefits] : benefits
  const discounts = applied.map(
    ({ title, discount, sid }): Discount => ({
      type: sid ? 'couponCollect' : 'redPacket',
      name: sid ? '店铺代金券' : title,
      fee: discount,
    }),
  )
  const batch =
    service.delivers && store.traits.batches ? batchTime(clock, input.number('cut_time_id')) : undefined
  // The time comes from the first that exists: a delivery batch, a booked visit, then this slot.
  // Without any slot the order is due now.
  const booked = { dueAt: slot?.startsAt ?? clock.now(), day: day?.name ?? '', time: slot?.time ?? '' }
  // Keys that are spread later win, so what joinMeal returns can replace the time chosen above it,
  // but not the address, note or benefits below it. The address is a copy, so that editing the
  // user's saved one leaves the order alone.
  const draft = {
    id,
    group,
    uid: user.uid,
    sid: store.id,
    type: service.delivers ? DELIVERY : PICKUP,
    takesAway: !service.eatsIn,
    lines: orderLines(cart),
    price: priceOf(fees, [...checkout.discounts, ...discounts], surcharges, pack?.price),
    ...(batch ?? visit ?? booked),
    ...joinMeal(platform, call, { id, slot, cart, store }),
    address: service.delivers && address ? { ...address } : undefined,
    mobile: input.text('mobile', user.mobile),
    note: input.text('note'),
    people: 1,
    benefits: applied.map(benefit => benefit.id),
  }
  return createOrder(platform, draft, cart)
}
