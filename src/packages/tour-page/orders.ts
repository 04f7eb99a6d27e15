import type { HomestayOrder } from '@/api/tour'
import { isPaid } from '@/common/order/order-texts'
import { statusColors } from '@/common/order/orderStatus'

const { red, orangeYellow, darkGreen, bluePurple, grey } = statusColors

const STATES = [
  { text: '未支付', color: red },
  { text: '待入住', color: orangeYellow, badge: darkGreen },
  { text: '已入住', color: '#4490c5', badge: orangeYellow },
  { text: '已离店', color: '#4490c5', badge: bluePurple },
  { text: '已完成', color: '#06ad06' },
  { text: '已取消', color: red },
]
/** `badge`: the ground of the word that tells whether the stay is paid */
export const stayState = (status: number) => ({
  badge: grey,
  ...(STATES[status] ?? { text: '', color: grey }),
})

const CANCELLED = 5

/** Also of a stay that has begun or ended; an order that was cancelled is paid no more. */
export const isPayable = (order: Pick<HomestayOrder, 'is_pay' | 'status'>) =>
  !isPaid(order) && order.status !== CANCELLED

/** How long a stay is: in the words of its choice, else by its nights. */
export const stayLength = (words: string, nights: number) => `共${words || (nights ? `${nights}晚` : '')}`
