import type { ServicePayment } from '@/api/pay-type'
import type { Id } from '@/api/wire'
import type { OwnPage } from '@/base/useOwnPage'
import { NoPayment } from '@/platform/payment'
import { isWebAddress, pageUrl } from '@/utils/route'
import { showLoading } from '@/utils/toast'
import { PAY_FAILED, type PayResult, payByAlipay, payByWechat } from './providers'

const WECHAT = '1'
const ALIPAY = '2'
/** The submit itself has settled the order. */
export const SETTLED = '3'
const TNG = '10'

/** Completes a submitted order with the provider of its pay id; rejects with the reason when that failed. */
export async function payServiceOrder(
  payId: Id,
  { pay_params: { params, url = '' } = {} }: ServicePayment,
  own: OwnPage,
): Promise<PayResult> {
  switch (String(payId)) {
    case SETTLED:
      return 'paid'
    case WECHAT: {
      if (typeof params !== 'object') throw new NoPayment(PAY_FAILED)
      const endLoading = showLoading({ title: '微信支付请求' })
      return payByWechat(params).finally(endLoading)
    }
    case ALIPAY:
      return payByAlipay(typeof params === 'string' ? params : undefined)
    case TNG:
      // The user has gone on: the sheet stays and takes the next try.
      if (!own.isInFront()) return 'unavailable'
      if (!isWebAddress(url)) throw new NoPayment(PAY_FAILED)
      own.open(pageUrl('/system-page/webview/webview', { url, title: 'TNG支付' }))
      return 'elsewhere'
    default:
      return 'unavailable'
  }
}
