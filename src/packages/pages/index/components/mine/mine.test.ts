/*
 * Mounts the page stack against a test server and checks that the personal centre never carries
 * one user's figures over to the next. Each case shows the first user, switches to a second while
 * the answers are held back, releases them, and finally signs out. The cases differ in the address
 * opened and in the layout set.
 */
import { expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import PageStack from '@/components/page-stack/PageStack.vue'
import { httpRequest } from '@/platform/http'
import { navigateBack, navigateTo, reLaunch } from '@/platform/pages'
import { setStorageSync } from '@/platform/storage'
import { clearCacheToken, clearCacheUserInfo, setTokenToCache } from '@/utils/user-cache'
import { addUser, signIn } from '../../../../../../server/kit/users'
import { startTestPlatform } from '../../../../../../server/testing'

// Fetched before the clock of the first test runs
import '@/packages/system-page/agreement/index.vue'
import '../../index.vue'
import './MineTab.vue'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))

/** The figures of the test user */
const OWN = ['陈小满', '1000086', '28.50', '1280.00']

it.each([
  ['tab', 'pages/index/index?index=2', 0],
  ["tab in the tenant's design", 'pages/index/index?index=2', 2],
  ['page', 'pages/mine/mine', 2],
])(
  'shows no figure of the last user: %s',
  async (_, url, mineLayout) => {
    const platform = startTestPlatform()
    await platform.dev('settings', { mineLayout })
    vi.mocked(httpRequest).mockImplementation(platform.answer)
    setStorageSync('firstLogin', true)
    await reLaunch(url)
    const root = document.createElement('div')
    // Also removes the root of the case before.
    document.body.replaceChildren(root)
    const app = createApp(PageStack)
    app.mount(root)

    const text = () => root.querySelector('.mine')?.textContent ?? ''
    const shown = () => OWN.filter(figure => text().includes(figure))
    // Leaves for another page and returns, so that the centre is shown again and has to notice who
    // is signed in now.
    const comeBack = async () => {
      await navigateTo('/system-page/agreement/index?name=member:privacy_policy')
      navigateBack()
    }
    await vi.waitFor(() => expect(shown()).toEqual(OWN), 15_000)

    // Somebody else signs in, and the server takes its time.
    let release = () => {}
    const held = new Promise<void>(resolve => {
      release = resolve
    })
    // Requests from here on wait for release(), which keeps the moment between the two users open.
    vi.mocked(httpRequest).mockImplementation(async request => {
      await held
      return platform.answer(request)
    })
    clearCacheUserInfo()
    const other = addUser(platform, { mobile: '0170000001', nickname: '王大力', balance: 7 })
    setTokenToCache(signIn(platform, other))
    await comeBack()
    // Has to be checked before the release: the old figures must go without help from the new
    // answers.
    await vi.waitFor(() => expect(shown()).toEqual([]))
    release()
    // The balance of 7 is written with two decimals.
    await vi.waitFor(() => expect(text()).toContain('7.00'), 5000)
    expect(text()).toContain('王大力')

    clearCacheToken()
    await comeBack()
    await vi.waitFor(() => expect(text()).toContain('登录/注册'))
    expect(text()).not.toMatch(/王大力|7\.00/)
    app.unmount()
    // Lets imports still under way finish before the case ends.
    await vi.dynamicImportSettled()
  },
  20_000,
)
