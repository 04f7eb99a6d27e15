/*
 * Checks the amount due and the next step of a cleaning, and the price and answers shown for a pet
 * wash, on orders built from shared sample fields.
 */
import { expect, it } from 'vitest'
import type { PetWashOrder } from '@/api/order'
import { nextStep, payable } from './cleaning'
import { answerText, washPrice } from './pet-wash'

const money = (value: number) => ({ value, unit: 'RM' })
const order = { order_sn: 'A1', order_status_text: '', create_time: '', product_name: '' }

it('asks for the cleaning with its tax', () => {
  expect(payable({ order_amount: money(100.1), tax: money(0.2) })).toEqual(money(100.3))
  expect(payable({ order_amount: money(80) })).toEqual(money(80))
})

// At status 30 is_evaluate decides: a reviewed order offers no step.
it.each([
  [10, 0, 'pay'],
  [15, 0, 'addTime'],
  [20, 0, 'addTime'],
  [30, 0, 'review'],
  [30, 1, null],
])('offers at status %i, reviewed %i: %s', (order_status, is_evaluate, step) => {
  expect(nextStep({ ...order, order_status, is_evaluate })).toBe(step)
})

it("takes visit and tax off the wash's amount, and shows no answer as none", () => {
  const wash = (amount: number): PetWashOrder => ({
    ...order,
    order_status: 20,
    product_price: money(90),
    order_amount: money(amount),
    visit_fee: money(20),
    tax: money(5.5),
  })
  // 113.5 less 20 and 5.5 is 88; 25.5 leaves 0, so the product price of 90 stands in.
  expect([washPrice(wash(113.5)), washPrice(wash(25.5))]).toEqual([88, 90])
  expect([1, 2, undefined].map(answerText)).toEqual(['是', '否', '是'])
})
