import { beforeEach, expect, it, vi } from 'vitest'
import { type EffectScope, effectScope } from 'vue'
import { getUserAddressListApi } from '@/api/address'
import {
  getHousewiferyListOrderListApi,
  getHousewiferyOrderdetailApi,
  goPayApi,
  submitAndPay,
} from '@/api/household'
import { forgetUnderWay } from '@/base/sent'
import type { HttpRequest } from '@/platform/http'
import type { ShowReason } from '@/platform/pages'
import { getPaymentProviders, requestPayment } from '@/platform/payment'
import { outgoing } from '@/utils/request'
import { navPage } from '@/utils/route'
import { showModal, showToast } from '@/utils/toast'
import { setTokenToCache } from '@/utils/user-cache'
import { createPlatform } from '../../../server/app'
import { signIn, users } from '../../../server/kit/users'
import { useOrderPay, useServicePurchase } from './useServicePurchase'

// A home cleaning against the development server; only the providers are played.

const { http, hooks, stack } = vi.hoisted(() => ({
  http: vi.fn(),
  hooks: { show: (_: ShowReason) => {} },
  stack: { own: {}, front: {} },
}))
vi.mock('@/platform/http', () => ({ httpRequest: http }))
vi.mock('@/platform/pages', async original => ({
  ...(await original<object>()),
  currentPage: () => stack.front,
}))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => stack.own,
  onShow: (hook: typeof hooks.show) => {
    hooks.show = hook
  },
}))
vi.mock('@/platform/payment', () => ({
  PAYMENT_OK: 'requestPayment:ok',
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
let addresses: number[]

beforeEach(async () => {
  vi.resetAllMocks()
  forgetUnderWay()
  stack.front = stack.own
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue()
  vi.mocked(showModal).mockResolvedValue(true)
  vi.mocked(getPaymentProviders).mockReturnValue(['alipay', 'wxpay'])
  vi.mocked(requestPayment).mockResolvedValue('requestPayment:ok')
  const platform = createPlatform({ log: () => {} })
  http.mockImplementation(async ({ url, method, headers, body }: HttpRequest) => {
    const answer = await platform.app.request(url, { method, headers, body })
    return { status: answer.status, body: await answer.json() }
  })
  const [user] = users(platform)
  if (!user) throw new Error('no test user')
  user.balance = 1000
  setTokenToCache(signIn(platform, user))
  addresses = ((await getUserAddressListApi()).addresses ?? []).map(({ id }) => Number(id))
})

const ORDERS = '/system-page/order/index?index=13'

function start(options: object = { goPay: goPayApi }) {
  scope = effectScope()
  const purchase = scope.run(() =>
    useServicePurchase({
      what: 'cleaning',
      payTypes: 'household_clean',
      submit: submitAndPay,
      orders: ORDERS,
      ...options,
      done,
    }),
  )
  if (!purchase) throw new Error('no purchase')
  const { chosen, pay, isAway } = purchase
  const open = (address = 0, house = '8') =>
    purchase.open({
      order: { pid: 2, user_address_id: addresses[address] ?? 0 },
      money: { value: 159, unit: 'RM' },
      seen: { house },
    })
  open()
  async function payBy(payId: number) {
    chosen.value = payId
    await pay()
    await vi.waitFor(() => expect(isAway.value).toBe(false))
  }
  return { ...purchase, open, payBy }
}
const orderNumbers = async () =>
  ((await getHousewiferyListOrderListApi({ page: 1, page_size: 100 })).list ?? []).map(row => row.order_sn)
const dialogs = () => vi.mocked(showModal).mock.calls.map(([{ content }]) => content)

it.each([
  ['WeChat', WECHAT],
  ['Alipay', ALIPAY],
  ['the balance', BALANCE],
])('pays by %s, once for two taps', async (_, payId) => {
  const before = await orderNumbers()
  const { chosen, pay, isOpen } = start()
  chosen.value = payId
  await Promise.all([pay(), pay()])
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce())
  const added = (await orderNumbers()).filter(sn => !before.includes(sn))
  expect(done.mock.calls).toEqual([[...added, true]])
  expect(dialogs()).toEqual(['支付成功'])
  expect(isOpen.value).toBe(false)
})

it('pays the same order after a cancelled payment, in another way too', async () => {
  const before = await orderNumbers()
  vi.mocked(requestPayment).mockRejectedValueOnce(new Error('取消支付'))
  const { chosen, pay, isAway, isOpen } = start()
  chosen.value = ALIPAY
  await pay()
  await vi.waitFor(() => expect(isAway.value).toBe(false))
  expect([dialogs(), isOpen.value]).toEqual([['取消支付'], true])
  chosen.value = BALANCE
  await pay()
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce())
  expect(await orderNumbers()).toHaveLength(before.length + 1)
})

it('leads to the order whose way to pay cannot be changed', async () => {
  const before = await orderNumbers()
  vi.mocked(requestPayment).mockRejectedValue(new Error('取消支付'))
  const { payBy, isOpen } = start({ keepsPayType: true })
  for (const payId of [ALIPAY, ALIPAY, WECHAT]) await payBy(payId)
  expect(dialogs()).toEqual(['取消支付', '取消支付', '订单已提交，无法更换支付方式'])
  const added = (await orderNumbers()).filter(sn => !before.includes(sn))
  expect(added).toHaveLength(1)
  expect([done.mock.calls, isOpen.value]).toEqual([[[added[0], false]], false])
})

it('asks before another way to pay takes another order, and stays when that order is refused', async () => {
  const before = await orderNumbers()
  vi.mocked(requestPayment).mockRejectedValue(new Error('取消支付'))
  const { payBy, isOpen } = start({})
  await payBy(ALIPAY)
  vi.mocked(showModal).mockResolvedValueOnce(false)
  await payBy(WECHAT)
  expect(await orderNumbers()).toHaveLength(before.length + 1)
  await payBy(99)
  expect([done.mock.calls, isOpen.value]).toEqual([[], true])
  await payBy(WECHAT)
  expect(await orderNumbers()).toHaveLength(before.length + 2)
})

it.each<
  [state: string, look: () => Promise<{ order_status?: number }>, questions: string[], isOpened: boolean]
>([
  ['was given up', async () => ({ order_status: 10 }), ['未支付的原订单请勿再付款'], false],
  ['is paid after all', async () => ({ order_status: 20 }), [], true],
  ['cannot be told', async () => ({}), ['无法确认原订单是否已支付'], false],
  ['cannot be asked', () => Promise.reject(new Error('offline')), ['无法确认原订单是否已支付'], false],
  ['is paid while the user is asked', paidAtSecondLook(), ['未支付的原订单请勿再付款'], true],
])('looks at the order before it places another: the first one %s', async (_, look, questions, isOpened) => {
  const before = await orderNumbers()
  vi.mocked(requestPayment).mockRejectedValueOnce(new Error('支付失败'))
  const { payBy } = start({ look })
  await payBy(ALIPAY)
  vi.mocked(showModal).mockClear()
  await payBy(BALANCE)
  const [newest, first] = (await orderNumbers()).filter(sn => !before.includes(sn))
  expect(done).toHaveBeenCalledExactlyOnceWith(newest, !isOpened)
  expect(Boolean(first)).toBe(!isOpened)
  expect(dialogs()).toEqual(
    [...questions, ...(isOpened ? [] : ['支付成功'])].map(text => expect.stringContaining(text)),
  )
})
function paidAtSecondLook() {
  const states = [10, 20]
  return async () => ({ order_status: states.shift() })
}

it('shows the order once the server has heard of the payment', async () => {
  const look = vi.fn(paidAtSecondLook())
  const { payBy } = start({ look })
  await payBy(ALIPAY)
  expect([look.mock.calls.length, done.mock.calls.length]).toEqual([2, 1])
})

it.each([
  ['another address', 1, '8'],
  ['the same address with another house', 0, '9'],
])('places a new order for %s', async (_, address, house) => {
  const before = await orderNumbers()
  vi.mocked(requestPayment).mockRejectedValueOnce(new Error('取消支付'))
  const { chosen, pay, isAway, close, open } = start()
  chosen.value = ALIPAY
  await pay()
  await vi.waitFor(() => expect(isAway.value).toBe(false))
  close()
  open(address, house)
  await pay()
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce())
  expect(await orderNumbers()).toHaveLength(before.length + 2)
})

