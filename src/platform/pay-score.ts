import { hasWechat, Wechat } from './mini-program'
import { askSandbox, hasSandbox } from './sandbox'

/** What WeChat needs to know of an order that pays by itself later. */
interface PayScoreView {
  mch_id: string
  package: string
  timestamp: string
  nonce_str: string
  sign_type: 'HMAC-SHA256'
  sign: string
}

/** Lets the user agree in WeChat that an order pays by itself; rejects when they don't. */
export async function openPayScore(extraData: PayScoreView): Promise<void> {
  if (hasWechat()) return Wechat.openBusinessView({ businessType: 'wxpayScoreUse', extraData })
  if (!hasSandbox()) throw new Error('openBusinessView:fail')
  const answer = await askSandbox({ title: '微信支付分', detail: extraData.package })
  if (answer !== 'complete') throw new Error('openBusinessView:fail')
}
