import {
  type CheckoutCounter,
  confirmPayApi,
  confirmPayNoLoginApi,
  type PayableOrder,
  type PaymentStart,
} from '@/api/pay'
import { charge } from '@/base/sent'
import { isWebAddress, openWebPage } from '@/utils/route'
import { payAtGuotong, payAtSorvik } from './cashiers'
import { isBalance } from './methods'
import {
  given,
  PAY_FAILED,
  type ProviderResult,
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

/**
 * "elsewhere": the provider's page is open, and whoever opened the payment looks at the order afterwards; or the
 * user has gone on, and nobody waits.
 */
export type PayResult = ProviderResult | 'elsewhere'

/** Pays the order by a method; rejects with the reason when the payment failed. */
export async function payOrder(method: string, run: PaymentRun): Promise<PayResult> {
  const { order, counter, signal, onHandOff } = run
  if (method === 'helibao_wechat' && counter.is_sorvik) {
    onHandOff()
    return payAtSorvik(run)
  }
  if (method === 'guotong_wechat') {
    onHandOff()
    return payAtGuotong(run)
  }
  const start = await charge(order, confirmPayApi({ ...order, payType: method, ochannel: 'app' }))
  if (isBalance(method)) return 'paid'
  if (signal.aborted) return 'elsewhere'
  onHandOff()
  return handOver(method, start, order)
}

/** For a guest who came in through Alipay itself. */
export async function payAsAlipayGuest({ order, signal, onHandOff }: PaymentRun): Promise<PayResult> {
  const start = await charge(order, confirmPayNoLoginApi({ ...order, payType: 'alipay' }))
  if (signal.aborted) return 'elsewhere'
  onHandOff()
  return payByAlipay(start.orderInfo)
}

async function handOver(method: string, start: PaymentStart, order: PayableOrder): Promise<PayResult> {
  if (method === 'tng_wallet') {
    const address = given(start.url)
    if (!isWebAddress(address)) throw new Error(PAY_FAILED)
    rememberTngOrder(order.id, order.orderType)
    openWebPage(address)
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