it('takes a balance that pays an order without a further word', async () => {
  vi.mocked(requestPayment).mockRejectedValueOnce(new Error('取消支付'))
  const { payBy } = start()
  await payBy(ALIPAY)
  const answer = http.getMockImplementation()
  http.mockImplementationOnce(async request => {
    await answer?.(request)
    return { status: 200, body: { code: 1, data: null } }
  })
  await payBy(BALANCE)
  expect(done).toHaveBeenCalledExactlyOnceWith((await orderNumbers())[0], true)
  expect(dialogs()).toEqual(['取消支付', '支付成功'])
})

it('asks before another way to pay while the last one may still take the money', async () => {
  vi.mocked(requestPayment).mockRejectedValueOnce(new Error('取消支付'))
  const goPay = vi.fn(goPayApi)
  const { payBy } = start({ goPay, look: getHousewiferyOrderdetailApi })
  await payBy(ALIPAY)
  goPay.mockReturnValueOnce(outgoing(() => Promise.reject(new Error('offline'))))
  vi.mocked(showModal).mockResolvedValueOnce(false).mockResolvedValueOnce(false)
  await payBy(BALANCE)
  await payBy(WECHAT)
  expect(dialogs().at(-1)).toMatch('可能已经扣款')
  expect(goPay).toHaveBeenCalledOnce()

  // The order still says that it is unpaid: the money was never taken.
  const later = Date.now() + 61_000
  vi.spyOn(Date, 'now').mockReturnValue(later)
  vi.mocked(showModal).mockClear()
  await payBy(BALANCE)
  expect([dialogs(), done.mock.calls.length]).toEqual([['支付成功'], 1])
})

