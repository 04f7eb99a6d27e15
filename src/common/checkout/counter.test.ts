/*
 * Runs the real checkout composable against the development server's app inside the test process,
 * with only the HTTP layer, the page hooks and the toasts replaced. Before each test a new
 * platform is built with its clock at noon, a user is signed in and a cart is filled; the test
 * then opens the checkout, changes a choice and submits. The results are read back from the
 * counter or from the platform's orders, not just from the page. Since submitOrder isn't awaited,
 * the tests poll the page's state to learn when it is done.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { deleteAddressApi } from '@/api/address'
import { getGoodSpecInfoApi } from '@/api/store/good'
import { addGoodToCartApi } from '@/api/store/shopping-cart'
import { createSpecChoice, specOptionId } from '@/common/goods/spec-choice'
import { askCounter } from '@/common/pay/counter'
import type { HttpRequest } from '@/platform/http'
import { setTokenToCache, setUserInfoToCache } from '@/utils/user-cache'
import { createPlatform } from '../../../server/app'
import { orders } from '../../../server/areas/orders/orders'
import { type Store, stores } from '../../../server/areas/stores/catalog'
import { signIn, users } from '../../../server/kit/users'
import { useCheckout } from './useCheckout'
import { CHECKOUT_PAGE } from './variant'

// The whole way against the development server: what the counter asks is what the button showed.

const { page, http } = vi.hoisted(() => ({ page: {}, http: vi.fn() }))
// Vitest lifts vi.mock above the imports, so http has to come from vi.hoisted to exist by then. It
// does nothing until beforeEach gives it an implementation.
vi.mock('@/platform/http', () => ({ httpRequest: http }))
// The onShow callbacks never run here, so nothing is reloaded by a return to the page. usePage and
// currentPage hand out the same object.
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => page,
  usePageQuery: () => ({}),
  onShow: () => {},
}))
vi.mock('@/platform/pages', () => ({ currentPage: () => page, replaceAddress: () => {} }))
vi.mock('@/utils/toast')

/**
 * The offset fixes the instant, whatever time zone the machine is in.
 */
const NOON = new Date('2026-03-04T12:00:00+08:00')
const HALF_HOUR = 30 * 60_000
type Checkout = ReturnType<typeof useCheckout>

/**
 * Set by fillCart and read by openCheckout, so the cart must be filled before a checkout is
 * opened.
 */
let sid = 0
let platform: ReturnType<typeof createPlatform>

/** Enough for a delivery by the store with the most kinds of fees, too little for a free one. */
async function fillCart(stores: Store[]) {
  const store = stores.find(({ traits }) => traits.serviceFee)
  if (!store) throw new Error('no store with every fee')
  sid = store.id
  // One unit of the first goods in stock from each of the first two categories, in its preselected
  // options. The calls are awaited one by one, so the cart grows in a fixed order.
  for (const { id } of store.categories.slice(0, 2)) {
    const goodsId = store.goods.find(({ cid, stock }) => cid === id && stock)?.id ?? 0
    const choice = createSpecChoice(await getGoodSpecInfoApi({ sid, goodsId }))
    await addGoodToCartApi({ sid, goodsId, optionId: specOptionId(choice), sign: '+', num: 1 })
  }
}

beforeEach(async () => {
  vi.spyOn(console, 'log').mockReturnValue()
  // A new platform for each test keeps an advanced clock, a placed order or a deleted address from
  // reaching the next one.
  platform = createPlatform({ now: NOON, log: () => {} })
  const { app } = platform
  // Requests go straight into the app without a network port. The body is always parsed, so an
  // answer that isn't JSON rejects the request.
  http.mockImplementation(async ({ url, method, headers, body }: HttpRequest) => {
    const answer = await app.request(url, { method, headers, body })
    return { status: answer.status, body: await answer.json() }
  })
  const [user] = users(platform)
  if (!user) throw new Error('no test user')
  setTokenToCache(signIn(platform, user))
  setUserInfoToCache({ uid: user.uid })
  // This comes last because its calls need the mocked HTTP layer and the signed-in user.
  await fillCart(stores(platform))
})

/**
 * Throwing makes waitFor try again until the flag is up or its time runs out. A flag that is
 * already up ends the wait at once.
 */
const idle = (checkout: Checkout) =>
  vi.waitFor(() => {
    if (!checkout.isSubmitOrder.value) throw new Error('not ready')
  })

async function changeMode(checkout: Checkout, index: number) {
  // The index goes first, because the event is given the mode's name as it reads after the change.
  checkout.mode.orderTypeIndex.value = index
  checkout.orderTypeSwitchChangeEvent({ item: checkout.mode.orderTypeModeSelectCn.value })
  await idle(checkout)
}

