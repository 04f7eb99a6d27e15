/*
 * Runs `useSingleSubmit` against calls that succeed, are refused or get no answer, and checks what
 * the next try does. The page, the dialogs and the navigation are mocked, while the record of an
 * earlier try is the real one. That record is what links the submits within a test.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ApiError, outgoing } from '@/utils/request'
import { navPage } from '@/utils/route'
import { showModal, showToast } from '@/utils/toast'
import { useOwnPage } from './useOwnPage'
import { useSingleSubmit } from './useSingleSubmit'

vi.mock('./useOwnPage')
vi.mock('@/utils/toast')
vi.mock('@/utils/route', () => ({ navPage: vi.fn() }))

/**
 * `answered: false` marks the two errors after which the payout may have gone through. `refused`
 * and `expired` differ in their message alone, yet the table below expects a reload only for the
 * first.
 */
const lost = new ApiError({ code: 0, msg: '连接错误', answered: false })
const broken = new ApiError({ code: 502, msg: '网络错误', answered: false })
const refused = new ApiError({ code: 0, msg: '余额不足' })
const expired = new ApiError({ code: 0, msg: '请重新登录' })

// A lost payout is remembered beyond its page, so a record left in storage would make the next
// test's first submit ask.
beforeEach(() => {
  vi.resetAllMocks()
  localStorage.clear()
  vi.spyOn(console, 'error').mockReturnValue()
})

const reload = vi.fn()
const payout = () =>
  useSingleSubmit({
    what: 'payout',
    maybe: '可能已经提现',
    again: '再次提交将再提现一次',
    records: '/records',
    reload,
  })

// `reloads` follows `asksAgain` unless a row gives it. The refusal needs its own value: it brings
// the page up to date but leaves nothing to ask about.
it.each<[first: string, send: () => Promise<unknown>, asksAgain: boolean, reloads?: boolean]>([
  ['was done', async () => ({}), false],
  ['was done without a word', async () => null, false],
  ['was refused', () => Promise.reject(refused), false, true],
  ['met an expired login', () => Promise.reject(expired), false],
  ['was never answered', () => Promise.reject(lost), true],
  ['was answered by a gateway', () => Promise.reject(broken), true],
  ['was accepted with an answer that cannot be read', () => Promise.reject(new TypeError('data.id')), true],
])('a second try when the first %s', async (_, send, asksAgain, reloads = asksAgain) => {
  const submit = payout()
  // A refusal is thrown on to the caller; here only its effects count.
  await submit(outgoing(send)).catch(() => {})
  expect(showModal).toHaveBeenCalledTimes(asksAgain ? 1 : 0)
  expect(reload).toHaveBeenCalledTimes(reloads ? 1 : 0)
  // Drops the dialog that told of the loss, so that the next one looked at is the question before
  // the second try.
  vi.mocked(showModal).mockClear()

  const again = vi.fn(async () => 'done')
  vi.mocked(showModal).mockResolvedValueOnce(false)
  // Declining sends nothing and keeps the record, which is why the third submit below is asked
  // about too.
  expect(await submit(outgoing(again))).toEqual(asksAgain ? undefined : { answer: 'done' })
  expect(again).toHaveBeenCalledTimes(asksAgain ? 0 : 1)
  if (!asksAgain) return
  expect(vi.mocked(showModal).mock.lastCall?.[0].content).toBe(
    '上次提交没有得到答复，可能已经提现。再次提交将再提现一次，是否继续？',
  )
  vi.mocked(showModal).mockResolvedValueOnce(true)
  expect(await submit(outgoing(again))).toEqual({ answer: 'done' })
})

// The two dialogs are the notice of the loss and the question before the second try. The refusal
// of that try settles the matter, so the third goes out unasked.
it('leads to the records, and asks only once, whatever became of the next try', async () => {
  vi.mocked(showModal).mockResolvedValue(true)
  const submit = payout()
  await submit(outgoing(() => Promise.reject(lost)))
  expect(navPage).toHaveBeenCalledExactlyOnceWith('/records')
  await expect(submit(outgoing(() => Promise.reject(refused)))).rejects.toBe(refused)
  expect(await submit(outgoing(async () => 'done'))).toEqual({ answer: 'done' })
  expect(showModal).toHaveBeenCalledTimes(2)
})

it('sends nothing from a page that is gone, and tells in passing what may have become of the rest', async () => {
  // `payout` calls `useOwnPage` itself, so this works only because the mock hands out the same
  // `isGone` each time.
  const isGone = vi.mocked(useOwnPage().isGone).mockReturnValue(true)
  const submit = payout()
  const send = vi.fn(async () => 'done')
  expect(await submit(outgoing(send))).toBeUndefined()
  expect(send).not.toHaveBeenCalled()

  isGone.mockReturnValue(false)
  // The page goes while the call is under way, after `submit` has checked for it, so a toast
  // replaces the dialog.
  const leave = () => {
    isGone.mockReturnValue(true)
    return Promise.reject(lost)
  }
  expect(await submit(outgoing(leave))).toBeUndefined()
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: '连接错误，可能已经提现' })
  expect(showModal).not.toHaveBeenCalled()
})
