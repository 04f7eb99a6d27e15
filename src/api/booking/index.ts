import type { Amount, Id } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

interface BookingTime {
  start: string
  price: Amount
}

interface BookingDate {
  date: string
  price: Amount
  times?: BookingTime[]
}

export interface TableType {
  name: string
  /** The party sizes it takes */
  min: number
  max: number
  image: string
  price: Amount
}

export interface BookingSettings {
  store: { logo: string; title: string }
  startTime: string
  endTime: string
  bookingDate: BookingDate[]
  orderTableType: TableType[]
  /** The notes, as HTML */
  content: string
}

/** What is chosen, by its place in the lists; -1 for none. */
export interface BookingIndexes {
  dateIndex: number
  timesIndex: number
  bookingTypeIndex: number
  peopleOptionsIndex: number
}

export interface BookingChoice {
  indexData: BookingIndexes
  /** The choice in words */
  chooseData: string
  basicPrice: number
}

export const indexApi = (query: { sid: Id }) =>
  request.get<{ data: BookingSettings }>('api/user.orderTable.index/index', query)

/** `is_pay` 1: there is nothing to pay. */
export const createOrderApi = (order: { sid: Id; finalChooseResultData: BookingChoice }) =>
  outgoing(() =>
    request.post<{ data: { is_pay?: number; id: number } }>('api/user.orderTable.index/createOrder', order),
  )
