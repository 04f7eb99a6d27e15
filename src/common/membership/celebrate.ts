import type { OwnPage } from '@/base/useOwnPage'

/** Tells a new member what they have, and leads to where it can be used. */
export async function celebrate(own: OwnPage, content: string) {
  await own.ask({ title: '提示', content })
  own.relaunch('/pages/index/index')
}

/** Back from a wallet that nobody has heard from yet */
export const AWAITED = '支付结果确认后，会员权益将自动到账，请稍后查看'
export const WELCOME = '恭喜您开通会员，获得专属红包福利！快去下单吧！'
