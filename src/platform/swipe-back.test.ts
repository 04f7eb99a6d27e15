/*
 * Fires made-up touches at the document and counts how often the listener calls back. It is
 * registered once for all cases, so the count is cleared before each.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { listenForSwipeBack } from './swipe-back'

const back = vi.fn()
listenForSwipeBack(back)
beforeEach(() => back.mockClear())

function swipe([fromX, fromY]: [number, number], [toX, toY]: [number, number]) {
  const fire = (name: string, touches: object) =>
    document.dispatchEvent(Object.assign(new Event(name), touches))
  // Some iPhones go on changing the touch that they have told.
  const touch = { clientX: fromX, clientY: fromY }
  fire('touchstart', { touches: [touch] })
  // The same object changes, so a listener that kept the touch instead of its numbers would
  // measure no distance.
  Object.assign(touch, { clientX: toX, clientY: toY })
  fire('touchend', { changedTouches: [touch] })
}

// The first goes 175 px across and 20 down, the third 60 across and 200 down, the last only 35
// across.
it.each([
  ['from the edge across the screen', [5, 300], [180, 320], 1],
  ['that begins inside the page, as over a carousel', [120, 300], [300, 300], 0],
  ['that mostly scrolls', [5, 300], [100, 500], 0],
  ['too short to be meant', [5, 300], [40, 300], 0],
] as [string, [number, number], [number, number], number][])('takes a swipe %s', (_, from, to, times) => {
  swipe(from, to)
  expect(back).toHaveBeenCalledTimes(times)
})
