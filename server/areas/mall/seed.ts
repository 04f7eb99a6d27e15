import { sum } from '../../kit/money'
import { goodsPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { pastOrder } from '../payments/line-orders'
import { type MallLine, type MallPurchase, mallPurchases } from './orders'

const HOUR = 3_600_000
const STORE = 10

const line = (title: string, icon: string, spec: string, price: number, num = 1): MallLine => ({
  title,
  picture: goodsPath(icon, title),
  spec,
  price,
  num,
})
const HONEY = line('沙巴野生蜂蜜', 'honey-pot', '500 克', 4800)
const TEA = line('金马仑红茶', 'teacup-without-handle', '礼盒 40 包', 3600)
const COFFEE = line('怡保白咖啡', 'hot-beverage', '原味 15 条', 1990, 2)
const SOAP = line('椰油手工皂', 'soap', '三块装', 2400)
const CANDLE = line('香茅蜡烛', 'candle', '大号', 2900)

type Course = Partial<Record<'sent' | 'received' | 'refund', number>> & {
  unpaid?: true
  reviewed?: true
  refunded?: true
  cancelled?: true
}

/** Hours are counted from the order. */
const PAST: [id: number, lines: MallLine[], daysAgo: number, course: Course][] = [
  [501, [HONEY], 46, { sent: 5, received: 40, reviewed: true }],
  [502, [SOAP, CANDLE], 30, { unpaid: true, cancelled: true }],
  [503, [CANDLE], 21, { sent: 4, received: 44, refund: 60, refunded: true }],
  [504, [TEA, COFFEE], 11, { sent: 6, received: 30 }],
  [505, [COFFEE], 1.2, { sent: 8 }],
  [506, [HONEY, TEA, SOAP], 0.1, { sent: 30 }],
  [507, [TEA], 0.02, { unpaid: true }],
]

/** The order that the page of chain orders shows while the app is developed */
function addSample(platform: Platform) {
  const registration = line('周末城市健行 5 公里 · 活动报名', 'running-shoe', '', 888, 6)
  const bill = { id: 120005, type: 'mall', title: registration.title, fee: 1368, daysAgo: 60, unpaid: true }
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
  for (const [id, lines, daysAgo, course] of PAST) {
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
    const after = (hours?: number) => (hours === undefined ? undefined : order.bill.openedAt + hours * HOUR)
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
