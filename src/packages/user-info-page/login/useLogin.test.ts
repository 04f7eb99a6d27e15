/*
 * Runs the real useLogin, with its form, invitation question and storage, against mocked server
 * calls, provider sheets and dialogs. Each test sets the answers, signs in one way and then checks
 * what was sent, what was stored and whether the login page was left. The helpers start and fill
 * bring a login to the point where only the tap is missing.
 */
import { createHash } from 'node:crypto'
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import {
  appleAuthLoginApi,
  type LoginResult,
  mobileLoginAccountLoginApi,
  mobileLoginAutoRegisterApi,
  openidLoginAutoRegisterApi,
  wechatAppLoginApi,
} from '@/api/login'
import { signInWithApple, signInWithWechat } from '@/platform/sign-in'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { leaveLoginPage } from '@/utils/login-page'
import { ApiError } from '@/utils/request'
import { showModal, showToast } from '@/utils/toast'
import { getTokenFromCache, getUserInfoFromCache, setTokenToCache } from '@/utils/user-cache'
import { useLogin } from './useLogin'

/**
 * Mock factories run before the module's own constants exist, so the key must be hoisted with
 * them. A fixed key lets the Apple test work out the same signature.
 */
const config = vi.hoisted(() => ({ MD5key: '00112233445566778899aabbccddeeff' }))
// Only the key is replaced; the rest of the config stays real.
vi.mock('@/config', async original => ({ ...(await original<object>()), ...config }))
vi.mock('@/api/login')
vi.mock('@/common/launch')
vi.mock('@/platform/sign-in')
vi.mock('@/platform/page-hooks', () => ({ usePage: vi.fn() }))
vi.mock('@/utils/login-page')
vi.mock('@/utils/toast')

const result: LoginResult = { token: 't1', avatar: 'a.png', nickname: '美玲', mobile: '0123456789', uid: 7 }
const start = () => {
  // The scope gives the composables an owner for their effects. Its run may return undefined by
  // type, hence the check below.
  const login = effectScope().run(useLogin)
  if (!login) throw new Error('no login')
  // Given beforehand, because both the form and the providers stop without it.
  login.confirmAgreement.value = true
  return login
}
const fill = ({ form }: ReturnType<typeof start>) =>
  Object.assign(form, { mobile: '0123456789', password: 'abc123' })

beforeEach(() => {
  // Drops the answers of earlier tests along with their recorded calls, so each test has to set
  // its own.
  vi.resetAllMocks()
})

it('signs in once for two taps, keeps the user and enters the app', async () => {
  vi.mocked(mobileLoginAccountLoginApi).mockResolvedValue(result)
  const login = start()
  fill(login)
  // The second tap comes while the first request is still pending, which is when the guard has to
  // drop it.
  await Promise.all([login.login(), login.login()])
  expect(mobileLoginAccountLoginApi).toHaveBeenCalledOnce()
  expect(getTokenFromCache()).toBe('t1')
  // Everything from the result except the token, which has its own place in the cache.
  expect(getUserInfoFromCache()).toEqual({ avatar: 'a.png', nickname: '美玲', mobile: '0123456789', uid: 7 })
  expect(getStorageSync('is_invite_code')).toBe(true)
  expect(leaveLoginPage).toHaveBeenCalledOnce()
})

it('shows why the server refuses and stores nothing', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  // A plain object, not an ApiError: its msg must reach the toast all the same.
  vi.mocked(mobileLoginAccountLoginApi).mockRejectedValue({ code: 0, msg: '账号或密码错误', data: [] })
  const login = start()
  fill(login)
  await login.login()
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: '账号或密码错误' })
  // Neither token, user nor invitation flag may be left behind.
  expect(localStorage.length).toBe(0)
  expect(leaveLoginPage).not.toHaveBeenCalled()
})

it.each(['0123456789', '123456789'])('signs %s in by that number alone, either way', async mobile => {
  vi.spyOn(console, 'warn').mockReturnValue()
  const refusal = new ApiError({ code: 0, msg: '账号或密码错误' })
  // Refused both ways, since a refusal is where a second try with another spelling of the number
  // would show.
  vi.mocked(mobileLoginAccountLoginApi).mockRejectedValue(refusal)
  vi.mocked(mobileLoginAutoRegisterApi).mockRejectedValue(refusal)
  const login = start()
  Object.assign(login.form, { mobile, password: 'abc123', captcha: '482913', countryCodeText: '+60' })
  await login.login()
  // Switches from password to SMS code with the same form still filled in.
  login.selectType.value = false
  await login.login()
  const shared = { mobile, phone_area: '+60', invite_code: '' }
  // Comparing the whole list of calls proves two things: the number goes out as typed, with or
  // without its leading 0, and it goes out once.
  expect(vi.mocked(mobileLoginAccountLoginApi).mock.calls).toEqual([
    [{ ...shared, username: mobile, password: 'abc123' }],
  ])
  expect(vi.mocked(mobileLoginAutoRegisterApi).mock.calls).toEqual([[{ ...shared, code: '482913' }]])
})

it.each([
  ['asks for an invitation code', '', false, true],
  ['takes the code that was sent', '1234567', false, false],
  ['asks nobody twice', '', true, false],
])('after a WeChat sign-in %s', async (_, inviteCode, settled, asks) => {
  // Must come before start, because useInvitation reads the flag at set-up.
  if (settled) setStorageSync('is_invite_code', true)
  vi.mocked(signInWithWechat).mockResolvedValue('code')
  vi.mocked(wechatAppLoginApi).mockResolvedValue(result)
  const login = start()
  login.form.inviteCode = inviteCode
  await login.login('weixin')
  expect(wechatAppLoginApi).toHaveBeenCalledWith({ wechat_code: 'code', invite_code: inviteCode })
  expect(getTokenFromCache()).toBe('t1')
  expect(login.invitation.showInviteCode.value).toBe(asks)
  // Either the question is open or the page is left, never both.
  expect(vi.mocked(leaveLoginPage).mock.calls.length).toBe(asks ? 0 : 1)
})

it('signs the Apple user with the key, which is never sent', async () => {
  const user = {
    openId: 'u1',
    email: '',
    fullName: { familyName: '陈', givenName: '美玲' },
    identityToken: 'i',
    authorizationCode: 'c',
  }
  vi.mocked(signInWithApple).mockResolvedValue(user)
  vi.mocked(appleAuthLoginApi).mockResolvedValue(result)
  await start().login('apple')
  // Worked out with Node's own MD5 over the same JSON followed by the key, so the check does not
  // lean on the library that useLogin uses.
  const sign = createHash('md5')
    .update(JSON.stringify(user) + config.MD5key)
    .digest('hex')
  // The exact match also shows that the key is not among the fields sent.
  expect(appleAuthLoginApi).toHaveBeenCalledExactlyOnceWith({ sign, apple_user_info: user, invite_code: '' })
})

it.each([
  ['takes', true, 't1'],
  ['leaves', false, 'mine'],
])('%s the account of a link as the user decides', async (_, agreed, token) => {
  // An account is already signed in: its token must survive a no and give way to t1 after a yes.
  setTokenToCache('mine')
  vi.mocked(showModal).mockResolvedValue(agreed)
  vi.mocked(openidLoginAutoRegisterApi).mockResolvedValue(result)
  await start().loginByOpenid('o1')
  expect(openidLoginAutoRegisterApi).toHaveBeenCalledTimes(agreed ? 1 : 0)
  expect(getTokenFromCache()).toBe(token)
})
