/*
 * Reads sample locker addresses and checks both results of a read: the returned id and the kind
 * left in storage. Storage is emptied before each test, so no kind carries over.
 */
import { beforeEach, expect, it } from 'vitest'
import { clearStorageSync, setStorageSync } from '@/platform/storage'
import { isAtStoreLocker, pickupText, readLockerCode } from './locker'

beforeEach(clearStorageSync)

it.each([
  ['https://x.test/l?lock_id=17&lock_type=2', '17', true],
  ['https://x.test/l?lock_type=2&lock_id=17', '17', true],
  ['https://x.test/l?lock_id=18', '18', false],
  ['https://x.test/l?lock_id=18&lock_type=1', '18', false],
])('reads the locker and its kind from %s', (text, id, isStoreLocker) => {
  // Storage starts with the opposite kind, so the read itself has to change it: an address with id
  // 18 and no type must remove the stored '2'.
  setStorageSync('lock_type', isStoreLocker ? null : '2')
  expect([readLockerCode(text), isAtStoreLocker()]).toEqual([id, isStoreLocker])
})

it('keeps the known kind when a code names no locker', () => {
  setStorageSync('lock_type', '2')
  expect([readLockerCode('https://x.test/l?lock_type=1'), isAtStoreLocker()]).toEqual(['', true])
})

it('tells the customer where the food is', () => {
  expect(pickupText('A座', 3, '1234')).toBe('您的外卖已送至  A座  取餐柜，柜门号：3，取件码：1234。')
})
