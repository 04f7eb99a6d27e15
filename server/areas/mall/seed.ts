/*
 * Fills the mall with past orders that show its different states. Each row of PAST gives goods by
 * title, an age in days and a course in hours after the order; these become the times from which
 * stateOf later derives the state. Titles are looked up on the store's shelves, so the store must
 * be there before this runs.
 */
import { sum, toCents } from '../../kit/money'
import { goodsPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import type { OrderLine } from '../orders/orders'
import { pastOrder } from '../payments/line-orders'
import { findStore } from '../stores/catalog'
import { type MallPurchase, mallPurchases } from './orders'

const HOUR = 3_600_000
const STORE = 10

/** Goods by their title on the store's shelves */
type Item = [title: string, num: number]
const HONEY: Item = ['蜂蜜 野生 500g', 1]
const TEA: Item = ['茶包 红茶 50包', 1]
const COFFEE: Item = ['三合一白咖啡 经典 15包', 2]
const SHAMPOO: Item = ['洗发露 修护 650ml', 1]
const NUTS: Item = ['综合坚果 盐焗 400g', 1]

/**
 * Hours may lie in the future. Order 506 is 0.1 days or 2.4 hours old and leaves after 30, so it
 * waits to be sent. Order 505 is 28.8 hours old and left after 8, so it is on its way.
 */
type Course = Partial<Record<'sent' | 'received' | 'refund', number>> & {
  unpaid?: true
  reviewed?: true
  refunded?: true
  cancelled?: true
}

/** Hours are counted from the order. */
const PAST: [id: number, items: Item[], daysAgo: number, course: Course][] = [
  [501, [HONEY], 46, { sent: 5, received: 40, reviewed: true }],
  [502, [SHAMPOO, NUTS], 30, { unpaid: true, cancelled: true }],
  [503, [NUTS], 21, { sent: 4, received: 44, refund: 60, refunded: true }],
  [504, [TEA, COFFEE], 11, { sent: 6, received: 30 }],
  [505, [COFFEE], 1.2, { sent: 8 }],
  [506, [HONEY, TEA, SHAMPOO], 0.1, { sent: 30 }],
  [507, [TEA], 0.02, { unpaid: true }],
]

/** The order that the page of chain orders shows while the app is developed */
function addSample(platform: Platform) {
  const title = '周末城市健行 5 公里 · 活动报名'
  const picture = goodsPath('running-shoe', title)
  // No store has it on its shelves.
  const registration: OrderLine = { goodsId: 0, title, picture, spec: '', price: 888, num: 6 }
  // The fee is far below the sum of the two lines, and the order's detail shows the difference as
  // a discount.
  const bill = { id: 120005, type: 'mall', title, fee: 1368, daysAgo: 60, unpaid: true }
  mallPurchases(platform).push({
    ...pastOrder(platform, bill),
    sid: STORE,
    lines: [registration, registration],
    freight: 0,
    remark: '',
  })
}

export function seedMall(platform: Platform) {
  addSample(platform)
  const { goods } = findStore(platform, STORE)
  // A title that isn't on the shelves gives no line at all. The fee is summed from the lines
  // found, so it still fits them.
  const line = ([wanted, num]: Item): OrderLine[] =>
    goods
      .filter(({ title }) => title === wanted)
      .map(({ id, title, picture, price }) => ({
        goodsId: id,
        title,
        picture,
        spec: '',
        price: toCents(price),
        num,
      }))
  // Rows run from the oldest to the newest, matching the way checkout appends new orders at the
  // end.
  for (const [id, items, daysAgo, course] of PAST) {
    const lines = items.flatMap(line)
    const freight = 600
    const fee = sum(lines.map(({ price, num }) => price * num)) + freight
    const order = pastOrder(platform, {
      id,
      type: 'mall',
      title: lines[0]?.title ?? '',
      fee,
      daysAgo,
      unpaid: course.unpaid,
    })
    // Missing hours stay undefined instead of becoming the opening time, which would mark the
    // order as sent or received at once.
    const after = (hours?: number) => (hours === undefined ? undefined : order.bill.openedAt + hours * HOUR)
    // Both times go onto the bill, where stateOf looks for them. Order 503 is received after 44
    // hours, its refund asked for after 60 and paid after 62.
    if (course.cancelled) order.bill.closedAt = after(1)
    if (course.refunded) order.bill.refundedAt = after(62)
    const purchase: MallPurchase = {
      ...order,
      sid: STORE,
      lines,
      freight,
      remark: id === 505 ? '请放管理处' : '',
      sentAt: after(course.sent),
      receivedAt: after(course.received),
      refundAsked: after(course.refund),
      review: course.reviewed ? { quality: 5, note: '蜂蜜很香。' } : undefined,
    }
    mallPurchases(platform).push(purchase)
  }
}
