/*
 * Drives the order page's loading with a faked API, login question and page hooks. `open` sets the
 * query, then runs the load hook before the show hook, because the first fetch waits for the login
 * that the load hook takes up. The cases follow an opening from its address, with a login, an
 * order id or a payment number, to the order that is fetched. The later ones load again and look
 * at overtaking answers, the notice to the server, a failure and a slow log.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as api from '@/api/order'
import { confirmLinkedLogin } from '@/common/account/login'
import { replaceAddress } from '@/platform/pages'
import { showToast } from '@/utils/toast'
import { getTokenFromCache, setTokenToCache } from '@/utils/user-cache'
import { useOrderDetail } from './useOrderDetail'

const { page, hooks } = vi.hoisted(() => ({
  page: { path: 'order-page/takeout-order-detail/index', query: {}, refreshing: { value: false } },
  hooks: { load: () => {}, show: () => {} },
}))
vi.mock('@/api/order')
vi.mock('@/common/account/login')
vi.mock('@/utils/toast')
vi.mock('@/platform/pages', () => ({ currentPage: () => page, replaceAddress: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => page,
  useView: () => page,
  onLoad: (hook: () => void) => {
    hooks.load = hook
  },
  onShow: (hook: () => void) => {
    hooks.show = hook
  },
  onReconnect: () => {},
  onPullDownRefresh: () => {},
}))

const detailOf = (status: api.StoreOrderStatus): api.StoreOrderDetail => ({
  order: { id: 12, ordersn: 'a', serial_sn: '1', status, is_pay: 1, order_type: 1 },
  store: { id: 1, title: '店', telephone: '1', address: '', logo: '' },
})
/**
 * A timer fires after the promise steps that are already queued, so one round lets a chain of
 * resolved fakes finish.
 */
const settle = () => new Promise(resolve => setTimeout(resolve))

async function open(query: Record<string, string>) {
  // Set before the composable runs, since `useOrderEntry` takes the query apart once, at its
  // start.
  page.query = query
  const order = useOrderDetail()
  hooks.load()
  hooks.show()
  await settle()
  return order
}
const askedIds = () => vi.mocked(api.getTakeoutOrderDetailApi).mock.calls.map(([{ id }]) => id)

beforeEach(() => {
  vi.resetAllMocks()
  vi.spyOn(console, 'error').mockReturnValue()
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.mocked(api.getTakeoutOrderDetailApi).mockResolvedValue(detailOf(2))
  vi.mocked(api.orderStatusListApi).mockResolvedValue([])
  vi.mocked(api.getSpecialDeliveryStatusApi).mockResolvedValue({ data: '' })
  vi.mocked(api.orderNoticeApi).mockResolvedValue(undefined)
  setTokenToCache('mine')
})

// The last column counts the questions asked. A token counts as a login only beside `order_id` or
// `out_trade_no`; in the last row it just leaves the address, and nobody is asked. Refusing the
// login changes the account, not the order: 12 is fetched in all four rows.
it.each([
  ['taken with consent', { order_id: '12', token: 'theirs' }, true, 'theirs', 1],
  ['left without it', { order_id: '12', token: 'theirs' }, false, 'mine', 1],
  ['that is the own one', { order_id: '12', token: 'mine' }, false, 'mine', 0],
  ['without an order of its own', { id: '12', token: 'theirs' }, true, 'mine', 0],
])('leaves the address: a login %s', async (_, query, agrees, token, questions) => {
  vi.mocked(confirmLinkedLogin).mockResolvedValue(agrees)
  await open(query)
  expect(replaceAddress).toHaveBeenCalledExactlyOnceWith(page, `${page.path}?id=12&type=once`)
  expect([getTokenFromCache(), vi.mocked(confirmLinkedLogin).mock.calls.length]).toEqual([token, questions])
  expect(askedIds()).toEqual(['12'])
})

