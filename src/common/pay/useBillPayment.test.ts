/*
 * Drives `useBillPayment` without a modal and tells from the order ids whether a tap reused an
 * order, created one or was stopped by a question. `send` stands in for the server and numbers the
 * orders from 1, while `stack` says which page is in front. Notes about earlier orders outlive a
 * page, so a second `openPage` acts as a later visit, and `beforeEach` must clear them between
 * tests. The last cases run a points exchange against the test platform instead.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { expectMoney, forgetUnderWay } from '@/base/sent'
import { NO_SPEC, usePointsExchange } from '@/common/points/usePointsExchange'
import { httpRequest } from '@/platform/http'
import { ApiError, outgoing } from '@/utils/request'
import { showModal } from '@/utils/toast'
import { findBills, PAYMENT_TIME, settle } from '../../../server/areas/payments/bills'
import { startTestPlatform } from '../../../server/testing'
import { useBillPayment } from './useBillPayment'

/**
 * Hoisted because the `vi.mock` calls below are moved above the file's ordinary constants.
 */
const { stack } = vi.hoisted(() => ({ stack: { own: {}, front: {} } }))
// Both start as the same object; a test puts another page on top by giving `front` a new one.
stack.front = stack.own
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({ usePage: () => stack.own }))
vi.mock('@/platform/pages', () => ({ currentPage: () => stack.front }))
vi.mock('@/utils/toast')

let lastId = 0
const send = vi.fn(async (_: object): Promise<number | null> => ++lastId)
const paid = vi.fn()
const show = vi.fn()
/** Each is a page that was opened anew, or the app after the phone had ended it. */
const openPage = (item?: (order: object) => unknown) =>
  useBillPayment({
    orderType: 'recharge',
    create: (order: object) => outgoing(() => send(order)),
    item,
    paid,
    show,
  })

beforeEach(() => {
  // Drops recorded calls and queued answers, while `send` falls back to the numbering it was
  // created with. With `lastId` at 0 again, the first order of each test is 1.
  vi.resetAllMocks()
  localStorage.clear()
  forgetUnderWay()
  lastId = 0
  vi.mocked(httpRequest).mockResolvedValue({ status: 200, body: { code: 1, data: { order: { fee: 50 } } } })
})

/** The order that two taps lead to; none when no payment opens. */
async function tap(bill: ReturnType<typeof openPage>, order: object) {
  // Both calls start before either has finished, like an impatient double tap; together they may
  // create one order at most.
  await Promise.all([bill.pay(order), bill.pay(order)])
  if (!bill.isOpen.value) return undefined
  bill.isOpen.value = false
  // Leaving clears `waiting`, so the next tap orders anew. `orderId` keeps its value and can still
  // be read.
  bill.leave(false)
  return bill.orderId.value
}

it('orders anew at each tap, without a question', async () => {
  const bill = openPage()
  expect([await tap(bill, { money: 50 }), await tap(bill, { money: 50 })]).toEqual([1, 2])
  // `leave` has not reset `orderId`, so finishing now reports the latest order, 2, and `isSure`
  // defaults to true.
  bill.finish()
  expect(paid).toHaveBeenCalledExactlyOnceWith(2, true)
  expect(await tap(bill, { money: 50 })).toBe(3)
  expect(showModal).not.toHaveBeenCalled()
})

// An answer of null skips the sheet and goes straight to `paid`.
it('asks for no payment when there is nothing to pay', async () => {
  send.mockResolvedValueOnce(null)
  expect(await tap(openPage(), {})).toBeUndefined()
  expect(paid).toHaveBeenCalledOnce()
})

it('pays what was ordered while the user was on another page, and nothing else for it', async () => {
  const bill = openPage()
  // With another page in front, order 1 is created but its sheet stays shut, and `tap` returns
  // before `leave`. Order 1 is thus still in `waiting` for the next equal tap; leaving that one
  // makes the third tap create order 2.
  stack.front = {}
  expect(await tap(bill, { money: 50 })).toBeUndefined()
  stack.front = stack.own
  expect(await tap(bill, { money: 50 })).toBe(1)
  expect(await tap(bill, { money: 50 })).toBe(2)
})

