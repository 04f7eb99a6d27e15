/*
 * Reads the cart's count and its contents, grouped by store. One answer also carries an unpaid
 * order, if there is one, with what is needed to name its goods.
 */
import type { CartLine } from '@/api/store'
import type { Id, Page } from '@/api/wire'
import request from '@/utils/request'

export const getShoppingCartCountApi = () => request.get<{ cartTotal?: number }>('api/user.cart.cart/count')

export interface CartOfStore {
  sid: number
  storeName: string
  logo: string
  is_rest?: number
  is_in_business?: number
  final_fee?: number | string
  cart: { box_price?: number | string; data: CartLine[][] }
}

export interface UnpaidOrder {
  /** Hours since it was placed. */
  hours: number
  final_fee: number | string
  goods_title: string
  options: { sid: Id; goods_id: Id; option_id?: Id; num: number }[]
}

export interface CartList {
  cartsInfo: CartOfStore[]
  /** Non-zero: several stores can be settled together. */
  onetouch?: { status: number }
  lastOrderInfo?: UnpaidOrder
}

/**
 * Missing and zero values both fall back, so a call without arguments asks for page 1 with 20
 * rows.
 */
export const getShoppingCartListApi = ({ page, psize }: Page = {}) =>
  request.get<CartList>('api/user.cart.cart/list', { page: page || 1, psize: psize || 20 })
