/*
 * Runs paymentOutcome over a table whose rows hold a title, mayBePaid, the order's word and the
 * expected outcome.
 */
import { expect, it } from 'vitest'
import { paymentOutcome } from './outcome'

// "paid" wins whatever the flag; "lost" gives "unknown" even with false, where "silent" gives
// "unpaid".
it.each([
  ['given up before it began', false, 'unpaid', 'unpaid'],
  ['given up before it began, by an order that never tells', false, 'silent', 'unpaid'],
  ['surely failed, but another has paid the order', false, 'paid', 'paid'],
  ['given up before it began, and the order cannot be asked', false, 'lost', 'unknown'],
  ['unknown', true, 'unpaid', 'unknown'],
  ['unknown, of an order that never tells', true, 'silent', 'unknown'],
  ['paid late', true, 'paid', 'paid'],
] as const)('a payment that was %s', (_, mayBePaid, word, outcome) => {
  expect(paymentOutcome(mayBePaid, word)).toBe(outcome)
})
