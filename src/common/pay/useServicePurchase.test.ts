/*
 * Runs the purchase sheet and the payment of an existing order against the test platform, while
 * providers, dialogs, navigation and page hooks are mocks. A test opens a form with start, pays
 * through payBy, and then compares three things: the dialogs shown, the calls of done, and the
 * orders that the server has gained since beforeEach. The scope of the latest form, the page stack
 * and the show hook are shared, so a test can take the page away, cover it or bring the user back.
 * Reading the dialogs empties their record, which makes the order of the checks matter.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { type EffectScope, effectScope } from 'vue'
import { getUserAddressListApi } from '@/api/address'
import { getHousewiferyListOrderListApi, goPayApi, submitAndPay } from '@/api/household'
import { forgetUnderWay } from '@/base/sent'
import type { ShowReason } from '@/platform/pages'
import { getPaymentProviders, NoPayment, requestPayment } from '@/platform/payment'
import { outgoing } from '@/utils/request'
import { navPage } from '@/utils/route'
import { showModal, showToast } from '@/utils/toast'
import { startTestPlatform } from '../../../server/testing'
import type { PaySheet } from './usePaySheet'
import { useOrderPay, useServicePurchase } from './useServicePurchase'

// A home cleaning against the development server; only the providers are played.

const { http, hooks, stack } = vi.hoisted(() => ({
  http: vi.fn(),
  hooks: { show: (_: ShowReason) => {} },
  stack: { own: {}, front: {} },
}))
vi.mock('@/platform/http', () => ({ httpRequest: http }))
// currentPage looks at stack.front on each call, so a test covers the page by putting another
// object there.
vi.mock('@/platform/pages', async original => ({
  ...(await original<object>()),
  currentPage: () => stack.front,
}))
// Only the hook registered last is kept. A test plays the return of the user by calling it with a
// reason.
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => stack.own,
  onShow: (hook: typeof hooks.show) => {
    hooks.show = hook
  },
}))
// The rest of the module stays real, so the NoPayment thrown here is the class that the code under
// test imports.
vi.mock('@/platform/payment', async original => ({
  ...(await original<object>()),
  getPaymentProviders: vi.fn(),
  requestPayment: vi.fn(),
}))
vi.mock('@/utils/route', async original => ({ ...(await original<object>()), navPage: vi.fn() }))
vi.mock('@/utils/toast')

const WECHAT = 1
const ALIPAY = 2
const BALANCE = 3
const TNG = 10

const done = vi.fn()
let scope: EffectScope
let serve: ReturnType<typeof startTestPlatform>['answer']
let address: number
/** Orders from before the test */
let before: string[]

beforeEach(async () => {
  // The reset has to come first, as it would also wipe the answers that the mocks are given below.
  vi.resetAllMocks()
  forgetUnderWay()
  stack.front = stack.own
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue()
  // The user agrees to every dialog unless a test queues another answer for the next one.
  vi.mocked(showModal).mockResolvedValue(true)
  vi.mocked(getPaymentProviders).mockReturnValue(['alipay', 'wxpay'])
  vi.mocked(requestPayment).mockResolvedValue('requestPayment:ok')
  const platform = startTestPlatform()
  await platform.dev('balance', { amount: 1000 })
  serve = platform.answer
  // The address and the earlier orders are fetched through this mock, so it is wired before them.
  http.mockImplementation(serve)
  address = Number((await getUserAddressListApi()).addresses?.[0]?.id)
  before = await orderNumbers()
})

const ORDERS = '/system-page/order/index?index=13'

async function payBy({ chosen, pay, isAway }: PaySheet, payId: number) {
  chosen.value = payId
  // The end of pay() is not yet the end of the payment, hence the wait for isAway. Tests that act
  // in between call pay() themselves.
  await pay()
  await vi.waitFor(() => expect(isAway.value).toBe(false))
}

