import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import type { OwnPage } from '@/base/useOwnPage'
import { navPage, pageUrl } from '@/utils/route'
import { showLoading, showModal } from '@/utils/toast'

/** A button of an order */
export interface OrderStep {
  text: string
  /** The likely one */
  isMain?: boolean
  run: () => unknown
}

type Ask = OwnPage['ask']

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
 * for pages that reload, runs only then. `ask` is the page's own when the question comes after a wait.
 */
export function confirmedChange({ question, call, failure, log, confirmText = '确认' }: OrderChange) {
  const { run } = useGuardedAction(
    async (id: Id, ask: Ask) => {
      if (!(await ask({ title: '提示', content: question, showCancel: true, confirmText }))) return false
      const endLoading = showLoading({ mask: true })
      try {
        await call(id)
        return true
      } finally {
        endLoading()
      }
    },
    { log, failure },
  )
  return async (id: Id, done?: () => void, ask: Ask = showModal) => {
    const changed = (await run(id, ask)) === true
    if (changed) done?.()
    return changed
  }
}

/** Orders again at the store; `link` is the store's own page, when it has one. */
export function navAnotherOrder(sid: Id, orderId: Id, link = '') {
  navPage(link || pageUrl('/store-page/product-showcase/template-1', { sid, order_id: orderId }))
}

/** `order_type`: "mall" for goods by post */
export const appraiseUrl = (id: Id, order_type?: string) =>
  pageUrl('/order-page/appraise-order/index', { id, order_type })
export const navAppraiseOrder = (id: Id) => navPage(appraiseUrl(id))
