/*
 * Turns a checkout into an unpaid order. placeOrder gathers benefits, time and price into a draft;
 * createOrder adds what depends on the moment of placing, opens the bill, stores the order and
 * takes its lines out of the cart. The order and its bill share one id, by which billsOf can find
 * the bill again.
 */
import type { UserCall } from './api'
import { batchTime } from './batches'
import type { Benefit } from './benefits'
import type { Checkout } from './checkout'
import { givePackets, type readPack } from './meal-packs'
import { toCents } from './money'
import { DELIVERY, type Order, type OrderLine, PAYMENT_TIME, PICKUP } from './orders'
import { openBill } from './payments'
import type { Platform } from './platform'
import { type Discount, priceOf } from './pricing'

type Cart = Checkout['cart']
/**
 * Leaves out the fields that createOrder fills in itself.
 */
type Draft = Omit<Order, 'serial' | 'bill' | 'placedAt' | 'reminders'>

/**
 * Copies title, picture and price out of the cart, with the price of one piece in cents: 15.9
 * becomes 1590.
 */
export const orderLines = ({ lines }: Cart): OrderLine[] =>
  lines.map(({ line, goods, title, price }) => ({
    goodsId: goods.id,
    title: goods.title,
    picture: goods.picture,
    spec: title,
    price: toCents(price),
    num: line.num,
  }))

/** The order exists, unpaid, and its goods have left the cart. */
export function createOrder(platform: Platform, draft: Draft, cart: Cart): Order {
  const { state, clock } = platform
  const { id, uid, sid, group, price } = draft
  const now = clock.now()
  const store = state.store(sid)
  const isToday = (at: number) => clock.local(at).date === clock.local().date
  // The serial is counted before the push below: after two orders at this store today the next
  // gets 3, and a new local day starts again at 1.
  const order: Order = {
    ...draft,
    serial: 1 + state.orders.filter(other => other.sid === sid && isToday(other.placedAt)).length,
    bill: openBill(platform, {
      id,
      group,
      uid,
      type: 'takeout',
      title: store?.title ?? '',
      fee: price.final,
      deadline: now + PAYMENT_TIME,
      brand: store?.traits.brand,
    }),
    placedAt: now,
    reminders: [],
  }
  state.orders.push(order)
  // Lines are matched as objects, not by content, so the cart must hold the very lines that the
  // state holds.
  const ordered = new Set(cart.lines.map(({ line }) => line))
  state.cartLines = state.cartLines.filter(line => !ordered.has(line))
  return order
}

/** What the user decided beside the goods. */
export interface Choices {
  /** Red packets and vouchers to take off */
  benefits: Benefit[]
  surcharges: number
  pack?: ReturnType<typeof readPack>
  group?: number
}

export function placeOrder(
  platform: Platform,
  { input, user }: UserCall,
  checkout: Checkout,
  { benefits, surcharges, pack, group }: Choices,
): Order {
  const { store, cart, service, address, fees, day, slot } = checkout
  const { state, clock } = platform
  // Drawn first because the packets of a bought pack are given under the order's id. The one at
  // pack.used counts at once, ahead of the chosen benefits.
  const id = state.nextId()
  const bought = pack && givePackets(platform, user.uid, id, pack.pack)[pack.used]
  const applied = bought ? [bought, ...benefits] : benefits
  const discounts = applied.map(
    ({ title, discount, sid }): Discount => ({
      type: sid ? 'couponCollect' : 'redPacket',
      name: sid ? '店铺代金券' : title,
      fee: discount,
    }),
  )
  // A batch time takes the place of the booked slot; with neither, the order is due now.
  const batch =
    service.delivers && store.traits.batches ? batchTime(clock, input.number('cut_time_id')) : undefined
  const booked = { dueAt: slot?.startsAt ?? clock.now(), day: day?.name ?? '', time: slot?.time ?? '' }
  // The address is copied, so later changes to the original's fields leave the order alone.
  const draft = {
    id,
    group,
    uid: user.uid,
    sid: store.id,
    type: service.delivers ? DELIVERY : PICKUP,
    takesAway: !service.eatsIn,
    lines: orderLines(cart),
    price: priceOf(fees, [...checkout.discounts, ...discounts], surcharges, pack?.price),
    ...(batch ?? booked),
    address: service.delivers && address ? { ...address } : undefined,
    mobile: input.text('mobile', user.mobile),
    note: input.text('note'),
    people: 1,
    benefits: applied.map(benefit => benefit.id),
  }
  return createOrder(platform, draft, cart)
}
