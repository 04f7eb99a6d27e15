import type { TicketOrder } from '@/api/ticket'
import { statusColors } from '@/common/order/orderStatus'

const STATES = ['待付款', '待出票', '已出票', '已退款', '已取消']
export const REFUNDED = 3
export const isUnpaid = ({ status }: Pick<TicketOrder, 'status'>) => status === 0
/** Until the ticket is issued the money comes back. */
export const isRefundable = ({ status }: Pick<TicketOrder, 'status'>) => status === 1

export const stateText = ({ status }: TicketOrder) => STATES[status] ?? '-'
/** Gold while there is something to wait for */
export const stateColor = (order: TicketOrder) =>
  isUnpaid(order) || isRefundable(order) ? '#8f6c20' : statusColors.grey

/** The code for the gate, or why there is none. */
export function voucherText({ voucher, status }: Pick<TicketOrder, 'voucher' | 'status'>) {
  if (voucher) return voucher
  if (status === REFUNDED) return '订单已退款'
  return status === 4 ? '订单已取消' : '正在出票中！'
}

export const dateText = ({ type, start_time, end_time }: TicketOrder) =>
  type === 0 ? start_time : `${start_time}~${end_time ?? ''}`
