import type { HomestayOrder } from '@/api/tour'
import { isPaid } from '@/common/order/order-texts'

const STATES = ['未支付', '待入住', '已入住', '已离店', '已完成', '已取消']
export const stayState = (status: number) => STATES[status] ?? ''

const CANCELLED = 5

/** Also of a stay that has begun or ended; an order that was cancelled is paid no more. */
export const isPayable = (order: Pick<HomestayOrder, 'is_pay' | 'status'>) =>
  !isPaid(order) && order.status !== CANCELLED

/** How long a stay is: in the words of its choice, else by its nights. */
export const stayLength = (words: string, nights: number) => `共${words || (nights ? `${nights}晚` : '')}`
