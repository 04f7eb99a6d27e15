/*
 * Checks how a store is opened, handed back, worded and mapped from the server's row. One small
 * row runs through `toStoreSummary`, and the cases lay their own fields over the result before
 * they pass it to the opening or text functions. Only the two navigation calls are replaced, so
 * the URLs and the stored `shop` entry come from the code under test.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { StoreRow, StoreSummary } from '@/api/store'
import { navigateBack } from '@/platform/pages'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { navPage } from '@/utils/route'
import {
  deliveryFeeText,
  discountCardText,
  distanceText,
  formerPrice,
  minimumOrderText,
  timeAndDistanceText,
} from './card-texts'
import { getShowInfoTitle } from './merchant-style'
import { openStore, openStorePage, pickStore } from './opening'
import { toRedpacketStoreSummary, toStoreSummary } from './summary'

// Spreading the loaded module keeps its other exports real; only `navPage` becomes a spy.
vi.mock('@/utils/route', async load => ({ ...(await load<object>()), navPage: vi.fn() }))
vi.mock('@/platform/pages', async load => ({ ...(await load<object>()), navigateBack: vi.fn() }))
// Without this, calls from an earlier case would count towards the "exactly once" checks.
beforeEach(() => void vi.clearAllMocks())

/**
 * Fields left out here take the defaults of `toStoreSummary`.
 */
const row: StoreRow = { id: 42, title: '陈记海南鸡饭', is_in_business: 1, store_type: 1 }
/**
 * The fields are laid over the finished summary, so they skip its defaults: a `deliveryPrice` of
 * '5.00' reaches the text functions as that text.
 */
const store = (fields: Partial<StoreSummary>) => ({ ...toStoreSummary(row), ...fields })
const STORE_PAGE = '/store-page/product-showcase/template-1'

// The cases fix the precedence: page id 12 wins over `is_haodian` 1, and `is_haodian` 2 follows
// `custom_links` unless that is empty, which leads back to the store page.
it.each([
  ['a store', {}, `${STORE_PAGE}?sid=42&goods_id=`],
  [
    'a group-buy store',
    { is_haodian: 1, store_type: 2 },
    '/store-page/groupBuyingFood/groupBuyingFood?sid=42&store_type=2',
  ],
  [
    'a designed page before the kind of store',
    { is_haodian: 1, store_diy_page_id: 12 },
    '/diy-page/index?id=12',
  ],
  ['a link of its own', { is_haodian: 2, custom_links: 'tel:0312345678' }, 'tel:0312345678'],
  ['the store page without that link', { is_haodian: 2, custom_links: '' }, `${STORE_PAGE}?sid=42&goods_id=`],
])('opens %s and remembers the store', (_, fields, url) => {
  openStore(store(fields))
  expect(navPage).toHaveBeenCalledExactlyOnceWith(url)
  expect(getStorageSync('shop')).toMatchObject({ id: 42, ...fields })
})

// Needs a storage without a `shop` entry at its start, although the cases above write one.
it('opens a store at a goods without remembering it', () => {
  openStorePage(store({}), { goods_id: 9 })
  expect(navPage).toHaveBeenCalledExactlyOnceWith(`${STORE_PAGE}?sid=42&goods_id=9`)
  expect(getStorageSync('shop')).toBeNull()
})

// `toEqual` holds the handed-back entry to id and title, so the rest of the summary must stay out
// of it.
it('hands a picked store back and leaves the remembered one', () => {
  setStorageSync('shop', { id: 7 })
  pickStore(store({}))
  expect(getStorageSync('updataStoreCircle')).toEqual({ id: 42, title: '陈记海南鸡饭' })
  expect(getStorageSync('shop')).toEqual({ id: 7 })
  expect(navigateBack).toHaveBeenCalledOnce()
})

