import { getSeats, type MovieOrderRequest, type SeatMap } from '@/api/movie'
import type { Id } from '@/api/wire'
import { aside } from '@/base/aside'
import { isPayable } from '@/common/pay/counter'
import { isId, isNumber, isText, recordOf } from '@/platform/shape'
import { getCache, removeCache, setCache } from '@/utils/cache'
import type { SeatChoice } from './booking'

// The platform tells of a held seat that it is taken, not by whom. So the device keeps the order that the user
// has placed and not yet paid: its seats are still theirs.
const KEY = 'movie_order'
const A_DAY = 24 * 60 * 60

export interface PlacedOrder {
  id: Id
  order: MovieOrderRequest
}

const isPlacedOrder = recordOf<PlacedOrder>({
  id: isId,
  order: recordOf<MovieOrderRequest>({
    buy_seats_id: isText,
    showId: isId,
    ticket_model: isNumber,
    mobile: isText,
    accept_change_seat: isNumber,
  }),
})

export const keepOrder = (placed: PlacedOrder) => setCache(KEY, placed, A_DAY)
export const forgetOrder = () => removeCache(KEY)

function placedOrder(showId: Id) {
  const placed = getCache(KEY, isPlacedOrder)
  return placed && String(placed.order.showId) === String(showId) ? placed : undefined
}

const seatIds = ({ order }: PlacedOrder) => order.buy_seats_id.split(',')

/** The order that was placed for exactly these seats */
export function orderOf({ showId, buySeats }: SeatChoice) {
  const placed = placedOrder(showId)
  const ids = new Set(placed && seatIds(placed))
  return ids.size === buySeats.length && buySeats.every(({ seatId }) => ids.has(seatId)) ? placed : undefined
}

const holds = (placed: PlacedOrder, { movieFilmSeatData: seats }: SeatMap) => {
  const ids = seatIds(placed)
  return seats.some(({ seatId, status }) => status !== 'N' && ids.includes(seatId))
}

/** Whether the platform keeps the seats for this order, so that no other one can have them */
export const isHeld = async (placed: PlacedOrder) =>
  holds(placed, await getSeats({ showId: placed.order.showId }))

/** The taken seats of a show that are the user's own, by an order that can still be paid */
export async function ownSeats(showId: Id, map: SeatMap): Promise<string[]> {
  const placed = placedOrder(showId)
  if (!placed || !holds(placed, map)) return []
  return (await aside(isPayable({ id: placed.id, orderType: 'movie' }), true, '[cinema]查询待付订单失败'))
    ? seatIds(placed)
    : []
}
