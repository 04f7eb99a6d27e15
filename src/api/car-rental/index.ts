import type { ServerPosition } from '@/api/address'
import type { ServiceOrder, ServiceOrderQuery } from '@/api/order'
import type { OrderCharge, ServicePayment } from '@/api/pay-type'
import { UNSETTLED_CALLS } from '@/api/unsettled-calls'
import type { Id, Money, ServicePage, ServicePayChoice } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

/** 1 delivered to the door, 2 collected at the store */
export type DoorDelivery = 1 | 2

export interface RentalPlace {
  longitude?: number
  latitude?: number
  time: string
  /** Saved address, empty without door delivery */
  address: Id
}

/** Times are "YYYY-MM-DD HH:MM". */
export interface RentalSearch {
  pick_city: string
  pick_time: string
  return_time: string
  is_to_door: DoorDelivery
  /** The length of the period as shown */
  show_time: string
  address_name: string
  /** The car is returned to another place, in `return_city`. */
  switchValue: boolean
  return_city?: string
  pick: RentalPlace
  return: RentalPlace & { address_name: string }
  /** The list of cars adds the rest, and hands it on. */
  page?: number
  page_size?: number
  slide?: 1
  group_id?: Id
  label_id?: Id
  /** The vehicle that was looked at last */
  pid?: Id
  id?: Id
}

/** The search record with the chosen vehicle, in `pid` and `id` alike. */
export interface RentalChoice extends RentalSearch {
  pid: Id
  id: Id
}

interface RentalPurchase extends RentalChoice {
  /** The driver */
  certificate_id: Id
}

interface RentalDict {
  label_list: { id: Id; label_name: string }[]
  city_list: string[]
  /** First and last rental date (YYYY-MM-DD) and time of day (HH:MM) */
  choose_time?: { date?: { start: string; end: string }; time?: { start: string; end: string } }
}

export interface VehicleGroup {
  group_id: number
  group_name: string
  count?: number
  sale_price_text?: string
}

export interface VehicleAttributes {
  group_name?: string
  seat_num?: string
  door_num?: string
  drive_type?: string
  engine_type?: string
}

export interface VehicleRow {
  id: Id
  group_id: number
  product_name?: string
  product_img?: string
  product_attrs?: VehicleAttributes
  price_info?: { total_price?: Money; avg_price?: Money; avg_price_text?: string }
  sale_price_text?: string
}

type DescribedMoney = Money & { desc?: string }

export interface VehicleDetail {
  product_name: string
  group_name: string
  product_img_detail_list: string[]
  product_attrs?: VehicleAttributes
  store_address?: ServerPosition & { address: string }
  pick_desc?: string
  use_desc?: string
  price_info?: {
    total_price?: Money
    product_price?: Money
    deposit_price?: Money
    handling_fee?: DescribedMoney
    delivery_fee?: DescribedMoney
    pickup_fee?: DescribedMoney
  }
}

export interface DriverRecord {
  /** Empty for a new driver */
  id: Id
  user_name: string
  id_no: string
  phone_area: string
  phone: string
}

export interface RentalOrder extends ServiceOrder {
  product_attr?: VehicleAttributes & { product_img: string; product_name: string }
  carRental?: {
    is_to_door: DoorDelivery
    pick_time: string
    return_time: string
    pick_location_name?: string
    return_location_name?: string
    pick_address?: string
    return_address?: string
  }
  credential?: Omit<DriverRecord, 'id'>
  price_detail?: {
    product_price?: Money
    handling_fee?: Money
    delivery_fee?: Money
    pickup_fee?: Money
    pay_amount?: Money
  }
  deposit_refund_info?: {
    refund_time?: string
    refund_status_text?: string
    refund_amount?: Money
    remark?: string
    img?: string[]
  }
}

export const getDictApi = () => request.post<RentalDict>('api/user.product.carRental/dict')

export const vehicleCateListApi = (search: Pick<RentalSearch, 'pick_time' | 'return_time' | 'is_to_door'>) =>
  request.post<VehicleGroup[]>('api/user.product.carRental/vehicleCateList', search)

export const getListApi = (search: RentalSearch) =>
  request.post<{ count?: number; list: VehicleRow[]; avg_price_text?: string }>(
    'api/user.product.carRental/list',
    search,
  )

export const getDetailApi = (choice: RentalChoice) =>
  request.post<VehicleDetail>('api/user.product.carRental/detail', choice)

export const getIdCardListApi = (query: { is_to_door: Id }) =>
  request.post<DriverRecord[]>('api/user.member.mine/idCardList', query)

/** A driver from the list may have more fields than can be changed. */
const saveDriver = ({ id, id_no, phone_area, user_name, phone }: DriverRecord) =>
  request.post('api/user.member.mine/addIdCard', { id, id_no, phone_area, user_name, phone })
export const addIdCardApi = (driver: DriverRecord) => outgoing(() => saveDriver({ ...driver, id: '' }))
export const changeIdCardApi = saveDriver

export const submitAndPayApi = (purchase: RentalPurchase & ServicePayChoice) =>
  outgoing(() => request.post<ServicePayment>('api/user.order.carRental/submitAndPay', purchase))

export const orderListApi = (page: ServicePage) =>
  request.post<{ list: RentalOrder[] }>('api/user.order.carRental/list', page)

export const orderDetailApi = (order: ServiceOrderQuery) =>
  request.post<RentalOrder>('api/user.order.carRental/detail', order)

/** Pays an order that was left unpaid. */
export const goPayApi = (payment: ServiceOrderQuery & ServicePayChoice) =>
  outgoing(() => request.post<OrderCharge>(UNSETTLED_CALLS.payRental, payment))
