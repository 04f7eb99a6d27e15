import { beforeEach, expect, it, vi } from 'vitest'
import { openidLoginAutoRegisterApi } from '@/api/login'
import { getUserInfoApi } from '@/api/user'
import { bindInviter } from '@/common/account/inviter'
import { storeLogin } from '@/common/account/login'
import { httpRequest } from '@/platform/http'
import { currentPage, reLaunch } from '@/platform/pages'
import { getStorageSync } from '@/platform/storage'
import { setTokenToCache } from '@/utils/user-cache'
import { startTestPlatform } from '../../../../server/testing'
import { acceptInvitations } from './invitations'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/common/launch')
vi.mock('@/utils/toast')
vi.mock('@/platform/page-files', () => ({ pageFile: () => async () => ({}) }))

/** The test user invites a new one. */
const SCENE = 'spread:1000086'

let platform: ReturnType<typeof startTestPlatform>
const lostCalls = new Set<string>()
const bindings = () =>
  vi.mocked(httpRequest).mock.calls.filter(([{ url }]) => url.includes('member_spread_bind')).length

async function signIn() {
  const login = await openidLoginAutoRegisterApi({ openid: 'newcomer' })
  await reLaunch('/user-info-page/login/login')
  const page = currentPage()
  if (page) storeLogin(login, page)
}

beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue()
  lostCalls.clear()
  platform = startTestPlatform()
  vi.mocked(httpRequest)
    .mockReset()
    .mockImplementation(async request => {
      if ([...lostCalls].some(name => request.url.includes(name))) throw new TypeError('Failed to fetch')
      return platform.answer(request)
    })
  setTokenToCache('')
})

const expectBound = async () => {
  await vi.waitFor(() => expect(getStorageSync('spread')).toBeNull())
  expect((await getUserInfoApi()).userInfo.inviter).toBe('1000086')
  expect(getStorageSync('redpacket_data')).toHaveLength(1)
  await bindInviter()
}

it('joins the user to the inviter, whose greeting may fail', async () => {
  await signIn()
  lostCalls.add('scanTipsInfo')
  acceptInvitations(SCENE)
  await expectBound()
  expect(bindings()).toBe(1)
})

it('keeps the invitation of a guest until the login', async () => {
  acceptInvitations(SCENE)
  await vi.waitFor(() => expect(httpRequest).toHaveBeenCalledOnce())
  await new Promise(resolve => setTimeout(resolve))
  expect(bindings()).toBe(0)
  await signIn()
  await expectBound()
  expect(bindings()).toBe(1)
})

it('tries again after a lost answer, not after a refusal', async () => {
  await signIn()
  lostCalls.add('member_spread_bind')
  acceptInvitations(SCENE)
  await vi.waitFor(() => expect(bindings()).toBe(1))
  lostCalls.clear()
  await new Promise(resolve => setTimeout(resolve))
  await bindInviter()
  await expectBound()
  acceptInvitations(SCENE)
  await vi.waitFor(() => expect(getStorageSync('spread')).toBeNull())
  await bindInviter()
  expect(bindings()).toBe(3)
})
