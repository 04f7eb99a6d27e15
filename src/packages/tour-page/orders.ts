import type { HomestayOrder } from '@/api/tour'
import { isPaid } from '@/common/order/order-texts'

const STATES = ['未支付', '待入住', '已入住', '已离店', '已完成', '已取消']
export const stayState = (status: number) => STATES[status] ?? ''

/** An order that was cancelled is paid no more. */
export const isPayable = (order: Pick<HomestayOrder, 'is_pay' | 'status'>) =>
  !isPaid(order) && order.status === 0

/** How long a stay is: in the words of its choice, else by its nights. */
export const stayLength = (words: string, nights: number) => `共${words || (nights ? `${nights}晚` : '')}`
