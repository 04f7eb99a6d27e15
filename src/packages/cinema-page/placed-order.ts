import type { MovieOrderRequest } from '@/api/movie'
import type { Id } from '@/api/wire'
import { placedOrders, settleOrder } from '@/base/sent'
import { canStillBePaid } from '@/common/pay/counter'
import { decodeRecord } from '@/utils/route'
import type { SeatChoice } from './booking'

// The platform tells of a held seat that it is taken, not by whom: those of the user's own unpaid order are still
// theirs.

const seatIds = ({ buy_seats_id = '' }: Partial<MovieOrderRequest>) => buy_seats_id.split(',')

/** What the user has ordered for a show, and not yet paid */
export function orderFor(showId: Id) {
  const orders = placedOrders('movie').map(one => ({
    ...one,
    terms: decodeRecord<MovieOrderRequest>(one.item) ?? {},
  }))
  return orders.findLast(({ terms }) => String(terms.showId) === String(showId))
}

/** The order that was placed for exactly these seats */
export function orderOf({ showId, buySeats }: SeatChoice) {
  const placed = orderFor(showId)
  const ids = new Set(placed && seatIds(placed.terms))
  return ids.size === buySeats.length && buySeats.every(({ seatId }) => ids.has(seatId)) ? placed : undefined
}

/** The seats of a show that the user's own order holds, as long as it can be paid */
export async function ownSeats(showId: Id): Promise<string[]> {
  const placed = orderFor(showId)
  return placed && (await canStillBePaid(placed.order)) ? seatIds(placed.terms) : []
}

/** The seats are paid: their orders on other terms, such as another phone number, would pay for them again. */
export function settleSeats({ showId, buySeats }: SeatChoice) {
  for (const { item, order } of placedOrders('movie')) {
    const terms = decodeRecord<MovieOrderRequest>(item) ?? {}
    const ids = seatIds(terms)
    if (String(terms.showId) === String(showId) && buySeats.some(({ seatId }) => ids.includes(seatId)))
      settleOrder(order)
  }
}
