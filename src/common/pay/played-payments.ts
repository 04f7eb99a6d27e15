import { setImmediate as afterAll } from 'node:timers/promises'
import { vi } from 'vitest'
import type { HttpRequest } from '@/platform/http'

// What the app's payments meet in a test: a platform, a connection that fails, wallets, and a user who remembers what
// the screen has said. What breaks a rule about money is written down as it happens.

type Trait = 'retries' | 'reserves' | 'hasCart' | 'showsOrders' | 'ordersOnce' | 'formStays'
type Line = Partial<Record<Trait, boolean>> & { orderType?: string }
/** What is sold, by what its page does */
export const LINES: Record<string, Line> = {
  // An order is placed, and then paid at the platform's counter. Those of "svip" don't say whether they are paid.
  membership: { orderType: 'svip' },
  table: { orderType: 'svip', retries: true },
  points: { orderType: 'paybill', reserves: true },
  store: { orderType: 'paybill', showsOrders: true },
  dishes: { orderType: 'takeout', hasCart: true },
  // One call places an order and pays it.
  cleaning: { showsOrders: true, ordersOnce: true },
  'car rental': { showsOrders: true },
  'top-up codes': { showsOrders: true, formStays: true },
  'mobile data': { formStays: true },
}
export const PRICES: Record<string, number> = { A: 50, B: 70 }
/** The balance and two wallets, and their numbers where one call places and pays */
export const WAYS = { credit: 3, alipay: 2, tng_wallet: 10 }
const CALLS = ['create', 'checkoutOrPay', 'initiatePayment', 'detail', 'list', 'submitAndPay', 'goPay']
/** The next call of a name doesn't arrive, its answer doesn't or comes late, or it takes its money late. */
export const FAULTS = [
  ...CALLS.flatMap(call => [`${call} lost`, `${call} unanswered`]),
  ...['create', 'initiatePayment', 'submitAndPay', 'goPay'].map(call => `${call} late`),
  ...['initiatePayment', 'goPay'].map(call => `${call} slow`),
]

/**
 * `isNamed`: the app has heard of it; `paidAt`: when the platform hears that it is paid; `isTold`: the user knows it.
 */
type Order = {
  id: number
  item: string
  paidAt: number
  isNamed?: boolean
  isCharged?: boolean
  isTold?: boolean
}
export const isPaid = ({ paidAt }: Order) => paidAt <= Date.now()
/** Money that was asked for: what the user saw, and how often they had agreed to pay again until then */
type Charge = { order: Order; price: number; isListed: boolean; yeses: number; isTaken?: boolean }

class World {
  orders: Order[] = []
  charges: Charge[] = []
  /** What the next charge begins with */
  view = { price: 0, isListed: false, yeses: 0 }
  /** The one that is open; `end` tells the app. */
  wallet?: { charge: Charge; end: (error?: Error) => void }
  isInWallet = false
  fault = ''
  /** The order that the app speaks of */
  current?: Order
  toastEnd = 0
  /** The user has heard that something is paid, or seen the page that tells how it stands. */
  isOver = false
  broken = new Set<string>()
  constructor(readonly line: Line) {}

  /** `delay`: how long it takes the platform to hear of it, in ms */
  take(charge: Charge, delay = 0) {
    const { order, price, isListed, yeses } = charge
    if (price !== PRICES[order.item]) this.broken.add('another amount than the sheet showed')
    for (const other of this.charges.filter(one => one.isTaken && one.yeses === yeses)) {
      // Only from a cart an order is found again whose answer never came; from the list it can be paid all the same.
      const isFindable = other.order.isNamed || !other.isListed || this.line.hasCart
      // Who pays from the list has chosen an order, and sees the others.
      const isNews = !other.order.isTold && !isListed && isFindable
      if (other.order === order || (isNews && other.order.item === order.item))
        this.broken.add('paid twice unasked')
    }
    charge.isTaken = true
    order.isCharged = true
    order.paidAt = Math.min(order.paidAt, Date.now() + delay)
  }

  newestUnpaid = () => this.orders.findLast(order => !isPaid(order))

