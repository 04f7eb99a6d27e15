/*
 * Drives one load through its outcomes and checks the state, the data that stays and the promise
 * that the caller waits on.
 */
import { expect, it, vi } from 'vitest'
import { ApiError, emptyAnswer } from '@/utils/request'
import { useLoad } from './usePageData'

vi.mock('@/utils/toast')

it.each<[answer: string, ask: () => Promise<unknown>, state: string]>([
  ['a record', async () => ({ id: 1 }), 'ready'],
  ['nothing', async () => undefined, 'failed'],
  ['a refusal', () => Promise.reject(new ApiError({ code: 0, msg: '订单不存在' })), 'failed'],
  ['an expired login', () => Promise.reject(new ApiError({ code: 0, msg: '请重新登录' })), 'login'],
])('waits no longer once %s came', async (_, ask, state) => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  const page = useLoad(ask, '[page]')
  const loading = page.load()
  expect(page.state.value).toBe('loading')
  await loading
  expect(page.state.value).toBe(state)
})

it.each<[failure: ApiError, shown: string | undefined]>([
  [new ApiError({ code: 0, msg: '连接错误', answered: false }), 'order'],
  [emptyAnswer(), undefined],
])('after "%s" shows no order that is gone', async (failure, shown) => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  const ask = vi.fn(async () => 'order')
  const page = useLoad(ask, '[page]')
  await page.load()
  ask.mockRejectedValue(failure)
  await page.load()
  expect(page.data.value).toBe(shown)
})

it('resolves with the newest answer, although an older load was waited for', async () => {
  const answers: ((answer: string) => void)[] = []
  const page = useLoad(() => new Promise<string>(resolve => answers.push(resolve)), '[page]')
  const shown = page.load().then(() => page.data.value)
  page.load()
  answers[0]?.('old')
  // The new answer comes a timer later than the old one. The first load finds its turn 1 behind
  // turn 2 and hands on the newer promise; had it ended by itself, `shown` would be undefined.
  setTimeout(() => answers[1]?.('new'))
  expect(await shown).toBe('new')
})
