/*
 * Serves car rental from the search to the list of orders. The search calls answer from fixed
 * vehicle tables, and readSearch turns the two times of a request into charged days. Ordering uses
 * the same reading and the same price functions as the detail, so the bill comes to what the form
 * showed. Driver calls keep the drivers of a user, one of whom an order must name. A rental is
 * stored together with its bill, and later reads and payments find it by the bill's number.
 */
import type * as client from '@/api/car-rental'
import { type Api, type GuestCall, Refusal } from '../../kit/api'
import type { Area } from '../../kit/area'
import { Input } from '../../kit/input'
import { moneyOf } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { ordersOf } from '../payments/line-orders'
import { goPay, submitAndPay } from '../payments/service-pay'
import { type CarOrder, drivers, orderRecord, rentals, seedRentals } from './orders'
import {
  chargedDays,
  GROUP_NAMES,
  LABELS,
  priceOf,
  STORES,
  TO_DOOR,
  totalOf,
  VEHICLES,
  type Vehicle,
} from './vehicles'

const TYPE = 'car_rental'
const DAY = 86_400_000

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null
/**
 * Reads a nested object of the request as an Input of its own. A missing or plain value becomes an
 * empty Input, so fields can be asked for without a check first.
 */
const recordIn = ({ input }: GuestCall, name: string) => {
  const value = input.fields[name]
  return new Input(isRecord(value) ? value : {})
}

/** What a search asks for. */
function readSearch({ input }: GuestCall) {
  // Request times carry no zone and are read as UTC+8: '2026-03-05 10:00' becomes
  // 2026-03-05T10:00:00+08:00. Text that doesn't parse gives NaN.
  const time = (name: string) => Date.parse(`${input.text(name).replace(' ', 'T')}:00+08:00`)
  const [pickAt, returnAt] = [time('pick_time'), time('return_time')]
  // Written as a negation so that NaN is refused too; a test for returnAt <= pickAt would let a
  // missing time through.
  if (!(returnAt > pickAt)) throw new Refusal('请选择完整的租车时间')
  const toDoor: client.DoorDelivery = input.number('is_to_door') === 1 ? 1 : 2
  return { pickAt, returnAt, toDoor, days: chargedDays(returnAt - pickAt) }
}

/**
 * Collecting at a store (2) is open to any car, while delivery (1) needs the TO_DOOR label, which
 * the Hilux lacks.
 */
const canRent = ({ labels }: Vehicle, toDoor: client.DoorDelivery) => toDoor === 2 || labels.includes(TO_DOOR)

const storeIn = (city: string) => {
  const store = STORES[city]
  if (!store) throw new Refusal('该城市暂无门店')
  return store
}

/** Rented cars: what can be had when, and the orders. */
function searches({ open }: Api, { clock }: Platform) {
  open.post<typeof client.getDictApi>('api/user.product.carRental/dict', () => ({
    label_list: LABELS,
    city_list: Object.keys(STORES),
    choose_time: {
      date: { start: clock.local().date, end: clock.local(clock.now() + 180 * DAY).date },
      time: { start: '08:00', end: '22:00' },
    },
  }))

  open.post<typeof client.vehicleCateListApi>('api/user.product.carRental/vehicleCateList', call => {
    const { toDoor } = readSearch(call)
    return GROUP_NAMES.map(({ id, name }) => {
      const vehicles = VEHICLES.filter(vehicle => vehicle.groupId === id)
      // The count depends on delivery, but the lowest rate is taken over the whole group. With
      // delivery the last group shows 0 cars and still RM258; a minimum over no cars would be
      // Infinity.
      return {
        group_id: id,
        group_name: name,
        count: vehicles.filter(vehicle => canRent(vehicle, toDoor)).length,
        sale_price_text: `RM${Math.min(...vehicles.map(({ rate }) => rate)) / 100}起`,
      }
    })
  })

  // From the chosen group on, so that the list goes on where the group ends
  open.post<typeof client.getListApi>('api/user.product.carRental/list', call => {
    const { toDoor, days } = readSearch(call)
    const label = call.input.number('label_id')
    // A label of 0 filters nothing, and a group of 0 starts the list at the first group.
    const found = VEHICLES.filter(
      vehicle =>
        canRent(vehicle, toDoor) &&
        vehicle.groupId >= call.input.number('group_id') &&
        (!label || vehicle.labels.includes(label)),
    )
    // The total here is rent alone: 9800 cents for 1.5 days make 14700. The deposit and fees are
    // added in the detail.
    return {
      count: found.length,
      list: call.input.page(found).map(vehicle => ({
        id: vehicle.id,
        group_id: vehicle.groupId,
        product_name: vehicle.name,
        product_img: call.origin + vehicle.picture,
        product_attrs: vehicle.attributes,
        price_info: {
          total_price: moneyOf(vehicle.rate * days),
          avg_price: moneyOf(vehicle.rate),
          avg_price_text: `日均RM${vehicle.rate / 100}`,
        },
      })),
    }
  })

  open.post<typeof client.getDetailApi>('api/user.product.carRental/detail', call => {
    const { toDoor, days } = readSearch(call)
    const vehicle = VEHICLES.find(({ id }) => id === call.input.number('pid'))
    if (!vehicle) throw new Refusal('车辆不存在或已下架')
    const store = storeIn(call.input.text('pick_city'))
    const price = priceOf(vehicle, days, toDoor)
    // Without delivery the spread of false adds nothing, so the two trip fees are absent instead
    // of zero.
    return {
      product_name: vehicle.name,
      group_name: vehicle.attributes.group_name,
      product_img_detail_list: [call.origin + vehicle.picture],
      product_attrs: vehicle.attributes,
      store_address: {
        address: `${store.name} ${store.address}`,
        location_x: store.lat,
        location_y: store.lng,
      },
      pick_desc: '请携带本人身份证或护照、驾驶证原件，驾龄满一年。',
      use_desc: '仅限马来西亚半岛境内使用，不可驶入新加坡和泰国。',
      price_info: {
        total_price: moneyOf(totalOf(price)),
        product_price: moneyOf(price.rent),
        deposit_price: moneyOf(price.deposit),
        handling_fee: { ...moneyOf(price.handling), desc: '车辆清洁与整备' },
        ...(toDoor === 1 && {
          delivery_fee: { ...moneyOf(price.delivery), desc: '店员送车到指定地点' },
          pickup_fee: { ...moneyOf(price.pickup), desc: '店员到指定地点取车' },
        }),
      },
    }
  })
}

