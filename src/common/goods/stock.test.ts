/*
 * Puts five stocks, from unlimited to not told, through both checks and compares the two answers
 * as one pair.
 */
import { expect, it } from 'vitest'
import { isCounted, isSoldOut } from './stock'

it.each([
  ['unlimited', -1, false, false],
  ['none left', 0, true, true],
  ['oversold', -2, true, true],
  ['some left', 3, true, false],
  ['not told', undefined, false, false],
])('a stock that is %s', (_, stock, counted, soldOut) => {
  expect([isCounted(stock), isSoldOut(stock)]).toEqual([counted, soldOut])
})
