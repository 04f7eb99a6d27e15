/*
 * Buys an errand and a points exchange against the test platform with `BillPayment` mounted, and
 * counts the bills that are left when the counter refuses, the order is closed or an earlier one
 * was paid. HTTP requests go to the platform unless `refusal` is set, and `open` turns a purchase
 * into a tap that returns the last toast title, or undefined when only the sheet opened.
 * `platform`, `refusal` and `unmount` are shared by the tests: before a page is opened a second
 * time, the first has to be unmounted, or its sheet is still in the document.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, h } from 'vue'
import { useErrandForm } from '@/common/errand/useErrandForm'
import { useErrandOrder } from '@/common/errand/useErrandOrder'
import { usePointsExchange } from '@/common/points/usePointsExchange'
import BillPayment from '@/components/pay-select-modal/BillPayment.vue'
import { httpRequest } from '@/platform/http'
import { pageKey } from '@/platform/page-hooks'
import { currentPage, reLaunch } from '@/platform/pages'
import { showModal, showToast } from '@/utils/toast'
import { bills, PAYMENT_TIME } from '../../../server/areas/payments/bills'
import { startTestPlatform } from '../../../server/testing'
import type { Bill } from './useBillPayment'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-files', () => ({ pageFile: () => async () => ({}) }))
vi.mock('@/utils/toast')

let platform: ReturnType<typeof startTestPlatform>
let refusal: { code: number; msg: string } | undefined
let unmount = () => {}

beforeEach(() => {
  localStorage.clear()
  for (const level of ['error', 'warn'] as const) vi.spyOn(console, level).mockReturnValue()
  platform = startTestPlatform()
  refusal = undefined
  vi.mocked(showModal).mockResolvedValue(true)
  // Only the counter's call is refused. The call that creates the order still reaches the
  // platform, so a refused purchase leaves an unpaid bill behind.
  vi.mocked(httpRequest).mockImplementation(async request =>
    refusal && request.url.includes('checkoutOrPay')
      ? { status: 200, body: { ...refusal, data: [] } }
      : platform.answer(request),
  )
})
afterEach(() => {
  unmount()
  // `isSheetOpen` searches the whole document and takes the first match, so a leftover container
  // would answer for the next test.
  document.body.replaceChildren()
})

interface Purchase {
  payment: Bill
  buy: () => unknown
}

function exchangePoints(): Purchase {
  const { exchange, payment } = usePointsExchange(() => {})
  return { payment, buy: () => exchange({ id: 716, use_credit1: 1, use_credit2: 1 }, 0) }
}
function orderErrand(): Purchase {
  const form = useErrandForm({ isPlain: true })
  const order = useErrandOrder(form, {
    choices: () => ({}),
    fields: () => ({ acceptAddressId: 2, buyAddressId: 1, extraFee: '{}' }),
    obstacle: () => undefined,
  })
  return { payment: order.payment, buy: order.submit }
}

/**
 * A closed sheet may stay in the document with `display: none`, so finding the element isn't
 * enough.
 */
function isSheetOpen() {
  const sheet = document.querySelector<HTMLElement>('.bottom-modal')
  return sheet !== null && sheet.style.display !== 'none'
}

/** A page that sells: each tap answers what the counter has told; nothing when its sheet opens. */
async function open(path: string, use: () => Purchase) {
  await reLaunch(path)
  const page = currentPage()
  let purchase: Purchase | undefined
  const app = createApp({
    setup() {
      const { payment, buy } = use()
      // `setup` runs during `mount`, so `purchase` is set before the returned function can be
      // called.
      purchase = { payment, buy }
      return () => h(BillPayment, { of: payment })
    },
  })
  if (page) app.provide(pageKey, page)
  app.mount(document.body.appendChild(document.createElement('div')))
  unmount = () => app.unmount()
  await new Promise(resolve => setTimeout(resolve, 20))
  return async () => {
    // Toasts of earlier taps are dropped, so `told` can only find one from this tap.
    vi.mocked(showToast).mockClear()
    const told = () => vi.mocked(showToast).mock.calls.at(-1)?.[0].title
    await purchase?.buy()
    await vi.waitFor(() => expect(isSheetOpen() || told()).toBeTruthy())
    // Clears the flag without calling `leave`: an order that `useBillPayment` keeps in `waiting`
    // is still there for the next tap.
    if (purchase) purchase.payment.isOpen.value = false
    await vi.waitFor(() => expect(isSheetOpen()).toBe(false))
    return told()
  }
}

const PAGES = [
  ['an errand', 'errander', 'plugin-page/errander/index?pageId=1', orderErrand],
  ['a points exchange', 'creditshop', 'supermall-page/order-detail/index?id=716', exchangePoints],
] as const
/**
 * Counts unpaid bills, closed ones included, so the tests compare with a number taken beforehand:
 * one closed and one new order make `before + 2`.
 */
const ordersOf = (type: string) => bills(platform).filter(bill => bill.type === type && !bill.paid).length

it.each(PAGES)('orders %s anew once its order is closed', async (_, type, path, use) => {
  const before = ordersOf(type)
  const buy = await open(path, use)
  await buy()
  // Only the platform's clock moves, not `Date.now`. The second tap therefore still goes for the
  // old order and learns from the refusal that it is closed; the third creates a new one.
  platform.clock.advance(PAYMENT_TIME)
  expect(await buy()).toBe('订单已超时关闭')
  expect(ordersOf(type)).toBe(before + 1)
  expect(await buy()).toBeUndefined()
  expect(ordersOf(type)).toBe(before + 2)
})

it.each(PAGES)('pays the same order for %s after a counter that was busy', async (_, type, path, use) => {
  const before = ordersOf(type)
  refusal = { code: 0, msg: '系统繁忙' }
  expect(await (await open(path, use))()).toBe('系统繁忙')
  // `waiting` is lost with this page, so the next page must find the order in what the app has
  // noted elsewhere.
  unmount()
  refusal = undefined
  // Also when the user has left the page in between
  expect(await (await open(path, use))()).toBeUndefined()
  expect(ordersOf(type)).toBe(before + 1)
})

it.each(PAGES)('does not take an old payment for %s for a new one', async (_, type, path, use) => {
  await (await open(path, use))()
  unmount()
  const earlier = bills(platform).filter(bill => bill.type === type)
  const [left] = earlier.filter(({ paid }) => !paid).slice(-1)
  if (!left) throw new Error('no order')
  // Marks the bill as paid directly on the platform, so the app has had no word of it before the
  // next purchase.
  left.paid = { at: Date.now(), method: 'credit' }
  const buy = await open(path, use)
  // Other questions may come first, such as the price of an exchange; the last one after this
  // point is the one about the earlier order.
  vi.mocked(showModal).mockClear()
  expect(await buy()).toBeUndefined()
  expect(vi.mocked(showModal).mock.lastCall?.[0].content).toBe('上次的订单已支付。是否重新下单？')
  expect(bills(platform).filter(bill => bill.type === type)).toHaveLength(earlier.length + 1)
})
