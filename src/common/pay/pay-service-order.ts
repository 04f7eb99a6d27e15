import type { ServicePayment } from '@/api/pay-type'
import type { Id } from '@/api/wire'
import { isWebAddress, navPage, pageUrl } from '@/utils/route'
import { closeLoading, showLoading, showModal, showToast } from '@/utils/toast'
import { given, PAY_FAILED, payByAlipay, payByWechat, payFailureText } from './providers'

type Answer = ServicePayment['pay_params']

const WECHAT = '1'
const ALIPAY = '2'
/** The submit itself has settled the order. */
const SETTLED = '3'
const TNG = '10'

/** "elsewhere": the wallet's page is open; what the user does there only the order tells. */
type ServicePayResult = 'paid' | 'unpaid' | 'elsewhere'

async function payInWechat(answer: Answer) {
  if (typeof answer?.params !== 'object') throw new Error(PAY_FAILED)
  showLoading({ title: '微信支付请求' })
  return payByWechat(answer.params).finally(closeLoading)
}

const payInAlipay = (answer: Answer) =>
  payByAlipay(typeof answer?.params === 'string' ? answer.params : undefined)

function openTngPage(address: string) {
  if (!isWebAddress(address)) throw new Error(PAY_FAILED)
  navPage(pageUrl('/system-page/webview/webview', { url: address, title: 'TNG支付' }))
}

/** Completes a submitted order with the provider of its pay id, and tells the user how it went. */
export async function payServiceOrder(payId: Id, { pay_params }: ServicePayment): Promise<ServicePayResult> {
  const id = String(payId)
  try {
    if (id === TNG) {
      openTngPage(given(pay_params?.url))
      return 'elsewhere'
    }
    if (id !== WECHAT && id !== ALIPAY && id !== SETTLED) return 'unpaid'
    if (id === WECHAT) await payInWechat(pay_params)
    if (id === ALIPAY && (await payInAlipay(pay_params)) === 'unavailable') {
      showToast({ title: '此设备不支持该支付方式' })
      return 'unpaid'
    }
  } catch (error) {
    console.error('[com-pay]支付失败', error)
    await showModal({ title: '提示', content: payFailureText(error) })
    return 'unpaid'
  }
  await showModal({ title: '提示', content: '支付成功' })
  return 'paid'
}