/**
 * Picks from the first day offered and returns the text of date and time, so that a test can
 * compare it with the order.
 */
async function chooseSlot(checkout: Checkout, timeIndex: number) {
  const [{ date, times } = { date: '', times: [] }] = checkout.times.timeRanges.value
  const value = `${date} ${times[timeIndex]?.time}`
  checkout.times.handleChooseTimeModalConfirmEvent({ value, date, timeIndex })
  await idle(checkout)
  return value
}

async function openCheckout() {
  // The scope stands in for a component, which the composable's watchers and clean-up hooks would
  // otherwise belong to. It is never stopped, so they live on after the test.
  const checkout = effectScope().run(() => useCheckout(CHECKOUT_PAGE))
  if (!checkout) throw new Error('no checkout')
  checkout.pageLoad({ sid })
  await idle(checkout)
  return checkout
}

it.each<[string, (checkout: Checkout) => unknown]>([
  ['delivery', () => {}],
  [
    'delivery with every surcharge',
    ({ benefits }) => {
      for (const index of benefits.surchargeFee.value.keys()) benefits.switchSurchargeFeeStatus(index)
    },
  ],
  [
    'delivery with a red packet',
    ({ benefits }) => {
      benefits.handleRedpacketClickEvent(0)
    },
  ],
  [
    'delivery with a pack and one of its red packets',
    ({ benefits }) => {
      benefits.choosePack({ kind: 'package' })
      // The pack is chosen first and the list is read afterwards, so the last index counts the
      // packets that came with it.
      benefits.handleRedpacketClickEvent(benefits.redpacketData.value.length - 1)
    },
  ],
  ['a later slot', checkout => chooseSlot(checkout, 1)],
  ['a meal at the store', checkout => changeMode(checkout, 1)],
  ['a meal to take away', checkout => changeMode(checkout, 2)],
])('asks at the counter what the button showed: %s', async (_, choose) => {
  const checkout = await openCheckout()
  await choose(checkout)

  // Read before submitting, so that later changes to the page can't alter what the user saw.
  const shown = Number(checkout.benefits.payablePrice.value)
  checkout.submitOrder()
  await vi.waitFor(() => expect(checkout.submit.orderId.value).toBeTruthy())
  const { order } = await askCounter({ id: checkout.submit.orderId.value, orderType: 'takeout' })
  // Without this, a price of 0 on both sides would pass as a match.
  expect(shown).toBeGreaterThan(0)
  expect(Number(order.fee)).toBe(shown)
})

it('orders the time that was chosen, however late the tap', async () => {
  const checkout = await openCheckout()
  const chosen = await chooseSlot(checkout, 3)
  // Only the platform's clock moves on; the fourth slot was chosen half an hour earlier and must
  // be ordered unchanged.
  platform.clock.advance(HALF_HOUR)
  checkout.submitOrder()
  await vi.waitFor(() => expect(checkout.submit.orderId.value).toBeTruthy())
  const order = orders(platform).find(({ id }) => id === checkout.submit.orderId.value)
  expect(`${order?.day} ${order?.time}`).toBe(chosen)
})

it('orders nothing for a day that the user has not seen', async () => {
  const checkout = await openCheckout()
  const seen = checkout.times.time.value.day
  // 48 half hours are a full day, so the day on the page is now past. The first tap only brings
  // the new day into view, and the second one orders.
  platform.clock.advance(48 * HALF_HOUR)
  checkout.submitOrder()
  await idle(checkout)
  expect(checkout.submit.orderId.value).toBe(0)
  expect(checkout.times.time.value.day).not.toBe(seen)

  checkout.submitOrder()
  await vi.waitFor(() => expect(checkout.submit.orderId.value).toBeTruthy())
})

it('orders nothing to an address that was deleted elsewhere, but to another once the user has seen it', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const checkout = await openCheckout()
  const deleted = checkout.addresses.delivery.value?.id ?? 0
  // Deleted through the API directly, so the page still holds the old address when the order is
  // submitted.
  await deleteAddressApi(deleted)
  checkout.submitOrder()
  // Waiting for the address to change, and then for idle, lets the first attempt finish. Checked
  // any sooner, an orderId of 0 would prove nothing.
  await vi.waitFor(() => expect(checkout.addresses.delivery.value?.id).not.toBe(deleted))
  await idle(checkout)
  expect(checkout.submit.orderId.value).toBe(0)

  checkout.submitOrder()
  await vi.waitFor(() => expect(checkout.submit.orderId.value).toBeTruthy())
})