/** A form whose sheet is open */
function start(options: object = {}) {
  // Stands in for a page: stopping the scope disposes of what the composable has set up. Only the
  // latest form can be stopped this way.
  scope = effectScope()
  const purchase = scope.run(() =>
    useServicePurchase({
      what: 'cleaning',
      // Names the product by pid alone, here 2, so a changed address still counts as the same
      // thing bought when earlier orders are looked up.
      item: ({ pid }) => pid,
      payTypes: 'household_clean',
      submit: submitAndPay,
      orders: ORDERS,
      ...options,
      done,
    }),
  )
  if (!purchase) throw new Error('no purchase')
  // Only the readable address varies, while user_address_id stays. Without a door the address
  // serialises to {}, with one to {"door":"B-7-1"}, and that alone makes the contents of the sheet
  // differ.
  const open = (door?: string) =>
    purchase.open({
      order: { pid: 2, user_address_id: address },
      money: { value: 159, unit: 'RM' },
      address: { door },
    })
  open()
  return { ...purchase, open, payBy: (payId: number) => payBy(purchase, payId) }
}

/** The page of an order that exists */
async function payFromOrder(sn: string, payId: number, goPay = goPayApi) {
  // This scope is not kept, so scope.stop() never reaches the order's page.
  const payment = effectScope().run(() => useOrderPay({ payTypes: 'household_clean', goPay, done }))
  payment?.open({ order: { sn }, money: { value: 159, unit: 'RM' } })
  if (payment) await payBy(payment, payId)
}
const orderNumbers = async () =>
  ((await getHousewiferyListOrderListApi({ page: 1, page_size: 100 })).list ?? []).map(row => row.order_sn)
/** The orders of the test, as they were placed */
const newOrders = async () => (await orderNumbers()).filter(sn => !before.includes(sn)).toSorted()
/**
 * Takes the calls out as it reads them, so each use yields just the dialogs since the one before.
 */
const dialogs = () =>
  vi
    .mocked(showModal)
    .mock.calls.splice(0)
    .map(([{ content }]) => content)

it.each([
  ['WeChat', WECHAT],
  ['Alipay', ALIPAY],
  ['the balance', BALANCE],
])('pays by %s, once for two taps', async (_, payId) => {
  const { chosen, pay, isOpen } = start()
  chosen.value = payId
  // Both taps start before either has finished, and must still end in one order.
  await Promise.all([pay(), pay()])
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce())
  // The spread also counts the orders: a second one would put another number before true.
  expect(done.mock.calls).toEqual([[...(await newOrders()), true]])
  expect(dialogs()).toEqual(['支付成功'])
  expect(isOpen.value).toBe(false)
})

type Look = () => Promise<{ order_status?: number }>
const says = (order_status: number) => async () => ({ order_status })
const offline = () => Promise.reject(new Error('offline'))

// An unchanged form that is confirmed again asks its placed order through look. Only a paid
// answer, 20, opens that order; 10, a failure or no answer at all leads to a new one. With
// ordersOnce the placed order is opened without a look.
it.each<[string, options: { look?: Look; ordersOnce?: boolean }, isOpened: boolean]>([
  ['is unpaid', { look: says(10) }, false],
  ['cannot be asked', { look: offline }, false],
  ['never tells', {}, false],
  ['is paid after all', { look: says(20) }, true],
  ['is the only one of its form', { ordersOnce: true }, true],
])(
  'after a cancelled payment another try orders anew, or opens an order that %s',
  async (_, options, isOpened) => {
    // Just the first attempt fails. The second one uses the balance, which needs no provider.
    vi.mocked(requestPayment).mockRejectedValueOnce(new NoPayment('取消支付'))
    const { payBy, isOpen } = start(options)
    await payBy(ALIPAY)
    expect([isOpen.value, done.mock.calls, dialogs()]).toEqual([true, [], ['取消支付']])
    await payBy(BALANCE)
    const orders = await newOrders()
    expect(orders).toHaveLength(isOpened ? 1 : 2)
    // The second argument is true for a payment settled here and false for an order that is merely
    // opened.
    expect(done).toHaveBeenCalledExactlyOnceWith(orders.at(-1), !isOpened)
    expect(dialogs()).toEqual(isOpened ? [] : ['支付成功'])
  },
)

