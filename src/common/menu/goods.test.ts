/*
 * Checks the pure functions that turn rows of the server into menu categories: when a category is
 * on the menu, how arriving goods are merged and counted, and when goods need the specs chooser.
 */
import { expect, it } from 'vitest'
import type { GoodsRow } from '@/api/store'
import { addGoods, isOnMenu, toGoodsItem, toMenuCategory, toWholeCategory } from './goods'

const lunch = {
  id: 1,
  title: '午市套餐',
  is_showtime: 1,
  week: '1,2,3,4,5',
  start_time: '11:00',
  end_time: '14:00',
}
/**
 * Ends before it starts, so it runs past midnight; its only day is Wednesday, and the hours up to
 * 02:00 on Thursday still count as that evening.
 */
const supper = { ...lunch, week: '3', start_time: '22:00', end_time: '02:00' }

// The times carry no zone and are read as local time, as isOnMenu does with getDay and getHours,
// so the cases hold in any time zone. 2026-12-23 is a Wednesday.
it.each([
  ['on a Wednesday at its first minute', lunch, '2026-12-23T11:00', true],
  ['until its last minute is over', lunch, '2026-12-23T14:00:59', true],
  ['no longer a minute later', lunch, '2026-12-23T14:01', false],
  ['not on a Saturday', lunch, '2026-12-26T12:00', false],
  ['on a Sunday by its number 7', { ...lunch, week: '7' }, '2026-12-27T12:00', true],
  ['at 9:05 with a start at 9:30: not yet', { ...lunch, start_time: '09:30' }, '2026-12-23T09:05', false],
  ['late in the evening', supper, '2026-12-23T23:30', true],
  ['and after midnight', supper, '2026-12-24T02:00', true],
  ['but not before its first evening', supper, '2026-12-23T01:00', false],
  ['always without a window', { id: 2, title: '饮料', is_showtime: 0 }, '2026-12-26T03:00', true],
])('shows a category %s', (_, category, time, shown) => {
  expect(isOnMenu(category, new Date(time))).toBe(shown)
})

const goods = (id: number, cid: number, fields: Partial<GoodsRow> = {}) =>
  toGoodsItem({ id, cid, title: `g${id}`, thumb: '', ...fields })

it('adds every goods once, to its own category, and knows how many are missing', () => {
  const menu = [10, 20].map(id => toMenuCategory({ id, title: '', goods_count: 3 }))
  // Goods 9 names category 99, which is not in the menu, and is dropped. Category 10 now holds two
  // of three, so one is missing.
  const first = addGoods(menu, [goods(1, 10), goods(2, 10), goods(9, 99)])
  const second = addGoods(first, [goods(2, 10), goods(3, 10), goods(4, 20)], { from: 1, to: 1 })
  expect(second.map(category => [category.goods.map(({ id }) => id), category.missing])).toEqual([
    [[1, 2, 3], 0],
    // Its count said 3, but the menu has been read past it.
    [[4], 0],
  ])
})

it('has nothing left to fetch of a category that came whole, without a count too', () => {
  // The empty cid must give way to the category's own id, 10. Without a count toMenuCategory
  // assumes one missing goods, which toWholeCategory has to set back to 0.
  const row = { id: 1, title: 'g1', thumb: '', cid: '' }
  expect(toWholeCategory({ id: 10, title: '', goods: [row] })).toMatchObject({
    goods: [{ id: 1, cid: 10 }],
    missing: 0,
  })
})

it('opens the specs chooser for goods with any kind of choice', () => {
  expect(goods(1, 1, { is_materials: 1 }).specOptions).toBe(1)
  expect(goods(1, 1, { is_attrs: 0 }).specOptions).toBe(0)
})
