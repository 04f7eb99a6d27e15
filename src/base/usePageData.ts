import { computed, ref, shallowRef } from 'vue'
import { type ApiError, emptyAnswer, isEmptyAnswer, isLoginExpired, toApiError } from '@/utils/request'
import { isToastStanding } from '@/utils/toast'
import { tellFailure } from './failure'
import { useLoadOnShow } from './useLoadOnShow'
import { useRetry } from './useRetry'

interface PageDataOptions {
  /** What the log calls the load, as in "[order-detail]获取订单失败" */
  log?: string
  /** For forms: what the user has typed stands on the first answer. */
  onlyOnce?: boolean
}

/**
 * One load, started by its owner: for what a sheet shows. A newer load drops the answer of an older one, and
 * a failed one keeps what is shown, unless that is gone. `PageState` draws the wait, the failure with its
 * retry and the way to the login.
 */
export function useLoad<T>(ask: () => Promise<T>, log: string) {
  const data = shallowRef<T>()
  const error = shallowRef<ApiError | null>(null)
  const pending = ref(false)
  const { retryLater, stop } = useRetry()
  let newest = Promise.resolve()
  let turns = 0

  async function run(turn: number, wasTold: boolean): Promise<void> {
    stop()
    pending.value = true
    try {
      const answer = await ask()
      if (turn !== turns) return newest
      data.value = answer
      // An answer may hold nothing: an order that is gone.
      error.value = answer === undefined ? emptyAnswer() : null
    } catch (reason) {
      if (turn !== turns) return newest
      if (isEmptyAnswer(reason)) data.value = undefined
      error.value = toApiError(reason)
      const isShown = data.value !== undefined
      // What is shown may be old by now: nothing else on the page would say so, unless a message stands already.
      const tells = isShown && !wasTold && (error.value.answered || !isToastStanding())
      if (tells) tellFailure(reason, log)
      else console.error(log, reason)
      if (isShown) retryLater(error.value, () => load(wasTold || tells))
    } finally {
      if (turn === turns) pending.value = false
    }
  }

  /** Resolves with the newest answer, by this call or by a later one. */
  function load(wasTold = false): Promise<void> {
    newest = run(++turns, wasTold)
    return newest
  }

  const state = computed(() => {
    if (data.value !== undefined) return 'ready'
    if (pending.value || !error.value) return 'loading'
    return isLoginExpired(error.value) ? 'login' : 'failed'
  })

  return { data, error, pending, state, load: () => load() }
}

export type PageData<T> = ReturnType<typeof useLoad<T>>

/** What a page shows, from one load that runs by itself whenever the user comes to the page. */
export function usePageData<T>(
  ask: () => Promise<T>,
  { log = '[page]加载失败', onlyOnce }: PageDataOptions = {},
): PageData<T> {
  const loaded = useLoad(ask, log)
  useLoadOnShow(loaded.load, { isSettled: () => Boolean(onlyOnce) && loaded.data.value !== undefined })
  return loaded
}
