/*
 * Requests for phone top-ups and their orders. The lookups build on each other: a country code and
 * phone number give the operators, an operator id gives its products, and both ids go into the
 * purchase. Submitting also asks for the payment, and the orders can then be listed or opened by
 * sn.
 */
import type { ServiceOrder, ServiceOrderQuery } from '@/api/order'
import type { ServicePayment } from '@/api/pay-type'
import type { Amount, Id, ServicePage, ServicePayChoice } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

/** The money shape of phone top-ups and SIM cards. */
export interface TopUpMoney {
  /**
   * May be missing even where the currency is given, so check it before calculating or formatting.
   */
  val?: Amount
  currency: string
}

export interface TopUpCountry {
  code: string
  name: string
  phone_area: string
}

export interface TopUpOperator {
  id: Id
  name: string
  logo: string
  /** 1: detected for the phone number */
  selected?: number
}

export interface TopUpProduct {
  product_id: Id
  product_name: string
  sale_price?: TopUpMoney
}

/** A code that fills up a wallet */
export interface TopUpCard {
  card_pin?: string
  card_expired?: string
}

export interface TopUpOrder extends ServiceOrder<TopUpMoney> {
  /** "phone_recharge", "phone_sim_card"; anything else is a Touch 'n Go reload */
  order_type: string
  order_type_text: string
  pay_amount?: TopUpMoney
  pay_time?: string
  /**
   * The card fields inherited here hold a single code; an order with several has them in
   * tngCardList, so a reader has to consider both places.
   */
  phoneRecharge?: TopUpCard & {
    /** Several codes of one order */
    tngCardList?: TopUpCard[]
    phone_area?: string
    phone?: string
    operator_name?: string
    country_name?: string
  }
}

/**
 * pid is the product_id of a TopUpProduct, and operator_id the id of its TopUpOperator.
 */
export interface TopUpPurchase {
  pid: Id
  operator_id: Id
  phone: string
  phone_area: string
}

export const getCountryListApi = () =>
  request.post<TopUpCountry[]>('api/user.product.PhoneRecharge/getCountryList')

export const getOperatorListApi = (line: { country_code: string; phone: string }) =>
  request.post<TopUpOperator[]>('api/user.product.PhoneRecharge/getOperatorList', line)

export const listApi = (operator: { operator_id: Id }) =>
  request.post<TopUpProduct[]>('api/user.product.PhoneRecharge/list', operator)

export const submitAndPayApi = (purchase: TopUpPurchase & ServicePayChoice) =>
  outgoing(() => request.post<ServicePayment>('api/user.order.PhoneRecharge/submitAndPay', purchase))

export const getRechargeOrderListApi = (page: ServicePage) =>
  request.post<{ list: TopUpOrder[] }>('api/user.order.phoneRecharge/list', page)

export const orderDetailPayApi = (order: ServiceOrderQuery) =>
  request.post<TopUpOrder>('api/user.order.phoneRecharge/detail', order)
