/*
 * Checks the throttle, date texts, position conversion and colour test against fixed results. Fake
 * timers surround the tests, so the throttle case moves its clock by hand and waits for nothing.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { formatTime, throttle } from '@/utils/util'
import { isColor } from './color'
import { toGcj02, toWgs84 } from './geo'

// throttle reads Date.now() as well as setTimeout, and the fake timers move both together.
beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

// The window runs from 0 to 1000. The tap at 300 sets a timer for the remaining 700; the tap at
// 600 keeps that timer and replaces the arguments, so 2 is dropped.
it('runs the first of several taps at once and the last at the end of the window', () => {
  const run = vi.fn()
  const tap = throttle(run, 1000)
  tap(1)
  vi.advanceTimersByTime(300)
  tap(2)
  vi.advanceTimersByTime(300)
  tap(3)
  expect(run.mock.calls).toEqual([[1]])
  vi.advanceTimersByTime(400)
  expect(run.mock.calls).toEqual([[1], [3]])
})

describe('texts', () => {
  it.each([
    [undefined, '05/03/2024 08:07:09'],
    ['yyyy-MM-dd', '2024-03-05'],
    ['M/d', '3/5'],
    ['yy年', '24年'],
  ])('formatTime in %s', (format, text) => expect(formatTime('2024-03-05 08:07:09', format)).toBe(text))
})

it('converts positions both ways', () => {
  const [lng, lat] = toGcj02(101.6869, 3.139)
  expect(lng).toBeCloseTo(101.687916, 5)
  expect(lat).toBeCloseTo(3.138388, 5)
  expect(toGcj02(116.3974, 39.9093)[1]).toBeCloseTo(39.910704, 5)
  expect(toWgs84(lng, lat)[0]).toBeCloseTo(101.6869, 5)
})

it.each([
  ['#00AA00', true],
  ['rgba(197, 242, 99, 0.5)', true],
  ['red', true],
  ['', false],
  ['red;background:url(//evil)', false],
  ['url(//evil)', false],
  ['var(--x)', false],
])('isColor(%s) is %s', (text, expected) => expect(isColor(text)).toBe(expected))
