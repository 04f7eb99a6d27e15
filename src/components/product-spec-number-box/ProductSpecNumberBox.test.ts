/*
 * Mounts the real stepper in a DOM and checks what a tap shows, sends and reports, with the
 * network, toasts, vibration and navigation replaced by mocks. Reads are answered at once from
 * `specs` and `inCart`, while cart changes stay parked in `answers` until a test releases them, so
 * the state between a tap and its answer can be inspected. A test mounts with `show`, clicks with
 * `tap`, releases the oldest parked change with `answer`, then compares `sent`, the events and the
 * count on screen.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, reactive, ref } from 'vue'
import { httpRequest } from '@/platform/http'
import { navigateTo } from '@/platform/pages'
import { showToast } from '@/utils/toast'
import { clearCacheToken, setTokenToCache } from '@/utils/user-cache'
import ProductSpecNumberBox from './ProductSpecNumberBox.vue'
import type { StepperProps } from './props'

vi.mock('@/utils/toast', () => ({ showToast: vi.fn() }))
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/device', () => ({ vibrate: async () => {}, callPhone: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => ({ path: '', root: ref(document.body), modals: ref(0) }),
}))

// Everything but `navigateTo` stays real, so a test can see where a tap leads without going there.
vi.mock('@/platform/pages', async importOriginal => ({
  ...(await importOriginal<object>()),
  navigateTo: vi.fn(async () => {}),
}))

/**
 * The second option has a stock of 2, which the stock test runs into; the first has no limit.
 */
const specs = {
  options: [
    { id: 301, name: '中杯', price: 12.9, total: -1 },
    { id: 302, name: '大杯', price: 14.9, total: 2 },
  ],
  attrs: [
    { name: '冰量', label: ['正常冰', '少冰'] },
    { name: '甜度', label: ['正常糖', '半糖', '无糖'] },
  ],
  materials: [41, 42, 43].map(id => ({ id, name: `加料${id}`, price: 1 })),
}
const accepted = { code: 1, data: {} }

/** Cart changes wait here until the test answers them. */
let answers: ((body: object) => void)[]
let sent: { path: string; body: Record<string, unknown> }[]
let inCart: Record<string, { num: number }>
let unmount = () => {}

beforeEach(() => {
  // A token makes the user logged in; the guest test takes it away again.
  setTokenToCache('t1')
  answers = []
  sent = []
  inCart = {}
  // Fake timers let the waits of one and five seconds in the cart steps pass at once.
  vi.useFakeTimers()
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // A flight that never ends: taps must not wait for it.
  Element.prototype.animate = () => ({ finished: new Promise(() => {}) }) as unknown as Animation
  vi.mocked(httpRequest).mockImplementation(async ({ method, url, body }) => {
    // Keeps only what stands between `/api/` and the query, such as `user.store.goods/cart`.
    const path = url.replace(/^.*\/api\/|\?.*$/g, '')
    if (method === 'GET')
      return {
        status: 200,
        body: { code: 1, data: path.endsWith('cartOption') ? { cartOptions: inCart } : specs },
      }
    // Recorded before the answer is awaited, so `sent` also holds the change still on its way.
    sent.push({ path, body: JSON.parse(String(body)) })
    return new Promise(resolve => answers.push(answer => resolve({ status: 200, body: answer })))
  })
})
afterEach(() => {
  unmount()
  vi.useRealTimers()
})

function show(given: StepperProps) {
  // Reactive, so a test that sets `props.value` later acts as the parent bringing a new count.
  const props = reactive<StepperProps>({ sid: 7, goodId: 9, value: 0, ...given })
  const events: unknown[][] = []
  const report = (name: string) => (payload: unknown) => void events.push([name, payload])
  const listeners = {
    onChange: report('change'),
    onAddNum: report('add-num'),
    onReduceNum: report('reduce-num'),
    onInputNum: report('input-num'),
  }
  const app = createApp(() => h(ProductSpecNumberBox, { ...props, ...listeners }))
  app.mount(document.body.appendChild(document.createElement('div')))
  unmount = () => app.unmount()
  return { props, events }
}

/**
 * Flushes pending promises and due timers without moving the clock, so no waiting time runs out
 * here.
 */
const settled = () => vi.advanceTimersByTimeAsync(0)
/**
 * Matches a whole label or the start of the text, so an option is found even when more text
 * follows its name.
 */
const button = (name: string) =>
  [...document.querySelectorAll('button')].find(
    item => item.getAttribute('aria-label') === name || item.textContent?.trim().startsWith(name),
  )
async function tap(...names: string[]) {
  for (const name of names) {
    const found = button(name)
    if (!found) throw new Error(`There is no button ${name}`)
    found.click()
    // The next button is looked up only after the render, but no answer is awaited: these are fast
    // taps.
    await nextTick()
  }
}
async function answer(body: object = accepted) {
  answers.shift()?.(body)
  await settled()
}
const count = () => document.querySelector('[aria-label^="数量"]')?.textContent?.trim() ?? '0'
const toast = () => vi.mocked(showToast).mock.lastCall?.[0].title

