/*
 * Builds the errand changes with `confirmedChange` from a question, an endpoint and the texts for
 * failure; the two cancellations differ in `unpaid` alone, and completing has texts of its own.
 */
import { cancelErranderOrderApi, confirmErranderOrderApi } from '@/api/order/operation'
import { confirmedChange } from './orderOperation'

const CANCEL = {
  question: '确认需要取消订单吗?',
  call: cancelErranderOrderApi,
  failure: '取消订单失败, 请重试',
  log: '[order-cancel]取消订单失败',
}
export const cancelOrder = confirmedChange(CANCEL)
export const cancelUnpaidErrand = confirmedChange({ ...CANCEL, unpaid: 'errander' })

export const confitmErranderOrder = confirmedChange({
  question: '确认需要完成订单吗?',
  call: confirmErranderOrderApi,
  failure: '确认订单失败, 请重试',
  log: '[order-confirm]确认订单失败',
})
