/*
 * Pins the discount tag, the estimated card heights and the way cards fall into two columns.
 */
import { expect, it } from 'vitest'
import type { BrandGoods } from '@/api/recycling'
import { splitColumns } from '@/components/classify-waterfalls/columns'
import { discountText, estimateCardHeight } from './goods'

const goods = (fields: Partial<BrandGoods> = {}): BrandGoods => ({
  id: 1,
  title: '腕表',
  price: '80',
  ...fields,
})

// The third case shows the rounding: 83.5 of 100 is 83.5 percent, rounded to 84, hence 8.4.
it.each<[Partial<BrandGoods>, string]>([
  [{ old_price: '100' }, '8.0折'],
  [{ price: 45, old_price: 60 }, '7.5折'],
  [{ price: '83.5', old_price: '100' }, '8.4折'],
  [{ price: '100', old_price: '100.00' }, ''],
  [{ price: '120', old_price: '100' }, ''],
  [{ price: '0', old_price: '100' }, ''],
  [{ old_price: '0' }, ''],
  [{ discount_txt: '新客价' }, '新客价'],
])('%j: "%s"', (fields, text) => {
  expect(discountText(goods(fields))).toBe(text)
})

it('puts a card where the column is lower, the first and every tie to the left', () => {
  const rows = [
    goods(),
    goods({ thumb: '/fashion.jpg' }),
    goods({ thumb: '/fashion-watch.jpg', old_price: 90, is_hot: 1 }),
    goods({ title: '一二三四五六七八九十一二三', content: '成色好' }),
  ]
  // The first is 150 + 350 + 30 for one title line. The third adds 10 for the old price and 5 for
  // being hot; the last has 13 characters in its title, so two lines, and one line of content.
  expect(rows.map(estimateCardHeight)).toEqual([530, 630, 545, 584])
  // After 530 on the left and 630 on the right, the third card goes left, making 1075, and the
  // fourth right.
  expect(splitColumns(rows, estimateCardHeight)).toEqual([
    [rows[0], rows[2]],
    [rows[1], rows[3]],
  ])
  expect(splitColumns([1, 2, 3], () => 1)).toEqual([[1, 3], [2]])
})
