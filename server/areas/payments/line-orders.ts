import { Refusal, type UserCall } from '../../kit/api'
import type { Platform } from '../../kit/platform'
import { TEST_USER } from '../accounts/test-user'
import { type Bill, openBill } from './bills'

const DAY = 86_400_000

/** What the orders of every line of business share. */
export interface LineOrder {
  uid: number
  bill: Bill
}

/** The caller's orders, from the newest. */
export const ordersOf = <T extends LineOrder>(orders: T[], { user }: UserCall): T[] =>
  orders.filter(({ uid }) => uid === user.uid).toSorted((a, b) => b.bill.openedAt - a.bill.openedAt)

/** The caller's order that the input names by its id. */
export function findOrder<T extends LineOrder>(orders: T[], call: UserCall, name = 'id'): T {
  const order = ordersOf(orders, call).find(({ bill }) => bill.id === call.input.number(name))
  if (!order) throw new Refusal('订单不存在')
  return order
}

type PastBill = Pick<Bill, 'id' | 'type' | 'title' | 'fee'> & {
  daysAgo: number
  unpaid?: boolean
  onPaid?: () => void
}

/** The bill of an order that the test user placed before the start. */
export function pastOrder(platform: Platform, { daysAgo, unpaid, ...draft }: PastBill): LineOrder {
  const { uid } = TEST_USER.user
  const openedAt = platform.clock.now() - daysAgo * DAY
  const paid = unpaid ? undefined : { at: openedAt, method: 'alipay' }
  return { uid, bill: openBill(platform, { ...draft, uid, openedAt, paid }) }
}

const UNPAID = { status: 10, text: '待付款' }

/** How a service line tells an order; `state` is what the line says of a paid one. */
export function serviceRecord(
  platform: Platform,
  { bill }: LineOrder,
  state: { status: number; text: string },
) {
  const { status, text } = bill.paid ? state : UNPAID
  return {
    order_sn: bill.sn,
    order_status: status,
    order_status_text: text,
    create_time: platform.clock.text(bill.openedAt),
    product_name: bill.title,
  }
}
