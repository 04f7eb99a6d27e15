/*
 * Drives the location check through its dialog without a device or a drawn page. The mocked
 * position check decides what is missing, and the tests then confirm the dialog or let the page
 * show again. Results are read from the event spies and the returned refs. A success carries what
 * the position cache holds, not what the check returns.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import * as location from '@/common/address/authorizationLocation'
import { navPage } from '@/utils/route'
import { setLocationInfoToCache } from '@/utils/user-cache'
import { useLocationCheck } from './useLocationCheck'

/**
 * `vi.mock` factories run before the imports, so the objects they share have to be hoisted with
 * them.
 */
const { page, device } = vi.hoisted(() => ({
  page: { shown: true, show: () => {} },
  device: { platform: 'android' },
}))
vi.mock('@/base/useOwnPage')
vi.mock('@/common/address/authorizationLocation')
vi.mock('@/utils/route')
vi.mock('@/platform/system-info', () => ({ getSystemInfo: () => device }))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => page,
  // Keeps the hook, so that calling `page.show()` plays the user's return.
  onShow: (hook: () => void) => {
    page.show = hook
  },
}))

const events = { isFresh: () => false, onSuccess: vi.fn(), onFail: vi.fn(), onEnd: vi.fn() }
const nowhere = { lat: 1, lng: 1, address: '' }

function openCheck() {
  const check = effectScope().run(() => useLocationCheck(events))
  if (!check) throw new Error('no check')
  return check
}

beforeEach(() => {
  // Also drops the lasting rejection that the last test sets, not just the recorded calls.
  vi.resetAllMocks()
  page.shown = true
  device.platform = 'android'
})

it('finds the position after the user has allowed it in the settings', async () => {
  // Fails once only: the check that the return starts then succeeds.
  vi.mocked(location.checkHasPositionInfo).mockRejectedValueOnce({ closeAppLocation: true })
  const check = openCheck()
  await check.checkLocationInfo()
  expect(check.confirmText.value).toBe('授 权')

  await check.handleConfirmEvent()
  expect(events.onSuccess).not.toHaveBeenCalled()
  // Has to be in the cache before the page shows, as the success event reads it from there.
  setLocationInfoToCache({ lat: 3.1, lng: 101.7 })
  page.show()
  await vi.waitFor(() => expect(events.onSuccess).toHaveBeenCalledOnce())
  expect(events.onSuccess).toHaveBeenCalledWith({ lat: 3.1, lng: 101.7, address: '' })
  expect(check.showAuthorizationLocationModal.value).toBe(false)
})

it.each([
  ['in a browser', 'web', { closeAppLocation: true } as const],
  ['when the location is switched off', 'ios', { closeSystemLocation: true } as const],
])('offers to choose an address %s', async (_, platform, failure) => {
  // Set before `openCheck()`, because the platform is read once, when the check is set up.
  device.platform = platform
  vi.mocked(location.checkHasPositionInfo).mockRejectedValueOnce(failure)
  const check = openCheck()
  await check.checkLocationInfo()
  expect(check.confirmText.value).toBe('选择地址')
  await check.handleConfirmEvent()
  // With no position in the cache, latitude and longitude both fall back to 1.
  expect(events.onSuccess).toHaveBeenCalledExactlyOnceWith(nowhere)
  expect(navPage).toHaveBeenCalledWith('/system-page/choose-address/index')
})

it('offers to choose an address when the settings do not open', async () => {
  vi.mocked(location.checkHasPositionInfo).mockRejectedValueOnce({ closeAppLocation: true })
  vi.mocked(location._openScopeSettingPage).mockRejectedValueOnce(new Error('openSetting:fail'))
  const check = openCheck()
  await check.checkLocationInfo()
  await check.handleConfirmEvent()
  expect(events.onFail).toHaveBeenCalledOnce()
  // A failed opening resets nothing: the dialog stays and only its button changes.
  expect(check.showAuthorizationLocationModal.value).toBe(true)
  expect(check.confirmText.value).toBe('选择地址')
})

it('keeps the dialog of a page that was left until the user returns to it', async () => {
  // Rejects each time, since the check on return must fail again for the dialog to appear.
  vi.mocked(location.checkHasPositionInfo).mockRejectedValue({ closeAppLocation: true })
  const check = openCheck()
  page.shown = false
  await check.checkLocationInfo()
  // The dialog is held back, but what is missing is remembered; without that the show hook would
  // not check again.
  expect(check.showAuthorizationLocationModal.value).toBe(false)
  page.shown = true
  page.show()
  await vi.waitFor(() => expect(check.showAuthorizationLocationModal.value).toBe(true))
})
