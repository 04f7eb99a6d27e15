/*
 * Drives `visitMiniProgram` against a fake plugin and a faked page visibility, through the return,
 * the abort and the empty id.
 */
import { expect, it, vi } from 'vitest'
import { visitMiniProgram } from './mini-program'

/**
 * Hoisted, because the mock factory runs before this module's own constants exist.
 */
const plugin = vi.hoisted(() => ({ openMiniProgram: vi.fn(async () => {}) }))
vi.mock('@capacitor/core', () => ({
  Capacitor: { isPluginAvailable: () => true },
  registerPlugin: () => plugin,
}))

const program = { appId: 'wx1', path: '/pay' }
const turn = (state: DocumentVisibilityState) => {
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(state)
  document.dispatchEvent(new Event('visibilitychange'))
}

it('waits until the user is back from the other program', async () => {
  let back = false
  const visit = visitMiniProgram(program, new AbortController().signal).then(() => {
    back = true
  })
  await vi.waitFor(() => expect(plugin.openMiniProgram).toHaveBeenCalled())
  await Promise.resolve()
  turn('hidden')
  // A timer turn lets pending promise callbacks run, so a visit that ended on "hidden" would
  // already have set `back`.
  await new Promise(resolve => setTimeout(resolve))
  expect(back).toBe(false)
  turn('visible')
  await visit
})

it('ends the wait when it is told to, and opens nothing without an id', async () => {
  const wait = new AbortController()
  const visit = visitMiniProgram(program, wait.signal)
  setTimeout(() => wait.abort())
  await expect(visit).rejects.toThrow()
  // The signal is already aborted here, yet the id's own error comes first.
  await expect(visitMiniProgram({ ...program, appId: '' }, wait.signal)).rejects.toThrow('小程序未配置')
})
