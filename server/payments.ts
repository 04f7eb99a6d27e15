import { Refusal } from './api'
import { sum, toCents, toRinggit } from './money'
import type { Platform } from './platform'
import type { User } from './state'

const DAY = 86_400_000

/** Something to pay at the counter: an order, a card, a recharge. */
export interface Bill {
  id: number
  /** The counter's name for what is paid */
  type: string
  /** Orders of one checkout over several stores are paid together. */
  group?: number
  uid: number
  sn: string
  title: string
  /** In cents */
  fee: number
  /** Until when it can be paid */
  deadline: number
  /** The brand whose balance pays it too */
  brand?: number
  /** How long it serves once it is paid, for cards */
  term?: number
  paid?: { at: number; method: string }
  closedAt?: number
  refundedAt?: number
}

/** A payment that a provider outside has been asked for. */
export interface Payment {
  bills: Bill[]
  method: string
}

export const METHOD_NAMES: Record<string, string> = {
  credit: '余额支付',
  brand_credit: '品牌余额支付',
  alipay: '支付宝',
  tng_wallet: 'TNG钱包',
  wechat: '微信支付',
  stripe: '银行卡',
}

export function openBill(platform: Platform, bill: Omit<Bill, 'sn'>): Bill {
  const digits = platform.clock.text().replace(/\D/g, '')
  const opened = { ...bill, sn: `${digits}${bill.id}` }
  platform.state.bills.push(opened)
  return opened
}

export const billsOf = ({ state }: Platform, type: string, id: number) =>
  state.bills.filter(bill =>
    type === 'one_touch' ? bill.group === id : bill.type === type && (bill.id === id || bill.group === id),
  )

export const feeOf = (bills: Bill[]) => sum(bills.map(({ fee }) => fee))
export const isPaid = (bills: Bill[]) => bills.every(({ paid }) => paid)

/** Why these bills can't be paid now; empty when they can. */
export function refusalOf(bills: Bill[], now: number) {
  if (isPaid(bills)) return '订单已支付，请勿重复支付'
  if (bills.some(({ closedAt }) => closedAt)) return '订单已取消'
  return bills.some(({ paid, deadline }) => !paid && deadline <= now) ? '订单已超时关闭' : ''
}

export function settle({ clock }: Platform, bills: Bill[], method: string) {
  for (const bill of bills) bill.paid ??= { at: clock.now(), method }
}

export const brandBalance = ({ state }: Platform, user: User, brand = 0) =>
  state.brandBalances.get(`${user.uid}:${brand}`) ?? 0

function changeBalance(platform: Platform, user: User, { paid, brand }: Bill, cents: number) {
  if (paid?.method === 'brand_credit')
    platform.state.brandBalances.set(`${user.uid}:${brand}`, brandBalance(platform, user, brand) + cents)
  else user.balance = toRinggit(toCents(user.balance) + cents)
}

export function payFromBalance(platform: Platform, user: User, bills: Bill[], method: string) {
  const open = bills.filter(({ paid }) => !paid)
  const isBrand = method === 'brand_credit'
  const available = isBrand ? brandBalance(platform, user, open[0]?.brand) : toCents(user.balance)
  if (available < feeOf(open)) throw new Refusal(isBrand ? '品牌余额不足' : '余额不足')
  settle(platform, open, method)
  for (const bill of open) changeBalance(platform, user, bill, -bill.fee)
}

/** Providers pay their users back themselves. */
export function refund(platform: Platform, bill: Bill) {
  if (!bill.paid || bill.refundedAt) return
  bill.refundedAt = platform.clock.now()
  const user = platform.state.users.find(({ uid }) => uid === bill.uid)
  if (user && bill.paid.method.endsWith('credit')) changeBalance(platform, user, bill, bill.fee)
}

/** What a provider needs to take the money; /dev/pay tells how it went. */
export function startPayment(platform: Platform, bills: Bill[], method: string, origin: string) {
  const reference = crypto.randomUUID().replaceAll('-', '').slice(0, 20)
  const remember = (order: string) => {
    platform.state.payments.set(order, { bills, method })
    return order
  }
  const [first] = bills
  if (method === 'tng_wallet') return { url: `${origin}/dev/wallet/${remember(reference)}` }
  if (method.endsWith('alipay')) {
    const fields = {
      out_trade_no: first?.sn ?? '',
      total_amount: toRinggit(feeOf(bills)).toFixed(2),
      reference,
    }
    return { orderInfo: remember(String(new URLSearchParams(fields))) }
  }
  if (method.endsWith('wechat') || method === 'helibao_jsapi')
    return {
      timeStamp: String(Math.floor(platform.clock.now() / 1000)),
      nonceStr: reference,
      package: remember(`prepay_id=wx${reference}`),
      signType: 'MD5',
      paySign: reference.toUpperCase(),
    }
  if (method === 'stripe')
    return { client_secret: remember(`pi_${reference}_secret`), publishKey: 'pk_test_velnora' }
  throw new Refusal('不支持该支付方式')
}

/** Until when the user's discount card is valid; 0 without one. */
export function cardDeadline({ state }: Platform, user: User | undefined) {
  const cards = state.bills.filter(
    ({ type, uid, paid }) => type === 'discount_card' && uid === user?.uid && paid,
  )
  return cards.reduce((end, { paid, term = 30 * DAY }) => Math.max(end, paid?.at ?? 0) + term, 0)
}
