import { Refusal } from '../../kit/api'
import { sum, toCents, toRinggit } from '../../kit/money'
import { type Platform, part } from '../../kit/platform'
import { owned, type User, userById } from '../../kit/users'

export const PAYMENT_TIME = 15 * 60_000

/** Something to pay: an order, a card, a recharge. */
export interface Bill {
  id: number
  /** What the app calls it at the counter, as its `order_type` */
  type: string
  /** Bills that can be paid together, under a type and id of their own */
  group?: { type: string; id: number }
  uid: number
  /** Others who may see and pay it: the guests of a table */
  guests?: number[]
  sn: string
  title: string
  openedAt: number
  /** In cents */
  fee: number
  /** Until when it can be paid; always without one */
  deadline?: number
  /** The brand whose balance pays it too */
  brand?: number
  /** What the payment brings about, once */
  onPaid?: () => void
  /** `uid`: who paid, when it was from a balance */
  paid?: { at: number; method: string; uid?: number }
  closedAt?: number
  refundedAt?: number
  /** What stayed with the platform at the refund, in cents */
  kept?: number
}

/** A payment that a provider outside has been asked for. */
interface Payment {
  bills: Bill[]
  method: string
}

export const bills = owned((): Bill[] => [])
/** What providers were asked for, by the order data that they got */
export const startedPayments = part(() => new Map<string, Payment>())
/** What users have on account with a brand, in cents */
export const brandBalances = owned((): { uid: number; brand: number; cents: number }[] => [])

export const METHOD_NAMES: Record<string, string> = {
  credit: '余额支付',
  brand_credit: '品牌余额支付',
  alipay: '支付宝',
  tng_wallet: 'TNG钱包',
  wechat: '微信支付',
  stripe: '银行卡',
}

/** Records from before the start bring their own id and time. */
type Draft = Omit<Bill, 'id' | 'sn' | 'openedAt'> & { id?: number; openedAt?: number }

export function openBill(platform: Platform, draft: Draft): Bill {
  const id = draft.id ?? platform.nextId()
  const openedAt = draft.openedAt ?? platform.clock.now()
  const digits = platform.clock.text(openedAt).replace(/\D/g, '')
  const bill = { ...draft, id, openedAt, sn: `${digits}${id}` }
  bills(platform).push(bill)
  return bill
}

/** The bills that the app means by a type and an id: one, or those that were opened together. */
export const findBills = (platform: Platform, type: string, id: number) =>
  bills(platform).filter(
    bill =>
      (bill.type === type && (bill.id === id || bill.group?.id === id)) ||
      (bill.group?.type === type && bill.group.id === id),
  )

export const feeOf = (rows: Bill[]) => sum(rows.map(({ fee }) => fee))
export const isPaid = (rows: Bill[]) => rows.every(({ paid }) => paid)

/** Whose bill it is, or who shares it. */
export const concerns = ({ uid, guests }: Bill, user: User) =>
  uid === user.uid || Boolean(guests?.includes(user.uid))

/** Why these bills can't be paid now; empty when they can. */
export function refusalOf(rows: Bill[], now: number) {
  if (isPaid(rows)) return '订单已支付，请勿重复支付'
  if (rows.some(({ closedAt }) => closedAt)) return '订单已取消'
  return rows.some(({ paid, deadline = Infinity }) => !paid && deadline <= now) ? '订单已超时关闭' : ''
}

export function settle({ clock }: Platform, rows: Bill[], method: string, uid?: number) {
  for (const bill of rows.filter(({ paid }) => !paid)) {
    bill.paid = { at: clock.now(), method, uid }
    bill.onPaid?.()
  }
}

/** The brand that all of these bills belong to: the balance at one brand pays nothing of another. */
export const brandOf = ([first, ...others]: Bill[]) =>
  others.every(({ brand }) => brand === first?.brand) ? first?.brand : undefined

export const brandBalance = (platform: Platform, user: User, brand?: number) =>
  sum(brandBalances(platform).flatMap(row => (row.uid === user.uid && row.brand === brand ? row.cents : [])))

function changeBalance(platform: Platform, user: User, { paid, brand }: Bill, cents: number) {
  if (paid?.method === 'brand_credit' && brand) brandBalances(platform).push({ uid: user.uid, brand, cents })
  else user.balance = toRinggit(toCents(user.balance) + cents)
}

function availableTo(platform: Platform, user: User, rows: Bill[], method: string) {
  return method === 'brand_credit' ? brandBalance(platform, user, brandOf(rows)) : toCents(user.balance)
}

export function payFromBalance(platform: Platform, user: User, rows: Bill[], method: string) {
  const open = rows.filter(({ paid }) => !paid)
  if (availableTo(platform, user, open, method) < feeOf(open))
    throw new Refusal(method === 'brand_credit' ? '品牌余额不足' : '余额不足')
  settle(platform, open, method, user.uid)
  for (const bill of open) changeBalance(platform, user, bill, -bill.fee)
}

/** Providers pay their users back themselves. */
export function refund(platform: Platform, bill: Bill, kept = 0) {
  if (!bill.paid || bill.refundedAt) return
  bill.refundedAt = platform.clock.now()
  bill.kept = kept
  const user = userById(platform, bill.paid.uid ?? bill.uid)
  if (user && bill.paid.method.endsWith('credit')) changeBalance(platform, user, bill, bill.fee - kept)
}
