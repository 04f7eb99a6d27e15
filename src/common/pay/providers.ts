import type { PaymentStart, WechatPayParams } from '@/api/pay'
import { getPaymentProviders, PAYMENT_OK, requestPayment } from '@/platform/payment'
import { toApiError } from '@/utils/request'

/** "unavailable": the device has no such provider, so nothing was paid and nothing failed. */
export type ProviderResult = 'paid' | 'unavailable'

export const PAY_FAILED = '支付失败'

/** What a failed payment tells the user: the provider's words, or the counter's. */
export function payFailureText(reason: unknown): string {
  if (reason instanceof Error) return reason.message || PAY_FAILED
  return toApiError(reason).msg
}

/** A payment without its provider's data must not reach a provider. */
export function given(value: string | undefined): string {
  if (!value) throw new Error(PAY_FAILED)
  return value
}

export async function payByAlipay(orderInfo: string | undefined): Promise<ProviderResult> {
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

export async function payByWechat(start: Partial<WechatPayParams>): Promise<ProviderResult> {
  const message = await requestPayment({ provider: 'wxpay', ...wechatFields(start) })
  if (message !== PAYMENT_OK) throw new Error(PAY_FAILED)
  return 'paid'
}

export async function payByStripe({ client_secret, publishKey }: PaymentStart): Promise<ProviderResult> {
  await requestPayment({
    provider: 'stripe',
    client_secret: given(client_secret),
    publishKey: given(publishKey),
    merchantName: '商户名称',
  })
  return 'paid'
}
