/*
 * Opens the same page addresses in three ways and compares what is drawn. From an outside address
 * or a link in a text, the page must show its substitute and not the claim in the parameters.
 * Opened by the app's own `navigateTo`, it must show the claim. The whole page stack is mounted
 * once and shared by the cases, while the imitated server starts anew for each.
 */
import type { DetachedWindowAPI } from 'happy-dom'
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { createApp, h } from 'vue'
import { httpRequest } from '@/platform/http'
import { currentPage, navigateTo, reLaunch, startPages } from '@/platform/pages'
import { openTextLink, pageUrl } from '@/utils/route'
import { startTestPlatform } from '../../../server/testing'
import PageStack from './PageStack.vue'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))

const FOREIGN = 'https://foreign.example/login.png'
const DEPOSIT = {
  lock_id: 17,
  cabInfo: { id: 1703, lock_id: 17, channel: 3, name: 3 },
  address: '双子星公寓',
  code: '6789',
  price: 0.8,
}

/** Frames open on an empty page: no test asks a foreign host. */
const { happyDOM } = window as typeof window & { happyDOM: DetachedWindowAPI }
happyDOM.settings.fetch.interceptor = { beforeAsyncRequest: async ({ window }) => new window.Response('') }

const app = createApp(PageStack)
beforeAll(() => {
  app.config.warnHandler = () => {}
  app.mount(document.body.appendChild(document.createElement('div')))
  startPages({ render: () => h('p') })
})
afterAll(() => app.unmount())
beforeEach(() => {
  vi.spyOn(console, 'error').mockReturnValue()
  // The reset also empties the recorded calls, so `orders()` counts those of the current case
  // alone.
  vi.mocked(httpRequest).mockReset().mockImplementation(startTestPlatform().answer)
})

/** As a link in a chat or a typed address does */
function openFromOutside(url: string) {
  // `pushState` fires no `popstate` by itself, so the event is sent by hand.
  history.pushState(null, '', `#${url}`)
  window.dispatchEvent(new PopStateEvent('popstate', { state: null }))
}

const drawn = () => {
  const page = document.querySelector(`.page:not([inert])[data-page="${currentPage()?.path}"]`)
  // A foreign picture or frame shows in its `src` only, not in the page's text, so both are
  // gathered.
  const pictures = [...(page?.querySelectorAll('img, iframe') ?? [])].map(part => part.getAttribute('src'))
  // While the page isn't drawn yet this gives an empty text, and a waiting test simply looks
  // again.
  return [page?.textContent, ...pictures].join(' ')
}
const orders = () => vi.mocked(httpRequest).mock.calls.filter(([{ url }]) => url.endsWith('/createOrder'))

it.each([
  {
    what: 'the name of a foreign site',
    url: pageUrl('/system-page/webview/webview', { url: FOREIGN, title: 'Velnora 账户安全' }),
    claim: 'Velnora 账户安全',
    instead: 'foreign.example',
  },
  {
    what: "a driver's code",
    url: pageUrl('/airportPickup/WeChat', { img: FOREIGN }),
    claim: FOREIGN,
    instead: '来源无法确认',
  },
  {
    what: 'a picture of the platform',
    url: pageUrl('/system-page/noticeBg/index', { img: FOREIGN, title: '公告' }),
    claim: FOREIGN,
    instead: '暂无内容',
  },
  {
    what: 'an open door',
    url: pageUrl('/take-outCabinets-page/successOpenDoor/successOpenDoor', { item: JSON.stringify(DEPOSIT) }),
    claim: '号柜门已开',
    instead: '没有刚打开的柜门',
    places: 1,
  },
  {
    what: 'an open door to the customer',
    url: pageUrl('/take-outCabinets-page/cabinetStatus/cabinetStatus', { statu: 2, channel: 3, lock_id: 17 }),
    claim: '号柜门已开',
    instead: 'Velnora外卖柜',
  },
])('takes $what from the app itself, not from a link', async ({ url, claim, instead, places = 0 }) => {
  for (const open of [openFromOutside, openTextLink]) {
    await reLaunch('/pages/index/index')
    const before = currentPage()
    open(url)
    // Without this wait the start page could still be the one that is read.
    await vi.waitFor(() => expect(currentPage()).not.toBe(before))
    await vi.waitFor(() => expect(drawn()).toContain(instead))
    // Checked after the substitute has appeared: on a page that is still empty, the claim would be
    // missing anyway.
    expect(drawn()).not.toContain(claim)
    // A link must not place an order either, even with a complete deposit in it.
    expect(orders()).toHaveLength(0)
  }

  await reLaunch('/pages/index/index')
  // The counterpart: it shows that the claim does appear for this address, so its absence above
  // means something.
  await navigateTo(url)
  await vi.waitFor(() => expect(drawn()).toContain(claim))
  // The link rounds left the count at 0, so the deposit's single order comes from this opening.
  await vi.waitFor(() => expect(orders()).toHaveLength(places))
})
