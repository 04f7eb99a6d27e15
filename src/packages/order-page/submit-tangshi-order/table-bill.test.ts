/*
 * Checks the arithmetic of a table's bill on hand-made previews: packing, fees, dishes, what is
 * still owed from before, and the note.
 */
import { expect, it } from 'vitest'
import type { TableBatch, TableOrderPreview } from '@/api/order/create'
import { EAT_IN_INDEX, TAKE_AWAY_INDEX } from '@/common/checkout/modes'
import { amountsOf, dishesOf, earlierLines, feeLines, noteFor } from './table-bill'

const preview = (order = {}, is_ziti = 1): TableOrderPreview => ({
  store: { title: '', logo: '' },
  order: { total_fee: '30.10', final_fee: 27.2, packing_price: 2, ...order },
  tangshi_setting: { is_ziti },
})

// Taken away, 3010 + 200 cents make 32.10 and 2720 + 200 make 29.20. The last row stays at 0 in
// spite of the packing price, since a total of zero packs nothing.
it.each([
  ['taken away', preview(), TAKE_AWAY_INDEX, ['32.10', '29.20']],
  ['eaten here', preview(), EAT_IN_INDEX, ['30.10', '27.20']],
  ['at a store that packs nothing', preview({}, 0), TAKE_AWAY_INDEX, ['30.10', '27.20']],
  ['of nothing', preview({ total_fee: 0, final_fee: '0.00' }), TAKE_AWAY_INDEX, ['0', '0']],
] as const)('prices an order %s', (_, order, choice, [totalFee, finalFee]) => {
  expect(amountsOf(order, choice)).toMatchObject({ totalFee, finalFee })
})

it('names every fee of the bill', () => {
  const order = preview({ serve_fee: 3.5, data: { extra_fee: [{ name: '茶位', fee: '4' }] } })
  const fees = feeLines(order, TAKE_AWAY_INDEX)
  expect(fees.map(({ title, amount }) => `${title} ${amount}`)).toEqual([
    '服务费 3.50',
    '餐盒费 0',
    '打包费 2.00',
    '附加费(茶位) 4.00',
  ])
  // Eaten here, the packing line stays in the list at 0 instead of dropping out.
  expect(feeLines(order, EAT_IN_INDEX)).toContainEqual({ title: '打包费', amount: '0' })
})

const line = (title: string, num: number) => ({
  goods_id: 1,
  option_id: '0',
  title,
  thumb: '',
  option_title: '',
  price: '5.00',
  num,
})

it('lists the dishes of all groups, without those that are none', () => {
  // The price "0.00" is a non-empty text and so counts as present: the gift stays, while the dish
  // with a count of 0 goes.
  const gift = { ...line('例汤', 1), price: '0.00' }
  const cart = {
    data: [
      [line('叻沙', 2), line('拉茶', 0)],
      [line('煎饼', 1), gift],
    ],
  }
  expect(dishesOf({ ...preview(), cart }).map(({ title }) => title)).toEqual(['叻沙', '煎饼', '例汤'])
})

const batches = (...states: number[]): TableBatch[] => states.map(is_pay => ({ is_pay, goods: [] }))
// Owed is the total less new dishes and fees: 3010 - 2 × 500 - 350 = 1660 cents, or 2660 without
// new dishes. The last row leaves 1660 too, but no batch there has is_pay 0, so no line appears.
it.each([
  ['beside new dishes', [[line('叻沙', 2)]], batches(1, 0), ['16.60']],
  ['alone', [], batches(0), ['26.60']],
  ['not once it is paid', [[line('叻沙', 2)]], batches(1, 2), []],
])('names what the table still owes, %s', (_, data, ordered, amounts) => {
  const order = preview({ serve_fee: 3.5 })
  expect(earlierLines({ ...order, cart: { data } }, ordered).map(({ amount }) => amount)).toEqual(amounts)
})

/**
 * Just the answer is trimmed. With an empty note the text begins with the mark, at which readNote
 * can still split it.
 */
const asks = { is_custom: 1, custom_title: '辣度' }
it.each([
  ['少盐', ' 微辣 ', asks, '少盐;辣度:微辣'],
  ['', '微辣', asks, ';辣度:微辣'],
  ['少盐', '', asks, '少盐'],
  ['少盐', '微辣', {}, '少盐'],
])('writes "%s" and the answer "%s" into one note', (note, answer, setting, text) => {
  expect(noteFor(note, answer, setting)).toBe(text)
})
