import type { ServerPosition } from '@/api/address'
import type { AirportTransferOrder } from '@/api/order'
import type { PayType, ServicePayment } from '@/api/pay-type'
import type { Id, Page, ServicePayChoice } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

export interface FlightRecord {
  id: Id
  airline: string
  flightNo: string
  /** Local landing date */
  date: string
  departAirport: string
  departAirportId: Id
  departTime: string
  arriveAirport: string
  arriveTime: string
  /** Suggested use time of a ride to the airport: date, a blank, time */
  use_time: string
  airport_address?: ServerPosition
}

interface FlightQuery {
  flight_no: string
  query_type: 1
  query_date: string
  /** "1" pick-up, "2" ride to the airport */
  order_type: string
}

export interface TransferVehicle {
  id: Id
  vehicle_img: string
  type_name: string
  people_num: number
  luggage_num: number
  price: number
}

export interface TravelerRecord {
  /** Empty for a new traveler */
  id: Id
  /** Surname in pinyin */
  first_name: string
  /** Given name in pinyin */
  last_name: string
  phone: string
  phone_area: string
}

export interface TransferBooking {
  adults: number
  child: number | ''
  flight_id: Id
  date: string
  time: string
  user_address_id: Id
  longitude: number
  latitude: number
  /** 1 pick-up at the airport, 2 ride to the airport */
  order_type: 1 | 2
  arriveAddress: string
  arriveAirport?: string
  airport_name?: string
  airport_address_id?: Id
  use_datetime?: string
  airportLatitude: number
  airportlongitude: number
  username: string
  mobile: string
}

/** The booking comes with the page's link, which may lack some of it: the server checks. */
interface TransferPurchase extends Partial<TransferBooking> {
  /** Absent while no traveler was chosen */
  user_traveler_id?: Id
  vehicle_id: Id
}

export const airportList = () => request.post<unknown[]>('api/user.airportTransfer.query/airportList')

export const getFlight = (query: FlightQuery) =>
  request.post<FlightRecord[]>('api/user.airportTransfer.query/flight', query)

/** `dep_time`: date and time joined by a blank */
export const getVehicle = (ride: { dep_time: string }) =>
  request.post<TransferVehicle[]>('api/user.airportTransfer.query/vehicle', ride)

export const dict = (device: { scene_id: number }) =>
  request.post<{ payment_list: PayType[] }>('api/user.airportTransfer.order/dict', device)

export const submitAndPay = (purchase: TransferPurchase & ServicePayChoice) =>
  outgoing(() => request.post<ServicePayment>('api/user.airportTransfer.order/submitAndPay', purchase))

export const getAirportPickupListApi = (page: Page) =>
  request.post<{ list: AirportTransferOrder[] }>('api/user.airportTransfer.order/list', page)

export const transferList = () => request.post<TravelerRecord[]>('api/user.traveler/transferList')

export const transferEdit = (traveler: TravelerRecord) =>
  request.post('api/user.traveler/transferEdit', traveler)
export const transferAdd = (traveler: TravelerRecord) => outgoing(() => transferEdit({ ...traveler, id: '' }))
