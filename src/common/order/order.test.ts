/*
 * Covers the takeout orders from list row to cancelling. The API, the toasts and the login are
 * mocked, while paging, row building and the memory of money on its way are real. That memory
 * outlasts the reset of the mocks, so a test that fills it has to settle it again.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import {
  cancelOrderApi,
  getTakeoutOrderDetailApi,
  getTakeoutOrderListApi,
  type StoreOrderDetail,
  type StoreOrderRow,
} from '@/api/order'
import { doubtOf, expectMoney, settleOrder } from '@/base/sent'
import { ApiError } from '@/utils/request'
import { navPage } from '@/utils/route'
import { showModal, showToast } from '@/utils/toast'
import { isPayable } from './order-texts'
import { toTakeoutOrderRow } from './takeout-order-row'
import { useOrderCancel } from './useOrderCancel'
import { useTakeoutOrders } from './useTakeoutOrders'

vi.mock('@/api/order')
vi.mock('@/utils/toast')
vi.mock('@/utils/auth', () => ({ isLoggedIn: () => true }))
vi.mock('@/platform/page-hooks', async load => ({ ...(await load<object>()), usePage: () => ({}) }))
vi.mock('@/utils/route', async load => ({ ...(await load<object>()), navPage: vi.fn() }))

beforeEach(() => {
  vi.resetAllMocks()
  vi.spyOn(console, 'error').mockReturnValue()
})

const order: StoreOrderRow = { id: 1, sid: 2, order_type: 1, status: 2, total_fee: '41.50' }
const spec = (title: string, num: number) => ({ title, thumb: `${title}.png`, num })

// Of goods 5 only the first spec counts, with its 2 pieces. Goods 6 drop out because their first
// spec has 0, whatever the second holds. With an `id` of 0 the row takes `aid`.
it('counts the first spec of each goods, but no pseudo goods and nothing that was not taken', () => {
  const row = toTakeoutOrderRow({
    ...order,
    id: 0,
    aid: 9,
    goods: [
      { goods_id: 5, options: { 1: spec('小份', 2), 2: spec('中份', 1) } },
      { goods_id: 6, options: { 1: spec('大份', 0), 2: spec('中份', 1) } },
      { goods_id: 88888, options: { 1: spec('x', 1) } },
    ],
  })
  expect(row).toMatchObject({ id: 9, goodsCount: 2, orderPrice: '41.50' })
  expect(row.goodsInfo).toEqual([{ title: '小份', image: '小份.png', num: 2 }])
})

// A store that is missing counts as open, and `is_rest` alone does not close one that is in
// business.
it.each([
  [undefined, 1],
  [{ is_rest: 1, is_in_business: 0 }, 0],
  [{ is_rest: 1, is_in_business: 1 }, 1],
])('takes the store %o as open: %i', (store, business) => {
  expect(toTakeoutOrderRow({ ...order, store }).storeInfo.business).toBe(business)
})

it('keeps its place on a refresh and asks for no page twice', async () => {
  // Page 1 holds the ids 100 to 109, page 2 those from 200, so no row can pass for another. The 4
  // rows of page 3 are fewer than a full page and end the list.
  const pages = [10, 10, 4]
  vi.mocked(getTakeoutOrderListApi).mockImplementation(async ({ page = 1 }) => ({
    orders: Array.from({ length: pages[page - 1] ?? 0 }, (_, index) => ({
      ...order,
      id: page * 100 + index,
    })),
  }))
  // `splice(0)` empties the record of calls while reading it, so each look tells only what was
  // asked since the last one.
  const asked = () =>
    vi
      .mocked(getTakeoutOrderListApi)
      .mock.calls.splice(0)
      .map(([{ page }]) => page)
  const { items, status, refresh, loadMore } = useTakeoutOrders()
  await refresh()
  await Promise.all([loadMore(), loadMore()])
  expect(asked()).toEqual([1, 2])
  // A refresh loads both pages again and keeps the 20 rows, instead of falling back to the first
  // 10.
  await refresh()
  expect([asked(), items.value.length]).toEqual([[1, 2], 20])
  await loadMore()
  expect([asked(), items.value.length, status.value]).toEqual([[3], 24, 'nomore'])
})

it('asks for the latest orders alone', async () => {
  const orders = Array.from({ length: 10 }, (_, index) => ({ ...order, id: index + 1 }))
  vi.mocked(getTakeoutOrderListApi).mockResolvedValue({ orders })
  // With `true` the list ends after its first page, although 10 rows would otherwise promise more.
  const { items, status, restart, loadMore } = useTakeoutOrders(undefined, true)
  await restart()
  await loadMore()
  expect([items.value.length, status.value]).toEqual([10, 'nomore'])
  expect(getTakeoutOrderListApi).toHaveBeenCalledOnce()
})

const changed = vi.fn()
const cancel = () => useOrderCancel({ pending: '退款申请中', question: '取消？', changed })
const unpaid = { id: 7, is_pay: 0 }

it('cancels an unpaid order only with the agreement of user and server', async () => {
  // The first answer is no, and each later one is yes.
  vi.mocked(showModal).mockResolvedValueOnce(false).mockResolvedValue(true)
  expect(await cancel()(unpaid)).toBe(false)
  expect(cancelOrderApi).not.toHaveBeenCalled()

  for (const [reason, told] of [
    [new ApiError({ code: 0, msg: '订单已支付' }), '订单已支付'],
    [new ApiError({ code: 0, msg: '连接错误', answered: false }), '网络不稳定，结果请以订单状态为准'],
  ] as const) {
    // A refusal is shown in the server's own words; without an answer the outcome is open, so the
    // text points to the order status.
    vi.mocked(cancelOrderApi).mockRejectedValueOnce(reason)
    expect(await cancel()(unpaid)).toBe(false)
    expect(showToast).toHaveBeenLastCalledWith({ title: told })
  }
  expect(await cancel()(unpaid)).toBe(true)
  // Both failures and the success load the order again; the user's own no at the start does not.
  expect(changed).toHaveBeenCalledTimes(3)
})

const detailOf = (is_pay: number): StoreOrderDetail => ({
  order: { id: 7, ordersn: 'a', serial_sn: '1', status: 1, is_pay, order_type: 1 },
  store: { id: 1, title: '店', telephone: '1', address: '', logo: '' },
})

// Each row gives the `is_pay` that the server reports, the answer to the second question, and
// whether the order is cancelled in the end.
it.each([
  ['is paid after all', 1, true, false],
  ['is kept for the money that may come', 0, false, false],
  ['is given up all the same', 0, true, true],
])('asks about money on its way before an order goes: it %s', async (_, is_pay, agrees, isCancelled) => {
  const order = { id: 7, orderType: 'takeout' }
  expectMoney(order, 'wallet')
  vi.mocked(getTakeoutOrderDetailApi).mockResolvedValue(detailOf(is_pay))
  // The first yes is to cancelling itself; `agrees` answers the question about the money, which is
  // not asked once the order proves to be paid.
  vi.mocked(showModal).mockResolvedValueOnce(true).mockResolvedValue(agrees)
  expect(await cancel()(unpaid)).toBe(isCancelled)
  expect(vi.mocked(cancelOrderApi).mock.calls.length).toBe(isCancelled ? 1 : 0)
  expect(vi.mocked(showModal).mock.calls.length).toBe(is_pay ? 1 : 2)
  // The page still calls it unpaid.
  expect(changed).toHaveBeenCalledOnce()
  // Payment settles the doubt. Otherwise it remains, even after the order is cancelled.
  expect(doubtOf(order)).toBe(is_pay ? '' : 'wallet')
  // The tests below use id 7 too and must not inherit this doubt.
  settleOrder(order, true)
})

it('never cancels as unpaid what was paid together with other orders', async () => {
  expect(await cancel()({ id: 7, is_pay: 2 })).toBe(false)
  expect(cancelOrderApi).not.toHaveBeenCalled()
})

it.each([
  [0, true],
  [1, false],
  [2, false],
])('asks for the money of an order with is_pay %i: %s', (is_pay, isDue) => {
  expect(isPayable({ is_pay, status: 1 })).toBe(isDue)
})

// A refund already asked for comes first, even where another could be requested.
it.each([
  [
    'a refund that is asked for',
    { refund_status: 1, consumer_is_can_applyrefund: 1 },
    '退款申请中',
    undefined,
  ],
  ['an order that is being cooked', { consumer_is_can_applyrefund: 0 }, '请电话联系商家', undefined],
  [
    'a refundable order',
    { consumer_is_can_applyrefund: 1 },
    undefined,
    '/order-page/takeout-order-refund/index?id=7&type=one_touch',
  ],
])('answers for %s', async (_, fields, toast, page) => {
  vi.mocked(showModal).mockResolvedValue(true)
  // The answer is false for the refundable order as well: it is not cancelled here, the user is
  // only led to the refund page.
  expect(await cancel()({ id: 7, is_pay: 1, ...fields }, 'one_touch')).toBe(false)
  expect(vi.mocked(showToast).mock.calls.map(([{ title }]) => title)).toEqual(
    toast ? [expect.stringContaining(toast)] : [],
  )
  expect(vi.mocked(navPage).mock.calls).toEqual(page ? [[page]] : [])
  expect(cancelOrderApi).not.toHaveBeenCalled()
})
