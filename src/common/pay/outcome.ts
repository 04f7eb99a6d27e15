import { withinTime } from '@/platform/time-limit'

/** What an order says of its payment: "silent" when its kind never tells, "lost" when it was asked in vain. */
export type OrderWord = 'paid' | 'unpaid' | 'silent' | 'lost'

/** How long (ms) anybody waits for what an order says of itself */
const PATIENCE = 2000
export const inTime = <T>(answer: Promise<T>) => withinTime(PATIENCE, () => answer)

/**
 * What became of a payment that brought no success. `mayBePaid`: the money was asked for, and nobody has
 * said no. Only an "unpaid" order may be given up; an "unknown" one is looked at before anything else.
 */
export function paymentOutcome(mayBePaid: boolean, word: OrderWord): 'paid' | 'unpaid' | 'unknown' {
  if (word === 'paid') return 'paid'
  return mayBePaid || word === 'lost' ? 'unknown' : 'unpaid'
}
