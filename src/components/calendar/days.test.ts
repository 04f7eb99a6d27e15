/*
 * Tests the counting of nights by date and the two reasons to refuse a range.
 */
import { expect, it } from 'vitest'
import { nightsBetween, rangeFault } from './days'

it.each([
  [new Date(2025, 7, 5, 23), new Date(2025, 7, 8, 1), 3],
  [new Date(2025, 0, 30), new Date(2025, 1, 2), 3],
  [new Date(2024, 11, 30), new Date(2025, 0, 2), 3],
  [new Date(2024, 10, 30), new Date(2025, 0, 2), 33],
])('counts the nights from %s to %s', (from, to, nights) => {
  expect(nightsBetween(from, to)).toBe(nights)
})

// Only days between the ends are looked up, so 1 February may be the last day. 2 March is 31
// nights away, and length is judged before taken days.
it('refuses a range that is too long or runs over a day that is taken', () => {
  const from = new Date(2025, 0, 30)
  const info = (day: Date) => ({ disabled: day.getDate() === 1 })
  const fault = (to: Date) => rangeFault(from, to, { maxNights: 30, info })
  expect(fault(new Date(2025, 1, 1))).toBe('')
  expect(fault(new Date(2025, 1, 2))).toBe('所选日期中有不可选的日期')
  expect(fault(new Date(2025, 2, 2))).toBe('不能超过30天')
})
