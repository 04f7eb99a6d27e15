import type { Id } from '@/api/wire'
import { doubtOf, placedOrders, type SentOrder, settleOrder, type Taker } from '@/base/sent'
import type { OwnPage } from '@/base/useOwnPage'
import { showToast } from '@/utils/toast'
import { lookAtOrder, type ReadOrder } from './is-order-paid'

/** The service lines know their orders by number. */
export const asServiceOrder = (sn: Id): SentOrder => ({ id: sn, orderType: 'service' })

const MAY_BE_CHARGED = {
  server: '上次支付没有得到答复，可能已经扣款。',
  wallet: '上次支付的结果正在确认，可能已经扣款。',
}

/** What is told of a payment while its money may have been taken */
export const withDoubt = (text: string, order: SentOrder, saysUnpaid = false) =>
  doubtOf(order, saysUnpaid) ? `${text}，支付结果尚未确认` : text

/** An earlier payment may have gone through after all: nobody pays twice, or gives up what is paid, unawares. */
export const doubtQuestion = (doubt: Taker, question = '是否继续支付？') => ({
  title: '提示',
  content: MAY_BE_CHARGED[doubt] + question,
  showCancel: true,
})

/** Whether money was taken for an order: "paid", who may have taken it, or empty when nobody has */
export async function moneyOf(order: SentOrder, read?: ReadOrder) {
  if (!doubtOf(order)) return ''
  const isPaid = await lookAtOrder(order, read)
  return isPaid ? 'paid' : doubtOf(order, isPaid === false)
}

/** Before an unpaid order is cancelled. */
export async function mayCancel(order: SentOrder, ask: OwnPage['ask']): Promise<boolean> {
  const money = await moneyOf(order)
  if (!money) return true
  if (money !== 'paid') return ask(doubtQuestion(money, '是否仍要取消订单？'))
  showToast({ title: '订单已支付' })
  settleOrder(order, true)
  return false
}

interface Purchase {
  what: string
  item: string
  ask: OwnPage['ask']
  /** Reads the line's own orders. */
  read?: ReadOrder
  cancelText?: string
}

/** The order that money may have been taken for when the same thing was bought before */
export async function earlierOrder(what: string, item: string, read?: ReadOrder) {
  for (const placed of placedOrders(what)) {
    const money = placed.item === item && (await moneyOf(placed.order, read))
    if (money) return { order: placed.order, money }
  }
  return undefined
}

/** Money may have been taken for the same thing before: that order, when the user doesn't want another one. */
export async function earlierInstead({ what, item, ask, read, cancelText = '查看订单' }: Purchase) {
  const earlier = await earlierOrder(what, item, read)
  if (!earlier) return undefined
  const { order, money } = earlier
  const isWanted = await ask({
    title: '提示',
    content: `上次的订单${money === 'paid' ? '已支付' : '可能已经支付'}。是否重新下单？`,
    showCancel: true,
    cancelText,
    confirmText: '重新下单',
  })
  if (!isWanted) return order
  settleOrder(order)
  return undefined
}