it('orders anew to an address that was corrected, also where a form has one order', async () => {
  vi.mocked(requestPayment).mockRejectedValueOnce(new NoPayment('取消支付'))
  const { payBy, open } = start({ ordersOnce: true })
  await payBy(ALIPAY)
  // With ordersOnce, open() keeps the placed order, so only the changed contents let the next
  // confirmation order anew.
  open('B-7-1')
  await payBy(BALANCE)
  expect(await newOrders()).toHaveLength(2)
})

it('shows the order once the server has heard of the payment', async () => {
  // Each look takes one state: 10 keeps the sheet waiting, 20 ends the wait, so exactly two looks
  // are expected.
  const states = [10, 20]
  const look = vi.fn(async () => ({ order_status: states.shift() }))
  const { payBy } = start({ look })
  await payBy(ALIPAY)
  expect([look.mock.calls.length, done.mock.calls.length]).toEqual([2, 1])
})

it('shows the order at once when the sheet is closed before the server has heard of the payment', async () => {
  const { chosen, pay, close } = start({ look: says(10) })
  chosen.value = ALIPAY
  await pay()
  await vi.waitFor(() => expect(dialogs()).toEqual(['支付成功']))
  close()
  // The order never says that it is paid, so only close() can end the wait; the limit of 500 ms
  // holds it to that.
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce(), 500)
})

it.each<[string, look: Look | undefined, question: string, isAgreed: boolean]>([
  ['is paid, and shown', says(20), '上次的订单已支付。是否重新下单？', false],
  ['is paid, and another one is wanted', says(20), '上次的订单已支付。是否重新下单？', true],
  ['still says that it is unpaid, and is shown', says(10), '上次的订单可能已经支付。是否重新下单？', false],
  ['never tells, and another one is wanted', undefined, '上次的订单可能已经支付。是否重新下单？', true],
])('asks before it sells again what was left in a wallet: it %s', async (_, look, question, isAgreed) => {
  await start({ look }).payBy(TNG)
  // The next form is a fresh one that has placed nothing itself, so the question must come from
  // what was remembered outside the sheet.
  scope.stop()
  vi.mocked(showModal).mockResolvedValueOnce(isAgreed)
  await start({ look }).payBy(BALANCE)
  const orders = await newOrders()
  expect(orders).toHaveLength(isAgreed ? 2 : 1)
  expect(done).toHaveBeenCalledExactlyOnceWith(orders.at(-1), isAgreed)
  expect(dialogs()).toEqual(isAgreed ? [question, '支付成功'] : [question])
  if (!isAgreed) return
  // Once the user has agreed to another order, the old one is not brought up again.
  await start({ look }).payBy(BALANCE)
  expect(dialogs()).toEqual(['支付成功'])
})

it.each([
  ['the balance', BALANCE],
  ['Alipay', ALIPAY],
])('asks before it sells again what %s has paid for, but nobody has read that', async (_, payId) => {
  const look = vi.fn(says(20))
  const first = start({ look })
  // The phone ends the app while the dialog stands.
  vi.mocked(showModal).mockReturnValueOnce(new Promise(() => {}))
  first.chosen.value = payId
  await first.pay()
  // Each attempt of waitFor empties the record, so the dialog has to be the only one found in its
  // attempt.
  await vi.waitFor(() => expect(dialogs()).toEqual(['支付成功']))
  if (payId === ALIPAY) await vi.waitFor(() => expect(look).toHaveBeenCalled())
  scope.stop()
  vi.mocked(showModal).mockResolvedValueOnce(false)
  await start({ look }).payBy(BALANCE)
  expect(dialogs()).toEqual(['上次的订单已支付。是否重新下单？'])
  expect(await newOrders()).toHaveLength(1)
})

