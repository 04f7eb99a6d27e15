import { expect, it } from 'vitest'
import { findInviteCode } from './invite-code'
import { isPassword } from './password'
import { smsNumber } from './phone'

it.each([
  ['+86', '13800138000', '13800138000'],
  ['+86', '138-0013 8000', '13800138000'],
  ['+86', '12012345678', ''],
  ['+86', '1380013800', ''],
  ['+86', '14212345678', ''],
  ['+60', '12012345678', '6012012345678'],
  ['+60', '012-345 6789', '600123456789'],
  ['+60', ' ', ''],
])('an SMS for %s %s goes to "%s"', (countryCodeText, mobile, number) => {
  expect(smsNumber({ countryCodeText, mobile })).toBe(number)
})

it.each([
  ['abcdef', false],
  ['123456', false],
  ['abc123', true],
  ['a1234', false],
  ['abcdefgh1234567', true],
  ['abcdefgh12345678', false],
  ['abc123!', false],
  ['密码abc123', false],
])('password %s: %s', (text, valid) => {
  expect(isPassword(text)).toBe(valid)
})

it.each([
  ['邀请码1234567快来', '1234567'],
  ['12345678', ''],
  ['a1234567', ''],
  ['1234567_', ''],
  ['13800138000', ''],
  ['先1234567890后1234567', '1234567890'],
])('the invitation code in "%s" is "%s"', (text, code) => {
  expect(findInviteCode(text)).toBe(code)
})
