/*
 * Checks which content each tab of a list receives, and which list stands when the server answers
 * or fails. The tabbar request is mocked, so the paths and the answers come from the tests alone.
 * The second test depends on its order: a failure without known tabs, one good answer that is
 * cached, then a failure again.
 */
import { expect, it, vi } from 'vitest'
import { getBottomTabbarDataApi } from '@/api/home'
import { loadTabs, NO_TABS, rememberedTabs, tabKinds } from './tabs'

vi.mock('@/api/home', () => ({ getBottomTabbarDataApi: vi.fn() }))

const HOME = '/pages/index/index'
const ORDER = '/pages/order/order'
const CART = '/cart-page/cart/index'
const STORE = '/store-page/product-showcase/template-1?sid=3'
const tabs = (byPath: boolean, paths: string[]) => ({
  ...NO_TABS,
  byPath,
  items: paths.map((path, id) => ({ id, title: '', path, icon: '', activeIcon: '' })),
})

// By position the paths play no part: the cart's path in second place still yields "order", and a
// fourth tab yields null. By path the first and last places are fixed. With the order path at 1
// and 2, lastIndexOf gives 2, so place 1 becomes null.
it.each([
  ['by position', false, [HOME, CART, ORDER, STORE], ['home', 'order', 'mine', null]],
  ['by path', true, [HOME, ORDER, CART, ORDER], ['home', 'order', 'cart', 'mine']],
  ['the last tab is always the user', true, [ORDER, STORE], ['home', 'mine']],
  [
    'a path without a content',
    true,
    [HOME, '/pages/mine/mine', STORE, HOME],
    ['home', null, 'store', 'mine'],
  ],
  ['a content named twice lives once', true, [HOME, ORDER, ORDER, HOME], ['home', null, 'order', 'mine']],
])('finds the contents of the tabs: %s', (_, byPath, paths, kinds) => {
  expect(tabKinds(tabs(byPath, paths))).toEqual(kinds)
})

it('keeps the known tabs when the server does not answer, and has three without any', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  vi.mocked(getBottomTabbarDataApi).mockRejectedValue({ code: 0, msg: '连接错误' })
  expect((await loadTabs(NO_TABS)).items.map(({ title }) => title)).toEqual(['首页', '订单', '我的'])

  const data = [{ id: 1, text: '逛逛', iconPath: 'home', selectedIconPath: 'home-fill' }]
  // Answers a single call; the next one falls back to the rejection set above, so the second
  // loadTabs(own) runs through the failure branch and must hand back the list it was given.
  vi.mocked(getBottomTabbarDataApi).mockResolvedValueOnce({
    menu: { data: { color: '#111', selectedColor: '#222', data } },
  })
  const own = await loadTabs(NO_TABS)
  expect(own.items.map(({ title }) => title)).toEqual(['逛逛'])
  expect(await loadTabs(own)).toEqual(own)
  expect(rememberedTabs()).toEqual(own)
})
