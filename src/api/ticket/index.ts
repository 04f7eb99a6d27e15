import { UNSETTLED_CALLS } from '@/api/unsettled-calls'
import type { Amount, Id } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

export interface TicketSummary {
  id: Id
  name: string
  cover_url: string
  tags?: string[]
  /** The lowest one */
  price?: Amount
  original_price?: Amount
  sales?: number
}

export interface TicketFilter {
  /** The field of the list request that the choice goes into */
  field: string
  title: string
  list: { key: Id; value: string }[]
}

interface TicketSearchConfig {
  search: TicketFilter[]
  cats: { id: Id; title: string }[]
}

/** Beside these fields, one for each chosen filter */
type TicketListQuery = { cat_id: Id; agentid: string; page: number } & Record<string, Id>

/** What one kind of ticket costs. */
export interface TicketPriceRow {
  /** The first text names the row. */
  difference?: string[]
  price: Amount
  stock: number
  pic?: string
  /** Purchase notes in HTML */
  details?: string
}

export interface TicketGoodsDetail {
  name: string
  subtitle?: string
  tags?: string[]
  price?: Amount
  original_price?: Amount
  virtual_sales?: number
  cover_url: string
  images_list: string[]
  address?: string
  lat?: number
  lng?: number
  /** 1: valid from `start_time` to `end_time`; else on the day that is chosen with the order */
  type: number
  start_time?: string
  end_time?: string
  /** 1: sold in several kinds */
  use_attr: number
  specifications: ({ name: string; item: ({ name: string } | undefined)[] } | undefined)[]
  /** The item at the same position of any group costs this. */
  difference: (TicketPriceRow | undefined)[]
  ref_reason?: string
  detail: string
  user_notice: string
  service?: string
  tel?: string
}

export interface TicketCartLine {
  goods_id: Id
  num: number
  /** Positions, counted from 1 */
  attr: { attr_group_id: number; attr_id: number }[]
}

export interface TicketDateChip {
  title: string
  date: string
  /** The whole date, as the order takes it */
  date1: string
  price: Amount
  /** 1 bookable, 0 not, -1 another day from the calendar */
  status: number
}

interface TicketOrderPreview {
  book_date: TicketDateChip[]
  card_list: { cover: string; name: string; attr_str: string; num: number; price: Amount }[]
}

export interface TicketDay {
  /** YYYY-MM-DD */
  date: string
  price?: Amount
  /** 0: no tickets */
  status: number
}

export interface TicketPurchase {
  /** The cart lines in JSON */
  cart_list: string
  name: string
  mobile: string
  address: string
  sid: number
  identity_number: string
  /** Absent while no day is chosen */
  start_time?: string
  end_time?: string
}

export interface TicketOrder {
  id: Id
  /** 0 unpaid, 1 waiting for the ticket, 2 issued, 3 refunded, 4 cancelled */
  status: number
  snapshot: { cover: string; name: string; num?: number; price?: Amount; attr_str: string }[]
  goods_num?: number
  pay_price?: Amount
  total_price?: Amount
  /** 0: valid on one day, else during a period */
  type: number
  start_time: string
  end_time?: string
  name: string
  mobile: string
  order_no: string
  create_time: string
  pay_time_cn?: string
  pay_type_cn?: string
  /** Shown at the gate; empty until the ticket is issued */
  voucher?: string
  goods_info?: { service?: string; tel?: string; lat?: number; lng?: number; address?: string }
}

type OrderChoice = { order_id: Id }

export const getTicketGoodsList = (query: TicketListQuery) =>
  request.post<{ data?: TicketSummary[] }>('api/user.ticket.goods/list', query)

export const getTicketGoodsSearchPage = () =>
  request.post<{ data: TicketSearchConfig }>('api/user.ticket.goods/searchPage')

export const getTicketGoodsDetails = (ticket: { goods_id: Id }) =>
  request.post<{ data: TicketGoodsDetail }>('api/user.ticket.goods/details', ticket)

/** Prices and free days of a ticket; the first month is the current one. */
export const getTicketGoodsBookDateList = (choice: { goods_id: Id; cart_list: TicketCartLine[] }) =>
  request.post<{ data: { date_list: TicketDay[] }[] }>(UNSETTLED_CALLS.ticketDays, choice)

export const getTicketGoodsOrderPreview = (order: { cart_list: TicketCartLine[]; sid: number }) =>
  request.post<TicketOrderPreview>('api/user.ticket.goods_order/submit_preview', order)

/** Answers the new order's id. */
export const ticketGoodsOrderSubmit = (order: TicketPurchase) =>
  outgoing(() => request.post<{ data: Id }>('api/user.ticket.goods_order/submit', order))

export const getTicketGoodsOrderList = (query: { page: number; status: number }) =>
  request.post<{ data?: TicketOrder[] }>('api/user.ticket.goods_order/list', query)

export const getTicketGoodsOrderDetails = (order: OrderChoice) =>
  request.post<{ data: TicketOrder }>('api/user.ticket.goods_order/details', order)

export const ticketGoodsOrderCancel = (order: OrderChoice) =>
  request.post<{ msg?: string }>('api/user.ticket.goods_order/cancel', order)

export const ticketGoodsRefund = (order: OrderChoice) =>
  outgoing(() => request.post<{ msg?: string }>('api/user.ticket.goods_order/refund', order))
