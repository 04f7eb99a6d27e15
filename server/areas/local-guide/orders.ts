/*
 * Holds the orders for guided tours and turns them into the records that the client reads. The
 * state of a tour is not stored but derived from its departure and the clock, then handed to the
 * shared record builder together with the order. The seed places its orders relative to the
 * current clock, so they cover different states whatever the date.
 */
import type { GuideOrder } from '@/api/local-guide'
import { moneyOf } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { type Address, addressesOf, serviceAddress } from '../accounts/addresses'
import { TEST_USER } from '../accounts/test-user'
import { type LineOrder, pastOrder, serviceRecord } from '../payments/line-orders'
import { payTypeText } from '../payments/service-pay'
import { pictureOf, TOURS, type Tour, type TourPackage } from './tours'

const DAY = 86_400_000

interface OrderOfGuide extends LineOrder {
  tour: Tour
  package: TourPackage
  address?: Address
  /** YYYY-MM-DD HH:MM */
  departure: string
}
export const guideOrders = owned((): OrderOfGuide[] => [])

/** A tour is under way from its departure to the end of that day. */
function stateOf({ clock }: Platform, { departure }: OrderOfGuide) {
  // A text comparison, which works because both start with the date and have fixed widths. At the
  // minute of departure the tour no longer counts as ahead.
  if (clock.text() < departure) return { status: 20, text: '待出行' }
  // A tour leaving on 2026-03-09 at 09:00 is under way until midnight and finished from 2026-03-10
  // on.
  return clock.local().date === departure.slice(0, 10)
    ? { status: 25, text: '行程中' }
    : { status: 30, text: '已完成' }
}

export function orderRecord(platform: Platform, order: OrderOfGuide, origin: string): GuideOrder {
  // The tour and package come from the order itself, so no lookup by id can fail here.
  const { tour, bill, address, departure } = order
  const picture = origin + pictureOf(tour)
  // Shown as the order amount in any case, but as the paid amount only once the bill has a
  // payment.
  const amount = moneyOf(bill.fee)
  return {
    ...serviceRecord(platform, order, stateOf(platform, order)),
    product_img: picture,
    product: { product_img: picture },
    product_price: moneyOf(order.package.price),
    order_amount: amount,
    pay_amount: bill.paid ? amount : undefined,
    pay_id_text: payTypeText(bill),
    address: address && serviceAddress(address),
    localGuide: { package_brief_desc: order.package.brief, show_dep_time: `${departure}（当地时间）` },
  }
}

/** A tour that is over, one to come and one that waits for its payment. */
export function seedGuideOrders(platform: Platform) {
  const { clock } = platform
  const [address] = addressesOf(platform, TEST_USER.user)
  // daysAgo is when the order was placed and inDays when the tour leaves, both counted from now.
  // The first was placed 26 days ago for a tour 22 days ago, so it is over.
  const rows = [
    { daysAgo: 26, inDays: -22 },
    { daysAgo: 4, inDays: 3 },
    { daysAgo: 0.3, inDays: 5, unpaid: true },
  ]
  // The place picks the tour and makes the bill id, 801 to 803. inDays is taken out so that the
  // rest can be passed on to pastOrder.
  rows.forEach(({ inDays, ...placed }, place) => {
    const tour = TOURS[place]
    const chosen = tour?.packages[0]
    // Stops the seeding at once if the list of tours gets shorter than the rows above.
    if (!tour || !chosen) throw new Error(`No tour ${place}`)
    const draft = { id: 801 + place, type: 'local_guide', title: tour.name, fee: chosen.price }
    // Every seeded tour leaves at 09:00, within the hours that can be booked.
    guideOrders(platform).push({
      ...pastOrder(platform, { ...draft, ...placed }),
      tour,
      package: chosen,
      address,
      departure: `${clock.local(clock.now() + inDays * DAY).date} 09:00`,
    })
  })
}
