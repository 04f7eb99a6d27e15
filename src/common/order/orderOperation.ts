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

/**
 * Changes an order, and loads it anew whatever came of that: `changed`. True once the server has agreed; without an
 * answer the order itself tells.
 */
export async function changeOrder(call: () => Promise<unknown>, changed?: () => void) {
  try {
    await covered(call)
    return true
  } catch (error) {
    if (!mayBeDone(error)) throw error
    console.error('[order]操作没有得到答复', error)
    showToast({ title: '网络不稳定，结果请以订单状态为准' })
    return false
  } finally {
    changed?.()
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
  const cancel = async () => {
    await call()
    settleOrder(order)
  }
  if (await mayCancel(order, ask)) return changeOrder(cancel, changed)
  changed?.()
  return false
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
 * order again, also when it didn't. `ask` is the page's own when the question comes after a wait.
 */
export function confirmedChange({ question, call, failure, log, confirmText = '确认', unpaid }: OrderChange) {
  const { run } = useGuardedAction(
    async (id: Id, ask: Ask, changed?: () => void) => {
      if (!(await ask({ title: '提示', content: question, showCancel: true, confirmText }))) return false
      const change = () => call(id)
      if (unpaid) return cancelUnpaid({ id, orderType: unpaid }, { ask, call: change, changed })
      return changeOrder(change, changed)
    },
    { log, failure },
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
