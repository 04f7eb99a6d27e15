/*
 * Stores airport rides and travelers and turns a ride into the order record that the app shows. A
 * ride's state isn't stored: it follows from the clock, the time of payment and the time of the
 * ride, so nothing has to update rides as time passes. Driver and delivery code depend on that
 * state. The seed adds a past ride and two to come for the test user.
 */
import type { TravelerRecord } from '@/api/airport-transfer'
import type { AirportTransferOrder } from '@/api/order'
import { toRinggit } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { type Address, addressesOf, serviceAddress } from '../accounts/addresses'
import { TEST_USER } from '../accounts/test-user'
import { type LineOrder, pastOrder, serviceRecord } from '../payments/line-orders'
import { payTypeText } from '../payments/service-pay'

const MINUTE = 60_000
const DAY = 1440 * MINUTE
/** After the payment, until a driver takes the ride */
const ASSIGNMENT = MINUTE
/**
 * Counted from the pick-up; after it the ride is taken as done.
 */
const LONGEST_RIDE = 120 * MINUTE

interface Ride extends LineOrder {
  /** 1 from the airport, 2 to it */
  direction: 1 | 2
  /**
   * The pick-up time in milliseconds, not the time of ordering.
   */
  at: number
  airport: string
  flightNo: string
  address?: Address
  traveller?: TravelerRecord
}
export const rides = owned((): Ride[] => [])
export const travelers = owned((): (TravelerRecord & { uid: number })[] => [])

/**
 * The latest state is tested first, since a finished ride also meets the test for an assigned one.
 * Paid at 10:00, a ride waits until 10:01 and has a driver after that. Without a payment `now`
 * stands in for its time, so the second test can't succeed.
 */
function stateOf({ at, bill }: Ride, now: number) {
  if (now > at + LONGEST_RIDE) return { status: 40, text: '已完成' }
  if (now > (bill.paid?.at ?? now) + ASSIGNMENT) return { status: 30, text: '司机已接单' }
  return { status: 25, text: '待派车' }
}

export function rideRecord(platform: Platform, ride: Ride, origin: string): AirportTransferOrder {
  const { bill, address } = ride
  const state = stateOf(ride, platform.clock.now())
  // An unpaid ride also reaches status 40 once its time is over, so the payment is asked for
  // separately.
  const isAssigned = Boolean(bill.paid) && state.status >= 30
  // Without a driver this is false, and spreading false adds no fields.
  const driver = isAssigned && {
    driver_name: '拉赫曼',
    driver_phone: '+60123456701',
    vehicle_no: 'VKL 2816',
    driver_contact_url: `${origin}/api/service`,
  }
  // The delivery code has four digits, 1000 to 9999, and stays the same for a bill: id 851 gives
  // 1000 + 7069 = 8069.
  return {
    ...serviceRecord(platform, ride, state),
    order_type: ride.direction,
    order_amount: toRinggit(bill.fee),
    pay_id_text: payTypeText(bill),
    choose_datetime: platform.clock.text(ride.at).slice(0, 16),
    airport_name: ride.airport,
    address: address && serviceAddress(address),
    delivery_code: isAssigned ? String(1000 + ((bill.id * 7919) % 9000)) : '',
    vehicle: { type_name: bill.title, ...driver },
    traveller: ride.traveller,
    flightInfo: { flight_no: ride.flightNo },
  }
}

export function seedRides(platform: Platform) {
  const { uid } = TEST_USER.user
  const traveller = {
    id: 81,
    first_name: 'CHEN',
    last_name: 'XIAOMAN',
    phone: '123456789',
    phone_area: '+60',
  }
  // A copy with the uid, so the traveller on the rides below is without it.
  travelers(platform).push({ ...traveller, uid })

  const [address] = addressesOf(platform, TEST_USER.user)
  // `daysAgo` is when the ride was ordered, `inDays` when it takes place; a negative number lies
  // in the past.
  const add = (
    [id, title, fee, daysAgo]: [id: number, title: string, fee: number, daysAgo: number],
    ride: Pick<Ride, 'direction' | 'flightNo'> & { inDays: number },
  ) =>
    rides(platform).push({
      ...pastOrder(platform, { id, type: 'airport_transfer', title, fee, daysAgo }),
      direction: ride.direction,
      flightNo: ride.flightNo,
      at: platform.clock.now() + ride.inDays * DAY,
      airport: '吉隆坡国际机场 KLIA T1',
      address,
      traveller,
    })
  // Ordered 20 days ago and driven 16 days ago, so it shows as done.
  add([851, '经济五座', 6500, 20], { direction: 1, flightNo: 'FM863', inDays: -16 })
  add([852, '舒适七座', 9800, 1], { direction: 2, flightNo: 'FM864', inDays: 1 })
  add([853, '经济五座', 6500, 0], { direction: 1, flightNo: 'CZ349', inDays: 9 })
}
