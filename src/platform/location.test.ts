/*
 * Runs the location functions against a fake phone: the mocked plugins read their platform,
 * permissions and failure from one shared object, which each test sets first. The browser's side
 * is played by a stubbed navigator.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { getLocation, isLocationAllowed } from './location'

/**
 * Hoisted, since vi.mock is moved above the imports and its factories could not reach an ordinary
 * constant yet.
 */
const phone = vi.hoisted(() => ({ platform: 'web', granted: {}, listens: true, code: '' }))
vi.mock('@capacitor/core', () => ({
  Capacitor: { isNativePlatform: () => phone.platform !== 'web', getPlatform: () => phone.platform },
}))
vi.mock('@capacitor/geolocation', () => ({
  Geolocation: {
    checkPermissions: async () => phone.granted,
    async getCurrentPosition() {
      if (!phone.listens) return new Promise(() => {})
      if (!phone.code) return { coords: { latitude: 3.1, longitude: 101.7, altitude: 30 } }
      // After a failure the iPhone falls silent: further position requests stay pending until
      // clearWatch makes it listen again.
      phone.listens = phone.platform !== 'ios'
      throw Object.assign(new Error('no position'), { code: phone.code })
    },
    async clearWatch() {
      if (phone.platform === 'ios') phone.listens = true
      else throw new Error('no such watch')
    },
  },
}))

afterEach(() => {
  // Only the platform is put back. The granted permissions, the code and listens carry over, so a
  // test sets those it depends on.
  phone.platform = 'web'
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

it('is allowed on an Android phone that grants only the approximate position', async () => {
  Object.assign(phone, { platform: 'android', granted: { location: 'denied', coarseLocation: 'granted' } })
  expect(await isLocationAllowed()).toBe(true)
})

it('finds an iPhone after it could not be found', async () => {
  Object.assign(phone, { platform: 'ios', code: 'OS-PLUG-GLOC-0002' })
  await expect(getLocation()).rejects.toThrow('no position')
  phone.code = ''
  // Resolves only if clearWatch was called after the failure; otherwise this request would hang
  // until the test times out.
  expect(await getLocation()).toMatchObject({ latitude: 3.1 })
})

it("asks the web view on a phone without Google's services, and nobody else after another failure", async () => {
  const coords = { latitude: 4.6, longitude: 101.1, altitude: null }
  vi.stubGlobal('navigator', {
    geolocation: { getCurrentPosition: (found: (position: object) => void) => found({ coords }) },
  })
  Object.assign(phone, { platform: 'android', code: 'OS-PLUG-GLOC-0015' })
  expect(await getLocation()).toEqual(coords)
  phone.code = 'OS-PLUG-GLOC-0010'
  // The stubbed web view would still answer with 4.6, so the rejection shows that this code does
  // not lead to it.
  await expect(getLocation()).rejects.toThrow('no position')
})
