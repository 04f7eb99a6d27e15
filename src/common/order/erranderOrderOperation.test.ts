/*
 * Puts cancelling and completing an errand through the same cases, as both come from
 * `confirmedChange`. The endpoints and the modals are mocked; the callback `done` stands for
 * loading the order again.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { cancelErranderOrderApi, confirmErranderOrderApi } from '@/api/order/operation'
import { ApiError } from '@/utils/request'
import * as toast from '@/utils/toast'
import { cancelOrder, confitmErranderOrder } from './erranderOrderOperation'

vi.mock('@/api/order/operation')
vi.mock('@/utils/toast')

beforeEach(() => {
  vi.resetAllMocks()
  vi.mocked(toast.showModal).mockResolvedValue(true)
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

const changes = [
  ['cancels an errand', cancelOrder, cancelErranderOrderApi, '取消订单失败, 请重试'],
  ['completes an errand', confitmErranderOrder, confirmErranderOrderApi, '确认订单失败, 请重试'],
] as const

it.each(changes)('%s once, however often it is tapped', async (_, change, call) => {
  const done = vi.fn()
  // Both calls start before either has ended, so the second finds the first under way and gives
  // false.
  const answers = await Promise.all([change(7, done), change(7, done)])
  expect(answers).toEqual([true, false])
  expect(call).toHaveBeenCalledExactlyOnceWith(7)
  expect(done).toHaveBeenCalledOnce()
})

it.each(changes)(
  '%s only with the agreement of user and server; anything else loads it again',
  async (_, change, call, failure) => {
    const done = vi.fn()
    // A user who says no changes nothing, so there is no reload either.
    vi.mocked(toast.showModal).mockResolvedValueOnce(false)
    expect(await change(7, done)).toBe(false)
    expect(call).not.toHaveBeenCalled()
    expect(done).not.toHaveBeenCalled()

    // The server has refused: the toast shows the text of the change, not the server's message,
    // and the order is loaded again.
    vi.mocked(call).mockRejectedValueOnce(new ApiError({ code: 0, msg: '订单已接单' }))
    expect(await change(7, done)).toBe(false)
    expect(toast.showToast).toHaveBeenCalledExactlyOnceWith({ title: failure })
    expect(done).toHaveBeenCalledOnce()

    // Without an answer the errand may have changed all the same, so the toast claims no failure.
    vi.mocked(call).mockRejectedValueOnce(new ApiError({ code: 0, msg: '连接错误', answered: false }))
    expect(await change(7, done)).toBe(false)
    expect(toast.showToast).toHaveBeenLastCalledWith({ title: '网络不稳定，结果请以订单状态为准' })
    expect(done).toHaveBeenCalledTimes(2)
  },
)
