import { computed, onScopeDispose, ref, shallowRef, watch } from 'vue'
import { tellFailure } from '@/base/failure'

const PAUSE = 300
/** How long (ms) an order waits for its price */
const PATIENCE = 3000

interface QuoteOptions<Answer> {
  /** What the price depends on; undefined while there is nothing to price. */
  basis: () => object | undefined
  ask: () => Promise<Answer>
  log: string
}

/**
 * A price from the server, asked anew a moment after each change. Refused or late, it leaves the earlier one and
 * keeps nobody from ordering: what is to be paid stands at the counter.
 */
export function useQuote<Answer>({ basis, ask, log }: QuoteOptions<Answer>) {
  const answer = shallowRef<Answer>()
  const pending = ref(false)
  const key = computed(() => JSON.stringify(basis()))
  let newest = 0
  let pause: ReturnType<typeof setTimeout> | undefined

  async function load() {
    clearTimeout(pause)
    const run = ++newest
    pending.value = true
    const quoted = ask().then(
      price => {
        if (run === newest) answer.value = price
      },
      error => {
        if (run === newest) tellFailure(error, log)
      },
    )
    await Promise.race([quoted, new Promise(resolve => setTimeout(resolve, PATIENCE))])
    if (run === newest) pending.value = false
  }

  watch(key, wanted => {
    clearTimeout(pause)
    newest++
    pending.value = Boolean(wanted)
    if (wanted) pause = setTimeout(load, PAUSE)
  })
  onScopeDispose(() => clearTimeout(pause))

  return { answer, pending }
}

export type Quote = Omit<ReturnType<typeof useQuote>, 'answer'>
