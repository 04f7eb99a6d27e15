/*
 * Gives an errand's status its text and colour; payment matters for status 1 alone, where `isPay`
 * 0 reads '待付款' in red, and unlisted statuses fall back to '' and grey.
 */
import { statusColors } from './orderStatus'

export function orderStatusValue(status: number, isPay: number) {
  if (status === 1) return isPay === 1 ? '待接单' : '待付款'
  return ['', '', '进行中', '已完成', '已取消'][status] ?? ''
}

export function orderStatusColorClass(status: number, isPay: number) {
  const { grey, red, orangeYellow, blue, darkGreen } = statusColors
  if (status === 1) return isPay === 1 ? orangeYellow : red
  return [grey, grey, blue, darkGreen][status] ?? grey
}
