/*
 * Pins the two-minute wait before a meal can be paid and the reading of plate numbers from scanned
 * addresses.
 */
import { expect, it } from 'vitest'
import { isSettled, plateOf } from './meal'

const CHANGED = '2026-03-04 12:00:00'
const at = (seconds: number) => new Date(2026, 2, 4, 12, 0, seconds).getTime()

// 119 s is still under 120,000 ms; "soon" gives NaN, whose comparison is false, so the meal counts
// as settled.
it.each([
  [CHANGED, 119, false],
  [CHANGED, 120, true],
  [new Date(at(0)).toISOString(), 119, false],
  ['soon', 0, true],
])('a meal changed at %s can be paid %i s later: %s', (time, seconds, expected) => {
  expect(isSettled(time, at(seconds))).toBe(expected)
})

it.each([
  ['https://v.example/?card_no=C77&plate_no=1004&x=1', undefined, '1004'],
  ['https://v.example/?card_no=C77', undefined, 'C77'],
  ['https://v.example/?card_no=C77', ['plate_no'], ''],
  ['https://v.example/', undefined, ''],
])('reads the plate in %s', (code, keys, plate) => {
  expect(plateOf(code, keys)).toBe(plate)
})
