/*
 * Mounts the real page stack and drives the tray order page through navigation, buttons and a
 * stepped clock, while a test platform answers its requests. Before each test the platform is
 * started afresh and the order page is opened on a meal that is ready. The tests then judge by the
 * text in the document, the paths on the stack and the requests counted at httpRequest. Pages
 * render and load asynchronously, so most checks wait for a text before they go on.
 */
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { createApp, h } from 'vue'
import { bindTrayApi, getAbnormalOrderApi } from '@/api/tray'
import { remindOfUnpaidTray } from '@/common/order/unpaid-tray'
import { useOrderPayment } from '@/common/pay/useBillPayment'
import { findUnpaidMeal } from '@/common/tray/unpaid-meal'
import PageStack from '@/components/page-stack/PageStack.vue'
import { httpRequest } from '@/platform/http'
import {
  currentPage,
  getCurrentPages,
  navigateBack,
  navigateTo,
  reLaunch,
  startPages,
} from '@/platform/pages'
import { scanCode } from '@/platform/scan'
import { startTestPlatform } from '../../../../server/testing'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
// The spy keeps the real payment code running and records its calls, from which tests take the
// `paid` callback to finish a payment by hand.
vi.mock('@/common/pay/useBillPayment', { spy: true })
vi.mock('@/platform/scan')

const [ORDER, OTHER] = ['/tray-page/order/orderDetail', '/system-page/help-center/index']
const paths = () => getCurrentPages().map(({ path }) => `/${path}`)
/**
 * Throwing makes waitFor try again until a button with exactly this text is there; it is then
 * clicked once.
 */
const press = (text: string) =>
  vi.waitFor(() => {
    const button = [...document.querySelectorAll('button')].find(found => found.textContent?.trim() === text)
    if (!button) throw new Error(`no ${text}`)
    button.click()
  })
const asked = (call: string) =>
  vi.mocked(httpRequest).mock.calls.filter(([{ url }]) => url.endsWith(call)).length

const app = createApp(PageStack)
// One app serves all tests, so the pages of the last test stay until beforeEach relaunches.
beforeAll(() => {
  app.config.warnHandler = () => {}
  app.mount(document.body.appendChild(document.createElement('div')))
  startPages({ render: () => h('p') })
})
afterAll(() => app.unmount())

let platform: ReturnType<typeof startTestPlatform>
beforeEach(async () => {
  // Only intervals are faked: the test steps the polling by hand, while timeouts run as usual.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  platform = startTestPlatform()
  await platform.dev('settings', { trayMeal: true })
  // The reset clears the counted calls and drops any answer that an earlier test has laid over the
  // platform's.
  vi.mocked(httpRequest).mockReset().mockImplementation(platform.answer)
  await reLaunch('/pages/index/index')
  await navigateTo(ORDER)
  await vi.waitFor(() => expect(document.body.textContent).toContain('可以取餐啦'))
})

it('follows the scales only while the user looks at the order', async () => {
  // Opening the page has already made requests, so only the difference counts.
  const before = asked('getIngOrder')
  vi.advanceTimersByTime(5000)
  expect(asked('getIngOrder')).toBe(before + 1)

  await navigateTo(OTHER)
  vi.advanceTimersByTime(60_000)
  expect(asked('getIngOrder')).toBe(before + 1)

  // The clock doesn't move here, so this request must come from the return itself and not from the
  // interval.
  navigateBack()
  expect(asked('getIngOrder')).toBe(before + 2)
})

it('asks once what is still due when the meal is over, and then for the next meal alone', async () => {
  // Only getIngOrder is replaced, by an answer without a meal; everything else still goes to the
  // platform.
  const { answer } = platform
  vi.mocked(httpRequest).mockImplementation(request =>
    request.url.endsWith('getIngOrder')
      ? Promise.resolve({ status: 200, body: { code: 1, msg: '', data: {} } })
      : answer(request),
  )
  vi.advanceTimersByTime(5000)
  await vi.waitFor(() => expect(document.body.textContent).toContain('暂无绑定'))
  // Counted once the page says that nothing is bound, so the questions about what is due lie
  // before it and the next five seconds may bring getIngOrder alone.
  const before = vi.mocked(httpRequest).mock.calls.length
  vi.advanceTimersByTime(5000)
  const calls = vi.mocked(httpRequest).mock.calls.slice(before)
  expect(calls.map(([{ url }]) => url.split('/').at(-1))).toEqual(['getIngOrder'])
})

