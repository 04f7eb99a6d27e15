/*
 * Sends API calls and turns their answers into plain data or an `ApiError`. `get` and `post` build
 * the address and body, and `_request` adds the headers, waits for the transport and opens the
 * envelope of `code`, `msg` and `data`. An expired login is recognised by its message and leads,
 * after a toast and a short wait, to the login page. The token read before sending travels with
 * the call to that point, where it is compared with the current one. The timer belongs to the
 * client, so calls through the same client share one redirect.
 */
import { UNIACID } from '@/config'
import { type HttpRequest, httpRequest } from '@/platform/http'
import { currentPage } from '@/platform/pages'
import { guestPages, openLoginPage } from '@/utils/login-page'
import { showToast } from '@/utils/toast'
import {
  clearCacheToken,
  clearCacheUserInfo,
  getLocationInfoFromCache,
  getTokenFromCache,
} from '@/utils/user-cache'
import { ApiError, LOGIN_EXPIRED, toApiError, unreadableAnswer } from './api-error'

/**
 * Compared as whole texts: a message that differs in a single character, even a comma, counts as
 * an ordinary refusal.
 */
const EXPIRED_ANSWERS = ['请求参数缺token', '登录超时，请重新登录']
/** These calls run for guests too, so their expired login opens no login page. */
const GUEST_PATHS = [
  'api/user.cart.cart/count',
  'api/user.store.paybill/index',
  'api/user.order.errander.erranderOrderCreate/index',
  'api/user.system.diypageMenu/defaultMenu',
]
const STATUS_TEXTS: Record<number, string> = {
  400: '错误请求',
  401: '未授权，请重新登录',
  403: '拒绝访问',
  404: '请求错误,未找到该资源',
  405: '请求方法未允许',
  408: '请求超时',
  500: '服务器端出错',
  501: '网络未实现',
  502: '网络错误',
  503: '服务不可用',
  504: '网络超时',
  505: 'http版本不支持该请求',
}

/**
 * Arrays pass as well, which is why `appendQuery` looks for them first.
 */
const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null

function forgetGuestPage() {
  const page = currentPage()
  if (page) guestPages.delete(page)
}

/**
 * Nested values become bracketed names: `{ a: { b: [1, 2] } }` gives `a[b][0]=1` and `a[b][1]=2`.
 * A null item is skipped without renumbering the rest, and an empty list or object adds nothing.
 */
function appendQuery(search: URLSearchParams, key: string, value: unknown) {
  if (value === undefined || value === null) return
  if (Array.isArray(value))
    for (const [index, item] of value.entries()) appendQuery(search, `${key}[${index}]`, item)
  else if (isRecord(value))
    for (const name of Object.keys(value)) appendQuery(search, `${key}[${name}]`, value[name])
  else search.append(key, String(value))
}

export class Request {
  timer: ReturnType<typeof setTimeout> | null = null
  private readonly baseURL: string
  private readonly timeout: number

  constructor(settings: { baseURL: string; timeout: number }) {
    this.baseURL = settings.baseURL.replace(/\/+$/, '')
    this.timeout = settings.timeout
    // The capture phase comes before the handlers of the tapped element, so a call sent by the tap
    // already finds the page unmarked. As the listener is one shared function, further clients
    // don't register it twice.
    document.addEventListener('click', forgetGuestPage, true)
  }

  get<T = unknown>(url: string, params: object = {}): Promise<T> {
    const search = new URLSearchParams()
    for (const [key, value] of Object.entries(params)) appendQuery(search, key, value)
    const query = search.toString()
    const mark = url.includes('?') ? '&' : '?'
    // Without parameters the address gets no trailing mark.
    return this._request<T>(url, { method: 'GET', url: this.address(url) + (query && mark + query) })
  }

  post<T = unknown>(url: string, data?: object): Promise<T> {
    // Without data there is no body, and then no Content-Type header either.
    const body = data === undefined ? undefined : JSON.stringify(data)
    return this._request<T>(url, { method: 'POST', url: this.address(url), body })
  }

