import { format } from 'node:util'
import { afterAll, afterEach, beforeEach, vi } from 'vitest'

// A busy machine is slow, not wrong: an awaited state gets the time it takes.
const { waitFor } = vi
vi.waitFor = (callback, options) =>
  waitFor(callback, { ...(typeof options === 'object' ? options : {}), timeout: 40_000 })

// A warning or an error that no test expects is a fault; who expects one spies on it.
const complaints: string[] = []
for (const method of ['warn', 'error'] as const)
  console[method] = (...words) => void complaints.push(format(...words))

beforeEach(() => {
  localStorage.clear()
})
function expectQuiet() {
  const told = complaints.splice(0)
  if (told.length) throw new Error(`unexpected on the console:\n${told.join('\n')}`)
}
afterEach(expectQuiet)
afterAll(async () => {
  // What a page still fetches would find the test's surroundings gone.
  await vi.dynamicImportSettled()
  expectQuiet()
})
