/*
 * Runs the checkout of several stores against a platform that lives in the test process: the
 * mocked HTTP layer hands requests to its app, so prices, orders and payments come from real
 * server code. A test opens a checkout, waits until its button is free, acts on it as the page
 * would, and then compares its state with the requests that were sent or the orders on the
 * platform. `loses` and `refuses` break the exchange by URL, and are set after `open` so that
 * loading goes through. A table in between checks `newOrders` alone, and the last two tests check
 * how doubt about a payment spreads between the whole order and its parts.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { doubtOf, expectMoney } from '@/base/sent'
import { askCounter } from '@/common/pay/counter'
import type { HttpRequest } from '@/platform/http'
import { replacePage } from '@/platform/pages'
import { showToast } from '@/utils/toast'
import { setTokenToCache, setUserInfoToCache } from '@/utils/user-cache'
import { createPlatform } from '../../../server/app'
import { orders } from '../../../server/areas/orders/orders'
import { signIn, users } from '../../../server/kit/users'
import { newOrders } from './lost-order'
import { chosenOf } from './store-benefits'
import { useSeveralStores } from './useSeveralStores'

/**
 * `vi.mock` factories are moved above the imports, so what they use must be created in
 * `vi.hoisted`; an ordinary constant would not exist yet.
 */
const { page, http } = vi.hoisted(() => ({ page: { url: '/checkout' }, http: vi.fn() }))
vi.mock('@/platform/http', () => ({ httpRequest: http }))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => page,
  usePageQuery: () => ({}),
  onShow: () => {},
}))
vi.mock('@/platform/pages', () => ({
  currentPage: () => page,
  replacePage: vi.fn(async () => {}),
  replaceAddress: () => {},
}))
vi.mock('@/utils/toast')

const NOON = new Date('2026-03-04T12:00:00+08:00')
const [SUSHI, NYONYA] = [14, 6]
const SUBMIT = 'oneTouchSubmit'
type Checkout = ReturnType<typeof useSeveralStores>

let platform: ReturnType<typeof createPlatform>
/** Takes an answer away, after the server has done its work. */
let loses = (_url: string) => false
/** Says no instead of the server. */
let refuses = (_url: string) => false

beforeEach(() => {
  // Tests count calls, such as the single submit or the single `replacePage`, so calls of an
  // earlier test must not remain.
  vi.clearAllMocks()
  for (const level of ['error', 'warn'] as const) vi.spyOn(console, level).mockReturnValue()
  loses = () => false
  refuses = () => false
  platform = createPlatform({ now: NOON, log: () => {} })
  const { app } = platform
  // Set anew before each test, which also drops the wrappers that some tests put around it.
  http.mockImplementation(async ({ url, method, headers, body }: HttpRequest) => {
    // A refusal is an HTTP 200 whose body has code 0. It returns before the app is reached, so no
    // order is created.
    if (refuses(url)) return { status: 200, body: { code: 0, msg: '店铺已打烊', data: [] } }
    const answer = await app.request(url, { method, headers, body })
    // Thrown only after the app has answered: the order exists on the platform while the checkout
    // sees a broken connection.
    if (loses(url)) throw new Error('offline')
    return { status: answer.status, body: await answer.json() }
  })
  const [user] = users(platform)
  if (!user) throw new Error('no test user')
  setTokenToCache(signIn(platform, user))
  setUserInfoToCache({ uid: user.uid })
})

/**
 * `waitFor` tries again as long as its callback throws, so the error here means "not yet" and
 * fails a test only on timeout.
 */
const idle = (checkout: Checkout) =>
  vi.waitFor(() => {
    if (!checkout.isSubmitOrder.value) throw new Error('not ready')
  })

async function open(sids = `${SUSHI},${NYONYA}`) {
  // Outside a component the composable needs a scope of its own to own its watchers and clean-up
  // hooks.
  const checkout = effectScope().run(() => useSeveralStores())
  if (!checkout) throw new Error('no checkout')
  checkout.pageLoad({ sids })
  await idle(checkout)
  return checkout
}

