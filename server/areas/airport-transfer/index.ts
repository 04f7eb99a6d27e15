/*
 * Takes a traveler from a flight number to a paid ride: look up the flight, list the cars for a
 * time, then submit and pay. Submitting trusts none of the earlier answers and looks up car, price
 * and flight again from their ids. Paid or not, rides are read back through rideRecord, which
 * works out their state when asked. The same area keeps the travelers whom a user can book for.
 */
import type * as client from '@/api/airport-transfer'
import type { getAirportPickupDetail } from '@/api/order'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import { toRinggit } from '../../kit/money'
import { goodsPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { chosenAddress } from '../accounts/addresses'
import { ordersOf } from '../payments/line-orders'
import { payTypes, submitAndPay } from '../payments/service-pay'
import { findFlight, flightOf, minuteOf } from './flights'
import { rideRecord, rides, seedRides, travelers } from './rides'

/** So long ahead no cars are planned yet. */
const HORIZON = 90 * 86_400_000

/** `price` in cents */
const VEHICLES = [
  { id: 1, name: '经济五座', icon: 'automobile', people: 4, luggage: 2, price: 6500 },
  { id: 2, name: '舒适五座', icon: 'oncoming-automobile', people: 4, luggage: 3, price: 8200 },
  { id: 3, name: '舒适七座', icon: 'sport-utility-vehicle', people: 6, luggage: 4, price: 9800 },
  { id: 4, name: '商务十座', icon: 'minibus', people: 9, luggage: 9, price: 16800 },
]

/** Rides from and to the airport. */
function calls({ open, post }: Api, platform: Platform) {
  const { clock } = platform

  open.post<typeof client.getFlight>('api/user.airportTransfer.query/flight', ({ input }) => {
    // `FM 863` finds FM863 as well.
    const no = input.text('flight_no').replaceAll(' ', '')
    const flight = findFlight(platform, no, input.text('query_date'), input.number('order_type'))
    // The client expects a list, so an unknown flight is an empty one and not a refusal.
    return flight ? [flight] : []
  })
  open.post<typeof client.getVehicle>('api/user.airportTransfer.query/vehicle', ({ input, origin }) => {
    // Text that isn't a date with a time to the minute becomes 0 and is refused as past.
    const at = minuteOf(input.text('dep_time'))
    if (at <= clock.now()) throw new Refusal('用车时间已过，请重新选择')
    // Too far ahead is no mistake of the user, so the answer is an empty list.
    if (at > clock.now() + HORIZON) return []
    return VEHICLES.map(({ id, name, icon, people, luggage, price }) => ({
      id,
      vehicle_img: origin + goodsPath(icon, name),
      type_name: name,
      people_num: people,
      luggage_num: luggage,
      price: toRinggit(price),
    }))
  })
  open.post<typeof client.dict>('api/user.airportTransfer.order/dict', ({ origin }) => ({
    payment_list: payTypes(origin),
  }))

  post<typeof client.submitAndPay>('api/user.airportTransfer.order/submitAndPay', call => {
    const { input, user } = call
    // The fee is taken from this entry, so a price sent along by the client has no effect.
    const vehicle = VEHICLES.find(({ id }) => id === input.number('vehicle_id'))
    if (!vehicle) throw new Refusal('请选择车辆')
    // Anything but 1 counts as a ride to the airport.
    const direction = input.number('order_type') === 1 ? 1 : 2
    // An id like `FM863_2026-03-05` is split and looked up anew. The direction has to fit too:
    // FM863 lands here, so it is found only with direction 1.
    const flight = flightOf(platform, input.text('flight_id'), direction)
    if (!flight) throw new Refusal('航班不存在，请重新选择')
    // Checked again, as time may have run out since the cars were listed.
    const at = minuteOf(`${input.text('date')} ${input.text('time')}`)
    if (at <= clock.now()) throw new Refusal('用车时间已过，请重新选择')
    const address = chosenAddress(platform, call)
    const purchase = { type: 'airport_transfer', title: vehicle.name, fee: vehicle.price }
    // The ride is entered with the bill that submitAndPay passes in, so the refusals above leave
    // neither behind. An id that matches none of the user's travelers falls back to the contact.
    // The airport is the one at this end: where a landing flight arrives, or where a departing one
    // leaves.
    return submitAndPay(platform, call, purchase, bill =>
      rides(platform).push({
        ...{ uid: user.uid, bill, direction, at, address },
        airport: direction === 1 ? flight.arriveAirport : flight.departAirport,
        flightNo: flight.flightNo,
        traveller:
          travelersOf(call).find(({ id }) => id === input.number('user_traveler_id')) ?? contactOf(call),
      }),
    )
  })

  post<typeof client.getAirportPickupListApi>('api/user.airportTransfer.order/list', call => ({
    list: call.input
      .page(ordersOf(rides(platform), call))
      .map(ride => rideRecord(platform, ride, call.origin)),
  }))
  post<typeof getAirportPickupDetail>('api/user.airportTransfer.order/detail', call => {
    // Searches the same rides that the list shows, so an unknown number and one outside them get
    // the same answer.
    const ride = ordersOf(rides(platform), call).find(({ bill }) => bill.sn === call.input.text('sn'))
    if (!ride) throw new Refusal('订单不存在')
    return rideRecord(platform, ride, call.origin)
  })

  /** Who books without a traveler rides under the name of the address. */
  const contactOf = ({ input }: UserCall) => ({
    id: '',
    first_name: input.text('username'),
    last_name: '',
    phone: input.text('mobile'),
    phone_area: '',
  })
  // Declared after handlers that use it, which works because those run only once calls() has
  // finished.
  const travelersOf = ({ user }: UserCall) => travelers(platform).filter(({ uid }) => uid === user.uid)
  // The uid serves for finding the owner and is left out of the answer.
  post<typeof client.transferList>('api/user.traveler/transferList', call =>
    travelersOf(call).map(({ uid, ...traveler }) => traveler),
  )
  // One call both adds and changes: without an id a new traveler is stored, with one the known
  // traveler is updated.
  post('api/user.traveler/transferEdit', call => {
    const { input, user } = call
    const fields = {
      first_name: input.text('first_name'),
      last_name: input.text('last_name'),
      phone: input.text('phone'),
      phone_area: input.text('phone_area'),
    }
    // One empty field is enough to refuse, before anything is stored.
    if (Object.values(fields).some(text => !text)) throw new Refusal('请填写完整信息')
    if (!input.text('id')) {
      travelers(platform).push({ uid: user.uid, id: platform.nextId(), ...fields })
      return
    }
    // Looked up among the user's own travelers, so the id of someone else's is refused as unknown.
    const known = travelersOf(call).find(({ id }) => id === input.number('id'))
    if (!known) throw new Refusal('乘车人不存在')
    // Changes the stored record in place; its uid and id stay, as `fields` has neither.
    Object.assign(known, fields)
  })
}

export const airportTransferArea: Area = { calls, seed: seedRides }
