/*
 * Runs usePopups against the test platform, with the page hooks replaced so that a test decides
 * when the home is shown. Setting up the popups already starts a first load, so the tests change
 * settings, storage and answers before they call greet. After that they read current, which stays
 * undefined until the load has settled and the home is in view.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { httpRequest } from '@/platform/http'
import { setStorageSync } from '@/platform/storage'
import { clearCacheToken, setLocationInfoToCache } from '@/utils/user-cache'
import { startTestPlatform } from '../../../../../../server/testing'
import { usePopups } from './usePopups'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
/**
 * Mock factories run ahead of the module's ordinary variables, so the state they share with the
 * tests has to be hoisted too.
 */
const hooks = vi.hoisted(() => ({ show: () => {}, isInFront: true }))
vi.mock('@/base/useOwnPage', () => ({ useOwnPage: () => ({ isInFront: () => hooks.isInFront }) }))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => ({ shown: true }),
  onHide: () => {},
  onShow: (hook: () => void) => {
    // Keeps the callback that usePopups registers, so that a test can bring the home back into
    // view by calling it.
    hooks.show = hook
  },
}))

function greet() {
  // usePopups registers a clean-up with onScopeDispose, which needs an active scope; outside a
  // component this one provides it.
  const popups = effectScope().run(usePopups)
  if (!popups) throw new Error('no popups')
  return popups
}

let platform: ReturnType<typeof startTestPlatform>
beforeEach(() => {
  localStorage.clear()
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

it('greets with one after the other, whichever answer comes first', async () => {
  await platform.dev('settings', { startAds: 1, startRedPackets: 1, skyRedPackets: 1 })
  // Two service areas overlap here.
  setLocationInfoToCache({ lat: 3.1405, lng: 101.692, address: '' })
  // Requests with "guide" in their address come 50 ms late. Since current waits for all parts of
  // the load, the late answer can't be overtaken by a popup that ranks after it.
  vi.mocked(httpRequest).mockImplementation(async request => {
    if (request.url.includes('guide')) await new Promise(resolve => setTimeout(resolve, 50))
    return platform.answer(request)
  })
  const { current, close } = greet()
  const seen: unknown[] = []
  await vi.waitFor(() => expect(current.value).toBeTruthy())
  for (let popup = current.value; popup; popup = current.value) {
    seen.push(popup)
    // Closing takes the popup out of the waiting set, so current moves on to the next in the order
    // and the loop ends when none is left.
    close(popup)
  }
  expect(seen).toEqual(['region', 'ads', 'redpackets', 'sky'])
})

it('greets nobody who has tapped another tab meanwhile', async () => {
  await platform.dev('settings', { startAds: 1 })
  hooks.isInFront = false
  const { current, load } = greet()
  // The flag is read once, while usePopups is set up. Turning it back on here shows that only the
  // show hook brings the popups out.
  hooks.isInFront = true
  await load()
  expect(current.value).toBeUndefined()
  hooks.show()
  expect(current.value).toBe('ads')
})

it('reminds of an unpaid tray with every load of the home', async () => {
  const reminders = () =>
    vi.mocked(httpRequest).mock.calls.filter(([{ url }]) => url.includes('getAbnormalOrder')).length
  // Forgets the earlier calls but keeps the implementation, so that the count starts at 0.
  vi.mocked(httpRequest).mockClear()
  const { load } = greet()
  await vi.waitFor(() => expect(reminders()).toBe(1))
  // A load asks nothing while the previous reminder is still open, so one more load may add no
  // request. Loading is repeated until one does.
  await vi.waitFor(async () => {
    await load()
    expect(reminders()).toBeGreaterThan(1)
  })
})

it('shows what an invitation brought, and after a login what the user has', async () => {
  setStorageSync('redpacket_data', [{ title: '邀请红包', discount: 6, condition: 20 }])
  clearCacheToken()
  const { current, sky } = greet()
  await vi.waitFor(() => expect(current.value).toBe('sky'))
  expect([sky.value.uid, sky.value.redpackets?.map(({ title }) => title)]).toEqual([0, ['邀请红包']])

  vi.mocked(httpRequest).mockImplementation(startTestPlatform().answer)
  // The hook asks for the red packets again because they are still waiting under uid 0 and the
  // user counts as logged in by now.
  hooks.show()
  await vi.waitFor(() => expect(sky.value.uid).toBeTruthy())
})
