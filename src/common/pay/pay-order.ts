import {
  type CheckoutCounter,
  confirmPayApi,
  confirmPayNoLoginApi,
  type PayableOrder,
  type PaymentStart,
} from '@/api/pay'
import { charge } from '@/base/sent'
import { NoPayment } from '@/platform/payment'
import { isWebAddress, openWebPage } from '@/utils/route'
import { payAtGuotong, payAtSorvik } from './cashiers'
import { isBalance } from './methods'
import {
  atProvider,
  PAY_FAILED,
  type PayResult,
  payByAlipay,
  payByStripe,
  payByWechat,
  wechatFields,
} from './providers'
import { rememberTngOrder } from './tng-return'
import { payByWebWechat } from './wechat-web-pay'

export interface PaymentRun {
  order: PayableOrder
  counter: CheckoutCounter
  /** Aborted, the run opens nothing more: its order is no longer the one on the screen. */
  signal: AbortSignal
  /** The server has answered; from here on the user is with the provider. */
  onHandOff: () => void
}

/** Pays the order by a method; rejects with the reason when the payment failed. */
export async function payOrder(method: string, run: PaymentRun): Promise<PayResult> {
  const { order, counter } = run
  if (method === 'helibao_wechat' && counter.is_sorvik) return handOff(run, () => payAtSorvik(run))
  if (method === 'guotong_wechat') return handOff(run, () => payAtGuotong(run))
  const start = await charge(order, confirmPayApi({ ...order, payType: method, ochannel: 'app' }))
  // Until the user has heard of it, the same is not sold again unasked.
  if (isBalance(method)) return atProvider(order, async () => 'paid')
  return handOff(run, () => payByMethod(method, start, order))
}

/** For a guest who came in through Alipay itself. */
export async function payAsAlipayGuest(run: PaymentRun): Promise<PayResult> {
  const start = await charge(run.order, confirmPayNoLoginApi({ ...run.order, payType: 'alipay' }))
  return handOff(run, () => payByAlipay(start.orderInfo))
}

async function handOff({ order, signal, onHandOff }: PaymentRun, pay: () => Promise<PayResult>) {
  if (signal.aborted) return 'elsewhere'
  onHandOff()
  return atProvider(order, pay)
}

async function payByMethod(method: string, start: PaymentStart, order: PayableOrder): Promise<PayResult> {
  if (method === 'tng_wallet') {
    const { url = '' } = start
    if (!isWebAddress(url)) throw new NoPayment(PAY_FAILED)
    rememberTngOrder(order.id, order.orderType)
    openWebPage(url)
    return 'elsewhere'
  }
  if (method.endsWith('alipay')) return payByAlipay(start.orderInfo)
  if (method.endsWith('wechat')) return payByWechat(start)
  if (method === 'helibao_jsapi') {
    await payByWebWechat(wechatFields(start))
    return 'paid'
  }
  return method === 'stripe' ? payByStripe(start) : 'unavailable'
}
