/*
 * Expects the way from a starting point to each corner of the window, less the edges.
 */
import { expect, it } from 'vitest'
import { flightOffset } from './flight'

const edges = { left: 20, right: 30, top: 50, bottom: 40 }

// From x 300: 20 − 300 = −280 to the left, 375 − 30 − 300 = 45 to the right.
it.each([
  ['lt', { x: -280, y: -450 }],
  ['lb', { x: -280, y: 127 }],
  ['rt', { x: 45, y: -450 }],
  ['rb', { x: 45, y: 127 }],
] as const)('flies to the corner %s', (direction, way) => {
  expect(flightOffset(direction, { x: 300, y: 500 }, edges, { width: 375, height: 667 })).toEqual(way)
})
