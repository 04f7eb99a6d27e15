import { cancelOrderApi } from '@/api/order'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { navPage, pageUrl } from '@/utils/route'
import { showToast } from '@/utils/toast'
import { isPaid } from './order-texts'
import { cancelUnpaid } from './orderOperation'

interface CancellableOrder {
  id: Id
  is_pay: number
  refund_status?: number
  /** 1: the user may ask for the money back without calling the store. */
  consumer_is_can_applyrefund?: number
}

interface CancelOptions {
  /** A refund is already asked for. */
  pending: string
  /** Asked before an unpaid order is cancelled. */
  question: string
  /** The order is cancelled, or paid after all: it should load again. */
  changed: () => void
}

/**
 * Cancels an unpaid order, or leads a paid one to its refund. Resolves true only when the server has
 * cancelled the order.
 */
export function useOrderCancel({ pending, question, changed }: CancelOptions) {
  const own = useOwnPage()
  const ask = (content: string) => own.ask({ title: '提示', content, showCancel: true })

  async function cancel(order: CancellableOrder, type = 'once'): Promise<boolean> {
    if (order.refund_status === 1) {
      showToast({ title: pending })
    } else if (!isPaid(order)) {
      if (!(await ask(question))) return false
      const { id } = order
      const orderType = type === 'one_touch' ? type : 'takeout'
      return cancelUnpaid({ id, orderType }, { ask: own.ask, call: () => cancelOrderApi({ id }), changed })
    } else if (order.consumer_is_can_applyrefund !== 1) {
      showToast({
        title: '由于下单后商户已开始做餐，请电话联系商家取消订单！如沟通不成，请联系平台客服。',
      })
    } else if (await ask('确认需要取消订单吗?')) {
      navPage(pageUrl('/order-page/takeout-order-refund/index', { id: order.id, type }))
    }
    return false
  }
  const { run } = useGuardedAction(cancel, { log: '[order-cancel]取消订单失败' })
  return async (order: CancellableOrder, type?: string) => (await run(order, type)) === true
}