function driverCalls({ post }: Api, platform: Platform) {
  post<typeof client.getIdCardListApi>('api/user.member.mine/idCardList', ({ user }) =>
    drivers(platform)
      .filter(({ uid }) => uid === user.uid)
      .map(({ uid, ...driver }) => driver),
  )
  post('api/user.member.mine/addIdCard', ({ input, user }) => {
    const fields = {
      user_name: input.text('user_name'),
      id_no: input.text('id_no'),
      phone_area: input.text('phone_area'),
      phone: input.text('phone'),
    }
    if (Object.values(fields).includes('')) throw new Refusal('请填写完整的驾驶员信息')
    const id = input.number('id')
    // An id of 0 means a new driver; any other id must belong to one of the caller's own.
    if (!id) return void drivers(platform).push({ uid: user.uid, id: platform.nextId(), ...fields })
    const known = drivers(platform).find(driver => driver.uid === user.uid && driver.id === id)
    if (!known) throw new Refusal('驾驶员不存在')
    // This changes the stored row in place. Orders hold a copy of the driver, so they keep the
    // details they were made with.
    Object.assign(known, fields)
  })
}

function orderCalls({ post }: Api, platform: Platform) {
  post<typeof client.submitAndPayApi>('api/user.order.carRental/submitAndPay', call => {
    const { pickAt, returnAt, toDoor, days } = readSearch(call)
    const vehicle = VEHICLES.find(({ id }) => id === call.input.number('pid'))
    // Delivery is checked again because the detail call also answers for cars that can't be
    // delivered.
    if (!vehicle || !canRent(vehicle, toDoor)) throw new Refusal('车辆不存在或已下架')
    if (pickAt < platform.clock.now()) throw new Refusal('取车时间已过，请重新选择租车时间')
    const uid = call.user.uid
    const driver = drivers(platform).find(
      row => row.uid === uid && row.id === call.input.number('certificate_id'),
    )
    if (!driver) throw new Refusal('请选择驾驶员')
    // Both cities need a store even when the car is delivered, since these lookups run before the
    // addresses are chosen. An empty return city means the pick-up city.
    const store = storeIn(call.input.text('pick_city')).name
    const backAt = storeIn(call.input.text('return_city') || call.input.text('pick_city')).name
    const price = priceOf(vehicle, days, toDoor)
    // The rest pattern makes the copy that the order keeps, without the user id.
    const { uid: owner, ...credential } = driver
    // The callback receives the bill and stores the rental with it. The refusals above therefore
    // come first, while there is no bill yet.
    return submitAndPay(platform, call, { type: TYPE, title: vehicle.name, fee: totalOf(price) }, bill =>
      rentals(platform).push({
        ...{ uid, bill, vehicle, price, driver: credential, toDoor, pickAt, returnAt },
        pickAddress: toDoor === 1 ? call.input.text('address_name') : store,
        returnAddress: toDoor === 1 ? recordIn(call, 'return').text('address_name') : backAt,
      }),
    )
  })

  const findOrder = (orders: CarOrder[], sn: string) => {
    const order = orders.find(({ bill }) => bill.sn === sn)
    if (!order) throw new Refusal('订单不存在')
    return order
  }
  post<typeof client.goPayApi>('api/user.order.carRental/goPay', call => {
    const order = findOrder(ordersOf(rentals(platform), call), call.input.text('sn'))
    // An order can stay unpaid past its pick-up time, so the check made on submitting is repeated
    // before paying.
    if (order.pickAt < platform.clock.now()) throw new Refusal('取车时间已过，请重新下单')
    return goPay(platform, call, order.bill)
  })
  post<typeof client.orderListApi>('api/user.order.carRental/list', call => ({
    list: call.input
      .page(ordersOf(rentals(platform), call))
      .map(order => orderRecord(platform, order, call.origin)),
  }))
  post<typeof client.orderDetailApi>('api/user.order.carRental/detail', call =>
    orderRecord(platform, findOrder(ordersOf(rentals(platform), call), call.input.text('sn')), call.origin),
  )
}

export const carRentalArea: Area = {
  calls(api, platform) {
    searches(api, platform)
    driverCalls(api, platform)
    orderCalls(api, platform)
  },
  seed: seedRentals,
}
