/*
 * Asks the counter and the order itself together to decide whether an unpaid order is still
 * payable.
 */
import {
  type CheckoutCounter,
  getCheckOutCounterInfoApi,
  getCheckOutCounterInfoNoLoginApi,
  type PayableOrder,
} from '@/api/pay'
import { mayBeDone } from '@/base/sent'
import { isLoggedIn } from '@/utils/auth'
import { isLoginExpired } from '@/utils/request'
import { inTime, lookAtOrder } from './is-order-paid'

export const askCounter = (order: PayableOrder): Promise<CheckoutCounter> =>
  isLoggedIn() ? getCheckOutCounterInfoApi(order) : getCheckOutCounterInfoNoLoginApi(order)

/** Whether an order that was left unpaid can still be paid. Without an answer it can. */
export async function canStillBePaid(order: PayableOrder) {
  try {
    // The counter's details are dropped; only its rejection matters. An undefined isPaid, from an
    // order that doesn't tell, counts as payable.
    const [isPaid] = await Promise.all([lookAtOrder(order), inTime(askCounter(order))])
    return !isPaid
  } catch (error) {
    if (!mayBeDone(error) && !isLoginExpired(error)) return false
    console.warn('[pay]查询待付订单失败', error)
    return true
  }
}
