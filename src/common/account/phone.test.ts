/*
 * Checks how typed phone numbers are cleaned, parted from their calling code and judged, with
 * tables of input and expected result.
 */
import { expect, it } from 'vitest'
import { chineseNumber, isChineseMobile, smsNumber, splitAmong, splitPhone } from './phone'

// A leading 0 is kept, so "0123456789" and "123456789" give different results. An empty result
// means that no SMS can go there: "12" is shorter than 8 digits, and "14212345678" has a prefix
// that the Chinese pattern leaves out.
it.each([
  ['+60', '0123456789', '600123456789'],
  ['+60', '123456789', '60123456789'],
  ['+60', '\u202a011‑2345 6789\u202c', '6001123456789'],
  ['+60', '12012345678', '6012012345678'],
  ['+60', '+60 12-345 6789', '60123456789'],
  ['+86', '+60 12-345 6789', '60123456789'],
  ['+60', '12', ''],
  ['+60', 'abc', ''],
  ['+60', ' ', ''],
  ['+86', '138-0013 8000', '13800138000'],
  ['+86', '013800138000', ''],
  ['+86', '1380013800', ''],
  ['+86', '12012345678', ''],
  ['+86', '14212345678', ''],
  ['', '0123456789', '0123456789'],
  ['', '+86 138-0013 8000', '13800138000'],
])('after "%s" the code for "%s" goes to "%s"', (countryCodeText, mobile, sms) => {
  expect(smsNumber({ countryCodeText, mobile })).toBe(sms)
})

// "60129876543" loses its 60 because the rest, "129876543", looks like a mobile. +65 is not among
// the offered codes, so that number stays whole beside the chosen one.
it.each([
  ['+60', ' +60 12-987 6543 ', '+60', '129876543'],
  ['+60', '60129876543', '+60', '129876543'],
  ['+60', '012-987 6543', '+60', '0129876543'],
  ['+60', '+60 (0)12-987 6543', '+60', '0129876543'],
  ['+86', '+60 12-987 6543', '+60', '129876543'],
  ['+86', '0060 12-987 6543', '+60', '129876543'],
  ['+60', '+86 138 0013 8000', '+86', '13800138000'],
  ['+86', '+65 8123 4567', '+86', '+6581234567'],
])('beside "%s", "%s" goes out as "%s" and "%s"', (chosen, typed, code, number) => {
  expect(splitPhone(typed, chosen)).toEqual([code, number])
})

// Both "+1" and "+1242" fit the start; taking the shorter would leave "2425550123".
it('takes the longest code that a number begins with', () => {
  expect(splitAmong(['+1', '+1242', '+60'], '+1 242 555 0123', '+60')).toEqual(['+1242', '5550123'])
})

// A foreign number keeps its plus and code, and so fails the Chinese pattern.
it.each([
  ['+86 138-0013 8000', true, '13800138000'],
  ['8613800138000', true, '13800138000'],
  ['+60 12-987 6543', false, '+60129876543'],
])('where only Chinese numbers count, "%s" is one: %s', (typed, isOne, number) => {
  expect([isChineseMobile(typed), chineseNumber(typed)]).toEqual([isOne, number])
})
