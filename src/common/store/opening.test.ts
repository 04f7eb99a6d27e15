/*
 * Covers two ways into a store page: the text of a link or scanned code, and the card kept under
 * `shop` in storage, from which the page can show a store early.
 */
import { expect, it } from 'vitest'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { readScan } from './scan'
import { forgetCard, storeFromCard } from './view'

// A code, `from=scan` or a table id each make it a scan; a plain `sid` doesn't. `mycode` must not
// pass for `code`, and what is missing comes back as an empty text.
it.each([
  ['a table code beside a store', 'https://x.test/?sid=5&code=7-3', { sid: '5', code: '7-3', isScan: true }],
  ['a code under a name of its own', '?qrcode=7-3&sid=5', { sid: '5', code: '7-3', isScan: true }],
  ['a table code after another', '?mycode=1&code=7-3', { sid: '', code: '7-3', isScan: true }],
  ['a poster', 'https://x.test/?from=scan&sid=12', { sid: '12', code: '', isScan: true }],
  ['a table without its code', 'https://x.test/?sid=5&table_id=8', { sid: '5', code: '', isScan: true }],
  ['a shared link', 'https://x.test/?sid=5&from=friend', { sid: '5', code: '', isScan: false }],
])('reads %s', (_, text, scan) => {
  expect(readScan(text)).toEqual(scan)
})

// The id matches as text or number. Forgetting store 8 must leave the card of store 7 in place.
it('takes the remembered card for its own store only', () => {
  setStorageSync('shop', { id: 7, title: '兴记茶餐室', activityLabels: [] })
  expect(storeFromCard('7')?.title).toBe('兴记茶餐室')
  expect(storeFromCard(8)).toBeNull()
  forgetCard(8)
  expect(getStorageSync('shop')).not.toBeNull()
  forgetCard('7')
  expect(getStorageSync('shop')).toBeNull()
})

// Without labels on the card the store counts as in business, and its labels stay undefined rather
// than an empty list.
it('takes the name from the card of a promoted store, which knows nothing about fees and hours', () => {
  setStorageSync('shop', { id: 7, title: '兴记茶餐室', logo: 'a.png', score: 4.6, deliveryTime: 20 })
  expect(storeFromCard(7)).toMatchObject({ title: '兴记茶餐室', isInBusiness: 1, activityLabels: undefined })
})
