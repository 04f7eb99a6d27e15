/*
 * Keeps the bookings of homestay rooms and works out which rooms are free. Preview and submit both
 * pass through readStay, which checks the dates, picks a room and sets the fee; submit then opens
 * a bill and stores the order. No status is saved: stateOf derives it from the bill, the dates and
 * the clock whenever an order is read, so expiry and check-out need no timer. Dates are YYYY-MM-DD
 * strings compared as text, and `end` is the day of departure, not a night.
 */
import type * as client from '@/api/tour'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import { toRinggit } from '../../kit/money'
import { coverPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { openBill, PAYMENT_TIME } from '../payments/bills'
import { findOrder, type LineOrder, ordersOf, pastOrder } from '../payments/line-orders'
import { findHouse, HOMESTAYS, type Homestay, type House, type Room } from './stores'

const DAY = 86_400_000
/**
 * In cents, so 100 ringgit. It is added to the bill on top of the fee.
 */
const DEPOSIT = 10_000
/** Days of one unit, on average */
const UNIT_DAYS = { day: 1, week: 7, month: 30.44, quarter: 91.31, year: 365.25 }

interface StayOrder extends LineOrder {
  homestay: Homestay
  house: House
  room: Room
  start: string
  end: string
  /** In cents, without the deposit */
  fee: number
  /**
   * The client's own wording for the duration, stored to be shown again. Calculations use `start`
   * and `end` instead.
   */
  length: string
  guest: { name: string; phone: string; identity: string; remark: string }
}
const stayOrders = owned((): StayOrder[] => [])

/**
 * Date-only strings parse as midnight UTC, so the difference is whole days. An empty date makes
 * the result NaN, which readStay must refuse.
 */
const nights = (start: string, end: string) => Math.round((Date.parse(end) - Date.parse(start)) / DAY)

/**
 * True while the order can still be paid. A bill without a deadline stays open until it is paid or
 * closed.
 */
const isOpen = ({ clock }: Platform, { bill }: StayOrder) =>
  !bill.paid && !bill.closedAt && (bill.deadline ?? Infinity) > clock.now()

type Nights = Pick<StayOrder, 'start' | 'end'>
/**
 * Both comparisons are strict, so one guest can arrive on the day another leaves: for 03-07 to
 * 03-09 and 03-09 to 03-11, the first end is not greater than the second start.
 */
const overlap = (one: Nights, other: Nights) => one.start < other.end && one.end > other.start

/** Rooms that nobody has in these nights. What the user left unpaid is no obstacle to a new order. */
export function freeRooms(platform: Platform, { rooms }: House, start: string, end: string, uid?: number) {
  // A paid stay blocks its room until it is refunded. An unpaid one blocks it only while open, and
  // only for others; without a uid, every open order counts.
  const taken = stayOrders(platform)
    .filter(order => overlap(order, { start, end }) && !order.bill.refundedAt)
    .filter(order => order.bill.paid || (order.uid !== uid && isOpen(platform, order)))
    .map(({ room }) => room.id)
  return rooms.filter(({ id }) => !taken.includes(id))
}

function readStay(platform: Platform, { input, user }: UserCall) {
  const found = findHouse(input.number('id'))
  if (!found?.house.isOpen) throw new Refusal('该房间暂不接受预订！')
  const { homestay, house } = found
  const [start, end] = [input.text('start_date'), input.text('end_date')]
  // Units are rounded, because months and years differ in length: 31 nights divided by 30.44 is
  // 1.02, so one month. The fee counts these units, not the nights.
  const units = Math.round(nights(start, end) / UNIT_DAYS[house.unit])
  // Written as negated conditions so that NaN fails too: a comparison with NaN is false, and its
  // negation refuses the stay. Arriving today is allowed.
  if (!(start >= platform.clock.local().date) || !(units >= house.least && units <= house.most))
    throw new Refusal('入住日期不正确，请重新选择')
  const free = freeRooms(platform, house, start, end, user.uid)
  const wanted = input.number('room_id')
  // Without a room_id the first free room is taken; a requested room has to be free itself, and no
  // other is offered in its place.
  const room = free.find(({ id }) => !wanted || id === wanted)
  if (!room) throw new Refusal('该房间在所选日期已被预订，请重新选择')
  return { homestay, house, room, start, end, fee: room.price * units }
}

/**
 * 0 awaits payment and 5 is expired, closed or refunded. A paid stay is 1 until 14:00 on the first
 * day, 2 until 12:00 on the last, 3 until 20:00 that evening, then 4. Comparing text works because
 * the clock's text starts with the date and time in the same padded form.
 */
function stateOf(platform: Platform, order: StayOrder) {
  if (!order.bill.paid) return isOpen(platform, order) ? 0 : 5
  if (order.bill.refundedAt) return 5
  const now = platform.clock.text()
  if (now < `${order.start} 14:00`) return 1
  if (now < `${order.end} 12:00`) return 2
  return now < `${order.end} 20:00` ? 3 : 4
}

function submit(platform: Platform, call: UserCall) {
  const { user, input } = call
  const stay = readStay(platform, call)
  const [name, phone, identity] = ['name', 'phone', 'IDnum'].map(field => input.text(field).trim())
  if (!name || !phone || !identity) throw new Refusal('请填写完整的入住人信息')
  // readStay ignored the user's own unpaid orders when it chose the room, so those for the same
  // room and overlapping nights are closed now; otherwise two open bills could claim one night.
  // This waits until all checks have passed, so a refused request leaves the older order payable.
  for (const order of stayOrders(platform).filter(({ uid }) => uid === user.uid))
    if (order.room.id === stay.room.id && overlap(order, stay) && isOpen(platform, order))
      order.bill.closedAt = platform.clock.now()
  const bill = openBill(platform, {
    type: 'tour',
    uid: user.uid,
    title: stay.house.name,
    fee: stay.fee + DEPOSIT,
    deadline: platform.clock.now() + PAYMENT_TIME,
  })
  const guest = { name, phone, identity, remark: input.text('remark') }
  stayOrders(platform).push({ ...stay, uid: user.uid, bill, guest, length: input.text('show_day') })
  return { order_id: bill.id }
}

function orderRecord(platform: Platform, order: StayOrder, origin: string): client.HomestayOrder {
  const { homestay, house, room, start, end, bill, guest } = order
  const status = stateOf(platform, order)
  const isInside = status >= 2 && status <= 4
  // The door code is given out only during the stay, in state 2. It is computed from the bill id,
  // so it stays the same and has six digits: for bill 972, 972 * 7919 modulo 900000 is 497268,
  // plus 100000 gives 597268.
  return {
    store_name: homestay.name,
    store_id: homestay.id,
    store_tel: homestay.tel,
    address: homestay.place.address,
    longitude: [homestay.place.lat, homestay.place.lng],
    status,
    is_pay: bill.paid ? 1 : 0,
    cover_url: origin + coverPath(house.icon, house.id * 23),
    house_name: house.name,
    start_date: start,
    end_date: end,
    show_day: order.length,
    nights_num: nights(start, end),
    open_door_pwd: status === 2 ? String(100_000 + ((bill.id * 7919) % 900_000)) : '',
    check_in_person: [{ name: guest.name, phones: guest.phone, IDnum: guest.identity }],
    entering_room: isInside ? [{ date: start, room_name: room.name, day: `${nights(start, end)}天` }] : [],
    deposit_price: toRinggit(DEPOSIT),
    price: toRinggit(order.fee),
    is_villa: house.isVilla ? 1 : 0,
    room_name: room.name,
    remark: guest.remark,
    order_no: bill.sn,
    pay_price: toRinggit(bill.fee),
  }
}

export function orderCalls({ post }: Api, platform: Platform) {
  const path = (name: string) => `api/user.tour.house_order/${name}`
  post<typeof client.HouseOrderSubmitPreview>(path('submit_preview'), call => {
    const { homestay, house, start, end, fee } = readStay(platform, call)
    // Fills in the guest from the first of the user's orders. Without one, `address` is undefined.
    const last = ordersOf(stayOrders(platform), call)[0]?.guest
    // For display only: the preview reports is_member 0, and submit bills the full fee plus the
    // deposit.
    const memberFee = toRinggit(Math.round(fee * 0.9))
    return {
      store_name: homestay.name,
      house_name: house.name,
      house_cover_url: call.origin + coverPath(house.icon, house.id * 23),
      start_date: start,
      end_date: end,
      night_num: nights(start, end),
      price: toRinggit(fee),
      member_price: memberFee,
      special: memberFee,
      cash_pledge: toRinggit(DEPOSIT),
      is_member: 0,
      free_night: 0,
      free_des: '',
      address: last && { name: last.name, phone: last.phone, remark: '', identity_num: last.identity },
    }
  })
  post<typeof client.HotelUserHomeOrderSubmit>(path('submit'), call => submit(platform, call))
  post<typeof client.HotelUserHomeOrderList>(path('list'), call => {
    // -1, also the default, lists all orders. Since states are derived, they are worked out before
    // the filter can compare them.
    const wanted = call.input.number('status', -1)
    return ordersOf(stayOrders(platform), call)
      .map(order => ({ order, status: stateOf(platform, order) }))
      .filter(({ status }) => wanted === -1 || status === wanted)
      .map(({ order, status }) => ({
        id: order.bill.id,
        house_name: order.house.name,
        house_title: `${order.homestay.name} · ${order.room.name}`,
        status,
        start_date: order.start,
        end_date: order.end,
        price: toRinggit(order.bill.fee),
      }))
  })
  post<typeof client.HotelUserHomeOrderDetail>(path('detail'), call => ({
    data: orderRecord(platform, findOrder(stayOrders(platform), call), call.origin),
  }))
}

/** A stay that is over, and one that the test user is in. */
export function seedOrders(platform: Platform) {
  const dateIn = (days: number) => platform.clock.local(platform.clock.now() + days * DAY).date
  // Takes the first room of the first house and does nothing if the homestay has none. Arrival
  // falls on the day after the order was placed, daysAgo days back.
  const add = (id: number, place: number, daysAgo: number, length: number) => {
    const homestay = HOMESTAYS[place]
    const house = homestay?.houses[0]
    const room = house?.rooms[0]
    if (!homestay || !room) return
    const fee = room.price * length
    stayOrders(platform).push({
      ...pastOrder(platform, { id, type: 'tour', title: house.name, fee: fee + DEPOSIT, daysAgo }),
      homestay,
      house,
      room,
      start: dateIn(1 - daysAgo),
      end: dateIn(1 - daysAgo + length),
      fee,
      length: `${length}晚`,
      guest: { name: '陈小满', phone: '+60123456789', identity: '110101199003078515', remark: '' },
    })
  }
  // The first stay began 39 days ago and ended 36 days ago. The second began yesterday and ends in
  // two days, so today lies within it.
  add(971, 0, 40, 3)
  add(972, 1, 2, 3)
}
