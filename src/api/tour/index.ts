import request, { outgoing } from '@/utils/request'
import type { Amount, Id, Keyed } from '../wire'

/** How a house is rented: by the night, or by longer periods. */
export type RentUnit = 'day' | 'week' | 'month' | 'quarter' | 'year'

/** Latitude and longitude; a list of stores may have only one value, which says that there is a position. */
export type StayPosition = number | string | (number | undefined)[]

export interface HomestayStore {
  id: Id
  name: string
  address: string
  banner: string[]
  tags: string[]
  longitude?: StayPosition
  /** Metres from the user */
  distance: number
}

interface HomestayInfo extends HomestayStore {
  logo: string
  tel: string
  /** Rich text */
  dec: string
  /** Rich text */
  policy: string
}

export interface HouseSummary {
  id: Id
  name: string
  cover_url: string
  price: Amount
  time_type?: { type?: RentUnit }
  house_count: number
  house_bed_num: number
  tip_title: string
  /** 0 takes no bookings */
  status: number
}

export interface HouseRoom {
  id: Id
  name: string
  price: Amount
  check_int_date?: { earliest?: string; latest?: string }
}

export interface HouseDetail {
  id: Id
  store_id: Id
  name: string
  price: Amount
  member_price: Amount
  cover_url: string
  banner_url: string[]
  /** 1 when it can be booked for the dates asked */
  is_book: number
  /** 1 when members stay free */
  is_free_house: number
  is_villa: number
  time_type?: { min?: number; max?: number }
  house_room: HouseRoom[]
  house_count: number
  house_bed_num: number
  house_area: Amount
  house_bed: { name: string; size: string; num: number }[]
  service_facilities: { icon_url: string; title: string }[]
  /** A record in JSON */
  facility: string
  room_desc: string
  lat: number
  lng: number
  address: string
}

interface StayDates {
  start_date: string
  end_date: string
}

interface StayChoice extends StayDates {
  /** House */
  id: Id
  /** Empty without a choice */
  room_id: Id
  /** The length of the stay in words */
  show_day: string
}

export interface GuestRecord {
  name: string
  phone: string
  remark: string
  identity_num: string
}

interface HousePreview extends StayDates {
  store_name: string
  house_name: string
  house_cover_url: string
  night_num: number
  price?: Amount
  member_price?: Amount
  /** Deposit */
  cash_pledge?: Amount
  is_member: number
  free_night: number
  free_des: string
  /** Member's room fee on the house card */
  special?: Amount
  /** The guest of the last order */
  address?: GuestRecord
}

export interface HomestayOrderRequest extends StayChoice {
  name: string
  IDnum: string
  phone: string
  remark: string
}

export interface HomestayOrderRow extends StayDates {
  id: Id
  house_name: string
  house_title: string
  status: number
  price: Amount
}

export interface HomestayOrder extends StayDates {
  store_name: string
  store_id: Id
  store_tel: string
  address: string
  longitude?: StayPosition
  status: number
  is_pay: number
  cover_url: string
  house_name: string
  show_day: string
  nights_num: number
  open_door_pwd: string
  check_in_person: { name: string; phones: string; IDnum: string }[]
  entering_room: { date: string; room_name: string; day: string }[]
  deposit_price: Amount
  price: Amount
  is_villa: number
  room_name: string
  remark: string
  order_no: string
  pay_price: Amount
}

interface StoreListQuery {
  keyword: string
  sort: number
  page: number
  is_collection: number
}

interface BookedDay {
  status?: number
  title: string
  price?: Amount
}

/** The days by their place, the first at 0: one that is not told leaves a gap. */
export interface BookedMonth {
  date_list: Keyed<BookedDay | undefined>
}

export const UserStoreList = (query: StoreListQuery) =>
  request.post<HomestayStore[]>('api/user.tour.store/list', query)
export const UserStoreInfo = (query: { store_id: Id }) =>
  request.post<{ info: HomestayInfo; is_collection: number; house_list: HouseSummary[] }>(
    'api/user.tour.store/info',
    query,
  )
export const UserHouseDetails = (query: { id: Id } & StayDates) =>
  request.post<{ form: HouseDetail }>('api/user.tour.house/details', query)
/** Collects a store, or gives it up again. */
export const HotelUserCollectionSubmit = (store: { id: Id }) =>
  request.post<{ msg?: string }>('api/user.tour.store/collect', store)
/** The months by their distance from this one */
export const HotelRoomReserveList = (house: { id: Id }) =>
  request.post<Keyed<BookedMonth | undefined>>('api/user.tour.house/book_date_list', house)
export const HouseOrderSubmitPreview = (stay: StayChoice) =>
  request.post<HousePreview>('api/user.tour.house_order/submit_preview', stay)
export const HotelUserHomeOrderSubmit = (order: HomestayOrderRequest) =>
  outgoing(() => request.post<{ order_id: Id }>('api/user.tour.house_order/submit', order))
export const HotelUserHomeOrderList = (query: { status: number }) =>
  request.post<HomestayOrderRow[]>('api/user.tour.house_order/list', query)
export const HotelUserHomeOrderDetail = (order: { id: Id }) =>
  request.post<{ data: HomestayOrder }>('api/user.tour.house_order/detail', order)
