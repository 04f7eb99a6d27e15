/*
 * Keeps rental orders and drivers in lists reached through the platform, and turns an order into
 * the record that the client shows. The state of a rental isn't stored: stateOf derives it from
 * the clock and the order's two times at each reading, and the deposit texts follow from it.
 * Seeding fills both lists for the test user with a finished, a coming and an unpaid rental.
 */
import type { DoorDelivery, DriverRecord, RentalOrder } from '@/api/car-rental'
import { moneyOf } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { TEST_USER } from '../accounts/test-user'
import { type LineOrder, pastOrder, serviceRecord } from '../payments/line-orders'
import { payTypeText } from '../payments/service-pay'
import { priceOf, type RentalPrice, STORES, totalOf, VEHICLES, type Vehicle } from './vehicles'

const HOUR = 3_600_000
const DAY = 24 * HOUR

/**
 * Vehicle, price and driver are held with the order, so its record is built without looking them
 * up again. Times are in milliseconds.
 */
export interface CarOrder extends LineOrder {
  vehicle: Vehicle
  price: RentalPrice
  driver: DriverRecord
  toDoor: DoorDelivery
  pickAt: number
  returnAt: number
  pickAddress: string
  returnAddress: string
}
export const rentals = owned((): CarOrder[] => [])
export const drivers = owned((): (DriverRecord & { uid: number })[] => [])

/**
 * The pick-up moment itself counts as in use, and the return moment itself as finished.
 */
function stateOf({ pickAt, returnAt }: CarOrder, now: number) {
  if (now < pickAt) return { status: 20, text: '待取车' }
  return now < returnAt ? { status: 30, text: '用车中' } : { status: 40, text: '已完成' }
}

export function orderRecord(platform: Platform, order: CarOrder, origin: string): RentalOrder {
  const { vehicle, price, driver, bill, pickAddress, returnAddress } = order
  const minute = (time: number) => platform.clock.text(time).slice(0, 16)
  const state = stateOf(order, platform.clock.now())
  const isReturned = state.status === 40
  // Zero cents become undefined, so a rental without delivery has no trip fees in its price
  // detail.
  const fee = (cents: number) => (cents ? moneyOf(cents) : undefined)
  return {
    ...serviceRecord(platform, order, state),
    product_img: origin + vehicle.picture,
    order_amount: moneyOf(bill.fee),
    pay_id_text: payTypeText(bill),
    product_attr: {
      ...vehicle.attributes,
      product_img: origin + vehicle.picture,
      product_name: vehicle.name,
    },
    carRental: {
      is_to_door: order.toDoor,
      pick_time: minute(order.pickAt),
      return_time: minute(order.returnAt),
      pick_location_name: pickAddress,
      return_location_name: returnAddress,
      pick_address: pickAddress,
      return_address: returnAddress,
    },
    credential: driver,
    price_detail: {
      product_price: fee(price.rent),
      handling_fee: fee(price.handling),
      delivery_fee: fee(price.delivery),
      pickup_fee: fee(price.pickup),
      pay_amount: bill.paid && moneyOf(bill.fee),
    },
    deposit_refund_info: bill.paid && {
      refund_time: isReturned ? platform.clock.text(order.returnAt + 2 * HOUR) : '',
      refund_status_text: isReturned ? '已退款' : '还车后退还',
      refund_amount: moneyOf(price.deposit),
      remark: isReturned ? '车况良好，押金原路退回' : '',
    },
  }
}

export function seedRentals(platform: Platform) {
  const { uid, nickname, mobile, phoneArea } = TEST_USER.user
  const driver = { id: 21, user_name: nickname, id_no: '900312145566', phone_area: phoneArea, phone: mobile }
  // The list gets a copy with the user id, while the seeded orders share the driver without it.
  drivers(platform).push({ uid, ...driver })

  // The next full hour, so that periods read like chosen ones
  const start = Math.ceil(platform.clock.now() / HOUR) * HOUR
  const store = STORES.吉隆坡?.name ?? ''
  // startsIn and days count in days from start, and the fee goes through priceOf and totalOf as
  // for a submitted order. An unknown vehicle throws, so a change to the vehicle table that drops
  // one of these ids shows up at seeding.
  const add = (
    [id, vehicleId, daysAgo]: [id: number, vehicleId: number, daysAgo: number],
    [toDoor, startsIn, days]: [toDoor: DoorDelivery, startsIn: number, days: number],
    unpaid = false,
  ) => {
    const vehicle = VEHICLES.find(({ id }) => id === vehicleId)
    if (!vehicle) throw new Error(`no vehicle ${vehicleId}`)
    const price = priceOf(vehicle, days, toDoor)
    const place = toDoor === 1 ? '安邦路 双子星公寓A-12-3' : store
    rentals(platform).push({
      ...pastOrder(platform, {
        id,
        type: 'car_rental',
        title: vehicle.name,
        fee: totalOf(price),
        daysAgo,
        unpaid,
      }),
      ...{ vehicle, price, driver, toDoor, pickAddress: place, returnAddress: place },
      pickAt: start + startsIn * DAY,
      returnAt: start + (startsIn + days) * DAY,
    })
  }
  // Picked up 30 days before start and returned 3 days later, so it reads as finished.
  add([751, 301, 33], [2, -30, 3])
  // Car 106 delivered for 3 days: 42000 rent, 30000 deposit, 1500 handling and 6000 for the trips
  // make 79500 cents.
  add([752, 106, 3], [1, 4, 3])
  // Ordered 0.1 days ago, which is 2.4 hours, and not paid.
  add([753, 304, 0.1], [2, 12, 3], true)
}
