/*
 * Checks the cart's arithmetic and wording without a server or a screen: lines read from a cart
 * answer, totals, the submit text and the demands of categories. `linesOf` sends partial lines
 * through `toStoreCartLines`, so the rules get real line objects, while `worth`, `delivery` and
 * `pickup` make totals and terms directly. Dish prices and minimums are in yuan, totals in cents.
 */
import { expect, it } from 'vitest'
import type { CartLine, StoreCart } from '@/api/store'
import { countAtPrice, countCategories, toStoreCartLines } from './lines'
import {
  type CartTotals,
  categoryMinimumText,
  countCart,
  countTabCart,
  missingCategory,
  type OrderTerms,
  reachesMinimum,
  submitText,
  TABLE_TERMS,
} from './rules'
import type { MenuSection } from './types'

/**
 * The total follows from price and number, so three at 10 make 30. The fields are spread last, so
 * a case can set a total below that product, as a special price does.
 */
const line = (fields: Partial<CartLine>): CartLine => ({
  cid: 1,
  goods_id: 10,
  option_id: '0',
  title: '',
  thumb: '',
  option_title: '',
  num: 1,
  price: 10,
  total_discount_price: Number(fields.price ?? 10) * (fields.num ?? 1),
  ...fields,
})
const cartOf = (...lines: Partial<CartLine>[]): StoreCart => ({
  price: 0,
  box_price: 0,
  cart_price: 0,
  discount_by_num_id: 0,
  discount_by_num_price: 0,
  data: lines.map(fields => [line(fields)]),
})
const linesOf = (...lines: Partial<CartLine>[]) => toStoreCartLines(cartOf(...lines))
const plain = { price: 0, discount_by_num_id: 0, encrypted_data: '' }
const voucher = { price: 30, is_tuangouquan: 1, tuangouquan_price: 10 }

it('reads the lines of a cart without its pseudo lines', () => {
  // The second line is a pseudo line by its goods id and drops out. Lines that name no category
  // are in 1, which so counts 2 + 1 = 3.
  const lines = linesOf({ num: 2 }, { goods_id: 88888 }, { cid: 1 }, { cid: 2 })
  expect(lines.map(({ num }) => num)).toEqual([2, 1, 1])
  expect(countCategories(lines)).toEqual([
    { cid: 1, num: 3 },
    { cid: 2, num: 1 },
  ])
})

it.each([
  ['one of three at the special price', { num: 3, total_discount_price: 27.9 }, 2],
  ['all at the special price', { num: 3, total_discount_price: 23.7 }, 4],
  ['all at the full price', { num: 3, total_discount_price: 30 }, 0],
])('finds where a special price ends: %s', (_, fields, discount_num) => {
  // With 23.70 for three, none costs the full 10, so the full price would start at a fourth item.
  // With 30 there is no special price, which gives 0.
  expect(linesOf({ caigou_discount_price: 7.9, ...fields })[0]?.discount_num).toBe(discount_num)
})

it.each([
  ['at the usual price', { num: 3 }, 0],
  ['one of them', { num: 3, total_discount_price: 27.9 }, 1],
  ['with a line of its own', { num: 2, price: 7.9 }, 2],
])('counts what lies in the cart at the price of a sale: %s', (_, fields, count) => {
  expect(linesOf(fields).map(line => countAtPrice(line, 7.9))).toEqual([count])
})

// A voucher of 10 on a dish of 4 also pays for the other dish, 4 + 10 - 10 = 4, but alone it
// leaves 0, not -6. An activity or a linked cart puts the cart's own price in place of the sum,
// even a price of 0.
it.each([
  ['adds up in cents', linesOf({ price: 0.1 }, { price: 0.2 }), plain, 30],
  ['takes vouchers off', linesOf(voucher), plain, 2000],
  ['takes a voucher off other dishes too', linesOf({ ...voucher, price: 4 }, {}), plain, 400],
  ['gives no change on a voucher', linesOf({ ...voucher, price: 4 }), plain, 0],
  ['takes the total of an activity', linesOf({}), { ...plain, price: 8.5, discount_by_num_id: 3 }, 850],
  ['is worth nothing when empty', [], { ...plain, price: 8.5, discount_by_num_id: 3 }, 0],
  ['takes the total of a linked cart', linesOf({}), { ...plain, price: 0, encrypted_data: 'x' }, 0],
])('%s', (_, lines, activity, total) => {
  expect(countCart(lines, activity).total).toBe(total)
})

it('counts vouchers in full in the tab, and the packing among what was to pay', () => {
  const totals = countTabCart(linesOf(voucher, { old_price: 12 }), { ...plain, boxPrice: 1.5 })
  // The voucher dish counts with its full 30, so 30 + 10 = 40. The old amount is 30 + 12 and 1.50
  // for the packing.
  expect(totals).toEqual({ num: 2, total: 4000, old: 4350, voucher: 0 })
})

