import { ref } from 'vue'
import { currentPage } from '@/platform/pages'
import { toApiError } from '@/utils/request'
import { showLoading } from '@/utils/toast'
import { reloadAfterFailure, tellFailure } from './failure'

interface ActionOptions<A extends unknown[]> {
  /** What the log calls the action, as in "[order-refund]申请退款失败" */
  log?: string
  /** Told instead of the server's own words. */
  failure?: string
  /** Covers the page with this text while the action runs. */
  loading?: string
  /** What the server refuses stands in a dialog until it is read: for forms and what is hard to repeat. */
  dialog?: boolean
  /** For steps of an order and the like: after a failure the page may be out of date, and is loaded again. */
  reload?: (...args: A) => unknown
}

/** The button whose tap is being handled right now; that of a question asks the next one, too. */
function tappedButton(): HTMLElement | null {
  const { event } = window
  if (event instanceof SubmitEvent) return event.submitter
  const button = event?.target instanceof Element ? event.target.closest('button') : null
  return button?.closest('.page__question') ? null : button
}

/**
 * One run from tap to answer: the button pales while it lasts, taps in between are dropped, and the button
 * lives again when the action ends, whichever way. A failure is written down and told here, and `run` then
 * answers undefined; an action that has something better to say catches it itself. For submits, payments
 * and every other change that must not happen twice.
 */
export function useGuardedAction<A extends unknown[], R>(
  action: (...args: A) => Promise<R>,
  { log = '[action]操作失败', failure, loading, dialog, reload }: ActionOptions<A> = {},
) {
  const pending = ref(false)

  async function run(...args: A): Promise<R | undefined> {
    if (pending.value) return undefined
    pending.value = true
    const page = currentPage()
    const button = tappedButton()
    button?.setAttribute('data-busy', '')
    const endLoading = loading === undefined ? undefined : showLoading({ title: loading, mask: true })
    try {
      return await action(...args)
    } catch (error) {
      // What got no answer may have been done.
      const text = toApiError(error).answered ? failure : undefined
      tellFailure(error, log, text, dialog ? page : undefined)
      reloadAfterFailure(error, () => reload?.(...args))
      return undefined
    } finally {
      endLoading?.()
      button?.removeAttribute('data-busy')
      pending.value = false
    }
  }

  return { run, pending }
}
