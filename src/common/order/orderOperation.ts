import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { navPage, pageUrl } from '@/utils/route'
import { closeLoading, showLoading, showModal } from '@/utils/toast'

/** A button of an order */
export interface OrderStep {
  text: string
  /** The likely one */
  isMain?: boolean
  run: () => unknown
}

interface OrderChange {
  question: string
  call: (id: Id) => Promise<unknown>
  /** Told instead of the server's own words */
  failure?: string
  log: string
  confirmText?: string
}

/**
 * A change of an order that the user confirms first. Resolves true when the server agreed; `done`,
 * for pages that reload, runs only then.
 */
export function confirmedChange({ question, call, failure, log, confirmText = '确认' }: OrderChange) {
  const { run } = useGuardedAction(
    async (id: Id) => {
      if (!(await showModal({ title: '提示', content: question, showCancel: true, confirmText })))
        return false
      showLoading({ mask: true })
      try {
        await call(id)
        return true
      } finally {
        closeLoading()
      }
    },
    { log, failure },
  )
  return async (id: Id, done?: () => void) => {
    const changed = (await run(id)) === true
    if (changed) done?.()
    return changed
  }
}

/** Orders again at the store; `link` is the store's own page, when it has one. */
export function navAnotherOrder(sid: Id, orderId: Id, link = '') {
  navPage(link || pageUrl('/store-page/product-showcase/template-1', { sid, order_id: orderId }))
}

/** `order_type`: "mall" for goods by post */
export function navAppraiseOrder(id: Id, order_type?: string) {
  navPage(pageUrl('/order-page/appraise-order/index', { id, order_type }))
}
