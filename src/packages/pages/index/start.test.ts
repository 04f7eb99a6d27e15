/*
 * Mounts the whole page stack and checks what the user sees and which requests are sent. Each test
 * gets a fresh platform and root element, opens the home through start, and then waits for
 * elements, texts or addresses to appear. Answers can be replaced before the start, and the
 * recorded calls can be cleared later to single out what one action causes.
 */
import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { openidLoginAutoRegisterApi } from '@/api/login'
import { launch } from '@/common/launch'
import PageStack from '@/components/page-stack/PageStack.vue'
import { httpRequest } from '@/platform/http'
import { currentPage, navigateBack, reLaunch } from '@/platform/pages'
import { setStorageSync } from '@/platform/storage'
import { clearCacheToken, setTokenToCache } from '@/utils/user-cache'
import { startTestPlatform } from '../../../../server/testing'

// The app's start against the development server, on a phone that tells at once where it is.

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
// A fixed position that is granted at once keeps the stores around the phone the same in each run.
vi.mock('@/platform/location', () => ({
  isLocationAllowed: async () => true,
  getLocation: async () => ({ latitude: 3.1478, longitude: 101.7137, altitude: null }),
}))
// The tabs' and blocks' code is fetched when it is drawn. Here it is at hand, so that no test waits for a compiler.
const parts = import.meta.glob([
  '/src/components/diy/*.vue',
  '/src/packages/pages/index/**/*.vue',
  '/src/packages/user-info-page/login/login.vue',
])
// Loading all these parts may take up to five minutes here, which keeps that time out of the
// limits of the single tests.
beforeAll(() => Promise.all(Object.values(parts).map(load => load())), 300_000)

let platform: ReturnType<typeof startTestPlatform>
let root: HTMLElement
/**
 * Searches the page anew at each call, since a redraw may have replaced the button. Part of its
 * text is enough.
 */
const buttonOf = (text: string) =>
  [...root.querySelectorAll('button')].find(({ textContent }) => textContent?.includes(text))
const press = async (text: string) => {
  await vi.waitFor(() => expect(buttonOf(text), text).toBeTruthy())
  buttonOf(text)?.click()
}
/**
 * Addresses are cut to what follows "/api/", so ".../api/Home/storeList?page=1" becomes
 * "Home/storeList?page=1"; one without that part stays whole.
 */
const asked = () => vi.mocked(httpRequest).mock.calls.map(([{ url }]) => url.split('/api/')[1] ?? url)

beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  setStorageSync('firstLogin', true)
  root = document.createElement('div')
  // Takes the previous test's elements out of the document, as some checks read the text of the
  // whole body.
  document.body.replaceChildren(root)
})

async function start(url: string) {
  launch()
  // The home is put on the stack before the stack is mounted, so the first drawing already has a
  // page.
  await reLaunch(url)
  const app = createApp(PageStack)
  app.mount(root)
  return app
}

it('asks for everything once and shows the stores around the phone', async () => {
  const app = await start('pages/index/index')
  await vi.waitFor(() => expect(root.querySelector('.store-card')).toBeTruthy(), 5000)
  const calls = asked()
  // Keeps the calls that have an equal one before them: in a, b, a the third stands at place 2 but
  // is first found at 0. The query is part of the comparison, so two pages of one list don't count
  // as a repetition.
  expect(calls.filter((call, place) => calls.indexOf(call) !== place)).toEqual([])
  expect(calls.some(call => call.includes('storeList?page=1'))).toBe(true)
  app.unmount()
})

it('offers the customer service also when the server refuses the stores', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  // The refusal comes as an HTTP 200 whose body carries code 400, so it is a refusal by the
  // application and not a failed connection.
  vi.mocked(httpRequest).mockImplementation(async call =>
    call.url.includes('Home/storeList')
      ? { status: 200, body: { code: 400, msg: '系统繁忙', data: [] } }
      : platform.answer(call),
  )
  const app = await start('pages/index/index')
  await vi.waitFor(() => expect(asked().join()).toContain('scene/index'), 5000)
  app.unmount()
})

it('shows the red packets that an invitation brings at this very start', async () => {
  // The newcomer's token is stored before the app starts, so the scene in the address meets a user
  // who is already logged in.
  setTokenToCache((await openidLoginAutoRegisterApi({ openid: 'newcomer' })).token)
  const app = await start('pages/index/index?scene=spread:1000086')
  await vi.waitFor(() => expect(document.body.textContent).toContain('好友红包'), 6000)
  app.unmount()
})

it('loads the home anew at a double tap on its tab, also below a second floor', async () => {
  await platform.dev('settings', { diyTabs: 1, pullDownBanner: 1 })
  const app = await start('pages/index/index')
  await vi.waitFor(() => expect(root.querySelector('.store-card')).toBeTruthy(), 5000)
  await vi.waitFor(() => expect(root.querySelector('.floor')).toBeTruthy(), 5000)
  const scroller = root.querySelector('.page__scroller')
  if (scroller) scroller.scrollTop = 900
  // The event is sent by hand, so that listeners learn of the new position without depending on
  // the test's document to announce it.
  scroller?.dispatchEvent(new Event('scroll'))
  // Without this the request for the page from the start itself would satisfy the check below.
  vi.mocked(httpRequest).mockClear()
  await vi.waitFor(() => expect(buttonOf('双击重载')).toBeTruthy())
  buttonOf('双击重载')?.click()
  // Both clicks follow each other without a wait, so that they count as one double tap.
  buttonOf('双击重载')?.click()
  await vi.waitFor(() => expect(asked().join()).toContain('getDefaultDiypage'))
  expect(currentPage()?.path).toBe('pages/index/index')
  app.unmount()
})

it('sends a guest to the login once and offers it in place of the orders', async () => {
  // The fake clock also runs on with real time, so ordinary waiting still works, while the longer
  // pauses below can be skipped.
  vi.useFakeTimers({ shouldAdvanceTime: true })
  vi.spyOn(console, 'error').mockReturnValue()
  clearCacheToken()
  const app = await start('pages/index/index')
  await press('订单')
  await vi.waitFor(() => expect(buttonOf('去登录')).toBeTruthy(), 5000)
  // Leaves two seconds for the move to the login page to happen.
  await vi.advanceTimersByTimeAsync(2000)
  expect(currentPage()?.path).toBe('user-info-page/login/login')
  navigateBack()
  // Four more seconds on the home would reveal a second redirect; the guest has to stay there and
  // see the login button instead.
  await vi.advanceTimersByTimeAsync(4000)
  expect(currentPage()?.path).toBe('pages/index/index')
  expect(buttonOf('去登录')).toBeTruthy()
  app.unmount()
  // The pages that are fetched ahead
  await vi.dynamicImportSettled()
})
