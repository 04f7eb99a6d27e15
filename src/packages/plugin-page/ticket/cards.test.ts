/*
 * Checks the wording and the fixed fields of a held voucher's card, and the page on which such a
 * voucher is spent.
 */
import { expect, it } from 'vitest'
import { heldCard, spendingPlace } from './cards'

const voucher = { aid: 9, sid: 3, title: '老街茶餐室', endtime: '', discount: 5, condition: 20, status: 1 }

it.each([
  [{ endtime: 0 }, { endtime: 0, limit: '仅限门店 老街茶餐室 使用', is_multiple: false, image: '' }],
  [{ is_multiple: true }, { endtime: '', limit: '可在门店 老街茶餐室 多次使用', is_multiple: true }],
])('says where a voucher with %o counts', (fields, card) => {
  expect(heldCard({ ...voucher, ...fields })).toMatchObject({ id: 9, sid: 3, get: 1, ...card })
})

// The code holds `+`, `/` and `=`, which must be escaped in a query: a bare `+` may be read as a
// space.
it.each([
  [{ sid: 3, encrypted_data: 'a+b/c=' }, '/order-page/write-off/store?encrypted_data=a%2Bb%2Fc%3D'],
  [{ sid: 3, encrypted_data: '' }, '/store-page/product-showcase/template-1?sid=3'],
])('spends %o at its place', (card, url) => {
  expect(spendingPlace(card)).toBe(url)
})
