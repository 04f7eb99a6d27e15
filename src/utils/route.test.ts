/*
 * Checks which platform call each link, mode or address ends in, with the platform and the toasts
 * mocked, so that a test reads only the arguments that route.ts hands over. navPage returns
 * nothing, so a page that fails to open shows only later, through the toast.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { WEB_URL } from '@/config'
import { callPhone } from '@/platform/device'
import { openMiniProgram } from '@/platform/mini-program'
import { getCurrentPages, navigateBack, navigateTo, redirectTo, reLaunch } from '@/platform/pages'
import { navBack, navPage, openWebBuildAddress, pageUrl } from './route'
import { showToast } from './toast'

// These mocks return promises because route.ts chains catch onto the calls.
vi.mock('@/platform/device', () => ({ callPhone: vi.fn(async () => {}) }))
vi.mock('@/platform/mini-program', () => ({ openMiniProgram: vi.fn(async () => {}) }))
vi.mock('@/platform/pages', () => ({
  getCurrentPages: vi.fn(() => [1]),
  navigateBack: vi.fn(),
  navigateTo: vi.fn(async () => {}),
  reLaunch: vi.fn(async () => {}),
  redirectTo: vi.fn(async () => {}),
}))
vi.mock('./toast', () => ({ showModal: vi.fn(), showToast: vi.fn() }))

beforeEach(() => {
  // Forgets the calls but keeps the implementations, such as the promises above.
  vi.clearAllMocks()
})

const WEB = '/system-page/webview/webview?url='

// The last link is a page path already: it holds no "webview:" with a colon, so it isn't encoded a
// second time.
it.each([
  ['/a/b?x=1', '/a/b?x=1'],
  ['webview:https://x.my/a?b=1&c=2', `${WEB}https%3A%2F%2Fx.my%2Fa%3Fb%3D1%26c%3D2`],
  [`${WEB}https%3A%2F%2Fx.my`, `${WEB}https%3A%2F%2Fx.my`],
])('opens the link %s', (link, url) => {
  navPage(link)
  expect(navigateTo).toHaveBeenCalledWith(url, { isFromOutside: false })
})

it('leads from an address of the web build to its page, and from no other', () => {
  openWebBuildAddress(`${WEB_URL}#/a/b?q=lock_id=17%26lock_type=2`)
  openWebBuildAddress(WEB_URL)
  openWebBuildAddress('https://evil.example/#/a/b')
  // The whole list of calls is compared, so the second and third address must add none. The %26
  // stays encoded, as URL doesn't decode a hash.
  expect(vi.mocked(navigateTo).mock.calls).toEqual([
    ['/a/b?q=lock_id=17%26lock_type=2', { isFromOutside: true }],
  ])
})

it.each(['webview:javascript:alert(1)', 'webview:file:///etc/passwd', 'webview:'])(
  'opens nothing for %s',
  link => {
    vi.spyOn(console, 'error').mockReturnValue()
    navPage(link)
    expect(navigateTo).not.toHaveBeenCalled()
  },
)

it.each([
  ['nav', navigateTo],
  ['redirect', redirectTo],
  ['reLaunch', reLaunch],
] as const)('answers a tap on an unknown page: %s', async (mode, open) => {
  vi.spyOn(console, 'error').mockReturnValue()
  vi.mocked(open).mockRejectedValueOnce(new Error('page is not found'))
  navPage('/none', mode)
  await vi.waitFor(() => expect(showToast).toHaveBeenCalledWith({ title: '敬请期待' }))
})

it('dials and opens other programs', () => {
  navPage('tel:0312345678')
  expect(callPhone).toHaveBeenCalledWith('0312345678')
  // Only the first "_" splits a pair, so the path keeps the one in b_c.
  navPage('miniProgram:appId_wx1,path_pages/a/b_c')
  expect(openMiniProgram).toHaveBeenCalledWith({ appId: 'wx1', path: 'pages/a/b_c', half: false })
  navPage('miniProgram:appId_wx1,path_pages/a,half_1')
  expect(openMiniProgram).toHaveBeenLastCalledWith({ appId: 'wx1', path: 'pages/a', half: true })
})

it('relaunches from the only page and goes back from others', () => {
  navBack()
  expect(reLaunch).toHaveBeenCalledWith('/pages/index/index')
  // navBack reads only the length, so three holes do for three pages.
  vi.mocked(getCurrentPages).mockReturnValue(Array(3))
  navBack(undefined, 2)
  expect(navigateBack).toHaveBeenCalledWith(2)
})

it('encodes the values of a page query', () => {
  expect(pageUrl('/a', { q: 'a&b=c', sid: 7, none: undefined })).toBe('/a?q=a%26b%3Dc&sid=7')
})
