/*
 * Checks how a store payment starts from an address, a scanned code or the keypad. The helper sets
 * the page's query, answers chosen calls itself and leaves the rest to a test platform, while the
 * submitted orders are collected for the tests to count.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { expectMoney } from '@/base/sent'
import { httpRequest } from '@/platform/http'
import { showModal } from '@/utils/toast'
import { startTestPlatform } from '../../../../server/testing'
import { useStorePayment } from './useStorePayment'

/**
 * One object for the whole module, as the mocked page hands out this very reference; it is emptied
 * and refilled, never replaced.
 */
const query = vi.hoisted((): Record<string, string> => ({}))
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => ({ url: '', path: 'plugin-page/paybill/index', query }),
  // Runs the hook at once, as if the page had just opened.
  onShow: (hook: (reason: string) => void) => hook('open'),
}))
vi.mock('@/base/useOwnPage')
vi.mock('@/utils/toast')

const orders: unknown[] = []
/** Answers the calls whose address holds a key of `answers` with its value. */
function open(launch: Record<string, string>, answers: Record<string, object>) {
  const platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(async request => {
    // Noted before the answer is chosen, so an order counts even if it is then refused.
    if (request.url.endsWith('paybill/submit')) orders.push(JSON.parse(String(request.body)))
    const own = Object.keys(answers).find(path => request.url.includes(path))
    return own ? { status: 200, body: answers[own] } : platform.answer(request)
  })
  for (const name of Object.keys(query)) delete query[name]
  Object.assign(query, launch)
  // The scope gives the composable's watchers an owner, since no component is mounted.
  const payment = effectScope().run(() => useStorePayment({ hasKeypad: true }))
  if (!payment) throw new Error('no payment')
  return payment
}

beforeEach(() => {
  orders.length = 0
  vi.spyOn(console, 'error').mockReturnValue()
})

it('takes an amount for a store whose name can’t be had, and starts no payment for it by itself', async () => {
  const refused = { 'paybill/index': { code: 0, msg: '系统繁忙', data: null } }
  const typed = open({ sid: '3' }, refused)
  // The logged error shows that the store's lookup has failed; the keys are pressed after that.
  await vi.waitFor(() => expect(console.error).toHaveBeenCalled())
  for (const key of '12.5') typed.press(key)
  await typed.pay()
  expect(orders).toMatchObject([{ sid: '3', price: 12.5 }])

  const scanned = open({ q: 'imei=869003&total_fee=250', sid: '3' }, refused)
  await vi.waitFor(() => expect(scanned.amount.value).toBe('2.5'))
  // Waits for the second failure before counting, or the check that no order was added could pass
  // too early. The one order is still the typed 12.5.
  await vi.waitFor(() => expect(console.error).toHaveBeenCalledTimes(2))
  expect(orders).toHaveLength(1)
})

it.each(['code=9003', 'imei=869003&total_fee=250'])(
  'looks for the store of %s in its address too',
  async q => {
    // Lookups by code and by device succeed but find nothing, which leaves the sid of the address
    // to name the store.
    const nothing = { code: 1, msg: '', data: [] }
    const payment = open({ q, sid: '3' }, { getSidByCode: nothing, getSidByImei: nothing })
    await vi.waitFor(() => expect(payment.store.data.value).toMatchObject({ sid: '3', title: /./ }))
  },
)

it('asks before the amount that a device has named is typed and paid once more', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  const scanned = open({ q: 'imei=869003&total_fee=250' }, {})
  // A device that names its amount opens the bill without a key being pressed, which makes the
  // first order.
  await vi.waitFor(() => expect(scanned.bill.isOpen.value).toBe(true))
  expectMoney({ id: scanned.bill.orderId.value, orderType: 'paybill' }, 'wallet')

  const typed = open({ sid: '3' }, {})
  await vi.waitFor(() => expect(typed.store.data.value).toBeDefined())
  // The same 2.5 again, now typed: the question appears once and the count of orders stays at one.
  for (const key of '2.5') typed.press(key)
  await typed.pay()
  expect(showModal).toHaveBeenCalledOnce()
  expect(orders).toHaveLength(1)
})
