/*
 * Sells guided tours: a list of products, the detail with its packages and bookable times, then
 * the order and its payment. The detail supplies what a purchase needs, namely a package and a
 * departure. submitAndPayApi creates and pays for the order at once; goPayApi is for an order that
 * was left unpaid.
 */
import type { ServiceOrder, ServiceOrderQuery } from '@/api/order'
import type { OrderCharge, ServicePayment } from '@/api/pay-type'
import type { Id, Money, ServicePage, ServicePayChoice } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

export interface GuidePackage {
  id: Id
  spec_name: string
  spec_brief_desc: string
  sale_price?: Money
}

export interface GuideProduct {
  id: Id
  product_name: string
  product_desc: string
  product_img: string
  sale_price?: Money
}

export interface GuideProductDetail extends GuideProduct {
  /** Bookable days (YYYY-MM-DD) and departures of a day (HH:MM) */
  choose_time?: { date?: { start: string; end: string }; time?: { start: string; end: string } }
  specsList: GuidePackage[]
}

export interface GuideOrder extends ServiceOrder {
  product_price?: Money
  pay_amount?: Money
  localGuide?: { package_brief_desc: string; show_dep_time?: string }
}

/**
 * `pid` is the product and `package_id` an entry of its specsList. The departure is split into day
 * and time, as choose_time is in the product's detail.
 */
interface GuidePurchase {
  pid: Id
  package_id: Id
  user_address_id: Id
  dep_date: string
  dep_time: string
}

/**
 * `count` may be missing, so paging cannot rely on it alone.
 */
export const getGuideListApi = (page: ServicePage) =>
  request.post<{ list: GuideProduct[]; count?: number }>('api/user.product.localGuide/list', page)

export const getGuideDetailApi = (product: { id: Id }) =>
  request.post<GuideProductDetail>('api/user.product.localGuide/detail', product)

export const submitAndPayApi = (purchase: GuidePurchase & ServicePayChoice) =>
  outgoing(() => request.post<ServicePayment>('api/user.order.localGuide/submitAndPay', purchase))

export const getGuideOrderListApi = (page: ServicePage) =>
  request.post<{ list: GuideOrder[] }>('api/user.order.localGuide/list', page)

export const orderDetailApi = (order: ServiceOrderQuery) =>
  request.post<GuideOrder>('api/user.order.localGuide/detail', order)

export const goPayApi = (payment: ServiceOrderQuery & ServicePayChoice) =>
  outgoing(() => request.post<OrderCharge>('api/user.order.localGuide/goPay', payment))
