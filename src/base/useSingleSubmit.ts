import { ApiError, isLoginExpired, toApiError } from '@/utils/request'
import { showLoading } from '@/utils/toast'
import { useOwnPage } from './useOwnPage'

/** Whether the server may have done what it was sent: nothing came back, or nothing that can be read. */
export const mayBeDone = (error: unknown) =>
  !isLoginExpired(error) && !(error instanceof ApiError && error.answered)

export interface SubmitOptions {
  /** What may have happened when no answer comes, as in "订单可能已经生成" */
  maybe: string
  /** What another try does then, as in "再次提交将重新下单" */
  again: string
  /** The page that tells whether it has happened */
  records?: string
  /** Brings this page up to date, so that it tells. */
  reload?: () => unknown
  /** Shown while it is on its way */
  loading?: string
  /** Tells the loss in place of the dialog here. */
  lost?: (reason: string) => Promise<unknown>
}

/** What is said of an order */
export const NEW_ORDER = { maybe: '订单可能已经生成', again: '再次提交将重新下单', loading: '' }

/**
 * Sends what must not happen twice: orders, payouts, points. After a lost answer the user is told that it may
 * have gone through, and another try asks first. Undefined when nothing is known of it, or nothing was sent;
 * what the server refuses is the caller's.
 */
export function useSingleSubmit(options: SubmitOptions) {
  const { maybe, again, records, reload, loading, lost = tellLoss } = options
  const own = useOwnPage()
  let isInDoubt = false

  async function tellLoss(reason: string) {
    const wantsToLook = await own.ask({
      title: '提示',
      content: `${reason}，${maybe}，请先核对，以免重复提交`,
      ...(records && { showCancel: true, confirmText: '查看记录' }),
    })
    if (wantsToLook && records) own.open(records)
    await reload?.()
  }

  async function mayRepeat() {
    if (!isInDoubt) return true
    await reload?.()
    const content = `上次提交没有得到答复，${maybe}。${again}，是否继续？`
    return own.ask({ title: '提示', content, showCancel: true })
  }

  return async function submit<T>(send: () => Promise<T>): Promise<{ answer: T } | undefined> {
    if (!(await mayRepeat())) return undefined
    const endLoading = loading === undefined ? undefined : showLoading({ title: loading, mask: true })
    try {
      const answer = await send()
      isInDoubt = false
      return { answer }
    } catch (error) {
      if (!mayBeDone(error)) throw error
      isInDoubt = true
      console.error('[submit]没有得到答复', error)
      endLoading?.()
      await lost(toApiError(error).msg)
      return undefined
    } finally {
      endLoading?.()
    }
  }
}
