/*
 * Pins the labels and colours that the status functions give for sample orders. A table row holds
 * one function's arguments and the expected result, and its values also name the test. Expected
 * colours are keys of statusColors, so changing a hex value breaks nothing here, while choosing
 * another colour does.
 */
import { expect, it } from 'vitest'
import * as errander from './erranderOrderStatus'
import {
  creditshopOrderStatus,
  orderStatusValue,
  orderStatusValueTow,
  statusColors,
  wordedStatusColor,
} from './orderStatus'

it.each([
  [1, 0, 2, '待付款'],
  [1, 1, 2, '待确认'],
  [1, 1, 1, '待接单'],
  [4, 1, 1, '配送中'],
  [6, 0, 1, '已取消'],
  [9, 1, 1, ''],
])('names status %i, paid %i, type %i in the order lists', (status, isPay, type, text) => {
  expect(orderStatusValue(status, isPay, type)).toBe(text)
})

// isFinishMeal counts for type 3 only: status 5 then reads as being prepared instead of completed,
// and status 6 stays cancelled.
it.each([
  ['a finished meal', { status: 5, is_pay: 1, order_type: 3 }, true, '商家备货中'],
  ['a cancelled meal', { status: 6, is_pay: 1, order_type: 3 }, true, '已取消'],
  ['a meal paid before it', { status: 5, is_pay: 1, order_type: 3 }, false, '已完成'],
  ['an accepted delivery', { status: 2, is_pay: 1, order_type: 1 }, false, '商家备货中，等待骑手接单'],
  ['an accepted pickup', { status: 2, is_pay: 1, order_type: 2 }, false, '商家备货中'],
  ['a rider before the store', { status: 4, is_pay: 1, order_type: 1, delivery_status: 7 }, false, '待取货'],
  ['a rider with the food', { status: 4, is_pay: 1, order_type: 1, delivery_status: 8 }, false, '配送中'],
])('names %s on the order page', (_, order, isFinishMeal, text) => {
  expect(orderStatusValueTow(order, isFinishMeal)).toBe(text)
})

// An isPay of 0 wins before the status is looked at, so status 2 is red with 0 and green with
// undefined. Status 7 is past the table's end and turns grey.
it.each([
  [2, 0, 'red'],
  [1, undefined, 'red'],
  [1, 1, 'orangeYellow'],
  [2, undefined, 'darkGreen'],
  [7, 1, 'grey'],
] as const)('colours points-mall status %i, paid %s', (status, isPay, color) => {
  expect(creditshopOrderStatus(status, isPay)).toBe(statusColors[color])
})

it.each([
  [1, 0, '待付款', 'red'],
  [1, 1, '待接单', 'orangeYellow'],
  [2, 1, '进行中', 'blue'],
  [4, 1, '已取消', 'grey'],
] as const)('names and colours errand status %i, paid %i', (status, isPay, text, color) => {
  expect(errander.orderStatusValue(status, isPay)).toBe(text)
  expect(errander.orderStatusColorClass(status, isPay)).toBe(statusColors[color])
})

it.each([
  ['待付款', 'red'],
  ['未支付', 'red'],
  ['取消支付', 'grey'],
  ['已支付', 'darkGreen'],
  ['待确认', 'orangeYellow'],
] as const)('colours the words %s', (text, color) => {
  expect(wordedStatusColor(text)).toBe(statusColors[color])
})
