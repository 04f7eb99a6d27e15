import { cancelOrderApi } from '@/api/order'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { navPage, pageUrl } from '@/utils/route'
import { showLoading, showModal, showToast } from '@/utils/toast'

interface CancellableOrder {
  id: Id
  is_pay: number
  refund_status?: number
  /** 1: the user may ask for the money back without calling the store. */
  consumer_is_can_applyrefund?: number
}

interface CancelWords {
  /** A refund is already asked for. */
  pending: string
  /** Asked before an unpaid order is cancelled. */
  question: string
}

const ask = (content: string) => showModal({ title: '提示', content, showCancel: true })

/**
 * Cancels an unpaid order, or leads a paid one to its refund. Resolves true only when the server has
 * cancelled the order.
 */
export function useOrderCancel({ pending, question }: CancelWords) {
  async function cancel(order: CancellableOrder, type = 'once'): Promise<boolean> {
    if (order.refund_status === 1) {
      showToast({ title: pending })
    } else if (order.is_pay !== 1) {
      return (await ask(question)) && cancelUnpaid(order.id)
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

async function cancelUnpaid(id: Id) {
  const endLoading = showLoading({ mask: true })
  try {
    await cancelOrderApi({ id })
    return true
  } finally {
    endLoading()
  }
}
