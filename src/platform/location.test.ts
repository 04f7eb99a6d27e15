import { afterEach, expect, it, vi } from 'vitest'
import { isLocationAllowed } from './location'

afterEach(() => {
  vi.unstubAllGlobals()
})

it.each([
  ['asks where the browser cannot tell', undefined, true],
  ['asks where nobody has answered yet', { query: async () => ({ state: 'prompt' }) }, true],
  ['asks nobody who has refused', { query: async () => ({ state: 'denied' }) }, false],
])('%s', async (_, permissions, isAllowed) => {
  vi.stubGlobal('navigator', { permissions })
  expect(await isLocationAllowed()).toBe(isAllowed)
})
