import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { getCurrentPages, navigateTo, registerOverlay, reLaunch } from './pages'
import { connectShell } from './shell'

const phone = vi.hoisted(() => ({ press: () => {}, exitApp: vi.fn() }))
vi.mock('./page-files', () => ({ pageFile: () => async () => ({}) }))
vi.mock('@capacitor/core', () => ({
  Capacitor: { isNativePlatform: () => true, getPlatform: () => 'android' },
}))
vi.mock('@capacitor/splash-screen', () => ({ SplashScreen: { hide: async () => {} } }))
vi.mock('@capacitor/app', () => ({
  App: {
    addListener: (name: string, listener: () => void) => {
      if (name === 'backButton') phone.press = listener
    },
    exitApp: phone.exitApp,
  },
}))

beforeEach(async () => {
  vi.useFakeTimers()
  await reLaunch('/pages/index/index')
})
afterEach(() => vi.useRealTimers())

it('takes two quick presses of the back key as one step, and two slow ones as two', async () => {
  await connectShell(() => {})
  await navigateTo('/tngRecharge/index')
  const close = vi.fn()
  registerOverlay(close)
  const steps: [sheets: number, pages: number, exits: number][] = []
  for (const pause of [100, 600, 100, 600, 100]) {
    phone.press()
    await vi.advanceTimersByTimeAsync(pause)
    steps.push([close.mock.calls.length, getCurrentPages().length, phone.exitApp.mock.calls.length])
  }
  expect(steps).toEqual([
    [1, 2, 0],
    [1, 2, 0],
    [1, 1, 0],
    [1, 1, 0],
    [1, 1, 1],
  ])
})
