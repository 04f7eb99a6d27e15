import { type Outgoing, toApiError } from '@/utils/request'
import { showLoading, showToast } from '@/utils/toast'
import { reloadAfterFailure } from './failure'
import { clearUp, mayBeDone, nextStep, send, type Thing } from './sent'
import { useOwnPage } from './useOwnPage'

export interface SubmitOptions {
  /**
   * What it is: "withdrawal". It is remembered by this name after the page is gone. What may well follow another
   * of its kind, as comments do, has its text in the name.
   */
  what: string | (() => string)
  /** What may have happened when no answer comes, as in "订单可能已经生成" */
  maybe: string
  /** What another try does then, as in "再次提交将重新下单" */
  again: string
  /** The page that tells whether it has happened */
  records?: string
  /** Brings this page up to date, so that it tells. Also after a refusal: something has changed meanwhile. */
  reload?: () => unknown
  /** Finds what may have happened; true: it has, and there is nothing to send. */
  isDone?: () => Promise<boolean>
  /** Shown while it is on its way */
  loading?: string
  /** Tells the loss in place of the dialog here. */
  lost?: (reason: string) => Promise<unknown>
}

/** What is said of an order */
export const NEW_ORDER = { maybe: '订单可能已经生成', again: '再次提交将重新下单', loading: '' }

/**
 * Sends what must not happen twice: orders, bookings, payouts, posts. After a lost answer the user is told that it
 * may have gone through, and another try asks first, also when the page or the app was opened anew in between.
 * Whoever leaves the page before it goes out has changed their mind.
 * Undefined when nothing is known of it, or nothing was sent; what the server refuses is the caller's.
 */
export function useSingleSubmit(options: SubmitOptions) {
  const { maybe, again, records, reload, isDone, loading, lost = tellLoss } = options
  const own = useOwnPage()
  const name = () => (typeof options.what === 'string' ? options.what : options.what())

  async function tellLoss(reason: string) {
    if (own.isGone()) return void showToast({ title: `${reason}，${maybe}` })
    const wantsToLook = await own.ask({
      title: '提示',
      content: `${reason}，${maybe}，请先核对，以免重复提交`,
      ...(records && { showCancel: true, confirmText: '查看记录' }),
    })
    if (wantsToLook && records) own.open(records)
    await reload?.()
  }

  async function mayRepeat(what: string) {
    const step = nextStep(what)
    if (step.do === 'wait') {
      showToast({ title: '正在提交，请稍候' })
      return false
    }
    if (step.do !== 'ask') return true
    await reload?.()
    // What can't be looked up is asked.
    const isFound = await isDone?.().catch(error => void console.warn('[submit]查询上次提交失败', error))
    if (isFound) {
      clearUp(what)
      return false
    }
    const content = `上次提交没有得到答复，${maybe}。${again}，是否继续？`
    return own.ask({ title: '提示', content, showCancel: true })
  }

  return async function submit<T>(
    call: Outgoing<T>,
    thing: Omit<Thing<T>, 'what'> = {},
  ): Promise<{ answer: T } | undefined> {
    const what = name()
    if (!(await mayRepeat(what)) || own.isGone()) return undefined
    const endLoading = loading === undefined ? undefined : showLoading({ title: loading, mask: true })
    try {
      return { answer: await send({ ...thing, what }, call) }
    } catch (error) {
      if (!mayBeDone(error)) {
        reloadAfterFailure(error, reload)
        throw error
      }
      console.error('[submit]没有得到答复', error)
      endLoading?.()
      await lost(toApiError(error).msg)
      return undefined
    } finally {
      endLoading?.()
    }
  }
}
