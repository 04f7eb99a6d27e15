/*
 * Turns the table of past orders into bills and orders for the test user, timed backwards from the
 * current clock. No status is written: the payment, closing, refund and due times set here are
 * what stagesOf later derives it from. An order is pushed without looking for an existing one, so
 * this is meant to run once per platform.
 */
import { sum, toCents } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { addressesOf } from '../accounts/addresses'
import { TEST_USER } from '../accounts/test-user'
import { openBill, PAYMENT_TIME } from '../payments/bills'
import { findStore } from '../stores/catalog'
import { readChoice, specsOf } from '../stores/specs'
import { DELIVERY, type Order, orders, PICKUP } from './orders'
import { PAST_ORDERS } from './past-orders'
import { priceOf } from './pricing'

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const PAID_AFTER = MINUTE / 2

/** Gives the test user orders in every state. */
export function seedOrders(platform: Platform) {
  const { clock } = platform
  const { user } = TEST_USER
  const [home] = addressesOf(platform, user)

  // The table starts with the highest id, so reversing it appends 101 first and 114 last, as the
  // lists that read from the end expect.
  for (const [id, sid, minutesAgo, places, course = {}] of PAST_ORDERS.toReversed()) {
    const store = findStore(platform, sid)
    const placedAt = clock.now() - minutesAgo * MINUTE
    const after = (minutes?: number) => (minutes === undefined ? undefined : placedAt + minutes * MINUTE)
    // Order 109 was placed 2 hours ago and booked 26 hours ahead, so it is due 24 hours from now
    // and preparation starts an hour before that.
    const dueAt = placedAt + (course.bookedFor ?? 0) * HOUR
    const refundAt = after(course.refundAfter)
    // A place beyond the end of the menu is dropped instead of leaving a hole in the lines.
    const lines = places
      .flatMap(place => store.goods[place] ?? [])
      .map(goods => {
        const choice = String(specsOf(goods).options[0]?.id ?? '')
        const { title: spec, price } = readChoice(goods, choice)
        const { id: goodsId, title, picture } = goods
        return { goodsId, title, picture, choice, spec, price: toCents(price), num: 1 }
      })
    // Prices can be added without multiplying because num is 1 on these lines.
    const goods = sum(lines.map(line => line.price))
    const delivery = course.isPickup ? 0 : toCents(store.traits.deliveryFee ?? 4)
    const price = priceOf({ goods, box: 0, pack: 0, delivery, service: 0 }, [])
    // The bill needs the final price and must exist before the order that holds it. Order 112,
    // placed 3 minutes ago and paid 30 seconds later, is 150 seconds past payment and so already
    // has a rider heading for the store.
    const bill = openBill(platform, {
      id,
      type: 'takeout',
      uid: user.uid,
      openedAt: placedAt,
      title: store.title,
      fee: price.final,
      deadline: placedAt + PAYMENT_TIME,
      paid: course.unpaid ? undefined : { at: placedAt + PAID_AFTER, method: 'credit' },
      closedAt: after(course.cancelledAfter),
      refundedAt: refundAt,
    })
    // The address is copied so that the order doesn't share the object in the user's address list.
    const order: Order = {
      id,
      uid: user.uid,
      sid,
      serial: 1 + (id % 40),
      type: course.isPickup ? PICKUP : DELIVERY,
      takesAway: true,
      lines,
      price,
      bill,
      placedAt,
      dueAt,
      day: clock.dayName(dueAt),
      time: clock.text(dueAt + 40 * MINUTE).slice(11, 16),
      address: course.isPickup || !home ? undefined : { ...home },
      mobile: user.mobile,
      note: '',
      people: 1,
      benefits: [],
      reminders: [],
      refundAsked: refundAt === undefined ? undefined : { at: refundAt, reason: '点错商品或地址' },
      review: course.review
        ? { quality: 5, delivery: 5, note: course.review, pictures: [], at: placedAt + 6 * HOUR }
        : undefined,
    }
    orders(platform).push(order)
  }
}
