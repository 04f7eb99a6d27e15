import type { TicketOrder } from '@/api/ticket'

const STATES = ['待付款', '待出票', '已出票', '已退款', '已取消']
export const stateText = ({ status }: TicketOrder) => STATES[status] ?? '-'
/** Still something to wait for or to do */
export const isOpen = ({ status }: TicketOrder) => status < 2

export const dateText = ({ type, start_time, end_time }: TicketOrder) =>
  type === 0 ? start_time : `${start_time}~${end_time ?? ''}`