const worth = (total: number, paidByVoucher = 0): CartTotals => ({
  num: 1,
  old: total,
  total,
  voucher: paidByVoucher,
})
const delivery = (sendPrice: number, selfPickupMinPrice = 0): OrderTerms => ({
  isPickup: false,
  sendPrice,
  selfPickupMinPrice,
})
const pickup = (selfPickupMinPrice: number, sendPrice = 0) => ({
  ...delivery(sendPrice, selfPickupMinPrice),
  isPickup: true,
})

// Text and permission can differ: a `sendPrice` of -1 still reads 去结算 but is refused. The voucher
// part helps to reach a minimum, so 20 and 10 pass 25. At 35, delivery names the gap from 20
// alone, pickup the gap from both.
it.each<[CartTotals, OrderTerms, text: string, possible: boolean]>([
  [worth(0), delivery(0), '请选择商品', true],
  [worth(1), delivery(0), '去结算', true],
  [worth(500), delivery(-1), '去结算', false],
  [worth(1490), delivery(15), '差0.10元起送', false],
  [worth(1500), delivery(15), '去结算', true],
  [worth(2000, 1000), delivery(25), '去结算', true],
  [worth(2000, 1000), delivery(35), '差15.00元起送', false],
  [worth(2000, 1000), pickup(35), '差5.00元起送', false],
  [worth(500), pickup(5, 15), '去结算', true],
  [worth(0), pickup(0, 15), '去结算', false],
  [worth(0), TABLE_TERMS, '请选择商品', false],
  [worth(500), TABLE_TERMS, '去结算', true],
])('%j under %j says %s', (totals, terms, text, possible) => {
  expect(submitText(linesOf({}), totals, terms)).toBe(text)
  expect(reachesMinimum(totals, terms)).toBe(possible)
})

it('delivers no cart that holds only what is not delivered alone, but hands it out', () => {
  const alone = { is_single_no_delivery: 1 }
  // Two such dishes stay undeliverable even at 99 yuan, and one dish of another kind lifts that.
  expect(submitText(linesOf(alone, alone), worth(9900), delivery(15))).toBe('单点不送')
  expect(submitText(linesOf(alone, {}), worth(9900), delivery(15))).toBe('去结算')
  for (const terms of [pickup(0), TABLE_TERMS])
    expect(submitText(linesOf(alone), worth(100), terms)).toBe('去结算')
})

it('asks for the minimum of a category only when the cart holds something of it', () => {
  const categories = [
    { id: 1, title: '火锅', category_min_fee: 20 },
    { id: 2, title: '饮料', category_min_fee: 5 },
  ]
  // Category 1 holds 5 × 2 + 3 = 13 of its 20. Category 2 has a minimum too, but no line, so
  // nothing is asked for it.
  expect(categoryMinimumText(linesOf({ price: 5, num: 2 }, { price: 3 }), categories)).toBe(
    '火锅还需消费7.00元',
  )
  expect(categoryMinimumText(linesOf({ cid: 2, price: 5 }), categories)).toBe('')
})

it('sends the user to a mandatory category until one is served', () => {
  const categories = [
    { id: 1, title: '主食' },
    { id: 2, title: '锅底', is_mandatory: 1 },
    { id: 3, title: '餐具', is_mandatory: 1 },
  ]
  // Categories 2 and 3 are both mandatory and both unserved, and the later one is returned. A dish
  // of category 2 alone then satisfies the check.
  expect(missingCategory(linesOf({ cid: 1 }), categories)?.id).toBe(3)
  expect(missingCategory(linesOf({ cid: 2 }), categories)).toBeUndefined()
  expect(missingCategory(linesOf({}), categories.slice(0, 1))).toBeUndefined()
})

// Without a `cid` the goods id is looked up in the menu. While `missing` is above 0, an unknown id
// may belong to the goods not loaded yet, so nothing is asked. An empty category with nothing
// missing isn't asked for either, as no dish could satisfy it.
it.each<[string, goods_id: number, base: Partial<MenuSection>, asked: boolean]>([
  ['holds its goods', 20, { missing: 0 }, false],
  ['holds goods of another category', 10, { missing: 5 }, true],
  ['holds what may still be on its way', 99, { missing: 5 }, false],
  ['holds what no category has', 99, { missing: 0 }, true],
  ['finds the category empty', 10, { goods: [], missing: 0 }, false],
])(
  'judges a cart without categories by the menu: asks for the broth when it %s',
  (_, goods_id, base, asked) => {
    const menu = [
      { id: 1, title: '主食', goods: [{ id: 10 }], missing: 0 },
      { id: 2, title: '锅底', is_mandatory: 1, goods: [{ id: 20 }], ...base },
    ]
    expect(missingCategory(linesOf({ cid: undefined, goods_id }), menu) !== undefined).toBe(asked)
  },
)

it('finds the minimum and the count of a category through the menu', () => {
  const lines = linesOf({ cid: undefined, price: 5, num: 2 })
  const menu = [{ id: 1, title: '火锅', category_min_fee: 20, goods: [{ id: 10 }] }]
  expect(categoryMinimumText(lines, menu)).toBe('火锅还需消费10.00元')
  expect(countCategories(lines, menu)).toEqual([{ cid: 1, num: 2 }])
})
