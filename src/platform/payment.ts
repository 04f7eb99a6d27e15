import { Capacitor, registerPlugin } from '@capacitor/core'
import { hasWechat, Wechat } from './mini-program'
import { askSandbox, hasSandbox, settleSandboxPayment } from './sandbox'

// One sheet for each provider. On a phone a native plugin answers, on the development server's pages the
// sandbox; elsewhere the device offers no provider.

interface AlipayOrder {
  provider: 'alipay'
  orderInfo: string
}
interface WechatOrder {
  provider: 'wxpay'
  timeStamp: string
  nonceStr: string
  package: string
  signType: string
  paySign: string
}
interface StripeOrder {
  provider: 'stripe'
  client_secret: string
  publishKey: string
  merchantName: string
}
type PaymentOrder = AlipayOrder | WechatOrder | StripeOrder
type PaymentProvider = PaymentOrder['provider']

export const PAYMENT_OK = 'requestPayment:ok'

/** Surely no money was taken: the provider refused, the user cancelled there, or nobody was asked. */
export class NoPayment extends Error {}

/** The plugins' codes for a refusal and a cancellation. Any other, such as a lost connection, leaves all open. */
const NO_CODES = { alipay: ['4000', '6001'], wxpay: ['-2', '-4'] }

interface AlipayPlugin {
  pay(order: { orderInfo: string }): Promise<{ errMsg: string }>
}
const Alipay = registerPlugin<AlipayPlugin>('VelnoraAlipay')

const NAMES: Record<PaymentProvider, string> = { alipay: '支付宝', wxpay: '微信支付', stripe: 'Stripe' }

export function getPaymentProviders(): PaymentProvider[] {
  if (hasSandbox()) return ['alipay', 'wxpay', 'stripe']
  const providers: PaymentProvider[] = []
  if (Capacitor.isPluginAvailable('VelnoraAlipay')) providers.push('alipay')
  if (hasWechat()) providers.push('wxpay')
  if (Capacitor.isNativePlatform()) providers.push('stripe')
  return providers
}

/**
 * Opens the provider's sheet; resolves with its message when it is done. Rejects with `NoPayment` when it was refused
 * or left; after anything else the order may be paid.
 */
export async function requestPayment(order: PaymentOrder): Promise<string> {
  if (hasSandbox()) return payInSandbox(order)
  if (!getPaymentProviders().includes(order.provider)) throw new NoPayment('此设备不支持该支付方式')
  if (order.provider === 'alipay') return answerOf(order.provider, Alipay.pay({ orderInfo: order.orderInfo }))
  if (order.provider === 'wxpay') {
    const { provider: _, ...fields } = order
    return answerOf(order.provider, Wechat.pay(fields))
  }
  return payWithStripe(order)
}

async function answerOf(provider: 'alipay' | 'wxpay', answer: Promise<{ errMsg: string }>) {
  try {
    return (await answer).errMsg
  } catch (error) {
    const isNo = error instanceof Error && 'code' in error && NO_CODES[provider].includes(String(error.code))
    throw isNo ? new NoPayment(error.message) : error
  }
}

async function createStripeSheet({ client_secret, publishKey, merchantName }: StripeOrder) {
  try {
    const stripe = await import('@capacitor-community/stripe')
    await stripe.Stripe.initialize({ publishableKey: publishKey })
    await stripe.Stripe.createPaymentSheet({
      paymentIntentClientSecret: client_secret,
      merchantDisplayName: merchantName,
      // The app's own scheme. Without it an iPhone's sheet offers nothing that is confirmed in another app.
      returnURL: 'com.velnora.app://stripe',
    })
    return stripe
  } catch (error) {
    // Nobody has seen it yet.
    throw new NoPayment(error instanceof Error ? error.message : '')
  }
}

async function payWithStripe(order: StripeOrder) {
  const { PaymentSheetEventsEnum, Stripe } = await createStripeSheet(order)
  const { paymentResult } = await Stripe.presentPaymentSheet()
  if (paymentResult === PaymentSheetEventsEnum.Completed) return PAYMENT_OK
  if (paymentResult === PaymentSheetEventsEnum.Canceled) throw new NoPayment('取消支付')
  // A refused card is told in the sheet itself. This is any other error, also that of a payment made before.
  throw new Error('支付失败')
}

/** An iPhone's payment sheet is told with which address the user came back from a bank or a wallet. */
export async function returnToStripe(url: string) {
  if (Capacitor.getPlatform() !== 'ios') return
  const { Stripe } = await import('@capacitor-community/stripe')
  // It refuses what isn't its own, and what it no longer waits for.
  await Stripe.handleURLCallback?.({ url }).catch(error => console.info('[stripe]', error))
}

/** What names the payment in the provider's order data. */
function paymentReference(order: PaymentOrder) {
  if (order.provider === 'alipay') return order.orderInfo
  return order.provider === 'wxpay' ? order.package : order.client_secret
}

async function payInSandbox(order: PaymentOrder) {
  const data = paymentReference(order)
  const answer = await askSandbox({ title: NAMES[order.provider], detail: data })
  await settleSandboxPayment(data, answer)
  if (answer === 'complete') return PAYMENT_OK
  throw new NoPayment(answer === 'cancel' ? '取消支付' : '支付失败')
}
