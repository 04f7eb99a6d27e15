/*
 * Drives the paged list, the page load, the guarded submit and the countdown under fake timers, so
 * that time passes only when a test says so. For the list, server() collects the requests with
 * their resolve and reject; a test answers them late, out of order or not at all, lets the
 * promises settle and then reads items, status and error. Where the end of a page matters, an
 * effectScope plays the page and its stop is the leaving.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { ApiError } from '@/utils/request'
import { clockText, useCountdown } from './useCountdown'
import { useGuardedAction } from './useGuardedAction'
import { useLoad } from './usePageData'
import { usePagedList } from './usePagedList'

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'error').mockReturnValue()
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

/** Answers arrive when the test says so. */
function server() {
  const calls: { page: number; resolve: (rows: number[]) => void; reject: (error: unknown) => void }[] = []
  const load = (page: number) =>
    new Promise<number[]>((resolve, reject) => {
      // The executor runs at once, so a request stands in calls as soon as load is called, before
      // any await.
      calls.push({ page, resolve, reject })
    })
  return { calls, load }
}
/**
 * Advancing by 0 ms in the async form lets pending promise callbacks run, so the list has taken in
 * the answer.
 */
const settle = () => vi.advanceTimersByTimeAsync(0)

it('loads one page at a time and ends at a short one', async () => {
  const { calls, load } = server()
  const list = usePagedList({ load, pageSize: 2 })
  list.restart()
  list.loadMore()
  expect(calls).toHaveLength(1)
  calls[0]?.resolve([1, 2])
  await settle()
  list.loadMore()
  list.loadMore()
  // One row where the page size is 2 ends the list, so the loadMore after it sends no page 3.
  calls[1]?.resolve([3])
  await settle()
  list.loadMore()
  expect(calls.map(({ page }) => page)).toEqual([1, 2])
  expect([list.items.value, list.status.value]).toEqual([[1, 2, 3], 'nomore'])
})

it('ends when the server sends the same page for every number', async () => {
  // One row fills a page of 1, so no short page can end this list; only the repeat can. Each call
  // builds a new object and no key is given, so the repeat shows in the content, not in the
  // identity.
  const load = vi.fn(async () => [{ name: 'a' }])
  const list = usePagedList({ load, pageSize: 1 })
  await list.restart()
  await list.loadMore()
  expect([list.items.value, list.status.value]).toEqual([[{ name: 'a' }], 'nomore'])
  await list.refresh()
  await list.loadMore()
  expect([list.items.value, list.status.value]).toEqual([[{ name: 'a' }], 'nomore'])
})

it('keeps every row that comes without its key', async () => {
  // Taken as keys, undefined and '' would make b a duplicate of a, and d one of c.
  const rows: { id?: number | string; name: string }[] = [
    { name: 'a' },
    { name: 'b' },
    { id: '', name: 'c' },
    { id: '', name: 'd' },
    { id: 1, name: 'e' },
  ]
  const list = usePagedList({ load: async () => rows, key: ({ id }) => id })
  await list.restart()
  expect(list.items.value).toEqual(rows)
})

it('drops the answer of an older tab', async () => {
  const { calls, load } = server()
  const list = usePagedList({ load, pageSize: 2 })
  list.restart()
  list.restart()
  // The newer request answers first; the full page of the older one comes after it and must change
  // neither the rows nor the status.
  calls[1]?.resolve([9])
  calls[0]?.resolve([1, 2])
  await settle()
  expect([list.items.value, list.status.value]).toEqual([[9], 'nomore'])
})

it('keeps what is shown when a page fails and tries the same page again', async () => {
  const { calls, load } = server()
  const list = usePagedList({ load, pageSize: 1 })
  list.restart()
  calls[0]?.resolve([1])
  await settle()
  list.loadMore()
  // A plain object instead of an ApiError: its msg still has to arrive in error.
  calls[1]?.reject({ code: 0, msg: '连接错误' })
  await settle()
  expect([list.items.value, list.error.value?.msg]).toEqual([[1], '连接错误'])
  list.loadMore()
  expect(calls.map(({ page }) => page)).toEqual([1, 2, 2])
})

