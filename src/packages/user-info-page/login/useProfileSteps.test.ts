/*
 * Walks newcomers through the real useProfileSteps, with tenant, page and navigation mocked and
 * the user kept in the real cache. One table checks which questions are asked, the other where
 * goOn leads for each opener.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useTenant } from '@/common/account/useTenant'
import { leaveLoginPage } from '@/utils/login-page'
import { navPage } from '@/utils/route'
import { setUserInfoToCache } from '@/utils/user-cache'
import { useProfileSteps } from './useProfileSteps'

/**
 * One shared object that usePage hands out; tests replace its query before they open the steps.
 */
const { page } = vi.hoisted(() => ({ page: { query: {} as Record<string, string> } }))
vi.mock('@/common/account/useTenant')
vi.mock('@/platform/page-hooks', () => ({ usePage: () => page }))
vi.mock('@/utils/login-page')
vi.mock('@/utils/route')
// The loop below ends on the first recorded leave, so calls from an earlier test would stop it at
// once.
beforeEach(() => vi.clearAllMocks())

/**
 * With 0 the tenant asks for a number; the table's 2 stands for one that does not.
 */
function open(user_mobile_auth = 0) {
  vi.mocked(useTenant, { partial: true }).mockReturnValue({ value: { user_mobile_auth } })
  const steps = effectScope().run(useProfileSteps)
  if (!steps) throw new Error('no steps')
  return steps
}

it.each([
  ['has neither', '', '', 0, ['设置用户信息', '设置手机号码']],
  ['has the name of all strangers', '微信用户', '', 0, ['设置用户信息', '设置手机号码']],
  ['only lacks a number', '美玲', '', 0, ['设置手机号码']],
  ['only lacks a name', '', '0123456789', 0, ['设置用户信息']],
  ['is known', '美玲', '0123456789', 0, []],
  ['needs no number here', '', '', 2, ['设置用户信息']],
])('asks a newcomer who %s for what is missing, then goes on', (_, nickname, mobile, auth, asked) => {
  page.query = {}
  // Cached before start, which reads name and number from there.
  setUserInfoToCache({ nickname, mobile })
  const steps = open(auth)
  steps.start()
  const seen: string[] = []
  // Ends when the page is left; the limit of 3 keeps a broken flow from looping forever.
  while (!vi.mocked(leaveLoginPage).mock.calls.length && seen.length < 3) {
    // handleProfile may already have opened the number's sheet, and then no tap is needed.
    if (!steps.showSetMobileModal.value) steps.openSheet()
    seen.push(steps.buttonText.value)
    if (steps.showSetMobileModal.value) steps.goOn()
    else steps.handleProfile()
  }
  expect(seen).toEqual(asked)
})

it.each([
  ['mine', 0, [['/pages/index/index?index=2', 'reLaunch']]],
  ['expireLogin', 1, []],
  ['elsewhere', 0, []],
])('goes on from "%s"', (from, leaves, opened) => {
  page.query = { from }
  open().goOn()
  // An unknown opener such as "elsewhere" causes neither a leave nor a navigation.
  expect(leaveLoginPage).toHaveBeenCalledTimes(leaves)
  expect(vi.mocked(navPage).mock.calls).toEqual(opened)
})
