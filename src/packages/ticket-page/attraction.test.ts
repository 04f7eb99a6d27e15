/*
 * Checks the pure rules of the ticket pages: which kinds can be booked, what they cost, how a day
 * and a voucher are worded, and which visitor details are refused. Prices belong to items by
 * position alone, so the helpers build both lists in matching order.
 */
import { expect, it } from 'vitest'
import { chipOf, firstChoice, kindsOf, totalOf } from './booking'
import { voucherText } from './orders'
import { blankVisitor, contactFault, visitorFault } from './visitors'

const row = (price: number, stock: number) => ({ price, stock })
const groups = (...items: string[][]) =>
  items.map((names, place) => ({ name: `${place}`, item: names.map(name => ({ name })) }))

it('ties items to prices by position and leaves out what is sold out or has no price', () => {
  // Both groups share the two price rows. In the first, 成人 has no stock and 长者 has no third row,
  // which leaves 儿童 at 50. In the second, 下午 sits at position 1 of group 1 and so gets the ids 2
  // and 2, counted from 1.
  const [first, second] = kindsOf({
    specifications: groups(['成人', '儿童', '长者'], ['上午', '下午']),
    difference: [row(80, 0), row(50, 3)],
  })
  expect(first?.kinds.map(({ name, row: { price } }) => [name, price])).toEqual([['儿童', 50]])
  expect(second?.kinds.map(({ attr }) => attr)).toEqual([{ attr_group_id: 2, attr_id: 2 }])
})

// Each group has to supply a kind: with one group filled and one empty, nothing is booked. With
// use_attr 0 the groups are ignored and the ticket's own price of 33 counts.
it.each([
  ['the first in stock', 1, groups(['成人', '儿童']), [row(80, 0), row(50, 3)], { price: 50, ids: [2] }],
  ['nothing, all sold out', 1, groups(['成人']), [row(80, 0)], undefined],
  ['nothing, a group is empty', 1, groups(['成人'], []), [row(80, 5)], undefined],
  ['nothing, no prices', 1, groups(['成人']), [], undefined],
  ['the only kind', 0, [], [], { price: 33, ids: [1] }],
])('books %s', (_, use_attr, specifications, difference, expected) => {
  const choice = firstChoice({ use_attr, specifications, difference, price: 33 })
  expect(choice && { price: choice.price, ids: choice.attr.map(({ attr_id }) => attr_id) }).toEqual(expected)
})

// Plain floating-point 19.9 * 3 falls just short of 59.7, hence the exact comparison. An emptied
// count is taken as 1.
it('adds up whole cents, and nothing without a price', () => {
  expect(totalOf(19.9, [{ num: 3 }])).toBe(59.7)
  expect(totalOf(19.9, [{ num: '' }])).toBe(19.9)
  expect(totalOf(undefined, [{ num: 3 }])).toBeUndefined()
})

// The month is written without a leading zero and the day with one: 2026-07-05 becomes 7-05.
it('shows a day of the calendar as a chip', () => {
  expect(chipOf({ date: '2026-07-05', price: 20, status: 1 })).toEqual({
    title: '周日',
    date: '7-05',
    date1: '2026-07-05',
    price: 20,
    status: 1,
  })
})

// Blanks around a name are accepted, a single character or a Latin letter is not. A number fails
// when it starts with 12 or has ten digits.
it.each([
  ['陈小满', '13800138000', ''],
  [' 陈满 ', '19912345678', ''],
  ['陈', '13800138000', '请填写真实姓名，只含有汉字'],
  ['陈小满A', '13800138000', '请填写真实姓名，只含有汉字'],
  ['陈小满', '12800138000', '请填写正确手机号'],
  ['陈小满', '1380013800', '请填写正确手机号'],
])('judges the visitor "%s" %s', (name, phone, fault) => expect(visitorFault({ name, phone })).toBe(fault))

it.each([
  [{ voucher: '4453', status: 2 }, '4453'],
  [{ voucher: '', status: 1 }, '正在出票中！'],
  [{ voucher: '', status: 3 }, '订单已退款'],
  [{ voucher: '', status: 4 }, '订单已取消'],
])('tells of the ticket %o: %s', (order, text) => expect(voucherText(order)).toBe(text))

// An empty identity number is no fault for the contact, unlike an empty name or a short phone
// number.
it.each([
  ['a name', { name: '' }, '请填写姓名'],
  ['a whole phone number', { phone: '1380013800' }, '请填写正确手机号'],
  ['nothing', { identity_num: '' }, ''],
])('an order lacks %s', (_, changes, fault) => {
  const visitor = { ...blankVisitor(), name: '陈小满', identity_num: 'A1234567', phone: '13800138000' }
  expect(contactFault({ ...visitor, ...changes })).toBe(fault)
})
