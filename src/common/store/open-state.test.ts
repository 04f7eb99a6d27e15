/*
 * A store is shut when it rests or isn't marked as in business; missing hours shut it, a missing
 * rest doesn't.
 */
import { expect, it } from 'vitest'
import { isShut } from './open-state'

it.each([
  ['open', { is_rest: 0, is_in_business: 1 }, false],
  ['resting', { is_rest: 1, is_in_business: 1 }, true],
  ['outside its hours', { is_rest: 0, is_in_business: 0 }, true],
  ['silent about its rest', { is_in_business: 1 }, false],
  ['silent about its hours', { is_rest: 0 }, true],
])('a store that is %s', (_, store, shut) => {
  expect(isShut(store)).toBe(shut)
})
