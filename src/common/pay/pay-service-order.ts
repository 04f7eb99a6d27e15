import type { ServicePayment } from '@/api/pay-type'
import type { Id } from '@/api/wire'
import type { OwnPage } from '@/base/useOwnPage'
import { isWebAddress, pageUrl } from '@/utils/route'
import { showLoading, showToast } from '@/utils/toast'
import { given, PAY_FAILED, payByAlipay, payByWechat } from './providers'

type Answer = ServicePayment['pay_params']

const WECHAT = '1'
const ALIPAY = '2'
/** The submit itself has settled the order. */
export const SETTLED = '3'
const TNG = '10'

/**
 * "unpaid": nobody was asked for money. "elsewhere": the wallet's page is open; what the user does there only the
 * order tells.
 */
type ServicePayResult = 'paid' | 'unpaid' | 'elsewhere'

async function payInWechat(answer: Answer) {
  if (typeof answer?.params !== 'object') throw new Error(PAY_FAILED)
  const endLoading = showLoading({ title: '微信支付请求' })
  return payByWechat(answer.params).finally(endLoading)
}

const payInAlipay = (answer: Answer) =>
  payByAlipay(typeof answer?.params === 'string' ? answer.params : undefined)

function openTngPage(address: string, own: OwnPage) {
  if (!isWebAddress(address)) throw new Error(PAY_FAILED)
  own.open(pageUrl('/system-page/webview/webview', { url: address, title: 'TNG支付' }))
}

/** Completes a submitted order with the provider of its pay id; rejects with the reason when that failed. */
export async function payServiceOrder(
  payId: Id,
  { pay_params }: ServicePayment,
  own: OwnPage,
): Promise<ServicePayResult> {
  const id = String(payId)
  if (id === TNG) {
    // The user has gone on: the sheet stays and takes the next try.
    if (!own.isInFront()) return 'unpaid'
    openTngPage(given(pay_params?.url), own)
    return 'elsewhere'
  }
  if (id === WECHAT) await payInWechat(pay_params)
  else if (id === ALIPAY) {
    if ((await payInAlipay(pay_params)) === 'paid') return 'paid'
    showToast({ title: '此设备不支持该支付方式' })
    return 'unpaid'
  }
  return id === WECHAT || id === SETTLED ? 'paid' : 'unpaid'
}
