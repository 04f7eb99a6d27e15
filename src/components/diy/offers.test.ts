/*
 * Covers the small rules behind the offers on a page: when a bargain loses its price, how it is
 * tagged, how a sales bar looks and which categories the strip shows.
 */
import { expect, it } from 'vitest'
import { bargainTag, isUsedUp } from './bargains'
import { pickedCategories, salesBar } from './picked-goods'

// A missing limit means no limit, while 0 and anything below it mean used up.
it.each([
  { goods: { avaliable_order_limit: 0 }, usedUp: true },
  { goods: { avaliable_order_limit: -1 }, usedUp: true },
  { goods: { avaliable_order_limit: 2 }, usedUp: false },
  { goods: {}, usedUp: false },
])('asks before a bargain at the regular price: $goods, $usedUp', ({ goods, usedUp }) =>
  expect(isUsedUp(goods)).toBe(usedUp),
)

it.each([
  { poi_user_type: 'new', tag: '新人价' },
  { poi_user_type: 'old', tag: '今日价' },
  { poi_user_type: undefined, tag: '今日价' },
])('tags a bargain for "$poi_user_type" users $tag', ({ tag, ...goods }) =>
  expect(bargainTag(goods)).toBe(tag),
)

// The fixed 0.99 stands in for the random number: times five widths it is 4.95, so the last one,
// 70, is taken. Type "2" comes as text and must still match.
it.each([
  { type: 1, bar: { text: '正在热销', percent: 70, hasFlash: false } },
  { type: '2', bar: { text: '即将售罄', percent: 84, hasFlash: true } },
  { type: 3, bar: { text: '即将售罄', percent: 84, hasFlash: false } },
])('shows the sales of a goods of type $type', ({ type, bar }) =>
  expect(salesBar({ id: 1, title: '', type }, 0.99)).toEqual(bar),
)

// The status is given as text once and as a number once. A category without goods stays in the
// strip with an empty list.
it('begins with a category of all picked goods, and has none while switched off', () => {
  const cateList = [
    { id: 4, title: '菜', goods: [{ id: 1, title: 'a' }] },
    { id: 5, title: '茶', goods: [{ id: 2, title: 'b' }] },
    { id: 6, title: '空' },
  ]
  const categories = pickedCategories({ status: '1', icon: 'i', cateList })
  expect(categories.map(({ title, goods }) => [title, goods.map(({ id }) => id)])).toEqual([
    ['全部', [1, 2]],
    ['菜', [1]],
    ['茶', [2]],
    ['空', []],
  ])
  expect(pickedCategories({ status: 0, cateList })).toEqual([])
})
