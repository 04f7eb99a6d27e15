/*
 * Checks the order in which passwordFormGap reports what is missing, on a plain object without any
 * mocks.
 */
import { expect, it } from 'vitest'
import { type PasswordForm, passwordFormGap } from './usePasswordForm'

it('names what is missing, from the top of the form to its foot', () => {
  const form: PasswordForm = {
    countryCodeText: '+60',
    mobile: '',
    captcha_code: '',
    captcha: '',
    password: '',
    confirm_password: '',
  }
  const steps: [Partial<PasswordForm>, string][] = [
    [{}, '手机号不能为空'],
    [{ mobile: '0123456789' }, '请输入图片验证码'],
    [{ captcha_code: 'K7QD' }, '验证码不能为空'],
    [{ captcha: '482913' }, '密码不能为空'],
    [{ password: '123456' }, '密码由长度为6-15位的数字和字母组成'],
    [{ password: 'abc123' }, '请输入确认密码'],
    [{ confirm_password: 'abc124' }, '两次密码输入不一致'],
    [{ confirm_password: 'abc123' }, '请同意用户协议'],
  ]
  // Object.assign changes the one form, so each step adds to those before it. Agreement stays
  // false throughout, which makes it the last gap.
  for (const [typed, gap] of steps) expect(passwordFormGap(Object.assign(form, typed), false)).toBe(gap)
  expect(passwordFormGap(form, true)).toBe('')
})
