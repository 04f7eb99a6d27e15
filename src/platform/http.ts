// The transfer itself: one request, its status and its body. On a phone Capacitor's native HTTP
// stands behind fetch, so the platform server needs no cross-origin rules for the app.

import { Capacitor, CapacitorHttp } from '@capacitor/core'
import { withinTime } from './time-limit'

export interface HttpRequest {
  method: 'GET' | 'POST'
  url: string
  headers?: Record<string, string>
  body?: string | FormData
  timeout: number
}

export interface HttpResponse {
  status: number
  body: unknown
}

/** Resolves with any answer of the server; rejects when there is none within the time. */
export async function httpRequest(request: HttpRequest): Promise<HttpResponse> {
  const { method, url, headers, body, timeout } = request
  return withinTime(timeout, async signal => {
    if (method === 'POST' && !(body instanceof FormData) && Capacitor.isNativePlatform())
      return postNatively(request)
    const response = await fetch(url, { method, headers, body, signal })
    return { status: response.status, body: parse(await response.text()) }
  })
}

/** Behind fetch a POST knows neither a limit nor an end: given up, it would still go out minutes later. */
async function postNatively({ timeout, body: data, ...request }: HttpRequest): Promise<HttpResponse> {
  const limits = { connectTimeout: timeout, readTimeout: timeout }
  const { status, data: answer } = await CapacitorHttp.request({ ...request, ...limits, data })
  if (typeof answer === 'string') return { status, body: parse(answer) }
  return { status, body: Capacitor.getPlatform() === 'ios' ? inOrder(answer) : answer }
}

/** An iPhone hands an object over with its fields in any order, another one each time: their names give them one. */
function inOrder(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(inOrder)
  if (typeof value !== 'object' || value === null) return value
  const fields = Object.entries(value).sort(([one], [other]) => (one < other ? -1 : 1))
  return Object.fromEntries(fields.map(([name, field]) => [name, inOrder(field)]))
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
