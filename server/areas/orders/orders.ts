import type { StoreOrderStatus } from '@/api/order'
import type { Platform } from '../../kit/platform'
import { owned, type User } from '../../kit/users'
import type { Address } from '../accounts/addresses'
import type { GroupMeal } from '../group-meals/meals'
import { type Bill, concerns, refund } from '../payments/bills'
import { goodsById, type Store, storeById } from '../stores/catalog'
import type { Price } from './pricing'

export const DELIVERY = 1
export const PICKUP = 2
export const DINE_IN = 3
const CANCELLED = 6
const COMPLETED = 5

const SECOND = 1000
const MINUTE = 60 * SECOND
/** How long before a booked time the kitchen begins */
const LEAD = 60 * MINUTE
const REFUND_TIME = MINUTE

export interface OrderLine {
  goodsId: number
  title: string
  picture: string
  spec: string
  /** The cart's key of the chosen spec */
  choice?: string
  /** In cents */
  price: number
  num: number
  /** At a table whose order grows: how often it had been added to before */
  round?: number
}

export interface Order {
  id: number
  /** Shared by the orders of one checkout over several stores */
  group?: number
  uid: number
  sid: number
  /** The store's running number of the day */
  serial: number
  /** 1 delivery, 2 pickup, 3 dine-in */
  type: number
  takesAway: boolean
  lines: OrderLine[]
  price: Price
  bill: Bill
  placedAt: number
  /** The booked time */
  dueAt: number
  day: string
  time: string
  address?: Address
  mobile: string
  note: string
  people: number
  table?: number
  /** Red packets and vouchers that were taken off */
  benefits: number[]
  endedAt?: number
  refundAsked?: { at: number; reason: string }
  reminders: number[]
  tookStock?: boolean
  /** The store's people come to the door. */
  isVisit?: boolean
  /** The group that it was ordered with */
  groupMeal?: GroupMeal
  hasCashback?: boolean
  /** Cancelled, with everything given back */
  isClosed?: boolean
  review?: {
    quality: number
    delivery: number
    note: string
    pictures: string[]
    isAnonymous?: boolean
    at: number
  }
}

export const orders = owned((): Order[] => [])

/** Where an order stands from a moment on. */
interface Stage {
  at: number
  info: string
  status: StoreOrderStatus
  /** The store's own words for the status */
  text?: string
  /** 7: the rider is on the way to the store; 8: on the way to the user */
  rider?: 7 | 8
  inLocker?: boolean
}

type Step = Omit<Stage, 'at'> & { after: number }
const ACCEPTED: Step = { after: 30, status: 2, info: '商家已接单，正在备餐' }
const ON_THE_WAY: Step[] = [
  ACCEPTED,
  { after: 75, status: 3, info: '餐品已备好，正在安排骑手' },
  { after: 105, status: 4, rider: 7, info: '骑手已接单，正赶往商家取餐' },
  { after: 165, status: 4, rider: 8, info: '骑手已取餐，正在配送' },
]
const STEPS = {
  delivery: [...ON_THE_WAY, { after: 300, status: 5, info: '订单已送达，祝您用餐愉快' }],
  locker: [
    ...ON_THE_WAY,
    { after: 300, status: 4, inLocker: true, text: '待取件', info: '骑手已将餐品存入智能外卖柜' },
    { after: 7200, status: 5, info: '订单已完成' },
  ],
  pickup: [
    ACCEPTED,
    { after: 150, status: 2, text: '待取餐', info: '餐品已备好，请到店取餐' },
    { after: 600, status: 5, info: '已取餐，订单完成' },
  ],
  table: [
    ACCEPTED,
    { after: 180, status: 2, text: '已上菜', info: '菜品已上齐，请慢用' },
    { after: 600, status: 5, info: '用餐结束，订单完成' },
  ],
} satisfies Record<string, Step[]>

function stepsOf(order: Order, store?: Store): Step[] {
  if (order.type === DINE_IN) return STEPS.table
  if (order.type === PICKUP) return STEPS.pickup
  return store?.traits.locker ? STEPS.locker : STEPS.delivery
}

/** The life of an order up to now, oldest first. It follows from the clock alone. */
export function stagesOf(platform: Platform, order: Order): [Stage, ...Stage[]] {
  const { clock } = platform
  const { bill, placedAt, dueAt, refundAsked, endedAt } = order
  const now = clock.now()
  const stages: [Stage, ...Stage[]] = [{ at: placedAt, status: 1, info: '订单已提交，等待支付' }]
  const { paid } = bill
  if (!paid) {
    if (bill.closedAt) stages.push({ at: bill.closedAt, status: CANCELLED, info: '订单已取消' })
    else if (bill.deadline && bill.deadline <= now)
      stages.push({ at: bill.deadline, status: CANCELLED, info: '超时未支付，订单已自动取消' })
    return stages
  }

  stages.push({ at: paid.at, status: 1, info: '支付成功，等待商家接单' })
  const begin = Math.max(paid.at, dueAt - LEAD)
  const halt = Math.min(now, refundAsked?.at ?? now, endedAt ?? now)
  for (const { after, ...step } of stepsOf(order, storeById(platform, order.sid))) {
    const at = (step.info === ACCEPTED.info ? paid.at : begin) + after * SECOND
    if (at <= halt) stages.push({ ...step, at })
  }
  const last = stages.at(-1) ?? stages[0]
  if (refundAsked) {
    stages.push({ ...last, at: refundAsked.at, info: `已申请退款：${refundAsked.reason}` })
    const done = refundAsked.at + REFUND_TIME
    if (done <= now) stages.push({ at: done, status: CANCELLED, info: '退款成功，款项已原路退回' })
  } else if (endedAt && last.status < COMPLETED)
    stages.push({ at: endedAt, status: COMPLETED, info: '已确认收餐，订单完成' })
  return stages
}

export function stageOf(platform: Platform, order: Order): Stage {
  const stages = stagesOf(platform, order)
  return stages.at(-1) ?? stages[0]
}

export const isCancelled = (platform: Platform, order: Order) => stageOf(platform, order).status === CANCELLED

/** A refund is under way: the store has a minute to look at it. */
export const awaitsRefund = (platform: Platform, order: Order) =>
  Boolean(order.refundAsked) && !isCancelled(platform, order)

/** Until the food is ready the user can have the money back without a call. */
export function canApplyRefund(platform: Platform, order: Order) {
  const { status, text } = stageOf(platform, order)
  return Boolean(order.bill.paid) && !order.refundAsked && status <= 2 && !text
}

/** Orders that were cancelled since the last call give back their money and their goods. */
export function closeCancelled(platform: Platform) {
  for (const order of orders(platform)) {
    if (order.isClosed || !isCancelled(platform, order)) continue
    order.isClosed = true
    refund(platform, order.bill)
    if (order.tookStock) for (const line of order.lines) moveStock(platform, line, 1)
  }
}

/** Takes goods off the shelf (-1) or puts them back (1); most are cooked and have no stock. */
export function moveStock(platform: Platform, { goodsId, num }: OrderLine, direction: 1 | -1) {
  const goods = goodsById(platform, goodsId)
  if (!goods) return
  goods.sold -= direction * num
  if (goods.stock >= 0) goods.stock += direction * num
}

/** The orders that an id stands for: one, or those of a checkout over several stores. */
export const ordersOf = (platform: Platform, user: User, id: number) =>
  orders(platform).filter(order => concerns(order.bill, user) && (order.id === id || order.group === id))
