import type { HttpRequest, HttpResponse } from '@/platform/http'
import { setTokenToCache } from '@/utils/user-cache'
import { createPlatform } from './app'
import { TEST_USER } from './areas/accounts/test-user'
import { signIn } from './kit/users'

/** A Wednesday */
export const NOON = new Date('2026-03-04T12:00:00+08:00')

/**
 * A platform that the app's own client speaks to inside a test, signed in as the test user. The test
 * replaces the transfer: `vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))` and
 * `vi.mocked(httpRequest).mockImplementation(platform.answer)`.
 */
export function startTestPlatform(now = NOON) {
  const platform = createPlatform({ now })
  setTokenToCache(signIn(platform, TEST_USER.user))
  const answer = async ({ url, method, headers, body }: HttpRequest): Promise<HttpResponse> => {
    const response = await platform.app.request(url, { method, headers, body })
    return { status: response.status, body: await response.json() }
  }
  const dev = (path: string, body: object) =>
    platform.app.request(`/dev/${path}`, { method: 'POST', body: JSON.stringify(body) })
  return Object.assign(platform, { answer, dev })
}

interface Answer<T> {
  code: number
  msg: string
  data: T
}

/** A call near the twin towers, past the app's client: for refusals, guests and several users. */
export async function ask<T>(
  { app }: ReturnType<typeof createPlatform>,
  path: string,
  { body, token = '', ...position }: { body?: object; token?: string; lat?: string; lng?: string } = {},
): Promise<Answer<T>> {
  const answer = await app.request(`/api/${path}`, {
    method: body ? 'POST' : 'GET',
    headers: { lat: '3.1573', lng: '101.7127', ...position, token },
    ...(body ? { body: JSON.stringify(body) } : {}),
  })
  return answer.json()
}
