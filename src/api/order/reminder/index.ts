import type { Id } from '@/api/wire'
import request from '@/utils/request'

/** `data` is true when the store took the reminder. */
export const reminderOrderEventApi = (order: { order_id: Id }) =>
  request.post<{ data?: boolean }>('api/user.order.order/reminderOrder', order)
