import type { PayType, ServicePayment } from '@/api/pay-type'
import { Refusal, type UserCall } from '../../kit/api'
import { toCents } from '../../kit/money'
import { gridIconPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { type Bill, METHOD_NAMES, openBill, payFromBalance, refusalOf } from './bills'
import { askAlipay, askWallet, askWechat } from './providers'

/** The service lines have one number for each way to pay. */
const BALANCE = 3
const TYPES: Record<number, [method: string, icon: string, hue: number]> = {
  1: ['wechat', 'speech-balloon', 130],
  2: ['alipay', 'credit-card', 210],
  [BALANCE]: ['credit', 'money-bag', 44],
  10: ['tng_wallet', 'purse', 220],
}

export const payTypes = (origin: string): PayType[] =>
  Object.entries(TYPES).map(([id, [method, icon, hue]]) => ({
    id: Number(id),
    name: METHOD_NAMES[method] ?? method,
    img_url: origin + gridIconPath(icon, hue),
  }))

/** The name of the way in which a bill was paid. */
export const payTypeText = ({ paid }: Bill) => (paid && METHOD_NAMES[paid.method]) ?? ''

interface Purchase {
  /** The line's `order_type` */
  type: string
  title: string
  /** In cents, taxes and fees included */
  fee: number
  onPaid?: () => void
}

/**
 * Opens a bill and starts its payment by the `pay_id` of the call. `keep` stores the order that the bill
 * belongs to; when the payment can't even start there is neither.
 */
export function submitAndPay(
  platform: Platform,
  call: UserCall,
  purchase: Purchase,
  keep: (bill: Bill) => void,
): ServicePayment {
  checkPayType(call, purchase.fee)
  const bill = openBill(platform, { ...purchase, uid: call.user.uid })
  keep(bill)
  return payBill(platform, call, bill)
}

/** Pays a bill that was left unpaid. */
export function goPay(platform: Platform, call: UserCall, bill: Bill): ServicePayment {
  const refusal = refusalOf([bill], platform.clock.now())
  if (refusal) throw new Refusal(refusal)
  checkPayType(call, bill.fee)
  return payBill(platform, call, bill)
}

function checkPayType({ input, user }: UserCall, fee: number) {
  const id = input.number('pay_id')
  if (!TYPES[id]) throw new Refusal('不支持该支付方式')
  if (id === BALANCE && toCents(user.balance) < fee) throw new Refusal('余额不足')
}

function payBill(platform: Platform, { input, user, origin }: UserCall, bill: Bill): ServicePayment {
  const order_sn = bill.sn
  const id = input.number('pay_id')
  if (id === 1) return { order_sn, pay_params: { params: askWechat(platform, [bill]) } }
  if (id === 2) return { order_sn, pay_params: { params: askAlipay(platform, [bill]) } }
  if (id === 10) return { order_sn, pay_params: { url: askWallet(platform, [bill], origin) } }
  payFromBalance(platform, user, [bill], 'credit')
  return { order_sn }
}
