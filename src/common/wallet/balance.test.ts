/*
 * Covers what a refund pays out, which typed amounts are refused, and how a card number is found
 * in a scanned code.
 */
import { expect, it } from 'vitest'
import { amountProblem, refundableAmount, scannedCardNumber } from './balance'

it.each([
  ['100.10', '0.20', '99.90'],
  [50, 0, '50.00'],
  ['8.00', '8.00', '0'],
  ['5.00', '8.00', '0'],
])('pays out of %s with %s gift money: %s', (credit2, send, refundable) => {
  expect(refundableAmount({ credit2, send })).toBe(refundable)
})

// `Number` would accept "1e3", so the check of the written form has to refuse it.
it.each([
  ['', '请输入金额'],
  ['0', '请输入正确的金额'],
  ['-5', '请输入正确的金额'],
  ['abc', '请输入正确的金额'],
  ['Infinity', '请输入正确的金额'],
  ['1e3', '请输入正确的金额'],
  ['10.005', ''],
  ['12.5', ''],
])('says of the amount "%s": "%s"', (text, problem) => {
  expect(amountProblem(text)).toBe(problem)
})

// A code may be percent-encoded as a whole. "100%" can't be decoded; that error ends as an empty
// text.
it.each([
  ['https://card.example/bind?no=A123&from=shop', 'A123'],
  ['https%3A%2F%2Fcard.example%2F%3Fcard_no%3DKL8', 'KL8'],
  ['https://card.example/?no=&x=1', ''],
  ['A123', ''],
  ['100%', ''],
])('reads from the code "%s" the card "%s"', (code, number) => {
  expect(scannedCardNumber(code)).toBe(number)
})