async function pickUp(checkout: Checkout) {
  checkout.orderTypeIndex.value = 1
  checkout.orderTypeSwitchChangeEvent()
  await idle(checkout)
}

it.each<[string, (checkout: Checkout) => unknown]>([
  ['delivery', () => {}],
  [
    'a red packet for each store',
    checkout => {
      checkout.chooseRedPacket(0, 0)
      checkout.chooseRedPacket(1, 0)
    },
  ],
  ['a pickup', pickUp],
])('asks at the counter what the button showed: %s', async (_, decide) => {
  const checkout = await open()
  await decide(checkout)
  const shown = Number(checkout.amounts.value.paidPrice)
  // Two taps with nothing awaited between them; the last expectation wants one submit request from
  // both.
  checkout.submitOrder()
  checkout.submitOrder()
  await vi.waitFor(() => expect(checkout.submit.showSelectPayWayModal.value).toBe(true))
  const { order } = await askCounter({ id: checkout.submit.orderId.value, orderType: 'one_touch' })
  expect(Number(order.fee)).toBe(shown)
  expect(http.mock.calls.filter(([{ url }]) => url.includes(SUBMIT))).toHaveLength(1)
})

it('keeps a typed phone and a chosen red packet through a new price, and the packet through another visit', async () => {
  const checkout = await open()
  checkout.chooseRedPacket(0, 0)
  checkout.mobile.value = '13812345678'
  await pickUp(checkout)
  expect(checkout.mobile.value).toBe('13812345678')
  expect(chosenOf(checkout.redPackets.value[0])).toBeDefined()
  // Back, to leave out one store
  const alone = await open(`${SUSHI}`)
  expect(chosenOf(alone.redPackets.value[0])).toBeDefined()
  // Choosing the chosen packet again takes it back.
  alone.chooseRedPacket(0, 0)
  expect(chosenOf(alone.redPackets.value[0])).toBeUndefined()
})

it('takes away what was to be taken away before a look at the delivery', async () => {
  const checkout = await open()
  await pickUp(checkout)
  checkout.switchInStoreModeEvent(0)
  await idle(checkout)
  checkout.orderTypeIndex.value = 0
  checkout.orderTypeSwitchChangeEvent()
  await idle(checkout)
  await pickUp(checkout)
  expect(checkout.inStoreOrderTypeIndex.value).toBe(0)
})

it('orders without the proposed note that the user has deleted', async () => {
  // The implementation is taken out before it is replaced; calling `http` itself from the wrapper
  // would never end.
  const serve = http.getMockImplementation()
  http.mockImplementation(async request => {
    const answer = await serve?.(request)
    if (request.url.includes('oneTouchIndex')) answer.body.data.order.note = '少冰'
    return answer
  })
  const checkout = await open()
  expect(checkout.note.value).toBe('少冰')
  checkout.note.value = ''
  checkout.submitOrder()
  await vi.waitFor(() => expect(checkout.submit.orderId.value).toBeTruthy())
  const sent = http.mock.calls.find(([{ url }]) => url.includes(SUBMIT))
  expect(JSON.parse(sent?.[0].body).note).toBe('')
})

it('frees the button after a refusal', async () => {
  const checkout = await open()
  refuses = url => url.includes(SUBMIT)
  checkout.submitOrder()
  await vi.waitFor(() => expect(showToast).toHaveBeenCalledWith({ title: '店铺已打烊' }))
  await idle(checkout)

  refuses = () => false
  checkout.submitOrder()
  await vi.waitFor(() => expect(checkout.submit.orderId.value).toBeTruthy())
})

it('finds the orders of a lost answer instead of sending them again', async () => {
  const checkout = await open()
  const before = orders(platform).length
  loses = url => url.includes(SUBMIT)
  checkout.submitOrder()
  await vi.waitFor(() => expect(replacePage).toHaveBeenCalledOnce())
  expect(vi.mocked(replacePage).mock.lastCall?.[1]).toMatch('/system-page/order/index')
  expect(showToast).toHaveBeenCalledWith({ title: '订单已提交，请到订单中支付' })
  // One order for each of the two stores. Had the submit been sent again, there would be four
  // more.
  expect(orders(platform)).toHaveLength(before + 2)
})

