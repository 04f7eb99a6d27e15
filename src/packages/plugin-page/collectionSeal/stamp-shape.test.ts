/*
 * Checks the measured length around a stamp's contacts for several shapes and orders of touch.
 */
import { expect, it } from 'vitest'
import { measureStamp } from './stamp-shape'

// The triangle gives 50 + 50 + 60 = 160 in either order. Contacts with equal clientX keep their
// input order, so the same square gives 482 or 400.
it.each([
  [
    [
      [0, 0],
      [30, 40],
      [60, 0],
    ],
    160,
  ],
  [
    [
      [60, 0],
      [0, 0],
      [30, 40],
    ],
    160,
  ],
  [
    [
      [0, 0],
      [0, 100],
      [100, 0],
      [100, 100],
    ],
    482,
  ],
  [
    [
      [0, 100],
      [0, 0],
      [100, 0],
      [100, 100],
    ],
    400,
  ],
])('contacts at %j measure %d', (points, sum) => {
  expect(measureStamp(points.map(([clientX = 0, clientY = 0]) => ({ clientX, clientY })))).toBe(sum)
})
