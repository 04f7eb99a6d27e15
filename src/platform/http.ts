// The transfer itself: one request, its status and its body. On a phone Capacitor's native HTTP
// stands behind fetch, so the platform server needs no cross-origin rules for the app.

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
export async function httpRequest({
  method,
  url,
  headers,
  body,
  timeout,
}: HttpRequest): Promise<HttpResponse> {
  const limit = new AbortController()
  const timer = setTimeout(() => limit.abort(), timeout)
  // Native HTTP doesn't listen to the signal, so the wait itself ends too.
  const late = new Promise<never>((_, reject) => {
    limit.signal.addEventListener('abort', () => reject(new Error('timeout')))
  })
  const transfer = async () => {
    const response = await fetch(url, { method, headers, body, signal: limit.signal })
    return { status: response.status, body: parse(await response.text()) }
  }
  try {
    return await Promise.race([transfer(), late])
  } finally {
    clearTimeout(timer)
  }
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