it('asks again when nobody has answered, and about each order that may be paid', async () => {
  const look = says(10)
  vi.mocked(requestPayment).mockRejectedValueOnce(new NoPayment('取消支付'))
  await start({ look }).payBy(ALIPAY)
  const [first = ''] = await newOrders()
  // The first order now has a charge that got no answer, which leaves it in doubt.
  await payFromOrder(first, BALANCE, () => outgoing(offline))
  // By now that charge can't come any more.
  const later = Date.now() + 61_000
  // Freezes Date.now 61 seconds ahead; timers run on as usual.
  vi.spyOn(Date, 'now').mockReturnValue(later)
  await start({ look }).payBy(TNG)
  dialogs()
  // The first order says 10 in every round, so the questions are about the second: possibly paid
  // at 10, then paid at 20 twice. Declining does not silence the next round.
  for (const paid of [10, 20, 20]) {
    vi.mocked(showModal).mockResolvedValueOnce(false)
    await start({
      look: async ({ sn }: { sn: string }) => ({ order_status: sn === first ? 10 : paid }),
    }).payBy(BALANCE)
  }
  expect(dialogs()).toEqual([
    '上次的订单可能已经支付。是否重新下单？',
    ...Array(2).fill('上次的订单已支付。是否重新下单？'),
  ])
  expect(await newOrders()).toHaveLength(2)
})

it('never calls a payment failed whose end is unknown, and shows its order', async () => {
  // A plain Error, unlike NoPayment, leaves open whether money has moved.
  vi.mocked(requestPayment).mockRejectedValueOnce(new Error('网络连接出错'))
  await start().payBy(ALIPAY)
  expect(dialogs()).toEqual(['网络连接出错，支付结果尚未确认'])
  expect(done).toHaveBeenCalledExactlyOnceWith((await newOrders())[0], false)
})

it('orders nothing whose time has passed, be it while the sheet stood open', async () => {
  let fault = ''
  const { payBy, isOpen, open } = start({ fault: () => fault })
  // The sheet was opened without a fault, so it is the check on confirming that closes it. The
  // later open() is refused before the sheet shows, which gives the second dialog.
  fault = '取车时间已过'
  await payBy(BALANCE)
  expect([isOpen.value, await newOrders()]).toEqual([false, []])
  open()
  expect([isOpen.value, dialogs()]).toEqual([false, [fault, fault]])
})

it('goes on to the order when the user is back from the wallet', async () => {
  const { chosen, pay } = start()
  chosen.value = TNG
  await pay()
  await vi.waitFor(() => expect(navPage).toHaveBeenCalledOnce())
  expect(vi.mocked(navPage).mock.calls[0]?.[0]).toMatch(/^\/system-page\/webview\/webview\?url=http/)
  // Only a return counts as coming back from the wallet, and a second return must not report the
  // order twice.
  hooks.show('resume')
  expect(done).not.toHaveBeenCalled()
  hooks.show('return')
  hooks.show('return')
  expect(done).toHaveBeenCalledExactlyOnceWith((await orderNumbers())[0], false)
})

it('stays open when nothing was chosen and when the server refuses', async () => {
  const { chosen, pay, isOpen, pending } = start()
  await pay()
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: '请选择支付方式' })
  // An id that the server refuses; pending must fall back to false so that the user can choose
  // again.
  chosen.value = 99
  await pay()
  expect(dialogs()).toEqual(['不支持该支付方式'])
  expect([isOpen.value, pending.value]).toEqual([true, false])
})

it('after a lost answer leads to the orders, and asks before it places another', async () => {
  const { payBy, isOpen, open, types } = start()
  // The request for the ways to pay has to be over, or it would use up the single lost answer
  // queued below.
  await vi.waitFor(() => expect(types.data.value).toBeDefined())
  http.mockImplementationOnce(async request => {
    // The server handles the request before the answer is dropped, so an order exists that the
    // form has not heard of.
    await serve(request)
    throw new Error('offline')
  })
  await payBy(BALANCE)
  // Read before dialogs(), which empties the calls that lastCall looks into.
  expect(vi.mocked(showModal).mock.lastCall?.[0].confirmText).toBe('查看订单')
  expect(dialogs()).toEqual(['连接错误，请先查看订单，以免重复支付'])
  expect([isOpen.value, vi.mocked(navPage).mock.calls]).toEqual([false, [[ORDERS]]])
  for (const isAgreed of [false, true]) {
    open()
    vi.mocked(showModal).mockResolvedValueOnce(isAgreed)
    await payBy(BALANCE)
    expect(dialogs()[0]).toMatch('再次支付将重新下单')
    expect(await newOrders()).toHaveLength(isAgreed ? 2 : 1)
  }
})

