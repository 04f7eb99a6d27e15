import { onScopeDispose } from 'vue'
import type { ApiError } from '@/utils/request'

const PAUSE = 5000

/**
 * What is shown may be old once a reload got no answer, such as an order that has just been paid: it is loaded again
 * and again until one comes, or until its page goes.
 */
export function useRetry() {
  let timer: ReturnType<typeof setTimeout> | undefined
  let isGone = false
  const stop = () => clearTimeout(timer)
  onScopeDispose(() => {
    isGone = true
    stop()
  }, true)

  function retryLater({ answered }: ApiError, load: () => unknown) {
    if (!answered && !isGone) timer = setTimeout(load, PAUSE)
  }
  return { retryLater, stop }
}