  /** The platform, as server/areas answers; a text refuses. */
  serve(call: string, { id, sn = id, pid, pay_type, pay_id }: Record<string, string>, delay = 0) {
    const { orders, charges } = this
    if (call === 'list') return orders.map(one => ({ id: one.id, sid: 7, isPaid: isPaid(one) })).reverse()
    if (pid) orders.push({ id: orders.length + 1, item: pid, paidAt: Infinity })
    const order = pid ? orders.at(-1) : orders[Number(sn) - 1]
    if (!order) return '订单不存在'
    const is_pay = Number(isPaid(order))
    const order_sn = String(order.id)
    if (call === 'create') return { id: order.id }
    if (call === 'detail' && !id) return { order_sn, order_status: is_pay ? 15 : 10 }
    this.current = order
    if (call === 'detail')
      return { detail: { is_pay, final_fee: 1 }, order: { id, is_pay }, store: { id: 7 } }
    const fee = PRICES[order.item]
    const payment = Object.keys(WAYS).map(value => ({ value }))
    if (call === 'checkoutOrPay') return { order: { fee }, member: { credit2: 999 }, payment }
    if (is_pay) return '订单已支付，请勿重复支付'
    const charge = { ...this.view, order }
    const params = String(charges.push(charge) - 1)
    if (pay_type === 'credit' || Number(pay_id) === WAYS.credit) this.take(charge, delay)
    const url = `https://wallet.example/${params}`
    return { orderInfo: params, url, order_sn, pay_params: { params, url } }
  }
  async answer({ url, body = '{}' }: HttpRequest) {
    const { pathname, searchParams } = new URL(url, 'http://platform')
    const input = { ...Object.fromEntries(searchParams), ...JSON.parse(String(body)) }
    const call = pathname.split('/').at(-1) ?? ''
    const fault = this.fault.startsWith(`${call} `) ? this.fault.slice(call.length + 1) : ''
    if (fault) this.fault = ''
    const data = fault === 'lost' ? '' : this.serve(call, input, fault === 'slow' ? 30_000 : 0)
    const placed = input.pid && this.orders.at(-1)
    await new Promise(resolve => setTimeout(resolve, fault === 'late' ? 5000 : 20))
    if (fault && fault !== 'late') throw new TypeError('offline')
    if (placed) placed.isNamed = true
    return { status: 200, body: typeof data === 'string' ? { code: 0, msg: data } : { code: 1, data } }
  }

  /** `params`: what the platform has given the app for it */
  openWallet(params = '') {
    return new Promise<string>((resolve, reject) => {
      const charge = this.charges[Number(params)]
      if (!charge) return
      const end = (error?: Error) => {
        // The counter keeps a failure to itself once its sheet is gone.
        if (!error || !this.line.orderType) this.current = charge.order
        if (error) reject(error)
        else resolve('requestPayment:ok')
      }
      this.wallet = { charge, end }
      this.isInWallet = true
    })
  }
  /** Nobody hears what becomes of it. */
  muteWallet() {
    if (this.wallet) this.wallet.end = () => {}
  }

  showToast({ message, duration }: { message: string; duration: number }) {
    const { current } = this
    // It is read before it goes.
    const timer = setTimeout(() => this.hear(message, current), duration - 500)
    this.toastEnd = Date.now() + duration
    return { close: () => clearTimeout(timer) }
  }
  /** The user has read what the app says of an order. */
  hear(text: string, order = this.current) {
    const isDenied = /失败|取消/.test(text) && !/确认|查看|已支付/.test(text)
    if (isDenied && order?.isCharged && !order.isTold) this.broken.add(`paid, but told "${text}"`)
    if (!text.endsWith('支付成功')) return
    if (order?.isCharged) order.isTold = true
    else this.broken.add('called paid, but is not')
    this.isOver = true
  }
  /** The user sees how orders stand. */
  see(shown = this.orders) {
    for (const order of shown) order.isTold ||= isPaid(order)
    this.isOver = true
  }
}
export let world = new World({})
export function beginWorld(line: Line) {
  world = new World(line)
}

/** Time passes from one timer to the next, and in between everything that waits goes on. */
export async function wait(ms: number) {
  const end = Date.now() + ms
  setTimeout(() => {}, ms)
  for (await afterAll(); Date.now() < end; await afterAll()) vi.advanceTimersToNextTimer()
}
