/*
 * Checks that money from the server, be it number, text or nothing, becomes exact cents and exact
 * text, with inputs whose plain decimal product misses the expected value.
 */
import { expect, it } from 'vitest'
import { sumMoney, timesMoney, toCents, twoDecimals } from './money'

// 1.005 * 100 falls just under 100.5, so plain rounding would give 100. Text that is no number
// counts as 0, not NaN.
it.each([
  [1.005, 101],
  ['19.99', 1999],
  [4.35, 435],
  [-4.35, -435],
  ['', 0],
  [null, 0],
  ['免费', 0],
])('counts %s as %s cents', (amount, cents) => {
  expect(toCents(amount)).toBe(cents)
})

it.each([
  [28.5, '28.50'],
  ['28.50', '28.50'],
  ['1280', '1280.00'],
  ['-0.5', '-0.50'],
  ['+53.00', '53.00'],
  [0, '0.00'],
  [undefined, '0.00'],
])('shows %s as %s', (amount, text) => {
  expect(twoDecimals(amount)).toBe(text)
})

it('adds and multiplies without drift', () => {
  expect(String(sumMoney(0.1, '0.2'))).toBe('0.3')
  expect(String(sumMoney('88', 20, undefined))).toBe('108')
  expect(String(timesMoney(1.1, 3))).toBe('3.3')
  expect(String(timesMoney('8.10', 3))).toBe('24.3')
})
