/*
 * Fills a fresh state with red packets, vouchers and paid delivery orders for its first user, and
 * does nothing if there is none. Times count from the given clock, and ids come from the state's
 * own counter, so the order of the steps decides which record gets which id.
 */
import type { Benefit } from './benefits'
import type { Clock } from './clock'
import { PAST_ORDERS, RED_PACKETS, VOUCHERS } from './data/past-orders'
import { sum, toCents } from './money'
import { DELIVERY, type Order } from './orders'
import { priceOf } from './pricing'
import { dayName } from './slots'
import { unitPrice } from './specs'
import type { State } from './state'

const DAY = 86_400_000
const MINUTE = 60_000

/** Gives the test user a past and something to save with. */
export function seedOrders(state: State, clock: Clock) {
  const [user] = state.users
  if (!user) return
  const { uid, mobile } = user
  const endsAfter = (days: number) => clock.now() + days * DAY
  const benefit = (
    sid: number,
    title: string,
    discount: number,
    condition: number,
    days: number,
  ): Benefit => ({
    id: state.nextId(),
    uid,
    sid,
    title,
    discount: toCents(discount),
    condition: toCents(condition),
    endsAt: endsAfter(days),
  })
  // Red packets carry sid 0 instead of a store's id; the vouchers below name their store.
  state.redPackets.push(
    ...RED_PACKETS.map(([title, discount, condition, days]) => benefit(0, title, discount, condition, days)),
  )
  state.vouchers.push(
    ...VOUCHERS.map(([sid, discount, condition, days]) =>
      benefit(sid, state.store(sid)?.title ?? '', discount, condition, days),
    ),
  )

  // Going backwards gives the last entry the lowest id and the first place in state.orders.
  // toReversed works on a copy, so the shared list keeps its order for the next state that is
  // seeded.
  for (const [sid, daysAgo, places, review] of PAST_ORDERS.toReversed()) {
    const store = state.store(sid)
    const placedAt = clock.now() - daysAgo * DAY
    // Places are positions in the store's goods. An unknown store or position yields an empty
    // list, which flatMap drops, so the order just has fewer lines.
    const lines = places
      .flatMap(place => store?.goods[place] ?? [])
      .map(goods => ({
        goodsId: goods.id,
        title: goods.title,
        picture: goods.picture,
        spec: '',
        price: toCents(unitPrice(goods)),
        num: 1,
      }))
    // Each line has num 1, so adding up the prices needs no multiplying.
    const price = priceOf(
      { goods: sum(lines.map(line => line.price)), box: 0, pack: 0, delivery: 400, service: 0 },
      [],
    )
    const id = state.nextId()
    const bill = {
      id,
      type: 'takeout',
      uid,
      sn: `${clock.text(placedAt).replace(/\D/g, '')}${id}`,
      title: store?.title ?? '',
      fee: price.final,
      deadline: placedAt + 15 * MINUTE,
      paid: { at: placedAt + MINUTE, method: 'credit' },
    }
    // Order and bill share one id, and the same bill object goes into state.bills, so a change
    // through either is seen in both. The serial stays within 1 to 40: id 1010 gives 11. The
    // address is copied so that later edits to the saved one leave the order alone.
    const order: Order = {
      id,
      uid,
      sid,
      serial: 1 + (id % 40),
      type: DELIVERY,
      takesAway: true,
      lines,
      price,
      bill,
      placedAt,
      dueAt: placedAt,
      day: dayName(clock, placedAt),
      time: clock.text(placedAt + 40 * MINUTE).slice(11, 16),
      address: state.addresses[0] && { ...state.addresses[0] },
      mobile,
      note: '',
      people: 1,
      benefits: [],
      reminders: [],
      ...(review
        ? { review: { quality: 5, delivery: 5, note: review, pictures: [], at: placedAt + DAY / 4 } }
        : {}),
    }
    state.bills.push(bill)
    state.orders.push(order)
  }
}
