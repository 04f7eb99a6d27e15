/*
 * Runs a real load into failure twice, with a message that stays unread until the test says so,
 * and checks when the page is closed.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { ApiError } from '@/utils/request'
import { useFailedExit } from './useFailedExit'
import { useOwnPage } from './useOwnPage'
import { useLoad } from './usePageData'

/**
 * One shared object, so the `close` that the composable calls is the spy that the test looks at.
 */
const own = vi.hoisted(() => ({ close: vi.fn() }))
vi.mock('./useOwnPage', () => ({ useOwnPage: () => own }))
vi.mock('@/utils/toast')

it('closes the page once the user has read why, unless another try has brought what it shows', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const ask = vi.fn().mockRejectedValue(new ApiError({ code: 0, msg: '订单不存在' }))
  const load = useLoad<string>(ask, '[test]')
  let read = () => {}
  const tell = vi.fn(() => new Promise<void>(resolve => (read = resolve)))
  effectScope().run(() => useFailedExit(load, tell))

  await load.load()
  await vi.waitFor(() => expect(tell).toHaveBeenCalledWith(expect.objectContaining({ msg: '订单不存在' })))
  ask.mockResolvedValueOnce('order')
  await load.load()
  read()
  // One microtask carries the watcher past its await on `tell`; without it the check would pass
  // before anything was decided.
  await Promise.resolve()
  expect(useOwnPage().close).not.toHaveBeenCalled()

  // With data still there a failed load stays 'ready', and the watcher would never see 'failed'.
  load.data.value = undefined
  await load.load()
  await vi.waitFor(() => expect(tell).toHaveBeenCalledTimes(2))
  expect(useOwnPage().close).not.toHaveBeenCalled()
  read()
  await vi.waitFor(() => expect(useOwnPage().close).toHaveBeenCalledOnce())
})
