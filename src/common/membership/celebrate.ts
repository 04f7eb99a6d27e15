import type { OwnPage } from '@/base/useOwnPage'

/** Tells a new member what they have, and leads to where it can be used. */
export async function celebrate(own: OwnPage, content: string) {
  await own.ask({ title: '提示', content })
  own.relaunch('/pages/index/index')
}

export const WELCOME = '恭喜您开通会员，获得专属红包福利！快去下单吧！'
