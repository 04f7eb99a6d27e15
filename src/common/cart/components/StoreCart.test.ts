/*
 * Mounts the cart bar and checks what it says and where its button leads. Requests run through a
 * mocked `httpRequest` into a development server inside the test, unless a flag or a fixed answer
 * takes over. The page hooks are stubs that do nothing, so a test starts the loading itself with
 * `updateShoppingCartData` and then waits for the text.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, ref } from 'vue'
import {
  addGoodToCartApi,
  addTangshiGoodToCartApi,
  clearStoreShoppingCartApi,
} from '@/api/store/shopping-cart'
import { endOrder, startOrder } from '@/common/checkout/order-in-progress'
import type { HttpRequest } from '@/platform/http'
import { setTokenToCache } from '@/utils/user-cache'
import { createPlatform } from '../../../../server/app'
import { type Goods, stores } from '../../../../server/areas/stores/catalog'
import { signIn, users } from '../../../../server/kit/users'
import StoreCart from './StoreCart.vue'

// The cart bar against the development server.

const http = vi.hoisted(() => vi.fn())
// Vitest lifts `vi.mock` above the imports, so `http` has to come from `vi.hoisted` to exist by
// then.
vi.mock('@/platform/http', () => ({ httpRequest: http }))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => ({ path: '', root: ref(document.body), shown: true }),
  usePageQuery: () => ({}),
  onShow: () => {},
  onReconnect: () => {},
}))

const open = vi.hoisted(() => vi.fn())
vi.mock('@/base/useOwnPage', () => ({ useOwnPage: () => ({ isInFront: () => true, open }) }))
const navPage = vi.hoisted(() => vi.fn())
vi.mock('@/utils/route', async importOriginal => ({ ...(await importOriginal<object>()), navPage }))

let sid = 0
let goodsId = 0
let isOffline = false
let hasOrdered = false
let unmount = () => {}

beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const platform = createPlatform({ now: new Date('2026-03-04T12:00:00+08:00'), log: () => {} })
  isOffline = false
  hasOrdered = false
  // The flags are read at each request, so a test can cut the connection or add a paid batch to
  // the table after mounting.
  http.mockImplementation(async ({ url, method, headers, body }: HttpRequest) => {
    if (isOffline) throw new TypeError('Failed to fetch')
    if (hasOrdered && url.includes('tableShoppingCard'))
      return { status: 200, body: { code: 1, data: { batch: [{ is_pay: 1, goods: [] }] } } }
    const answer = await platform.app.request(url, { method, headers, body })
    return { status: answer.status, body: await answer.json() }
  })
  const [user] = users(platform)
  if (user) setTokenToCache(signIn(platform, user))
  const store = stores(platform).find(({ goods }) => goods.some(isPlain))
  const goods = store?.goods.find(isPlain)
  sid = store?.id ?? 0
  goodsId = goods?.id ?? 0
  // This dish goes into the diner's own cart; a test at a table has to fill that cart itself.
  await addGoodToCartApi({ sid, goodsId, optionId: '', sign: '+', num: 1 })
})
afterEach(() => unmount())

const isPlain = ({ options, attributes, combo, stock }: Goods) =>
  !options && !attributes.length && !combo && stock !== 0

/**
 * The high `sendPrice` of 500 keeps 元起送 on the bar once the cart is loaded, which the tests use as
 * a sign of success. Unmounting empties the element, so a later search of the whole document finds
 * the button of the current bar.
 */
function show(props: object = {}) {
  const element = document.body.appendChild(document.createElement('div'))
  const app = createApp(StoreCart, { sid, sendPrice: 500, ...props })
  const cart = app.mount(element) as InstanceType<typeof StoreCart>
  unmount = () => app.unmount()
  const says = (text: string) => vi.waitFor(() => expect(element.textContent).toContain(text))
  const tap = () => element.querySelector<HTMLElement>('.cart-bar__notice')?.click()
  return { cart, says, tap }
}

it('says that the cart could not be loaded, and loads it at a tap', async () => {
  isOffline = true
  const { cart, says, tap } = show()
  cart.updateShoppingCartData()
  // The failure must be on the screen before the connection returns, or the tap would find no
  // notice and do nothing.
  await says('加载失败，点击重试')
  isOffline = false
  tap()
  await says('元起送')
})

it('holds a table to the minimum of a category for its first order, and to none of a delivery', async () => {
  await addTangshiGoodToCartApi({ sid, goodsId, optionId: '', sign: '+', num: 1, tableId: 5 })
  // The category holds the dish just added, so its minimum of 900 applies. The text names that and
  // not the `sendPrice` of 500, which a table isn't held to.
  const goodsData = [{ id: 1, title: '锅底', category_min_fee: 900, goods: [{ id: goodsId }] }]
  const { cart, says } = show({ tableId: 5, goodsData })
  cart.updateShoppingCartData()
  await says('锅底还需消费')
  hasOrdered = true
  cart.updateShoppingCartData()
  await says('去结算')
})

// Free dishes make a total of 0, for which `submitText` asks to choose something at a table; in
// the tab the bar has to offer the checkout all the same.
it('lets guests of the tab order free dishes alone at their table', async () => {
  const data = [[{ goods_id: 9, option_id: '0', title: '柠檬水', num: 1, price: 0 }]]
  const cart = { id: 1, price: 0, cart_price: 0, data }
  http.mockResolvedValue({ status: 200, body: { code: 1, data: { cart, batch: [] } } })
  const shown = show({ inTab: true, tableId: 5 })
  shown.cart.updateShoppingCartData()
  await shown.says('去结算')
  document.querySelector<HTMLElement>('.cart-bar__submit')?.click()
  await vi.waitFor(() => expect(open).toHaveBeenCalledWith(expect.stringContaining('table_id=5')))
})

// The only cart belongs to store 77, so neither the mandatory category of this store nor its lack
// of dishes may stop the button.
it('lets goods of another store go to checkout from the tab without any of this one', async () => {
  const data = [[{ goods_id: 9, option_id: '0', title: '椰浆饭', num: 1, price: 8 }]]
  const cart = [{ sid: 77, store_title: '茶餐室', price: 8, cart_price: 8, data }]
  http.mockResolvedValue({ status: 200, body: { code: 1, data: { cart } } })
  const goodsData = [{ id: 2, title: '锅底', is_mandatory: 1 }]
  const shown = show({ sendPrice: 0, inTab: true, multiple_cart: true, goodsData })
  shown.cart.updateShoppingCartData()
  await shown.says('8.00')
  document.querySelector<HTMLElement>('.cart-bar__submit')?.click()
  await vi.waitFor(() => expect(navPage).toHaveBeenCalledWith(expect.stringContaining('sid=77')))
})

it('waits for an order whose checkout was closed, then leads to it', async () => {
  const { cart, says } = show()
  cart.updateShoppingCartData()
  await says('元起送')
  startOrder(sid)
  await says('正在提交订单')
  // Emptied before the order ends and without another `updateShoppingCartData`: the full 500.00
  // missing at the end shows that the bar has taken in the empty cart by itself.
  await clearStoreShoppingCartApi({ sid })
  endOrder(sid, 77)
  await says('查看订单')
  endOrder(sid)
  await says('差500.00元起送')
})
