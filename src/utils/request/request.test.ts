/*
 * Tests the request client between a mocked transport and mocked pages and toasts. The token cache
 * and the login-page module are the real ones, so an expired login runs its whole way: refusal,
 * toast, a wait of 1500 ms on the fake clock, cleared records, and `navigateTo`. `answer` sets
 * what the transport returns until it is set again.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { httpRequest } from '@/platform/http'
import { currentPage, navigateTo } from '@/platform/pages'
import { openLoginPage } from '@/utils/login-page'
import { showToast } from '@/utils/toast'
import {
  getTokenFromCache,
  setLocationInfoToCache,
  setTokenToCache,
  setUserInfoToCache,
} from '@/utils/user-cache'
import { Request } from './request'

vi.mock('@/platform/http')
vi.mock('@/platform/pages', () => ({ currentPage: vi.fn(), navigateTo: vi.fn(async () => {}) }))
vi.mock('@/utils/toast', () => ({ showToast: vi.fn(async () => {}) }))

const transport = vi.mocked(httpRequest)
const answer = (body: unknown, status = 200) => transport.mockResolvedValue({ status, body })
/**
 * A new client has no login timer running, so a wait begun in one test can't hold back the next.
 */
const client = () => new Request({ baseURL: 'https://api.test/', timeout: 30000 })

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
})
afterEach(() => {
  vi.useRealTimers()
})

describe('answers', () => {
  // Only the number 1 means success: the text '1' fails, although the error then carries 1 as a
  // number. A body that is no record counts as unanswered. With a failed status, a code other than
  // 0 keeps the server's own message, while code 0 gives way to the status and its text.
  it.each([
    ['a text code', { code: '1', data: 1 }, 200, { code: 1, msg: '未知错误', data: 1 }],
    ['an empty message', { code: 0, msg: '' }, 200, { code: 0, msg: '未知错误', answered: true }],
    ['an empty body', '', 200, { code: 0, msg: '未知错误', data: [], answered: false }],
    ['a warning before the answer', '<b>Notice</b>{"code":1}', 200, { msg: '未知错误', answered: false }],
    ['a server error', { code: 0 }, 500, { code: 500, msg: '服务器端出错', data: [] }],
    ['a server error with its own message', { code: 7, msg: 'x' }, 500, { code: 7, msg: 'x', data: [] }],
    ['an unlisted status', '', 429, { code: 429, msg: '连接错误429', data: [] }],
  ])('fails for %s', async (_, body, status, error) => {
    answer(body, status)
    await expect(client().get('a')).rejects.toMatchObject(error)
  })

  it('hands on the data alone, and tells a lost connection', async () => {
    answer({ code: 1, msg: 'ok', data: { id: 3 } })
    await expect(client().get('a')).resolves.toEqual({ id: 3 })
    transport.mockRejectedValue(new TypeError('Failed to fetch'))
    await expect(client().get('a')).rejects.toMatchObject({
      code: 0,
      msg: '连接错误',
      answered: false,
    })
  })
})

it('sends tenant, login and position, and encodes the query', async () => {
  setTokenToCache('t1')
  // A coordinate of 0 counts as missing and is sent as 1, hence `lng: '1'` below.
  setLocationInfoToCache({ lat: 3.1, lng: 0 })
  answer({ code: 1 })
  // The slash that ends the base URL and the one that starts the path must merge into one. The
  // undefined parameter is left out, and the list is sent with an index for each item.
  await client().get('/api/x', { q: '面 & 饭', none: undefined, cids: [1, 2] })
  const [{ url, headers }] = transport.mock.calls[0] ?? [{ url: '', headers: {} }]
  expect(headers).toEqual({ uniacid: '1', token: 't1', lat: '3.1', lng: '1' })
  expect(url.split('?')[0]).toBe('https://api.test/api/x')
  expect([...new URL(url).searchParams]).toEqual([
    ['q', '面 & 饭'],
    ['cids[0]', '1'],
    ['cids[1]', '2'],
  ])
})