it('orders nothing anew when the counter gave no answer', async () => {
  const bill = openPage()
  await bill.pay({ money: 50 })
  // Closed by hand, without `leave` or `refuse`, as when no answer came: `waiting` survives and
  // the next tap pays order 1 again.
  bill.isOpen.value = false
  expect([await tap(bill, { money: 50 }), await tap(bill, { money: 50 })]).toEqual([1, 2])
})

// Both orders have the same `item`, but `waiting` is compared by the full contents: `{"num":1}` is
// not `{"num":3}`, so order 1 is not paid in place of three.
it('pays for three where one was ordered while the user was on another page', async () => {
  const bill = openPage(() => 'voucher')
  stack.front = {}
  await tap(bill, { num: 1 })
  stack.front = stack.own
  expect(await tap(bill, { num: 3 })).toBe(2)
  expect(send).toHaveBeenLastCalledWith({ num: 3 })
})

it('creates no second order unasked when the answer to the first was lost, on a later visit either', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  vi.mocked(showModal).mockResolvedValue(false)
  // `answered: false` leaves open whether the order exists. The question then comes even for other
  // contents, 100 instead of 50. The rejected call never raised `lastId`, so the order after the
  // yes is 1.
  send.mockRejectedValueOnce(new ApiError({ code: 0, msg: '连接错误', answered: false }))
  await tap(openPage(), { money: 50 })
  const later = openPage()
  expect(await tap(later, { money: 100 })).toBeUndefined()
  expect(send).toHaveBeenCalledOnce()
  vi.mocked(showModal).mockResolvedValue(true)
  expect(await tap(later, { money: 100 })).toBe(1)
})

it('asks once about money that may be taken: a no shows that order, a yes settles it', async () => {
  await tap(openPage(), { money: 50 })
  // Notes that money was asked for order 1. Order 2 has another amount and so raises no question;
  // the same amount does. After the yes, order 3 is created, and order 4 follows unasked.
  expectMoney({ id: 1, orderType: 'recharge' }, 'wallet')
  expect(await tap(openPage(), { money: 100 })).toBe(2)
  expect(showModal).not.toHaveBeenCalled()
  vi.mocked(showModal).mockResolvedValueOnce(false).mockResolvedValueOnce(true)
  expect(await tap(openPage(), { money: 50 })).toBeUndefined()
  expect(show).toHaveBeenCalledExactlyOnceWith(1)
  expect([await tap(openPage(), { money: 50 }), await tap(openPage(), { money: 50 })]).toEqual([3, 4])
  const question = '上次的订单可能已经支付。是否重新下单？'
  expect(vi.mocked(showModal).mock.calls.map(([{ content }]) => content)).toEqual([question, question])
})

type Platform = ReturnType<typeof startTestPlatform>

it.each<[string, (platform: Platform, id: number) => void, isPaidNow: boolean]>([
  ['waits for its payment', () => {}, true],
  [
    'is closed',
    ({ clock }) => {
      // The platform's clock and the app's `Date.now` move by the same time, so the order is
      // overdue on both sides.
      clock.advance(PAYMENT_TIME)
      vi.spyOn(Date, 'now').mockReturnValue(Date.now() + PAYMENT_TIME)
    },
    false,
  ],
  ['is paid', (platform, id) => settle(platform, findBills(platform, 'creditshop', id), 'credit'), false],
])('spends no points twice: the last exchange %s', async (_, change, isPaidNow) => {
  const platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  vi.mocked(showModal).mockResolvedValue(true)
  async function order() {
    // A new composable for each exchange has no `waiting`, so an id that comes back was found
    // among the orders noted earlier.
    const { exchange, payment } = usePointsExchange(() => {})
    await exchange({ id: 712, use_credit1: 300, use_credit2: 5 }, NO_SPEC)
    expect(payment.isOpen.value).toBe(true)
    return Number(payment.orderId.value)
  }
  const last = await order()
  change(platform, last)
  // The ids may match only while the last order can still be paid; once it is closed or paid, the
  // exchange needs an order of its own.
  expect((await order()) === last).toBe(isPaidNow)
  // The price, each time
  expect(showModal).toHaveBeenCalledTimes(2)
})
