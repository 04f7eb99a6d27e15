import type { ServicePayment } from '@/api/pay-type'
import type { Id } from '@/api/wire'
import { given, PAY_FAILED, payByAlipay, payByWechat, payFailureText } from '@/common/pay/providers'
import { isWebAddress, navPage } from '@/utils/route'
import { closeLoading, showLoading, showModal, showToast } from '@/utils/toast'

type Answer = ServicePayment['pay_params']

const WECHAT = '1'
const ALIPAY = '2'
/** The submit itself has settled the order. */
const SETTLED = '3'
const TNG = '10'

async function payInWechat(answer: Answer) {
  if (typeof answer?.params !== 'object') throw new Error(PAY_FAILED)
  showLoading({ title: '微信支付请求' })
  return payByWechat(answer.params).finally(closeLoading)
}

const payInAlipay = (answer: Answer) =>
  payByAlipay(typeof answer?.params === 'string' ? answer.params : undefined)

/** Completes a submitted order with the provider of its pay id; tells the order number once it is paid. */
export async function payServiceOrder(
  payId: Id,
  { order_sn, pay_params }: ServicePayment,
  succeed: (orderNumber: string) => void,
) {
  const id = String(payId)
  try {
    if (id === TNG) return openTngPage(given(pay_params?.url), succeed)
    if (id !== WECHAT && id !== ALIPAY && id !== SETTLED) return
    if (id === WECHAT) await payInWechat(pay_params)
    if (id === ALIPAY && (await payInAlipay(pay_params)) === 'unavailable')
      return void showToast({ title: '此设备不支持该支付方式' })
  } catch (error) {
    console.error('[com-pay]支付失败', error)
    await showModal({ title: '提示', content: payFailureText(error) })
    return
  }
  await showModal({ title: '提示', content: '支付成功' })
  succeed(order_sn)
}

/** The page leaves for the order first: what the user did over there only the order tells. */
function openTngPage(address: string, succeed: (orderNumber: string) => void) {
  if (!isWebAddress(address)) throw new Error(PAY_FAILED)
  succeed('TngBack')
  navPage(`/system-page/webview/webview?url=${encodeURIComponent(address)}&title=TNG支付`)
}
