/*
 * Checks how a chain's id is read from a query and what its countdown measures.
 */
import { expect, test } from 'vitest'
import { readChainId, secondsLeft } from './chain'

test.each([
  [{ jielong_id: '12' }, '12'],
  [{ scene: 'from-qr&jielong_id-7' }, '7'],
  [{ scene: 'jielong_id' }, ''],
  [{}, ''],
])('the chain of %o', (query, id) => {
  expect(readChainId(query)).toBe(id)
})

// Before the start 160 - 100 leaves 60; while running 90000 - 200 leaves 89800.
test.each([
  ['before the start', 100, 160, 900, 60],
  ['as it starts', 160, 160, 900, 0],
  ['running', 200, 160, 90_000, 89_800],
  ['after the end', 901, 160, 900, 0],
])('%s', (_, timestamp, start_time, end_time, left) => {
  expect(secondsLeft({ timestamp, start_time, end_time })).toBe(left)
})