const placed = (id: number, sid: number, fields = {}) => ({
  id,
  sid,
  isCancelled: false,
  isPaid: false,
  time: '2026-03-04 12:00:00',
  ...fields,
})
const sushi = placed(11, SUSHI)
it.each([
  ['each of its stores has one', [sushi, placed(12, NYONYA)], [11, 12]],
  ['a single store has one', [sushi], []],
  ['a single store has two', [sushi, placed(12, SUSHI)], []],
  ['one of them is cancelled', [sushi, placed(12, NYONYA, { isCancelled: true })], []],
  ['one of them was there before', [sushi, placed(7, NYONYA)], []],
  ['one of them is older', [sushi, placed(3, NYONYA, { time: '2026-03-01 12:00:00' })], []],
])('looks for a lost order of several stores in the new orders: %s', (_, latest, found) => {
  // Id 7 is dropped because it is listed here. Id 3 isn't listed, but its time of 1 March sorts
  // before 11:00 on 4 March, so it is dropped too. Either way Nyonya has no match, and the sushi
  // order 11 alone isn't enough: the result is empty.
  const before = { ids: ['7'], time: '2026-03-04 11:00:00' }
  expect(newOrders(latest, before, [SUSHI, NYONYA]).map(({ id }) => id)).toEqual(found)
})

it('asks about money on its way at the orders that share it, and at no other', async () => {
  const checkout = await open()
  const [earlier] = orders(platform)
  const serve = http.getMockImplementation()
  let answerList = () => {}
  const isListed = new Promise<void>(resolve => {
    answerList = resolve
  })
  // Holds back the list of orders until `answerList` is called, while the submit itself is
  // answered at once.
  http.mockImplementation(async request => {
    if (request.url.includes('order/list')) await isListed
    return serve?.(request)
  })
  checkout.submitOrder()
  await vi.waitFor(() => expect(checkout.submit.showSelectPayWayModal.value).toBe(true))
  const whole = { id: checkout.submit.orderId.value, orderType: 'one_touch' }
  const doubts = () =>
    [earlier, ...orders(platform).slice(-2)].map(
      order => order && doubtOf({ id: order.id, orderType: 'takeout' }, true),
    )

  // The user may be in the wallet before the list of orders comes, and cancel there.
  const cancel = expectMoney(whole, 'wallet')
  answerList()
  // The doubt was noted on the whole order before its parts were known, and must still reach them.
  // The earlier order stays without one.
  await vi.waitFor(() => expect(doubts()).toEqual(['', 'wallet', 'wallet']))
  cancel()
  expect(doubts()).toEqual(['', '', ''])
  expectMoney(whole, 'wallet')
  // No waiting this time: the parts are known by now, so the doubt shows at once.
  expect(doubts()).toEqual(['', 'wallet', 'wallet'])
})

it('knows what shares the money when the list of orders was lost around the submit', async () => {
  const checkout = await open()
  loses = url => url.includes('order/list')
  checkout.submitOrder()
  await vi.waitFor(() => expect(checkout.submit.showSelectPayWayModal.value).toBe(true))
  const whole = { id: checkout.submit.orderId.value, orderType: 'one_touch' }
  // The list must answer again before paying starts, as the parts can't be learned without it.
  loses = () => false
  checkout.submit.startPayEvent()
  const [sushi, nyonya] = orders(platform)
    .slice(-2)
    .map(({ id }) => ({ id, orderType: 'takeout' }))
  if (!sushi || !nyonya) throw new Error('no orders')
  // One of them is paid, and then all.
  const cancel = expectMoney(sushi, 'wallet')
  await vi.waitFor(() => expect(doubtOf(whole)).toBe('wallet'))
  // Doubt about one part reaches the whole order, but not the other part; only doubt about the
  // whole reaches both.
  expect(doubtOf(nyonya)).toBe('')
  cancel()
  expectMoney(whole, 'wallet')
  expect(doubtOf(nyonya)).toBe('wallet')
})
