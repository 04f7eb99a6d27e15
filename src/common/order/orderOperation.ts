import type { Id } from '@/api/wire'
import { mayBeDone, type SentOrder, settleOrder } from '@/base/sent'
import { useGuardedAction } from '@/base/useGuardedAction'
import type { OwnPage } from '@/base/useOwnPage'
import { mayCancel } from '@/common/pay/order-doubts'
import { navPage, pageUrl } from '@/utils/route'
import { showLoading, showModal, showToast } from '@/utils/toast'

/** A button of an order */
export interface OrderStep {
  text: string
  /** The likely one */
  isMain?: boolean
  run: () => unknown
}

type Ask = OwnPage['ask']

async function covered(call: () => Promise<unknown>) {
  const endLoading = showLoading({ mask: true })
  try {
    await call()
  } finally {
    endLoading()
  }
}

interface Cancellation {
  ask: Ask
  call: () => Promise<unknown>
  /** Loads the order anew, also when it stays: it may be paid or closed after all. */
  changed?: () => void
}

/** Every unpaid order is cancelled here: money for it may be on its way. True once the server has cancelled it. */
export async function cancelUnpaid(order: SentOrder, { ask, call, changed }: Cancellation) {
  try {
    if (!(await mayCancel(order, ask))) return false
    await covered(call)
    settleOrder(order)
    return true
  } catch (error) {
    if (!mayBeDone(error)) throw error
    console.error('[order-cancel]取消订单没有得到答复', error)
    showToast({ title: '网络不稳定，是否已取消请以订单状态为准' })
    return false
  } finally {
    changed?.()
  }
}

interface OrderChange {
  question: string
  call: (id: Id) => Promise<unknown>
  /** Told instead of the server's own words */
  failure?: string
  log: string
  confirmText?: string
  /** It cancels unpaid orders, of this kind in the counter's words. */
  unpaid?: string
}

/**
 * A change of an order that the user confirms first. Resolves true when the server agreed. `changed` loads the
 * order again, also when the server refuses. `ask` is the page's own when the question comes after a wait.
 */
export function confirmedChange({ question, call, failure, log, confirmText = '确认', unpaid }: OrderChange) {
  const { run } = useGuardedAction(
    async (id: Id, ask: Ask, changed?: () => void) => {
      if (!(await ask({ title: '提示', content: question, showCancel: true, confirmText }))) return false
      if (unpaid) return cancelUnpaid({ id, orderType: unpaid }, { ask, call: () => call(id), changed })
      await covered(() => call(id))
      changed?.()
      return true
    },
    // An unpaid order loads again in any case.
    { log, failure, reload: unpaid ? undefined : (_id, _ask, changed) => changed?.() },
  )
  return async (id: Id, changed?: () => void, ask: Ask = showModal) => (await run(id, ask, changed)) === true
}

/** Orders again at the store; `link` is the store's own page, when it has one. */
export function navAnotherOrder(sid: Id, orderId: Id, link = '') {
  navPage(link || pageUrl('/store-page/product-showcase/template-1', { sid, order_id: orderId }))
}

/** `order_type`: "mall" for goods by post */
export const appraiseUrl = (id: Id, order_type?: string) =>
  pageUrl('/order-page/appraise-order/index', { id, order_type })
export const navAppraiseOrder = (id: Id) => navPage(appraiseUrl(id))
