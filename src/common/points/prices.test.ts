/*
 * Checks the three price texts for points and cash, together, alone and absent; an order's cash
 * keeps its plus even without points.
 */
import { expect, it } from 'vitest'
import { goodsPriceText, orderPriceText, payMethodText } from './prices'

it.each([
  [300, 5.5, '300积分+5.5元', '300积分+5.5元', '积分+余额'],
  [300, 0, '300积分', '300积分', '积分'],
  [0, 5, '5元', '+5元', '+余额'],
  [0, 0, '', '', ''],
])('%d points and %d in cash', (use_credit1, use_credit2, goods, order, method) => {
  const price = { use_credit1, use_credit2 }
  expect([goodsPriceText(price), orderPriceText(price), payMethodText(price)]).toEqual([goods, order, method])
})
