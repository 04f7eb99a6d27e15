/*
 * Stubs fetch with a promise that never settles, so only the 10 ms limit can end the request.
 */
import { expect, it, vi } from 'vitest'
import { httpRequest } from './http'

it('ends the wait by itself where the transfer does not listen to the signal', async () => {
  vi.stubGlobal('fetch', () => new Promise(() => {}))
  await expect(httpRequest({ method: 'POST', url: 'https://api.test/', timeout: 10 })).rejects.toThrow(
    'timeout',
  )
  vi.unstubAllGlobals()
})
