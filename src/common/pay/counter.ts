import {
  type CheckoutCounter,
  getCheckOutCounterInfoApi,
  getCheckOutCounterInfoNoLoginApi,
  type PayableOrder,
} from '@/api/pay'
import { isLoggedIn } from '@/utils/auth'
import { ApiError, isLoginExpired } from '@/utils/request'
import { askOrder } from './order-word'

export const askCounter = (order: PayableOrder): Promise<CheckoutCounter> =>
  isLoggedIn() ? getCheckOutCounterInfoApi(order) : getCheckOutCounterInfoNoLoginApi(order)

/** So soon (ms) after it was placed no order has lapsed: a counter that refuses it is busy. */
const FRESH = 10 * 60 * 1000

/** Whether an order that was left unpaid can still be paid. Without an answer it can. */
export async function isPayable(order: PayableOrder, placedAt = 0) {
  try {
    const [word] = await Promise.all([askOrder(order), askCounter(order)])
    return word !== 'paid'
  } catch (error) {
    if (error instanceof ApiError && error.answered && !isLoginExpired(error))
      return placedAt > Date.now() - FRESH
    console.warn('[pay]查询待付订单失败', error)
    return true
  }
}
