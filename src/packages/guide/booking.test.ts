import { expect, it } from 'vitest'
import { bookableDays, departureTimes, fourDays, priceOf } from './booking'

const now = new Date(2026, 2, 4, 11, 30)

it.each([
  ['a morning', '09:15', '11:00', ['09:15', '09:45', '10:15', '10:45']],
  ['one time only', '08:00', '08:00', ['08:00']],
  ['an end before the start', '13:00', '09:00', []],
  ['no times at all', '', '', []],
])('offers the departures of %s', (_, start, end, times) => {
  expect(departureTimes({ start, end })).toEqual(times)
})

it.each([
  ['no window', undefined, '2026-03-04', '2100-12-30'],
  [
    'a window that has begun',
    { date: { start: '2026-02-01', end: '2026-04-01' } },
    '2026-02-01',
    '2026-04-01',
  ],
])('opens the days with %s', (_, choose_time, first, last) => {
  expect(bookableDays({ choose_time }, now)).toEqual({ first, last })
})

it('counts the four days across the end of a year', () => {
  expect(fourDays('2025-12-30').map(({ week, date }) => week + date)).toEqual([
    '周二12-30',
    '周三12-31',
    '周四01-01',
    '周五01-02',
  ])
})

const money = (value: number | string) => ({ value, unit: 'RM' })
const product = { sale_price: money(268) }
const named = { id: 1, spec_name: '', spec_brief_desc: '' }
it.each([
  ['the package', { ...named, sale_price: money(520) }, 520, false],
  ['the product when the package has no price', { ...named, sale_price: money(0) }, 268, true],
  ['the product when the package costs nothing', { ...named, sale_price: money('0.00') }, 268, true],
  ['the product when there are no packages', undefined, 268, true],
])('takes the price of %s', (_, chosen, value, isLowest) => {
  expect(priceOf(product, chosen)).toEqual({ price: money(value), isLowest })
})