// Metres turn into kilometres from 1000 on. The unit is chosen before rounding, so 999.96 gives
// "1000.0m" and not "1.0km". A numeric text counts as a number, other text passes unchanged, and 0
// shows nothing.
it.each([
  [999, '999.0m'],
  [1000, '1.0km'],
  [1234, '1.2km'],
  ['850', '850.0m'],
  [999.96, '1000.0m'],
  ['1.5km', '1.5km'],
  [0, ''],
  ['', ''],
])('shows the distance %s as "%s"', (distance, text) => {
  expect(distanceText(distance)).toBe(text)
})

// A fee of 0 reads as free even with a threshold of 30, while any other fee gives way to the
// threshold text. In mode 2 an object with `start_fee` is worded as a "from" price, but a plain 4
// as a fixed one.
it.each<[string, Partial<StoreSummary>]>([
  ['配送费RM 5', { delivery_fee_mode: 1, deliveryPrice: 5 }],
  ['满30元免配送费', { delivery_fee_mode: 1, deliveryPrice: '5.00', deliveryFreePrice: 30 }],
  ['免配送费', { delivery_fee_mode: 1, deliveryPrice: 0 }],
  ['免配送费', { delivery_fee_mode: 1, deliveryPrice: 0, deliveryFreePrice: 30 }],
  ['配送费RM 3起', { delivery_fee_mode: 2, deliveryPrice: { start_fee: 3 } }],
  ['满30元免配送费', { delivery_fee_mode: 2, deliveryPrice: { start_fee: 3 }, deliveryFreePrice: 30 }],
  ['免配送费', { delivery_fee_mode: 2, deliveryPrice: 0 }],
  ['配送费RM 4', { delivery_fee_mode: 2, deliveryPrice: 4 }],
])('says "%s" for %o', (text, fields) => {
  expect(deliveryFeeText(store(fields))).toBe(text)
})

it('words the other facts of a store', () => {
  expect(minimumOrderText(store({ sendPrice: 15 }))).toBe('RM 15起送')
  expect(timeAndDistanceText(store({ deliveryTime: 30, distance: 1234 }))).toBe('30分钟 | 1.2km')
  expect(timeAndDistanceText(store({ deliveryTime: 30 }))).toBe('30分钟')
  // A takeout rate of 10 means full price and empties the whole text, even though the in-store
  // rate is still 9.
  const rates = (takeout_discount: number) =>
    store({ discountCardInfo: { takeout_discount, in_store_discount: 9 } })
  expect(discountCardText(rates(8.8))).toBe('专享外卖8.8折 堂食9折')
  expect(discountCardText(rates(10))).toBe('')
})

// With a bargain price 9.90 is to be paid, so 10.00 is struck through; without one it is 12, and
// 9.00 lies below that.
it('strikes through only a price above the one to pay', () => {
  expect(formerPrice({ price: 12, bargain_price: '9.90', old_price: '10.00' })).toBe('10.00')
  expect(formerPrice({ price: 12, bargain_price: '', old_price: '9.00' })).toBeUndefined()
})

// The row has no title of its own, so the list's title fills in. The plain mapping of the same row
// keeps the fee of 3 and the default title.
it('shows no delivery fee where a red-packet list waives it', () => {
  const waived = { ...row, free_deliveryfee: 1, delivery_price: 3, delivery_free_price: 30 }
  const summary = toRedpacketStoreSummary(waived, '校园配送')
  expect(summary.delivery_title).toBe('校园配送')
  expect(deliveryFeeText(summary)).toBe('免配送费')
  expect(toStoreSummary(waived)).toMatchObject({ deliveryPrice: 3, delivery_title: 'Korrin配送' })
})

// The entry named `MerchantList` decides, wherever it stands in the list. Style 1 is the fallback
// for an entry without a style and for a page that is no list at all.
it('takes the card style from the page around the list', () => {
  expect(getShowInfoTitle([{ name: 'Swiper' }, { name: 'MerchantList', config: { merchantStyle: 2 } }])).toBe(
    2,
  )
  expect(getShowInfoTitle([{ name: 'MerchantList', config: {} }])).toBe(1)
  expect(getShowInfoTitle({})).toBe(1)
})