it('finds the earlier meal where the server only says that there is one', async () => {
  await expect(bindTrayApi('3004').transmit()).rejects.toMatchObject({ code: 4 })
  // The real record is read first for its id, because the answer put in its place below is a bare
  // `true` and findUnpaidMeal has to get the id in another way.
  const { data } = await getAbnormalOrderApi()
  const { answer } = platform
  vi.mocked(httpRequest).mockImplementation(request =>
    request.url.endsWith('getAbnormalOrder')
      ? Promise.resolve({ status: 200, body: { code: 1, msg: '', data: { data: true } } })
      : answer(request),
  )
  expect(await findUnpaidMeal()).toMatchObject({ id: typeof data === 'object' && data.id })
})

it('shows the earlier meal to whoever comes to pay it, and the one under way to everybody else', async () => {
  // This plate is refused until the last meal is paid.
  await expect(bindTrayApi('3004').transmit()).rejects.toMatchObject({ code: 4 })
  await reLaunch('/pages/index/index')
  const page = currentPage()
  if (!page) throw new Error('no page')
  // Awaited only after the press, so that the dialog can be answered while the reminder is still
  // pending.
  const reminded = remindOfUnpaidTray(page)
  await press('前往支付')
  await reminded
  await vi.waitFor(() => expect(document.body.textContent).toContain('待支付'))

  // Its plates are free again.
  await vi.waitFor(() => expect(document.body.textContent).not.toContain('可以取餐啦'))
  // The plate number is read off the page, as the four digits after 餐盘, and given to the mocked
  // scanner as the text of a scanned code.
  const [, plate] = document.body.textContent?.match(/餐盘(\d{4})/) ?? []
  vi.mocked(scanCode).mockResolvedValue(`plate_no=${plate}`)
  await press('继续绑盘')
  await vi.waitFor(() => expect(document.body.textContent).toContain('确认绑定该托盘吗'))

  // Opened without the reminder, the same page has to show the meal under way again.
  await reLaunch('/pages/index/index')
  await navigateTo(ORDER)
  await vi.waitFor(() => expect(document.body.textContent).toContain('可以取餐啦'))
})

it('takes nobody away from another page when the payment is done late', async () => {
  // Belongs to the order page that beforeEach opened; it is called only after the user has moved
  // on.
  const paid = vi.mocked(useOrderPayment).mock.lastCall?.[0].paid
  await navigateTo(OTHER)
  paid?.(1, true)
  await vi.waitFor(() => expect(paths()).toEqual(['/pages/index/index', OTHER]))
})

it('offers the recharge when the plate is refused for the balance after the earlier meal was paid', async () => {
  await reLaunch('/pages/index/index')
  // The old page's text has to go first, or the later wait for the same words could be met by it.
  await vi.waitFor(() => expect(document.body.textContent).not.toContain('可以取餐啦'))
  const { mock } = vi.mocked(useOrderPayment)
  // This spy is not reset between tests. Waiting for one more call makes sure that lastCall
  // belongs to the page just opened.
  const before = mock.calls.length
  await navigateTo(`${ORDER}?plate_no_not_bind_by_not_pay_order=3002`)
  await vi.waitFor(() => expect(mock.calls.length).toBe(before + 1))
  await vi.waitFor(() => expect(document.body.textContent).toContain('可以取餐啦'))
  mock.lastCall?.[0].paid(1, true)
  await press('确认')
  // Gets 3000 ms, as the default of one second may be too short for the refusal to show.
  await vi.waitFor(() => expect(document.body.textContent).toContain('绑盘失败'), 3000)
  expect(paths()).toEqual(['/pages/index/index', ORDER])
  await press('前往充值')
  await vi.waitFor(() => expect(paths().at(-1)).toBe('/system-page/balance-recharge/index'))
})
