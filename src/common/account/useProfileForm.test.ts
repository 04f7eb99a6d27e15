/*
 * Drives the profile form with its server, picker, toast and upload modules mocked, and reads the
 * outcome from the recorded calls and the reactive fields.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { updateUserInfoApi } from '@/api/user'
import { chooseImages } from '@/platform/picker'
import { showToast } from '@/utils/toast'
import { uploadFile } from '@/utils/upload'
import { useProfileForm } from './useProfileForm'

vi.mock('@/api/user')
vi.mock('@/platform/picker')
vi.mock('@/utils/toast')
vi.mock('@/utils/upload')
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
  // Blanks alone trim to nothing though the field is not empty: then neither the server nor
  // `finish` is called, and one toast is shown.
  const calls = saved === undefined ? [] : [[{ avatar: '', nickname: saved }]]
  expect(vi.mocked(updateUserInfoApi).mock.calls).toEqual(calls)
  expect(finish.mock.calls).toEqual(calls)
  expect(showToast).toHaveBeenCalledTimes(saved === undefined ? 1 : 0)
})

it('takes a picture after a picker whose end nobody told', async () => {
  // The first picker stays open for good, so the first call must not be awaited; no upload is
  // running, which lets the second go on.
  vi.mocked(chooseImages)
    .mockReturnValueOnce(new Promise(() => {}))
    .mockResolvedValueOnce([new File(['a'], 'a.jpg')])
  vi.mocked(uploadFile).mockResolvedValue({ url: 'http://x/a.jpg', uri: '/a.jpg' })
  const { userInfo, chooseAvatar } = useProfileForm(vi.fn())
  chooseAvatar()
  await chooseAvatar()
  expect(userInfo.avatar).toBe('http://x/a.jpg')
})
