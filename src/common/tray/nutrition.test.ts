/*
 * Tries the energy bands at and around their bounds, then the verdict on a single nutrient and the
 * split between two periods.
 */
import { expect, it } from 'vitest'
import { bandFills, DAILY_BAND, isInBand, judgeIntake, sharesOf, WEEKLY_BAND } from './nutrition'

// The daily band is 426 wide: 2133 lies 213 above 1920 and half fills the second bar, 2559 lies
// 213 above 2346 and half fills the third.
it.each([
  [0, DAILY_BAND, [0, 0, 0], false],
  [960, DAILY_BAND, [50, 0, 0], false],
  [1920, DAILY_BAND, [100, 0, 0], true],
  [2133, DAILY_BAND, [100, 50, 0], true],
  [2346, DAILY_BAND, [100, 100, 0], true],
  [2559, DAILY_BAND, [100, 100, 50], false],
  [9000, DAILY_BAND, [100, 100, 100], false],
  [14911, WEEKLY_BAND, [100, 50, 0], true],
  [17933, WEEKLY_BAND, [100, 100, 50], false],
])('%d kcal in %o', (calorie, band, fills, isGood) => {
  expect(bandFills(calorie, band)).toEqual(fills)
  expect(isInBand(calorie, band)).toBe(isGood)
})

// An intake exactly on a bound, or a range that can't be read, returns the server's word, even if
// that is undefined.
it.each([
  [600, '533-747', undefined, false, 3],
  [500, '533-747', 1, false, 2],
  [533, '533-747', 3, false, 3],
  [800, '533-747', 1, false, 1],
  [800, '533-747', undefined, false, undefined],
  [40, '25-30', 1, true, 3],
  [40, '', 1, false, 1],
  [40, undefined, undefined, true, undefined],
])('%d against %s', (intake, range, said, noLimit, verdict) =>
  expect(judgeIntake(intake, range, said, noLimit)).toBe(verdict),
)

it('compares two periods', () => {
  expect(sharesOf(300, 100)).toEqual([75, 25])
  expect(sharesOf(0, 0)).toEqual([0, 0])
})
