import type { PaymentStart, WechatPayParams } from '@/api/pay'
import { expectMoney, type SentOrder } from '@/base/sent'
import { getPaymentProviders, NoPayment, PAYMENT_OK, requestPayment } from '@/platform/payment'
import { toApiError } from '@/utils/request'

/**
 * "unavailable": nobody was asked for money, so nothing was paid and nothing failed. "elsewhere": the wallet's page
 * is open, and whoever opened the payment looks at the order afterwards; or nobody waits for it any more.
 */
export type PayResult = 'paid' | 'unavailable' | 'elsewhere'

/** The phone may end the app while the user is with a provider: until somebody says no, money may be taken. */
export async function atProvider(order: SentOrder, pay: () => Promise<PayResult>): Promise<PayResult> {
  const undo = expectMoney(order, 'wallet')
  try {
    const result = await pay()
    if (result === 'unavailable') undo()
    return result
  } catch (error) {
    if (error instanceof NoPayment) undo()
    throw error
  }
}

export const PAY_FAILED = '支付失败'

/** What a failed payment tells the user: the provider's words, or the counter's. */
export function payFailureText(reason: unknown): string {
  if (reason instanceof Error) return reason.message || PAY_FAILED
  return toApiError(reason).msg
}

/** A payment without its provider's data must not reach a provider. */
export function given(value: string | undefined): string {
  if (!value) throw new NoPayment(PAY_FAILED)
  return value
}

export async function payByAlipay(orderInfo: string | undefined): Promise<PayResult> {
  const order = given(orderInfo)
  if (!getPaymentProviders().includes('alipay')) return 'unavailable'
  await requestPayment({ provider: 'alipay', orderInfo: order })
  return 'paid'
}

export const wechatFields = (start: Partial<WechatPayParams>): WechatPayParams => ({
  timeStamp: given(start.timeStamp),
  nonceStr: given(start.nonceStr),
  package: given(start.package),
  signType: given(start.signType),
  paySign: given(start.paySign),
})

export async function payByWechat(start: Partial<WechatPayParams>): Promise<PayResult> {
  const message = await requestPayment({ provider: 'wxpay', ...wechatFields(start) })
  if (message !== PAYMENT_OK) throw new Error(PAY_FAILED)
  return 'paid'
}

export async function payByStripe({ client_secret, publishKey }: PaymentStart): Promise<PayResult> {
  await requestPayment({
    provider: 'stripe',
    client_secret: given(client_secret),
    publishKey: given(publishKey),
    merchantName: '商户名称',
  })
  return 'paid'
}
