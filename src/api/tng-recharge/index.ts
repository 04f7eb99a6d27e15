/*
 * Lists products, pays for a purchase and reads an order, all by POST. Only the payment runs
 * inside `outgoing`, which is handed a function, so the request starts when `outgoing` calls it
 * and not before.
 */
import type { ServiceOrderQuery } from '@/api/order'
import type { ServicePayment } from '@/api/pay-type'
import type { TopUpOrder, TopUpProduct } from '@/api/phone-recharge'
import type { Id, ServicePayChoice } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

interface ReloadCodePurchase {
  pid: Id
  /** How many codes, 1 to 10 */
  product_num: number
}

export const listApi = () => request.post<TopUpProduct[]>('api/user.product.phoneRecharge.tng/list')

export const submitAndPayApi = (purchase: ReloadCodePurchase & ServicePayChoice) =>
  outgoing(() => request.post<ServicePayment>('api/user.order.phoneRecharge.tng/submitAndPay', purchase))

export const orderDetailPayApi = (order: ServiceOrderQuery) =>
  request.post<TopUpOrder>('api/user.order.phoneRecharge.tng/detail', order)
