import { navPage } from '@/utils/route'
import { showModal } from '@/utils/toast'

/** Tells a new member what they have, and leads to where it can be used. */
export async function celebrate(content: string) {
  await showModal({ title: '提示', content })
  navPage('/pages/index/index', 'reLaunch')
}

export const WELCOME = '恭喜您开通会员，获得专属红包福利！快去下单吧！'
