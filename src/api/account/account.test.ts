/*
 * Checks which fields the account calls put in the request body, given records that hold more than
 * the server should get.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { getRegCodeApi, sendVerifyCodeApi, updateMobileApi, updateMobileByWechatAuthApi } from '@/api/account'

/**
 * vi.mock is moved above the imports, so the function it uses must be hoisted as well.
 */
const post = vi.hoisted(() => vi.fn())
// Only the default export is replaced; outgoing stays real, which is why the binding cases call
// transmit to send.
vi.mock('@/utils/request', async original => ({ ...(await original<object>()), default: { post } }))
// All cases share one mock, so calls left over from an earlier case would break the exactly-once
// check.
beforeEach(() => {
  vi.clearAllMocks()
})

const binding = { mobile: '123456789', code: '482913', phone_area: '+60' }
const form = { mobile: '60123456789', countryCodeText: '+60', password: 'secret123' }
const picture = { captcha_code: 'K7QD', captcha_key: 'k1' }

it.each<[string, () => unknown, object]>([
  [
    'an SMS without the rest of the form',
    () => sendVerifyCodeApi(form),
    { mobile: '60123456789', countryCodeText: '+60' },
  ],
  [
    'a registration SMS without the password',
    () => getRegCodeApi({ ...form, ...picture }),
    { mobile: '60123456789', countryCodeText: '+60', ...picture },
  ],
  ['a binding with its code', () => updateMobileApi(binding).transmit(), binding],
  [
    'an authorised binding without a code',
    () => updateMobileByWechatAuthApi(binding).transmit(),
    { mobile: '123456789', phone_area: '+60' },
  ],
])('sends %s', (_, call, body) => {
  call()
  expect(post).toHaveBeenCalledExactlyOnceWith(expect.any(String), body)
})
