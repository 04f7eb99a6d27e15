/*
 * Checks with fake timers that a slow range check lets an address through, and that a refusal
 * arriving later takes it back and tells the user.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { checkErranderAddressApi } from '@/api/errander'
import { ApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'
import { useErrandPoint } from './useErrandPoint'

vi.mock('@/api/errander')
vi.mock('@/common/address/useAddressChoice')
vi.mock('@/utils/toast')
afterEach(() => vi.useRealTimers())

const home = { id: 1, username: '', mobile: '', sex: '', address: '', number: '', lat: 1, lng: 1 }

it('goes on with an address whose check is slow, until a late answer refuses it', async () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockReturnValue()
  let refuse = (_: ApiError) => {}
  vi.mocked(checkErranderAddressApi).mockReturnValue(
    new Promise((_, reject) => {
      // The executor runs at once, so the test holds the reject function before the check is
      // awaited.
      refuse = reject
    }),
  )
  const point = useErrandPoint()
  // Not awaited: the wait inside ends only when the fake clock moves.
  point.take(home)
  await vi.advanceTimersByTimeAsync(4000)
  expect(point.saved.value).toEqual(home)
  refuse(new ApiError({ code: 0, msg: '超出范围' }))
  // Moving by 0 ms lets the pending promise callbacks run.
  await vi.advanceTimersByTimeAsync(0)
  expect(point.saved.value).toBeUndefined()
  expect(showToast).toHaveBeenCalledWith({ title: '所选地址不在服务范围' })
})