  private address(url: string) {
    return `${this.baseURL}/${url.replace(/^\/+/, '')}`
  }

  private async _request<T>(path: string, request: Omit<HttpRequest, 'timeout'>): Promise<T> {
    // Token and page are read before the wait, since both may have changed when the answer comes.
    const token = getTokenFromCache()
    const headers = this.headers(token, request.body !== undefined)
    const page = currentPage()
    const answer = await httpRequest({ ...request, headers, timeout: this.timeout }).catch(() => null)
    // A lost connection or a status from 500 up marks the page that sent the call; a 404 doesn't.
    if (page && !(answer && answer.status < 500)) page.missesAnswer = true
    if (!answer) throw new ApiError({ code: 0, msg: '连接错误', answered: false })
    const body = isRecord(answer.body) ? answer.body : {}
    if (answer.status < 200 || answer.status > 299) throw this.transportError(answer.status, body)
    if (!('code' in body || 'msg' in body)) throw unreadableAnswer()
    // The envelope is the one place where the server's answer takes the type its caller names.
    if (body.code === 1) return body.data as T
    if (body.code === -2) {
      // The message is shown here, and `told` lets callers know that they needn't show it again.
      showToast({ title: String(body.msg ?? '') })
      throw new ApiError({ code: -2, msg: String(body.msg ?? ''), data: body.data, told: true })
    }
    // The path is compared as the caller wrote it: with a leading slash or a query it would not
    // match its entry in the list.
    throw this.refusal(body, token, GUEST_PATHS.includes(path))
  }

  /** What the server said no with, to a call of this login. An expired one leads to the login page. */
  refusal(body: unknown, token: string | null, isForGuests = false): ApiError {
    const error = toApiError(body)
    if (!EXPIRED_ANSWERS.includes(error.msg)) return error
    if (!isForGuests) this._navLoginPage(token)
    // Callers get one fixed message, whichever of the two the server sent; `isLoginExpired` relies
    // on it.
    return new ApiError({ code: error.code, msg: LOGIN_EXPIRED, data: error.data })
  }

  private headers(token: string | null, hasBody: boolean): Record<string, string> {
    const { lat, lng } = getLocationInfoFromCache()
    return {
      uniacid: String(UNIACID),
      lat: String(lat || 1),
      lng: String(lng || 1),
      ...(token ? { token } : {}),
      ...(hasBody ? { 'Content-Type': 'application/json' } : {}),
    }
  }

  private transportError(status: number, body: Record<string, unknown>): ApiError {
    const msg = STATUS_TEXTS[status] ?? `连接错误${status}`
    // A code of its own means that the server did answer, so `answered` stays true. Otherwise the
    // status serves as the code: 429 with an empty body gives '连接错误429'.
    if (Number(body.code)) return new ApiError({ code: Number(body.code), msg: String(body.msg || msg) })
    return new ApiError({ code: status, msg, answered: false })
  }

  /**
   * A late answer to an older login must not end the one that has taken its place. A guest who came back
   * without a login is sent there again by a tap, not by what the page loads by itself.
   */
  private _navLoginPage(token: string | null) {
    // A running timer already covers this refusal, and a changed token means that it concerns an
    // earlier login.
    if (this.timer || getTokenFromCache() !== token) return
    const page = currentPage()
    // Only guests are held back by the mark; a call that carried a token goes on even from a
    // marked page.
    if (!token && page && guestPages.has(page)) return
    if (page) guestPages.add(page)
    showToast({ title: '登录超时, 请重新登录' })
    this.timer = setTimeout(() => {
      this.timer = null
      // The user may have signed in during the 1500 ms; clearing now would throw away the new
      // login.
      if (getTokenFromCache() !== token) return
      clearCacheToken()
      clearCacheUserInfo()
      openLoginPage()
    }, 1500)
  }
}
