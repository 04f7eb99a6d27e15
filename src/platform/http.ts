// The transfer itself: one request, its status and its body. On a phone Capacitor's native HTTP
// stands behind fetch, so the platform server needs no cross-origin rules for the app.

import { Capacitor } from '@capacitor/core'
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
  if (method === 'POST' && !(body instanceof FormData) && Capacitor.isNativePlatform()) {
    const { postNatively } = await import('./native-http')
    const { status, data } = await postNatively(request)
    return { status, body: typeof data === 'string' ? parse(data) : data }
  }
  return withinTime(timeout, async signal => {
    const response = await fetch(url, { method, headers, body, signal })
    return { status: response.status, body: parse(await response.text()) }
  })
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
