/*
 * Covers a chain's branches: whether one is open at a given time, which is nearest, and whether
 * the remembered pick of a brand is given back only for the branch asked about.
 */
import { beforeEach, expect, it } from 'vitest'
import { clearStorageSync } from '@/platform/storage'
import { isOpenAt, nearestOf } from './branch'
import { keepBrandChoice, readBrandChoice } from './brand-choice'

// Picks live in storage, so one left by an earlier test could answer for the next.
beforeEach(clearStorageSync)

// An end that isn't after the start means the hours run past midnight, so 22:00 to 02:00 is open
// from the start on or up to the end. Equal ends fall under the same rule and are open all day.
// Seconds in the hours are dropped: 09:00:30 opens at 09:00:00.
it.each([
  ['before the opening', '08:59:59', '09:00', '21:00', false],
  ['right after it', '09:00:30', '09:00', '21:00', true],
  ['a second too late', '21:00:01', '09:00', '21:00', false],
  ['in the night of a late one', '23:30:00', '22:00', '02:00', true],
  ['after midnight', '01:59:00', '22:00', '02:00', true],
  ['at noon, closed', '12:00:00', '22:00', '02:00', false],
  ['round the clock', '03:00:00', '00:00', '00:00', true],
  ['with seconds in the hours', '09:00:10', '09:00:30', '21:00:00', true],
  ['without a closing time', '12:00:00', '09:00', '', undefined],
])('knows whether a branch is open: %s', (_, now, from, to, isOpen) => {
  // A date text without a zone is read as local time, which matches the local hours `isOpenAt`
  // takes.
  expect(isOpenAt(new Date(`2026-03-04T${now}`), from, to)).toBe(isOpen)
})

it('gives the picked branch of a brand, and none in its place', () => {
  const branch = { id: 1, address: '安邦路 1 号', lat: 3.1, lng: 101.7, mainPic: 'a.svg', telephone: '' }
  keepBrandChoice('burger', { ...branch, storeCode: 'KL/01', name: 'KLCC店' })
  keepBrandChoice('noodle', { ...branch, storeCode: 'N1', storeName: '孟沙店' })
  expect(readBrandChoice('burger', 'KL/01')).toMatchObject({ storeName: 'KLCC店', address: '安邦路 1 号' })
  expect(readBrandChoice('noodle', 'N1')?.storeName).toBe('孟沙店')
  expect(readBrandChoice('burger', 'KL/02')).toBeNull()
  expect(readBrandChoice('burger', '')).toBeNull()
})

// A missing distance counts as 0 and beats 300 and 450. Place -1 reads undefined from the array,
// the expected answer for an empty list.
it.each([
  ['the first of equals', [300, 120, 120], 1],
  ['one without a distance', [300, undefined, '450'], 1],
  ['nobody where there is none', [], -1],
])('calls the nearest: %s', (_, distances, place) => {
  const stores = distances.map(distance => ({ distance }))
  expect(nearestOf(stores)).toBe(stores[place])
})
