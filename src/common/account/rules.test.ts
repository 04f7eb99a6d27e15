/*
 * Checks the password rule and the search for an invitation code at their limits.
 */
import { expect, it } from 'vitest'
import { findInviteCode } from './invite-code'
import { isPassword } from './password'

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

// Chinese characters end a run of digits, but letters, underscores and further digits do not, so
// "a1234567" holds no code.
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
