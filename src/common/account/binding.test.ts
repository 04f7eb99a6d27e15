/*
 * Drives the phone binding form and the log-out against the test platform, with the real API
 * functions in between. Each test starts with a visitor signed in, fills the form through `start`,
 * and takes an SMS code from the platform's log where it needs one. Results are read from the
 * requests made, the toasts, the device's storage and the account as the platform reports it.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { openidLoginAutoRegisterApi } from '@/api/login'
import { getUserInfoApi } from '@/api/user'
import { httpRequest } from '@/platform/http'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { navPage } from '@/utils/route'
import { showModal, showToast } from '@/utils/toast'
import { getTokenFromCache, getUserInfoFromCache, setTokenToCache } from '@/utils/user-cache'
import { startTestPlatform } from '../../../server/testing'
import { logOut } from './logout'
import { useMobileBinding } from './useMobileBinding'

// The one place where requests are caught: `platform.answer` replies to them, and tests can count
// them or replace a reply.
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/base/useOwnPage')
vi.mock('@/common/launch')
vi.mock('@/utils/route')
vi.mock('@/utils/toast')

/** The test user's */
const HELD = '0123456789'
/**
 * Belongs to no account, so binding it raises no question of a merge.
 */
const FREE = '0187654321'

let platform: ReturnType<typeof startTestPlatform>
/**
 * Log lines of the platform. They pile up over the tests, so the newest is the one to read.
 */
const sent: string[] = []
const finish = vi.fn()

/**
 * Compares the end of the address, so "moblieBind" does not count requests to
 * "moblieBindByWechatAuth".
 */
const askedFor = (path: string) =>
  vi.mocked(httpRequest).mock.calls.filter(([{ url }]) => url.endsWith(path)).length
const toasts = () => vi.mocked(showToast).mock.calls.map(([{ title }]) => title)

/**
 * Sets +60 because the form begins with +86, under which neither test number would pass as a
 * mobile.
 */
function start(mobile: string) {
  const binding = effectScope().run(() => useMobileBinding(finish))
  if (!binding) throw new Error('no form')
  Object.assign(binding.form, { mobile, countryCodeText: '+60' })
  return binding
}

/**
 * The code is the six digits that end the newest log line after a colon. Without a match the field
 * stays empty, and the form then reports a gap.
 */
async function receiveCode({ form, getCaptcha }: ReturnType<typeof start>) {
  await getCaptcha()
  form.captcha = /: (\d{6})$/.exec(sent.at(-1) ?? '')?.[1] ?? ''
}

// The sign-in comes last because it already goes through the mocked request. It also leaves one
// call on the count, which tests of `httpRequest` must allow for.
beforeEach(async () => {
  vi.clearAllMocks()
  platform = startTestPlatform()
  vi.spyOn(platform, 'log').mockImplementation(line => void sent.push(line))
  vi.spyOn(console, 'error').mockReturnValue()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  vi.mocked(showModal).mockResolvedValue(true)
  setTokenToCache((await openidLoginAutoRegisterApi({ openid: 'visitor' })).token)
})

it('binds a Malaysian number by its code, once for two taps', async () => {
  const binding = start(FREE)
  await receiveCode(binding)
  // The second tap comes before the first has finished.
  await Promise.all([binding.submitMobile(), binding.submitMobile()])
  expect(askedFor('moblieBind')).toBe(1)
  expect(finish).toHaveBeenCalledExactlyOnceWith(FREE)
  expect((await getUserInfoApi()).userInfo.mobile).toBe(FREE)
  expect(getUserInfoFromCache()?.mobile).toBe(FREE)
})

it.each([true, false])('binds nothing that is no number (by code: %s)', async isByCode => {
  const binding = start('abc')
  binding.isByCode.value = isByCode
  // Filled in so that the complaint is about the number and not about a missing code.
  binding.form.captcha = '000000'
  await binding.submitMobile()
  expect(toasts()).toEqual(['请输入正确的手机号码'])
  // The one request is the sign-in of `beforeEach`.
  expect(httpRequest).toHaveBeenCalledTimes(1)
})

// Without a code, a held number only switches the form to the code and keeps what was typed. The
// account's own number stays empty.
it('never takes over an account by its typed number', async () => {
  const binding = start(HELD)
  binding.isByCode.value = false
  await binding.submitMobile()
  expect(askedFor('moblieBindByWechatAuth')).toBe(0)
  expect([binding.isByCode.value, binding.form.mobile]).toEqual([true, HELD])
  expect((await getUserInfoApi()).userInfo.mobile).toBe('')
})

it.each([
  ['leaves both accounts alone', false],
  ['joins them and asks for a new login', true],
])('a number of another account %s as the user decides', async (_, agreed) => {
  setStorageSync('firstLogin', true)
  vi.mocked(showModal).mockResolvedValue(agreed)
  const binding = start(HELD)
  await receiveCode(binding)
  await binding.submitMobile()
  expect(askedFor('moblieBind')).toBe(agreed ? 1 : 0)
  // After a merge even `firstLogin` is gone, since `clearDevice` does not put it back as
  // `clearAccount` does.
  expect([Boolean(getTokenFromCache()), getStorageSync('firstLogin')]).toEqual(
    agreed ? [false, null] : [true, true],
  )
  expect(vi.mocked(navPage).mock.calls).toEqual(agreed ? [['/user-info-page/login/login', 'reLaunch']] : [])
  expect(finish).not.toHaveBeenCalled()
})

// The reply carries -1, the sign of a merge, for a number that nobody held. No merge was agreed
// to, so it counts as a plain binding.
it('logs nobody out without an agreed merge', async () => {
  const binding = start(FREE)
  await receiveCode(binding)
  vi.mocked(httpRequest).mockImplementation(request =>
    request.url.endsWith('moblieBind')
      ? Promise.resolve({ status: 200, body: { code: 1, data: { data: -1 } } })
      : platform.answer(request),
  )
  await binding.submitMobile()
  expect(finish).toHaveBeenCalledExactlyOnceWith(FREE)
  expect(getTokenFromCache()).toBeTruthy()
})

it('says why a wrong code is refused and keeps the form', async () => {
  const binding = start(FREE)
  binding.form.captcha = '000000'
  await binding.submitMobile()
  expect(toasts()).toEqual(['验证码错误或已过期'])
  expect(binding.form).toMatchObject({ mobile: FREE, captcha: '000000' })
})

// `invited` must vanish in both cases, while `is_invite_code` comes back only if it was set
// before. The values are strings because they are read from storage directly.
it.each([true, false])('a log-out forgets all but the answered questions (%s)', async isSettled => {
  if (isSettled) setStorageSync('is_invite_code', true)
  setStorageSync('invited', '1000086')
  await logOut()
  expect({ ...localStorage }).toEqual({
    firstLogin: 'true',
    ...(isSettled ? { is_invite_code: 'true' } : {}),
  })
  expect(navPage).toHaveBeenCalledExactlyOnceWith('/pages/index/index', 'reLaunch')
})