it('refreshes all that is shown, and a failed refresh keeps it', async () => {
  const { calls, load } = server()
  const list = usePagedList({ load, pageSize: 2, key: row => row })
  const answer = async (rows: number[]) => {
    // Takes the request out of calls, so that after two answers only those of the refresh are left
    // to count.
    calls.pop()?.resolve(rows)
    await settle()
  }
  list.restart()
  await answer([3, 2])
  list.loadMore()
  // A new row has pushed the second one to the next page.
  await answer([2, 1])
  expect(list.items.value).toEqual([3, 2, 1])
  // Three rows at two a page span two pages, and both are requested before either has answered.
  list.refresh()
  expect(calls.map(({ page }) => page)).toEqual([1, 2])
  // One failed page fails the whole refresh, although page 2 is still open. The text of a bare
  // Error is not shown; the general message takes its place.
  calls[0]?.reject(new Error('offline'))
  await settle()
  expect([list.items.value, list.error.value?.msg]).toEqual([[3, 2, 1], '未知错误'])
})

const offline = () => Promise.reject(new ApiError({ code: 0, msg: '连接错误', answered: false }))
const refuse = () => Promise.reject(new ApiError({ code: 0, msg: '请稍后再试' }))

it.each<[shown: string, setUp: (ask: () => Promise<number[]>) => () => Promise<void>]>([
  ['a page', ask => useLoad(ask, '[page]').load],
  ['a list', ask => usePagedList({ load: ask }).refresh],
])('loads %s anew until there is an answer, or until it is gone', async (_, setUp) => {
  const ask = vi.fn(async () => [1])
  const scope = effectScope()
  const load = scope.run(() => setUp(ask))
  const callsAfter = async (...answers: (() => Promise<number[]>)[]) => {
    ask.mockClear()
    // Once these are used up, the default answer [1] returns: two offline answers make 3 calls,
    // the last of which succeeds.
    for (const answer of answers) ask.mockImplementationOnce(answer)
    await load?.()
    await vi.advanceTimersByTimeAsync(60_000)
    return ask.mock.calls.length
  }
  expect(await callsAfter()).toBe(1)
  expect(await callsAfter(offline, offline)).toBe(3)
  expect(await callsAfter(refuse)).toBe(1)
  // The scope stops as the offline answer comes in, so no second try may follow. This case has to
  // be the last, as the scope stays stopped.
  expect(await callsAfter(() => offline().finally(() => scope.stop()))).toBe(1)
})

it('runs one submit from tap to answer and frees the button on refusal', async () => {
  const action = vi.fn(async () => {
    await new Promise(resolve => setTimeout(resolve, 3000))
    throw new ApiError({ code: 0, msg: '库存不足' })
  })
  const { run, pending } = useGuardedAction(action)
  const first = run()
  await vi.advanceTimersByTimeAsync(2500)
  // At 2500 of 3000 ms the action is still running, so this tap is ignored.
  run()
  expect(action).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(500)
  // The refusal does not reject run: it resolves with undefined, and the user reads the message on
  // the page.
  expect([await first, pending.value]).toEqual([undefined, false])
  expect(document.body.textContent).toContain('库存不足')
})

it.each([
  { hours: 1, minutes: 2, seconds: 5, text: '01:02:05' },
  { hours: 100, minutes: 0, seconds: 0, text: '100:00:00' },
])('writes a rest of $hours hours as $text', ({ text, ...rest }) => expect(clockText(rest)).toBe(text))

it('shows every second, although a beat comes a little late', async () => {
  const scope = effectScope()
  const countdown = scope.run(() => useCountdown())
  countdown?.start(Date.now() + 3000)
  // 3000 - 1004 leaves 1996 ms. Plain rounding down would show 1 and skip the 2.
  vi.setSystemTime(Date.now() + 4)
  await vi.advanceTimersByTimeAsync(1000)
  expect(countdown?.parts.value.seconds).toBe(2)
  scope.stop()
})

it('counts to a moment, also over a sleep of the phone, and ends once', async () => {
  const ended = vi.fn()
  const scope = effectScope()
  const countdown = scope.run(() => useCountdown(ended))
  countdown?.start(Date.now() + 125_700)
  // Of 125.7 s the fraction is dropped: 125 s are 2 minutes and 5 seconds.
  expect(countdown?.parts.value).toEqual({ hours: 0, minutes: 2, seconds: 5 })
  // Moves the clock without firing a timer, as a sleep does. After one more second 4.7 s are left,
  // so the end falls within the 20 s that follow; a count of beats would still have two minutes to
  // go.
  vi.setSystemTime(Date.now() + 120_000)
  await vi.advanceTimersByTimeAsync(1000)
  expect(countdown?.parts.value.seconds).toBe(4)
  await vi.advanceTimersByTimeAsync(20_000)
  expect([ended.mock.calls.length, countdown?.running.value]).toEqual([1, false])
  scope.stop()
})