describe('an expired login', () => {
  beforeEach(() => {
    setTokenToCache('old')
    setUserInfoToCache({ uid: 1 })
    setLocationInfoToCache({ lat: 3.1, lng: 101.7 })
    answer({ code: 0, msg: '请求参数缺token' })
  })

  it('of three calls at once gives one toast and one login page', async () => {
    const http = client()
    // All three calls leave with the token 'old'. The first refusal starts the timer, and the
    // other two find it running; each call still fails with the same message.
    const calls = await Promise.allSettled([http.get('a'), http.post('b', {}), http.get('c')])
    expect(calls.map(call => call.status === 'rejected' && call.reason.msg)).toEqual(
      Array(3).fill('请重新登录'),
    )
    expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: '登录超时, 请重新登录' })
    // The toast comes at once, the page only after the wait.
    expect(navigateTo).not.toHaveBeenCalled()

    vi.advanceTimersByTime(1500)
    expect(navigateTo).toHaveBeenCalledTimes(1)
    expect(navigateTo).toHaveBeenCalledWith('/user-info-page/login/login?from=expireLogin')
    expect(getTokenFromCache()).toBeNull()
    expect(localStorage.getItem('sv_user-info')).toBeNull()
    // The position belongs to the device, not to the login, so it outlives the sign-out.
    expect(localStorage.getItem('sv_location-info')).not.toBeNull()
  })

  it('leads a guest who came back without one there again by each tap, but not by what a page loads', async () => {
    setTokenToCache('')
    // The mock returns the same object each time, which matters because `guestPages` recognises a
    // page by identity.
    vi.mocked(currentPage, { partial: true }).mockReturnValue({ path: 'pages/index/index' })
    const http = client()
    const logins: number[] = []
    for (const taps of [false, false, true, true]) {
      if (taps) document.body.click()
      await http.get('a').catch(() => {})
      vi.advanceTimersByTime(1500)
      logins.push(vi.mocked(navigateTo).mock.calls.length)
    }
    // The first load opens the login and the second finds the page already marked. Each click
    // removes the mark, so the third and fourth calls open it again.
    expect(logins).toEqual([1, 1, 2, 3])

    // By the page's own button, which sends no call
    document.body.click()
    // This opens the login for the fourth time and marks the page itself, so the refused call
    // after it adds no fifth.
    openLoginPage()
    await http.get('a').catch(() => {})
    vi.advanceTimersByTime(1500)
    expect(navigateTo).toHaveBeenCalledTimes(4)
  })

  it('of the cart count opens no page', async () => {
    // The path is one of those that guests may call: the message is still replaced, but no timer
    // starts and the token stays.
    await expect(client().get('api/user.cart.cart/count')).rejects.toMatchObject({ msg: '请重新登录' })
    vi.advanceTimersByTime(5000)
    expect(navigateTo).not.toHaveBeenCalled()
    expect(getTokenFromCache()).toBe('old')
  })
  it('that answers late neither ends a newer one nor opens a second login page', async () => {
    transport.mockImplementation(async () => {
      // The login changes while the call is under way: it left with 'old', and its refusal arrives
      // under 'new'.
      setTokenToCache('new')
      return { status: 200, body: { code: 0, msg: '请求参数缺token' } }
    })
    await expect(client().get('a')).rejects.toMatchObject({ msg: '请重新登录' })
    vi.advanceTimersByTime(1500)
    expect(getTokenFromCache()).toBe('new')

    // This call carries 'new' itself, so its login does end. No page opens because the login page
    // is already on top.
    answer({ code: 0, msg: '请求参数缺token' })
    vi.mocked(currentPage, { partial: true }).mockReturnValue({ path: 'user-info-page/login/login' })
    await client()
      .get('a')
      .catch(() => {})
    vi.advanceTimersByTime(1500)
    expect(navigateTo).not.toHaveBeenCalled()
  })
})
