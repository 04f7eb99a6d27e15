import type { Id } from '@/api/wire'
import { openDoubt, type SentOrder, settleOrder } from '@/base/sent'
import type { OwnPage } from '@/base/useOwnPage'
import { showToast } from '@/utils/toast'
import { askOrder, type OrderWord } from './order-word'

/** The service lines know their orders by number. */
export const asServiceOrder = (sn: Id): SentOrder => ({ id: sn, orderType: 'service' })

const MAY_BE_CHARGED = {
  server: '上次支付没有得到答复，可能已经扣款。',
  wallet: '上次支付的结果正在确认，可能已经扣款。',
}

/** An earlier payment may have gone through after all: nobody pays twice, or gives up what is paid, unawares. */
export const doubtQuestion = (doubt: 'server' | 'wallet', question = '是否继续支付？') => ({
  title: '提示',
  content: MAY_BE_CHARGED[doubt] + question,
  showCancel: true,
})

/** Before an unpaid order is cancelled. */
export async function mayCancel(order: SentOrder, ask: OwnPage['ask']): Promise<boolean> {
  if (!openDoubt(order, false)) return true
  const word = await askOrder(order)
  if (word === 'paid') {
    showToast({ title: '订单已支付' })
    return false
  }
  const doubt = openDoubt(order, word === 'unpaid')
  return !doubt || ask(doubtQuestion(doubt, '是否仍要取消订单？'))
}

interface EarlierOrder {
  ask: OwnPage['ask']
  /** What it says of itself */
  word: () => Promise<OrderWord>
  /** Opens it, or the list that has it. */
  show?: () => void
}

/** Money may have been taken for the same thing before. True when the user wants another one. */
export async function mayOrderAgain(order: SentOrder, { ask, word, show }: EarlierOrder): Promise<boolean> {
  const said = await word()
  if (said !== 'paid' && !openDoubt(order, said === 'unpaid')) return true
  const isWanted = await ask({
    title: '提示',
    content: `上次的订单${said === 'paid' ? '已支付' : '可能已经支付'}。是否重新下单？`,
    showCancel: true,
    ...(show && { cancelText: '查看订单' }),
    confirmText: '重新下单',
  })
  if (isWanted) settleOrder(order)
  else show?.()
  return isWanted
}
