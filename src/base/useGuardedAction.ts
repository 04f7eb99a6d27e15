import { ref } from 'vue'

/**
 * One run from tap to answer: taps in between are dropped, and the button lives again when the action
 * ends, whichever way. For submits, payments and every other change that must not happen twice.
 */
export function useGuardedAction<A extends unknown[], R>(action: (...args: A) => Promise<R>) {
  const pending = ref(false)

  async function run(...args: A): Promise<R | undefined> {
    if (pending.value) return undefined
    pending.value = true
    try {
      return await action(...args)
    } finally {
      pending.value = false
    }
  }

  return { run, pending }
}