it('asks before it sells again what a wallet may have paid, where no order tells', async () => {
  const before = await orderNumbers()
  const { payBy, open } = start({})
  await payBy(TNG)
  hooks.show('return')
  expect(done).toHaveBeenCalledOnce()
  for (const [isAgreed, count] of [
    [false, 1],
    [true, 2],
  ] as const) {
    open()
    vi.mocked(showModal).mockClear().mockResolvedValueOnce(isAgreed)
    await payBy(TNG)
    expect(dialogs()).toEqual([expect.stringContaining('可能已经扣款')])
    expect(await orderNumbers()).toHaveLength(before.length + count)
  }
})

it('goes on to the order when the user is back from the wallet', async () => {
  const { chosen, pay } = start()
  chosen.value = TNG
  await pay()
  await vi.waitFor(() => expect(navPage).toHaveBeenCalledOnce())
  expect(vi.mocked(navPage).mock.calls[0]?.[0]).toMatch(/^\/system-page\/webview\/webview\?url=http/)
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
  chosen.value = 99
  await pay()
  expect(dialogs()).toEqual(['不支持该支付方式'])
  expect([isOpen.value, pending.value]).toEqual([true, false])
})

it('after a lost answer leads to the orders, and asks before it places another', async () => {
  const before = await orderNumbers()
  const answer = http.getMockImplementation()
  const { payBy, isOpen, open, types } = start()
  await vi.waitFor(() => expect(types.data.value).toBeDefined())
  http.mockImplementationOnce(async request => {
    await answer?.(request)
    throw new Error('offline')
  })
  await payBy(BALANCE)
  expect(vi.mocked(showModal).mock.lastCall?.[0]).toMatchObject({
    content: '连接错误，请先查看订单，以免重复支付',
    confirmText: '查看订单',
  })
  expect([isOpen.value, vi.mocked(navPage).mock.calls]).toEqual([false, [[ORDERS]]])
  open()
  vi.mocked(showModal).mockResolvedValueOnce(false)
  await payBy(BALANCE)
  expect(dialogs().at(-1)).toMatch('再次支付将重新下单')
  expect(await orderNumbers()).toHaveLength(before.length + 1)
  await payBy(BALANCE)
  expect(await orderNumbers()).toHaveLength(before.length + 2)
})

it('asks before it pays an earlier order when the answer to the next one was lost', async () => {
  const { payBy } = start({})
  vi.mocked(requestPayment).mockRejectedValueOnce(new Error('取消支付'))
  await payBy(ALIPAY)
  const answer = http.getMockImplementation()
  http.mockImplementationOnce(async request => {
    await answer?.(request)
    throw new Error('offline')
  })
  await payBy(BALANCE)
  vi.mocked(showModal).mockClear().mockResolvedValueOnce(false)
  await payBy(ALIPAY)
  expect(dialogs()).toEqual([expect.stringContaining('再次支付将重新下单')])
  expect(requestPayment).toHaveBeenCalledOnce()
})

it('asks before it pays an order whose wallet has taken the money', async () => {
  const { payBy } = start()
  await payBy(ALIPAY)
  const [sn = ''] = await orderNumbers()
  const goPay = vi.fn(goPayApi)
  const payment = scope.run(() => useOrderPay({ payTypes: 'household_clean', goPay, done }))
  payment?.open({ order: { sn }, money: { value: 159, unit: 'RM' } })
  if (payment) payment.chosen.value = BALANCE
  vi.mocked(showModal).mockResolvedValueOnce(false)
  await payment?.pay()
  expect(dialogs().at(-1)).toMatch('可能已经扣款')
  expect(goPay).not.toHaveBeenCalled()
})

it('pays an order that exists in any way, without a word about a second one', async () => {
  const { payBy } = start()
  vi.mocked(requestPayment).mockRejectedValue(new Error('取消支付'))
  await payBy(ALIPAY)
  scope.stop()
  const [sn = ''] = await orderNumbers()
  const before = await orderNumbers()
  vi.mocked(showModal).mockClear()

  const payment = effectScope().run(() => useOrderPay({ payTypes: 'household_clean', goPay: goPayApi, done }))
  payment?.open({ order: { sn }, money: { value: 159, unit: 'RM' } })
  for (const payId of [ALIPAY, BALANCE]) {
    if (payment) payment.chosen.value = payId
    await payment?.pay()
    await vi.waitFor(() => expect(payment?.isAway.value).toBe(false))
  }
  expect(dialogs()).toEqual(['取消支付', '支付成功'])
  expect(done).toHaveBeenCalledExactlyOnceWith(sn, true)
  expect(await orderNumbers()).toEqual(before)
})

it('offers only the ways to pay that the device has', async () => {
  vi.mocked(getPaymentProviders).mockReturnValue([])
  const { types } = start()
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
  scope.stop()
  await paying
  expect(requestPayment).not.toHaveBeenCalled()
})
