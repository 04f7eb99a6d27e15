import { beforeEach, expect, it, vi } from 'vitest'
import { updateUserInfoApi } from '@/api/user'
import { showToast } from '@/utils/toast'
import { useProfileForm } from './useProfileForm'

vi.mock('@/api/user')
vi.mock('@/utils/toast')
beforeEach(() => vi.clearAllMocks())

it.each([
  [' 小满 ', '小满'],
  ['', ''],
  ['   ', undefined],
])('saves the nickname "%s" as "%s"', async (typed, saved) => {
  const finish = vi.fn()
  const { userInfo, submitUserInfo } = useProfileForm(finish)
  userInfo.nickname = typed
  await submitUserInfo()
  const calls = saved === undefined ? [] : [[{ avatar: '', nickname: saved }]]
  expect(vi.mocked(updateUserInfoApi).mock.calls).toEqual(calls)
  expect(finish.mock.calls).toEqual(calls)
  expect(showToast).toHaveBeenCalledTimes(saved === undefined ? 1 : 0)
})
