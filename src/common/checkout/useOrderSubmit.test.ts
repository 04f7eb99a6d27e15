/*
 * Drives a checkout from the tap that orders to the page it ends on, with the order API,
 * navigation and dialogs mocked. A fresh submit is started per visit, so a second start() in one
 * case plays a user who comes back with no order id, while what was noted about earlier orders
 * lives on between them. The cases then count what was sent, which question was asked and where
 * navigation led.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { getTakeoutOrderDetailApi, getTakeoutOrderListApi } from '@/api/order'
import { cancelOrderApi } from '@/api/order/operation'
import { expectMoney, forgetUnderWay } from '@/base/sent'
import { rememberTngOrder } from '@/common/pay/tng-return'
import { replaceAddress } from '@/platform/pages'
import { ApiError, outgoing } from '@/utils/request'
import { navPage } from '@/utils/route'
import { showModal, showToast } from '@/utils/toast'
import { setTokenToCache } from '@/utils/user-cache'
import { recoverOrder } from './order-in-progress'
import type { PlacedOrder } from './order-kinds'
import { useOrderSubmit } from './useOrderSubmit'

/**
 * Mock factories run before the imports, so the page they hand out has to be hoisted with them. It
 * is one shared object: a case that changes it must put it back.
 */
const page = vi.hoisted(() => ({ url: 'order-page/submit-order/index?sid=7', isGone: false }))
vi.mock('@/api/order', () => ({ getTakeoutOrderDetailApi: vi.fn(), getTakeoutOrderListApi: vi.fn() }))
vi.mock('@/api/order/operation', () => ({ cancelOrderApi: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({ usePage: () => page }))
vi.mock('@/platform/pages', async original => ({ ...(await original<object>()), replaceAddress: vi.fn() }))
vi.mock('@/base/useOwnPage')
vi.mock('@/utils/route', async original => ({ ...(await original<object>()), navPage: vi.fn() }))
vi.mock('@/utils/toast')

const HOME = '/pages/index/index'
const ORDER = '/order?id=77'
/**
 * Nobody knows whether a request that failed this way took effect, so an order may exist after it.
 */
const lost = new ApiError({ code: 0, msg: '连接错误', answered: false })

const send = vi.fn<(order: object) => Promise<number>>()
const latest = vi.fn<() => Promise<PlacedOrder[]>>()

function start() {
  // Not detached: when start runs inside another scope, stopping that one stops this one too,
  // which the last case relies on.
  const submit = effectScope(false).run(() =>
    useOrderSubmit({
      kind: {
        type: 'takeout',
        send: order => outgoing(() => send(order)),
        latest,
        detailUrl: id => `/order?id=${id}`,
      },
      // Constant store and dishes make every visit within a case look like the same order placed
      // again.
      sids: () => [7],
      dishes: () => 'tea',
      prepare: async () => ({}),
      onRefusal: () => {},
      // With a pack in the order, leaving it unpaid takes the cancelling path instead of just
      // opening the order.
      buysPack: () => true,
    }),
  )
  if (!submit) throw new Error('no submit')
  submit.start()
  return submit
}

beforeEach(() => {
  // Has to come first: it also wipes the default answers that are set further down.
  vi.resetAllMocks()
  localStorage.clear()
  // Orders noted as under way would otherwise carry over and raise questions in the next case.
  forgetUnderWay()
  for (const level of ['error', 'warn'] as const) vi.spyOn(console, level).mockReturnValue()
  setTokenToCache('token')
  send.mockResolvedValue(77)
  latest.mockResolvedValue([])
})

it('orders nothing when the page is left before the order is out', async () => {
  const submit = start()
  page.isGone = true
  // Restored even if the submit throws, since the setup before each case leaves the page alone.
  await submit._submitOrder().finally(() => {
    page.isGone = false
  })
  expect([send.mock.calls, vi.mocked(showToast).mock.calls]).toEqual([[], []])
})

/** The order's own answer about its payment */
const says = (is_pay?: 0 | 1) =>
  vi
    .mocked(getTakeoutOrderDetailApi)
    .mockImplementation(() =>
      is_pay === undefined ? Promise.reject(lost) : ({ order: { is_pay } } as never),
    )

it.each<[string, boolean, string[]]>([
  ['was given up, or refused', false, ['cancelled', HOME]],
  ['may have gone through', true, [ORDER]],
])(
  'keeps an order with a red-packet pack only for money that may come: its payment %s',
  async (_, mayBePaid, led) => {
    const submit = start()
    await submit._submitOrder()
    // The address changes as soon as the order exists, before any payment, so that a reload opens
    // order 77 and not an emptied form.
    expect(replaceAddress).toHaveBeenCalledExactlyOnceWith(page, ORDER)
    await submit.cancelPayEvent(mayBePaid)
    const cancelled = vi.mocked(cancelOrderApi).mock.calls.map(() => 'cancelled')
    // Cancellations are listed before the addresses led to. With mayBePaid false this gives
    // 'cancelled' and then HOME; with true the order is kept and just its own page opens.
    expect([...cancelled, ...vi.mocked(navPage).mock.calls.map(([url]) => url)]).toEqual(led)
  },
)

it('leads to the order from a wallet, whatever the order knows by then', async () => {
  says(0)
  const submit = start()
  await submit._submitOrder()
  await submit.followOrder()
  expect(navPage).not.toHaveBeenCalled()
  // The first followOrder finds neither a payment nor a wallet return and stays put. With this
  // note the order is still unpaid, yet the user is taken to its page.
  rememberTngOrder(77, 'takeout')
  await submit.followOrder()
  expect(navPage).toHaveBeenCalledExactlyOnceWith(ORDER, 'redirect')
})

it.each([
  ['is refused', () => Promise.reject(new ApiError({ code: 0, msg: '系统繁忙' }))],
  ['never comes', () => new Promise<never>(() => {})],
])(
  'orders although the list of orders %s, and asks before another after a lost answer',
  async (_, answer) => {
    // The second row never settles, so an order that waited for the list without a limit would
    // hang the case.
    latest.mockImplementation(answer)
    // Fails once; the next send falls back to the default and yields 77.
    send.mockRejectedValueOnce(lost)
    const submit = start()
    await submit._submitOrder()
    expect(send).toHaveBeenCalledOnce()

    // Declining to order again keeps the count at one; agreeing below raises it to two.
    vi.mocked(showModal).mockResolvedValueOnce(false)
    await submit._submitOrder()
    expect(send).toHaveBeenCalledOnce()
    vi.mocked(showModal).mockResolvedValueOnce(true)
    await submit._submitOrder()
    expect([send.mock.calls.length, submit.orderId.value]).toEqual([2, 77])
    expect(showToast).not.toHaveBeenCalled()
  },
)

it('leads to the order whose payment did not open: the form may have been changed', async () => {
  const submit = start()
  await submit._submitOrder()
  // Stands for a sheet that did not open while the order id stays set, so the next tap leaves for
  // the order rather than sending or reopening the sheet.
  submit.showSelectPayWayModal.value = false
  await submit._submitOrder()
  expect([send.mock.calls.length, submit.showSelectPayWayModal.value]).toEqual([1, false])
  expect(navPage).toHaveBeenCalledExactlyOnceWith(ORDER, 'redirect')
})

it('shows an order that may be paid without sending the user to pay it', async () => {
  const submit = start()
  await submit._submitOrder()
  expectMoney({ id: 77, orderType: 'takeout' }, 'wallet')
  says(1)
  // The answer is no to a new order, which leads to the old one. The paid wording comes from
  // says(1) above.
  vi.mocked(showModal).mockResolvedValue(false)
  await start()._submitOrder()
  expect(vi.mocked(showModal).mock.lastCall?.[0].content).toBe('上次的订单已支付。是否重新下单？')
  expect(navPage).toHaveBeenCalledExactlyOnceWith(ORDER, 'redirect')
  expect(showToast).not.toHaveBeenCalled()
})

it.each<[string, is_pay: 0 | 1, come: () => unknown, question: string]>([
  ['a cart that was filled again', 1, () => {}, '上次的订单已支付。是否重新下单？'],
  ['the store page, which has found it', 1, () => recoverOrder(7), '上次的订单已支付。是否重新下单？'],
  ['a server that has not heard of it', 0, () => {}, '上次的订单可能已经支付。是否重新下单？'],
])(
  'asks once about an order without an answer that was paid from the list as the app ended: from %s',
  async (_, is_pay, come, question) => {
    // The list is empty at first and then fails, so the submit ends without learning whether its
    // order exists.
    latest.mockResolvedValueOnce([]).mockRejectedValue(lost)
    send.mockRejectedValue(lost)
    await start()._submitOrder()
    // The payment begins outside the checkout, from the list of orders, and the new visit has to
    // connect it with the lost submit.
    expectMoney({ id: 77, orderType: 'takeout' }, 'server')
    says(is_pay)
    // From here on the list knows order 77 of store 7, as paid or not according to the row.
    latest.mockResolvedValue([{ id: 77, sid: 7, isPaid: is_pay === 1, isCancelled: false }])
    vi.mocked(getTakeoutOrderListApi).mockResolvedValue({ orders: [{ id: 77, sid: 7, is_pay }] } as never)
    await come()
    // Drops the questions asked so far, by the first submit or by the store page, so that just
    // those of the second submit are compared.
    vi.mocked(showModal).mockClear()
    await start()._submitOrder()
    expect(vi.mocked(showModal).mock.calls.map(([{ content }]) => content)).toEqual([question])
    // The dialog has no answer set here, which counts as no: the single send is the one from the
    // first visit.
    expect(send).toHaveBeenCalledOnce()
  },
)

it('gives the page below a closed checkout its own address back', async () => {
  const scope = effectScope()
  const submit = scope.run(start)
  await submit?._submitOrder()
  expect(replaceAddress).toHaveBeenLastCalledWith(page, ORDER)
  scope.stop()
  // Stopping the outer scope runs the submit's cleanup, which restores the address because the
  // page itself is still there.
  expect(replaceAddress).toHaveBeenLastCalledWith(page, page.url)
})
