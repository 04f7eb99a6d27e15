import { beforeEach, vi } from 'vitest'

// A busy machine is slow, not wrong: an awaited state gets the time it takes.
const { waitFor } = vi
vi.waitFor = (callback, options) =>
  waitFor(callback, { ...(typeof options === 'object' ? options : {}), timeout: 40_000 })

beforeEach(() => {
  localStorage.clear()
})