it('adds the chosen spec with one call', async () => {
  const { events } = show({ type: 1 })
  await tap('选规格')
  await settled()
  await tap('大杯', '少冰', '无糖', '加料43', '加料41', '增加')
  await answer()
  // The key is built from positions: 302, then group 0 label 1 (`0s1`) and group 1 label 2
  // (`1s2`), then one each of 41 and 43. The add-ons come in ascending order although 43 was
  // tapped first.
  expect(sent).toEqual([
    {
      path: 'user.store.goods/cart',
      body: {
        sid: 7,
        goods_id: 9,
        spellrice_id: '',
        option_id: '302_0s1v1s2_41m1n43m1',
        sign: '+',
        type: '',
        table_id: '',
        activity_id: 0,
        num: 1,
        miniProgramPath: '',
      },
    },
  ])
  expect(events).toEqual([
    ['change', { type: 'add', value: 0 }],
    ['add-num', 0],
  ])
})

it('sells goods whose specs turn out to be none', async () => {
  // The single answer goes to the first request, which is the one for the specs because the dialog
  // starts it before the counts.
  vi.mocked(httpRequest).mockResolvedValueOnce({ status: 200, body: { code: 1, data: [] } })
  show({ type: 1, title: '白饭' })
  await tap('选规格')
  await settled()
  await tap('增加')
  expect(sent.map(({ body }) => body.option_id)).toEqual([''])
})

it('counts what is on its way against the stock of an option', async () => {
  inCart = { '302_0s0v1s0': { num: 1 } }
  show({ type: 1, value: 1 })
  await tap('选规格')
  await settled()
  // One in the cart plus one on its way reaches the stock of 2, so the second plus sends nothing.
  await tap('大杯', '增加', '增加')
  expect(count()).toBe('2')
  // Must change before the answer: the open dialog reloads its counts after the last change, and
  // an old 1 would replace the 2.
  inCart = { '302_0s0v1s0': { num: 2 } }
  await answer()
  expect([sent.length, count()]).toEqual([1, '2'])
})

it.each<[string, StepperProps, string, object]>([
  ['a plain goods', {}, 'user.store.goods/cart', { option_id: '', table_id: '' }],
  ['table 0 as no table', { tableId: '0' }, 'user.store.goods/cart', { table_id: '' }],
  ['a goods at a table', { tableId: 5 }, 'user.store.table/cart', { option_id: '', table_id: 5 }],
  [
    'a cart line by its own key',
    { operationFrom: 'shoppingCart', optionId: '301_0s0' },
    'user.store.goods/cart',
    { option_id: '301_0s0' },
  ],
])('changes %s', async (_, props, path, body) => {
  show(props)
  await tap('增加')
  expect(sent).toEqual([{ path, body: expect.objectContaining({ ...body, sign: '+', num: 1 }) }])
})

it('sends every fast tap once, in order, and none beyond the limit', async () => {
  const { events } = show({ buy_limit: 3 })
  await tap('增加', '增加', '增加', '增加')
  expect([count(), sent.length, toast()]).toEqual(['3', 1, '限购3份'])
  // Each answer lets the next waiting change go, giving 2 and then 3 calls; the third answer finds
  // none waiting.
  for (const calls of [2, 3, 3]) {
    await answer()
    expect([count(), sent.length]).toEqual(['3', calls])
  }
  expect(events.filter(([name]) => name === 'change')).toHaveLength(3)
})

it('says why a change is refused and takes it back', async () => {
  const { events } = show({ value: 0 })
  // The screen nets plus, minus, plus to 1. Once the first plus is refused, the minus is dropped
  // without a request and the second plus goes out.
  await tap('增加', '减少', '增加')
  await answer({ code: 0, msg: '商品库存不足' })
  expect(toast()).toBe('商品库存不足')
  // Nothing was put in, so the minus has nothing to take out.
  expect(sent.map(({ body }) => body.sign)).toEqual(['+', '+'])
  expect([count(), events]).toEqual(['1', []])
  await answer({ code: 0, msg: '店铺休息中' })
  expect([count(), toast(), events]).toEqual(['0', '店铺休息中', []])
})

it("bridges the time until the parent's count and ends at it", async () => {
  const { props } = show({ value: 1 })
  await tap('增加', '增加')
  await answer()
  await answer()
  // The parent lags with 2 against the confirmed 3. That starts the one-second wait, so 3 stays on
  // screen; when the parent reaches 3, its own count takes over again.
  props.value = 2
  await settled()
  expect(count()).toBe('3')
  props.value = 3
  await settled()
  props.value = 8
  await settled()
  expect(count()).toBe('8')

  await tap('减少')
  await answer()
  expect(count()).toBe('7')
  // The parent never confirms the 7, so after five seconds its 8 counts as the truth.
  await vi.advanceTimersByTimeAsync(5000)
  expect(count()).toBe('8')
})

it.each<[string, StepperProps, string]>([
  ['no stock', { max: 0 }, '已售完'],
  ['a resting store', { disabled: true, value: 2 }, ''],
  ['a resting store in the cart', { disabled: true, value: 2, operationFrom: 'shoppingCart' }, '2'],
])('shows %s', async (_, props, text) => {
  // The whole text is compared, so anything else on screen would fail the case.
  show(props)
  expect(document.body.textContent?.trim()).toBe(text)
})

it('leads a guest to the login, with nothing sent and nothing said', async () => {
  clearCacheToken()
  // Toasts of earlier tests would otherwise count as something said here.
  vi.mocked(showToast).mockClear()
  const animate = vi.spyOn(Element.prototype, 'animate')
  show({})
  await tap('增加')
  expect(navigateTo).toHaveBeenCalledExactlyOnceWith('/user-info-page/login/login?from=expireLogin')
  expect([sent, animate.mock.calls, vi.mocked(showToast).mock.calls]).toEqual([[], [], []])
})
