/*
 * Books cleaning services, from the product list to the review of a finished order. submitAndPay
 * orders and pays in a single request, while goPayApi pays for an order that exists already and so
 * answers with a charge alone. Extra time works alike: appendSpecListApi offers specs for one
 * order, and the chosen spec_id goes back through appendSubmitPayApi. Every request is a POST,
 * reads included; those that order, pay or review are also wrapped in outgoing.
 */
import type { ServiceOrder, ServiceOrderQuery } from '@/api/order'
import type { OrderCharge, ServicePayment } from '@/api/pay-type'
import type { Id, Money, ServicePayChoice } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

export interface CleaningAttributes {
  type?: string
  area?: string
  people?: string
}

export interface HouseholdService {
  id: Id
  product_name?: string
  product_img?: string
  product_attrs?: CleaningAttributes
  sale_price?: Money
  tax?: Money
}

/** `order_status`: 10 unpaid, 15 waiting for confirmation, 16 confirmed, 20 in progress, 30 completed */
export interface HouseholdOrder extends ServiceOrder {
  order_status: number
  product_attrs?: CleaningAttributes
  tax?: Money
  service_time?: { value: number; unit: string }
  /** Extra time bought for the order */
  appendList?: { product_name: string; order_status_text: string; order_amount?: Money }[]
  confirm_time?: string
  service_start_time?: string
  service_end_time?: string
  is_evaluate?: number
  evaluate_star?: number
  evaluate_remark?: string
}

export interface AddTimeSpec {
  spec_id: Id
  spec_name: string
  sale_price?: Money
}

export interface AddTimeOffer {
  group_name: string
  group_img_url: string
  specsList: AddTimeSpec[]
}

/**
 * Both names of the page size are optional and go out as given. Nothing here turns one into the
 * other, so the caller decides which the server gets.
 */
interface HouseholdOrderQuery {
  page: number
  page_size?: number
  psize?: number
  order_status?: number
}

export const listApi = () =>
  request.post<{ list: HouseholdService[]; count?: number }>('api/user.product.household/list')

export const submitAndPay = (purchase: ServicePayChoice & { pid: Id; user_address_id: Id }) =>
  outgoing(() => request.post<ServicePayment>('api/user.order.household/submitAndPay', purchase))

export const goPayApi = (payment: ServiceOrderQuery & ServicePayChoice) =>
  outgoing(() => request.post<OrderCharge>('api/user.order.household/goPay', payment))

export const getHousewiferyListOrderListApi = (query: HouseholdOrderQuery) =>
  request.post<{ list: HouseholdOrder[] }>('api/user.order.household/list', query)

export const getHousewiferyOrderdetailApi = (order: ServiceOrderQuery) =>
  request.post<HouseholdOrder>('api/user.order.household/detail', order)

export const appendSpecListApi = (order: ServiceOrderQuery) =>
  request.post<AddTimeOffer>('api/user.product.household/appendSpecList', order)

export const appendSubmitPayApi = (purchase: ServiceOrderQuery & ServicePayChoice & { spec_id: Id }) =>
  outgoing(() => request.post<ServicePayment>('api/user.order.household/appendSubmitPay', purchase))

/**
 * The labels are plain strings without ids, and evaluateApi declares only star and remark beside
 * the order, so a chosen label has to travel as part of the remark.
 */
export const evaluateDictApi = () =>
  request.post<{ evaluate_label_list: string[] }>('api/user.order.household/dict')

export const evaluateApi = (review: ServiceOrderQuery & { star: number; remark: string }) =>
  outgoing(() => request.post('api/user.order.household/evaluate', review))
