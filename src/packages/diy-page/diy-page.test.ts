import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { appEvents } from '@/common/events'
import PageStack from '@/components/page-stack/PageStack.vue'
import { httpRequest } from '@/platform/http'
import { currentPage, reLaunch } from '@/platform/pages'
import { setStorageSync } from '@/platform/storage'
import { clearCacheToken, setLocationInfoToCache } from '@/utils/user-cache'
import { startTestPlatform } from '../../../server/testing'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/location', () => ({
  isLocationAllowed: async () => true,
  getLocation: async () => ({ latitude: 3.1478, longitude: 101.7137, altitude: null }),
}))

const EVERY_BLOCK = 'diy-page/index?id=3'
const HOME = 'pages/index/index'
const WAIT = 8000

// The blocks' code is fetched when it is drawn. Here it is at hand, so that no test waits for a compiler.
const blocks = import.meta.glob([
  '/src/components/diy/*.vue',
  '/src/packages/{diy-page,pages/index}/index.vue',
])
beforeAll(() => Promise.all(Object.values(blocks).map(load => load())), 300_000)

let platform: ReturnType<typeof startTestPlatform>
let root: HTMLElement
beforeEach(async () => {
  platform = startTestPlatform()
  await platform.dev('settings', { homeBlocks: 1 })
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  setStorageSync('firstLogin', true)
  setLocationInfoToCache({ lat: 3.1573, lng: 101.7127, address: 'KLCC' })
})

async function show(url: string) {
  await reLaunch(url)
  root = document.createElement('div')
  document.body.replaceChildren(root)
  const app = createApp(PageStack)
  app.mount(root)
  return app
}
const find = (selector: string) => root.querySelector<HTMLElement>(selector)
const section = (name: string) => find(`[aria-label="${name}"]`)?.textContent ?? ''

/** Blocks of both screens, then those of one */
const SHARED = ['我的会员', '门店', '公告', '服务', '今日特价', '精选商品', '附近可拼订单', '热映电影']
const ONLY_HOME = ['限时秒杀', '预约服务', '会员', '新鲜特价']

it.each([
  { url: HOME, drawn: [...SHARED, ...ONLY_HOME], skipped: [] },
  // There every special offer is the strip, whose goods don't go into the cart.
  { url: EVERY_BLOCK, drawn: [...SHARED, '新鲜特价', '附近商家'], skipped: ['限时秒杀', '预约服务', '会员'] },
])('draws its blocks with their data: $url', async ({ url, drawn, skipped }) => {
  const app = await show(url)
  await vi.waitFor(() => expect(drawn.filter(name => !section(name))).toEqual([]), WAIT)
  expect(skipped.filter(name => section(name))).toEqual([])
  app.unmount()
})

it('shows the branch that the user chose, with its services', async () => {
  const app = await show(HOME)
  await vi.waitFor(() => expect(section('预约服务')).toBeTruthy(), WAIT)
  expect(section('门店')).toContain('KLCC店')

  appEvents.emit('updateBranchId', 19)
  await vi.waitFor(() => expect(section('门店')).toContain('孟沙店'), WAIT)
  await vi.waitFor(() =>
    expect(vi.mocked(httpRequest).mock.calls.some(([{ url }]) => /appointment.*sid=19/.test(url))).toBe(true),
  )
  app.unmount()
})

it('shows the nearest branch anew when the user is somewhere else', async () => {
  const app = await show(HOME)
  await vi.waitFor(() => expect(section('门店')).toContain('KLCC店'), WAIT)
  setLocationInfoToCache({ lat: 3.1307, lng: 101.6719, address: '孟沙' })
  appEvents.emit('located')
  await vi.waitFor(() => expect(section('门店')).toContain('孟沙店'), WAIT)
  app.unmount()
})

it('asks a guest for the login while the picked goods opens, and puts nothing into a cart', async () => {
  const app = await show(EVERY_BLOCK)
  await vi.waitFor(() => expect(find('.card__buy')).toBeTruthy(), WAIT)
  clearCacheToken()
  vi.mocked(httpRequest).mockClear()
  find('.card__buy')?.click()
  await vi.waitFor(() => expect(document.body.textContent).toContain('请先登录'))
  await vi.waitFor(() => expect(currentPage()?.path).toBe('user-info-page/login/login'), WAIT)
  const urls = vi.mocked(httpRequest).mock.calls.map(([{ url }]) => url)
  expect(urls.some(url => url.includes('getGoodsDetail'))).toBe(true)
  expect(urls.filter(url => url.includes('goods/cart'))).toEqual([])
  app.unmount()
})

it('says that a page could not be loaded, and tries again', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  let isDown = true
  vi.mocked(httpRequest).mockImplementation(request =>
    isDown && request.url.includes('getDiypage')
      ? Promise.reject(new Error('offline'))
      : platform.answer(request),
  )
  const app = await show('diy-page/index?id=2')
  const retry = () =>
    [...root.querySelectorAll<HTMLElement>('button, van-button')].find(({ textContent }) =>
      /重/.test(textContent ?? ''),
    )
  await vi.waitFor(() => expect(retry()).toBeTruthy(), WAIT)
  isDown = false
  retry()?.click()
  await vi.waitFor(() => expect(root.textContent).toContain('一个厨房，八道招牌'), WAIT)
  app.unmount()
})