it('pays an order that exists in any way, also when its balance payment has no further word', async () => {
  vi.mocked(requestPayment).mockRejectedValue(new NoPayment('取消支付'))
  await start().payBy(ALIPAY)
  const [sn = ''] = await newOrders()
  await payFromOrder(sn, ALIPAY)
  http.mockImplementation(async request => {
    const answer = await serve(request)
    // The charge has gone through on the server, and only its answer is replaced by one without
    // data.
    return request.url.endsWith('/goPay') ? { status: 200, body: { code: 1, data: null } } : answer
  })
  await payFromOrder(sn, BALANCE)
  expect(dialogs()).toEqual(['取消支付', '取消支付', '支付成功'])
  expect(done).toHaveBeenCalledExactlyOnceWith(sn, true)
  expect(await newOrders()).toEqual([sn])
})

// After 61 seconds a charge without an answer is no longer doubted, while a payment made through a
// provider still is.
it.each<[string, pay: () => Promise<void>, question: string, asksLater: boolean]>([
  ['was never answered', loseCharge, '上次支付没有得到答复，可能已经扣款。是否继续支付？', false],
  [
    'was made, but has not reached the server',
    () => start().payBy(ALIPAY),
    '上次支付的结果正在确认，可能已经扣款。是否继续支付？',
    true,
  ],
])('asks before it pays an order again when its payment %s', async (_, pay, question, asksLater) => {
  await pay()
  const [sn = ''] = await newOrders()
  dialogs()
  vi.mocked(showModal).mockResolvedValueOnce(false)
  await payFromOrder(sn, BALANCE)
  expect(dialogs()).toEqual([question])

  const later = Date.now() + 61_000
  vi.spyOn(Date, 'now').mockReturnValue(later)
  await payFromOrder(sn, BALANCE)
  expect(dialogs()).toEqual([...(asksLater ? [question] : []), '支付成功'])
})
/**
 * Cancels a provider payment to get an unpaid order, then loses the answer to its charge. The
 * order's page reports that as unsettled.
 */
async function loseCharge() {
  vi.mocked(requestPayment).mockRejectedValueOnce(new NoPayment('取消支付'))
  await start().payBy(ALIPAY)
  const [sn = ''] = await newOrders()
  await payFromOrder(sn, BALANCE, () => outgoing(offline))
  expect(done).toHaveBeenCalledExactlyOnceWith(sn, false)
}

it('offers only the ways to pay that the device has', async () => {
  vi.mocked(getPaymentProviders).mockReturnValue([])
  const { types } = start()
  // WeChat and Alipay need a provider on the device; the balance and TNG remain without one.
  await vi.waitFor(() => expect(types.data.value?.map(({ id }) => id)).toEqual([BALANCE, TNG]))
})

it('opens no wallet over a page that the user has gone on to', async () => {
  const { payBy, isOpen } = start()
  stack.front = {}
  await payBy(TNG)
  expect([vi.mocked(navPage).mock.calls, isOpen.value]).toEqual([[], true])
})

it('hands nothing to a provider once the page is gone', async () => {
  const { chosen, pay } = start()
  chosen.value = ALIPAY
  const paying = pay()
  // Stops the page while the order is still being submitted, before a provider could be asked.
  scope.stop()
  await paying
  expect(requestPayment).not.toHaveBeenCalled()
})

it('tells of what the balance has paid although an earlier order took the place of the page', async () => {
  const { chosen, pay } = start()
  chosen.value = BALANCE
  const paying = pay()
  // The submission itself takes the balance, so the success has to be told even now, by a toast
  // instead of a dialog on a page that is covered.
  scope.stop()
  stack.front = {}
  await paying
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce())
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: '支付成功' })
})
