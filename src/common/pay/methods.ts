import type { PayMethodRow } from '@/api/pay'
import type { Id } from '@/api/wire'
import { getPaymentProviders } from '@/platform/payment'

const WECHAT = '1'
const ALIPAY = '2'

/** Whether the device has the provider that a way to pay needs: a method of the counter, or an id of the sheet. */
export function isOnDevice(way: Id): boolean {
  const method = String(way)
  const providers = getPaymentProviders()
  if (method === ALIPAY || method.endsWith('alipay')) return providers.includes('alipay')
  if (method === WECHAT || method.endsWith('wechat')) return providers.includes('wxpay')
  return method !== 'stripe' || providers.includes('stripe')
}

export const isBalance = (method: string) => method === 'credit' || method === 'brand_credit'

/** Guests have only their balance rows; the other methods need an account. */
export function usablePayRows(rows: PayMethodRow[], loggedIn: boolean): PayMethodRow[] {
  return rows.filter(
    ({ value }) =>
      isOnDevice(value) &&
      (value.includes('credit') || (loggedIn && (value.includes('alipay') || value === 'tng_wallet'))),
  )
}

const TITLES: Record<string, string> = { stripe: 'Stripe支付', tng_wallet: 'TNG钱包' }

export function payMethodTitle({ value, name }: PayMethodRow): string {
  const title = TITLES[value] || name
  if (title) return title
  if (value.endsWith('alipay')) return '支付宝'
  return value.endsWith('wechat') ? '微信支付' : '在线支付'
}

/** The payment company behind a method, as one character. */
export function payMethodMark(method: string): string {
  if (method.startsWith('helibao')) return '合'
  return method.startsWith('lichu') ? '利' : ''
}
