import { cancelOrderApi, confirmOrderApi } from '@/api/order/operation'
import type { Id } from '@/api/wire'
import { navPage, pageUrl } from '@/utils/route'
import { closeLoading, showLoading, showModal, showToast } from '@/utils/toast'
import { useGuardedAction } from './useGuardedAction'

interface OrderChange {
  question: string
  call: (id: Id) => Promise<unknown>
  failure: string
  log: string
}

/**
 * A change of an order that the user confirms first. Resolves true when the server agreed; `done`,
 * for pages that reload, runs only then.
 */
export function confirmedChange({ question, call, failure, log }: OrderChange) {
  const { run } = useGuardedAction(async (id: Id) => {
    if (!(await showModal({ title: '提示', content: question, showCancel: true }))) return false
    showLoading({ mask: true })
    try {
      await call(id)
      return true
    } catch (error) {
      console.error(log, error)
      showToast({ title: failure })
      return false
    } finally {
      closeLoading()
    }
  })
  return async (id: Id, done?: () => void) => {
    const changed = (await run(id)) === true
    if (changed) done?.()
    return changed
  }
}

export const cancelOrder = confirmedChange({
  question: '确认需要取消订单吗?',
  call: cancelOrderApi,
  failure: '取消订单失败, 请重试',
  log: '[order-cancel]取消订单失败',
})

export const confitmOrder = confirmedChange({
  question: '确认需要完成订单吗?',
  call: confirmOrderApi,
  failure: '确认订单失败, 请重试',
  log: '[order-confirm]确认订单失败',
})

/** Orders again at the store; `link` is the store's own page, when it has one. */
export function navAnotherOrder(sid: Id, orderId: Id, link = '') {
  navPage(link || pageUrl('/store-page/product-showcase/template-1', { sid, order_id: orderId }))
}

export function navAppraiseOrder(id: Id) {
  navPage(pageUrl('/order-page/appraise-order/index', { id }))
}
