/*
 * Follows an invitation from the link to the binding on the server, for guests, new users and
 * failing connections. Requests go to the test platform through a mock that can lose chosen calls.
 * The stored "spread" entry shows whether an inviter is still waiting to be bound, and the number
 * of binding requests shows whether one was sent too often.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { openidLoginAutoRegisterApi } from '@/api/login'
import { getUserInfoApi } from '@/api/user'
import { isInvitationSettled } from '@/common/account/invite-code'
import { bindInviter, settleUnlessRefused } from '@/common/account/inviter'
import { storeLogin } from '@/common/account/login'
import { httpRequest } from '@/platform/http'
import { currentPage, reLaunch } from '@/platform/pages'
import { getStorageSync } from '@/platform/storage'
import { showToast } from '@/utils/toast'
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
/**
 * Parts of addresses; a request whose address contains one of them fails.
 */
const lostCalls = new Set<string>()
/** The server has done what it was asked, and only its answer is lost. */
let isAnswerLost = false
/**
 * Lost requests count as well, because the mock records a call before its outcome is known.
 */
const bindings = () =>
  vi.mocked(httpRequest).mock.calls.filter(([{ url }]) => url.includes('member_spread_bind')).length

async function signIn(inviteCode?: string) {
  const login = await openidLoginAutoRegisterApi({ openid: 'newcomer' })
  // storeLogin takes the page it is called from, so a page has to be open first.
  await reLaunch('/user-info-page/login/login')
  const page = currentPage()
  if (page) storeLogin(login, page, inviteCode)
}

beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue()
  lostCalls.clear()
  isAnswerLost = false
  localStorage.clear()
  platform = startTestPlatform()
  vi.mocked(httpRequest)
    .mockReset()
    .mockImplementation(async request => {
      const isLost = [...lostCalls].some(name => request.url.includes(name))
      // A call lost on its way never reaches the platform. With isAnswerLost the platform carries
      // it out, and the caller gets the same network error afterwards.
      const answer = isLost && !isAnswerLost ? undefined : await platform.answer(request)
      if (isLost || !answer) throw new TypeError('Failed to fetch')
      return answer
    })
  // Each test begins as a guest and logs in through signIn when it needs a user.
  setTokenToCache('')
})

const expectBound = async () => {
  await vi.waitFor(() => expect(getStorageSync('spread')).toBeNull())
  expect((await getUserInfoApi()).userInfo.inviter).toBe('1000086')
  expect(getStorageSync('redpacket_data')).toHaveLength(1)
  // One more attempt after everything is settled: the tests that count the bindings afterwards
  // would see it if it sent another request.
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
  // The single request is the one for the greeting. The timer below then leaves room for a binding
  // that might follow it, before the count is checked.
  await vi.waitFor(() => expect(httpRequest).toHaveBeenCalledOnce())
  await new Promise(resolve => setTimeout(resolve))
  expect(bindings()).toBe(0)
  await signIn()
  await expectBound()
  expect(bindings()).toBe(1)
})

it.each([
  ['before it arrived', false, 2],
  ['once the server had joined them', true, 1],
])('joins them after a binding that was lost %s, and tells nothing of it', async (_, arrives, sent) => {
  await signIn()
  isAnswerLost = arrives
  lostCalls.add('member_spread_bind')
  acceptInvitations(SCENE)
  await vi.waitFor(() => expect(bindings()).toBe(1))
  // Gives the failure time to be handled, so that the next line proves the inviter is still kept
  // for another attempt.
  await new Promise(resolve => setTimeout(resolve, 10))
  expect(getStorageSync('spread')).toBe('1000086')

  lostCalls.clear()
  // Drops earlier messages, so that the last check covers only what the second attempt tells.
  vi.mocked(showToast).mockClear()
  await bindInviter()
  // The same link again
  acceptInvitations(SCENE)
  await vi.waitFor(() => expect(getStorageSync('spread')).toBeNull())
  expect((await getUserInfoApi()).userInfo.inviter).toBe('1000086')
  // The lost request counts too: 2 when it had to be repeated, 1 when the server had already
  // joined them and no repetition was needed.
  expect(bindings()).toBe(sent)
  expect(showToast).not.toHaveBeenCalledWith({ title: '您已绑定过邀请人' })
})

it('says why a code is refused, and does not send it again', async () => {
  await signIn()
  acceptInvitations('spread:1')
  await vi.waitFor(() => expect(showToast).toHaveBeenCalledWith({ title: '邀请码无效' }))
  // A refused code must not stay behind for the next attempt, so the count remains 1.
  await bindInviter()
  expect(bindings()).toBe(1)
})

// Each row gives the scene, the code typed at the login, the bindings sent, and whether the
// question for a code is settled. The stored inviter is gone in all three.
it.each([
  ['a typed code holds against a link', SCENE, '1000099', 0, true],
  ['a link answers the question for a code', SCENE, '', 1, true],
  ['a refused link leaves it open', 'spread:1', '', 1, false],
])('%s', async (_, scene, typed, sent, isSettled) => {
  // Called while the user is still a guest, so the link's inviter is already kept when the login
  // brings the typed code.
  acceptInvitations(scene)
  await signIn(typed)
  await settleUnlessRefused()
  expect([bindings(), isInvitationSettled(), getStorageSync('spread')]).toEqual([sent, isSettled, null])
})
