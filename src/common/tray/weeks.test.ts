/*
 * Fixes the clock, because the list of weeks ends with the current one.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createYear } from './weeks'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

// 1 January 2025 is a Wednesday, so week 1 starts on the 6th.
it('lists the weeks from the first Monday to today', () => {
  vi.setSystemTime(new Date(2025, 0, 20, 9))
  const weeks = createYear(2025)
  expect(weeks.map(({ value }) => value)).toEqual([
    '2025-01-06至2025-01-12',
    '2025-01-13至2025-01-19',
    '2025-01-20至2025-01-26',
  ])
  expect(weeks[2]?.weekValue).toBe('第3周')
})