// `order_id` without a token names no order, because `linkedId` takes it only together with a
// login. The text '0' is truthy, so it is stopped only by the check through `Number`.
it.each([
  ['no order', { order_id: '12' }, '缺少参数'],
  ['an empty one', { id: '0' }, '缺少参数'],
])('asks for nothing when opened for %s', async (_, query, obstacle) => {
  expect((await open(query)).order.error.value?.msg).toBe(obstacle)
  expect(askedIds()).toEqual([])
})

// The payment number wins over the `id` beside it: 33 is fetched, not 12.
it('finds the order of a payment', async () => {
  vi.mocked(api.getOrderIdByOutTradeNoApi).mockResolvedValue({ data: 33 })
  await open({ id: '12', out_trade_no: 'P/1' })
  expect(api.getOrderIdByOutTradeNoApi).toHaveBeenCalledExactlyOnceWith({ out_trade_no: 'P/1' })
  expect(askedIds()).toEqual([33])
})

it('shows the newest state when answers overtake each other', async () => {
  let answerLate = (_: api.StoreOrderDetail) => {}
  // The first load hangs on this promise while the second one gets status 5. Status 2 then arrives
  // last and has to be dropped.
  const late = new Promise<api.StoreOrderDetail>(resolve => {
    answerLate = resolve
  })
  vi.mocked(api.getTakeoutOrderDetailApi).mockReturnValueOnce(late).mockResolvedValue(detailOf(5))
  const { detail } = await open({ id: '12' })
  hooks.show()
  await settle()
  answerLate(detailOf(2))
  await settle()
  expect(detail.value?.order.status).toBe(5)
})

it('notifies the server of the loads that were asked for, not of every return', async () => {
  const { getOrderDetailData } = await open({ id: '12' })
  // Coming back loads the order again but sends no second notice; `getOrderDetailData` below marks
  // one as due.
  hooks.show()
  await settle()
  expect(api.orderNoticeApi).toHaveBeenCalledExactlyOnceWith({ order_id: '12' })
  await getOrderDetailData()
  expect(api.orderNoticeApi).toHaveBeenCalledTimes(2)
})

it('keeps an order that is shown when a later load fails, and says so', async () => {
  const { detail } = await open({ id: '12' })
  vi.mocked(api.getTakeoutOrderDetailApi).mockRejectedValue({ code: 0, msg: '连接错误', data: [] })
  hooks.show()
  await settle()
  expect(detail.value?.order.status).toBe(2)
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: '连接错误' })
})

it('comes up with its log, and without one that takes long until the next look', async () => {
  vi.useFakeTimers()
  const after = (ms: number) =>
    new Promise<api.OrderLogEntry[]>(resolve => setTimeout(() => resolve([{ info: '已接单', time: '' }]), ms))
  // Both delays start here, not when the log is asked for. The second log comes at 9 seconds,
  // which is 7 after the second round opens at 2.
  vi.mocked(api.orderStatusListApi).mockReturnValueOnce(after(2000)).mockReturnValue(after(9000))
  page.query = { id: '12' }
  // With the quick log the order waits 2 seconds and comes up together with it; with the slow one
  // it comes up alone after 3.
  for (const [ms, isShown] of [
    [2000, true],
    [3000, false],
  ] as const) {
    const { detail, showsLog } = useOrderDetail()
    hooks.load()
    hooks.show()
    await vi.advanceTimersByTimeAsync(ms - 1)
    expect(detail.value).toBeUndefined()
    await vi.advanceTimersByTimeAsync(1)
    expect([detail.value?.order.id, showsLog.value]).toEqual([12, isShown])
    if (isShown) continue
    // The log arrives within this time, yet `showsLog` changes only in a load.
    await vi.advanceTimersByTimeAsync(9000)
    expect(showsLog.value).toBe(false)
    hooks.show()
    // Once `showsLog` has a value, a load no longer waits for its log, so a millisecond is enough
    // to show the entries that are there.
    await vi.advanceTimersByTimeAsync(1)
    expect(showsLog.value).toBe(true)
  }
  vi.useRealTimers()
})
