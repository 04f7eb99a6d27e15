/*
 * Pins the small rules behind the promotion pages: button text and right to buy in a flash sale,
 * the condition of an offer, the saving of a group and the city whose films are shown.
 */
import { expect, it } from 'vitest'
import { canBuyNow, cinemaCityOf, conditionText, groupSaving, seckillButton } from './rules'

// Stock is looked at before the status, so an empty stock says sold out even in a slot that has
// yet to begin.
it.each([
  { stock: 5, status: 1, text: '立即抢购', buys: true },
  { stock: 0, status: 1, text: '已售罄', buys: false },
  { stock: 5, status: 3, text: '待开始', buys: false },
  { stock: 0, status: 3, text: '已售罄', buys: false },
  { stock: 5, status: 2, text: '立即抢购', buys: false },
])('offers $stock pieces in a slot of status $status as $text', ({ stock, status, text, buys }) => {
  expect(seckillButton({ stock }, { status })).toBe(text)
  expect(canBuyNow({ stock }, { status })).toBe(buys)
})

it.each([
  ['0.00', '无门槛'],
  ['', '无门槛'],
  ['20.00', '满20元可用'],
])('an offer from "%s" on says "%s"', (condition, text) =>
  expect(conditionText(condition, '满20元可用')).toBe(text),
)

// The lowest price counts: 12.5 - 2 = 10.5. Without goods the minimum is infinite, which gives
// "0.0".
it.each([
  { prices: [15.8, '12.5'], refund: 2, saving: '10.5' },
  { prices: ['9.9'], refund: '0.3', saving: '9.6' },
  { prices: [], refund: 1, saving: '0.0' },
])('saves $saving on $prices with $refund back', ({ prices, refund, saving }) => {
  const goods = prices.map(discount_price => ({ thumb: '', title: '', price: 20, discount_price }))
  expect(groupSaving(goods, { quantity: 3, discount_price: refund })).toBe(saving)
})

// "新山吉隆坡" contains both names, and the later list entry wins; no match falls back to the default
// city.
it.each([
  { located: '吉隆坡市', city: 7 },
  { located: '新山吉隆坡', city: 9 },
  { located: '槟城', city: '2' },
  { located: undefined, city: '2' },
])('shows $located the films of city $city', ({ located, city }) => {
  const cities = [
    { cityId: 7, cityName: '吉隆坡', cityPinyin: 'J' },
    { cityId: 9, cityName: '新山', cityPinyin: 'X' },
  ]
  expect(cinemaCityOf(cities, located)).toBe(city)
})
