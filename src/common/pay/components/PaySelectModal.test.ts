import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, reactive, ref } from 'vue'
import type { CheckoutCounter } from '@/api/pay'
import { doubtOf, expectMoney, placedOrders, send } from '@/base/sent'
import { httpRequest } from '@/platform/http'
import { openMiniProgram, visitMiniProgram } from '@/platform/mini-program'
import { getPaymentProviders, NoPayment, requestPayment } from '@/platform/payment'
import { followTaps, shieldedPlaces } from '@/platform/second-tap'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { outgoing } from '@/utils/request'
import { navPage, openWebPage } from '@/utils/route'
import { showModal, showToast } from '@/utils/toast'
import { setTokenToCache } from '@/utils/user-cache'
import PaySelectModal from './PaySelectModal.vue'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
const page = { root: ref(null), modals: ref(0) }
vi.mock('@/platform/page-hooks', () => ({ usePage: () => page }))
vi.mock('@/platform/pages', async original => ({
  ...(await original<typeof import('@/platform/pages')>()),
  currentPage: () => page,
}))
vi.mock('@/platform/mini-program', () => ({ openMiniProgram: vi.fn(), visitMiniProgram: vi.fn() }))
vi.mock('@/platform/payment', async original => ({
  ...(await original<typeof import('@/platform/payment')>()),
  getPaymentProviders: vi.fn(),
  requestPayment: vi.fn(),
}))
vi.mock('@/utils/route', async original => ({
  ...(await original<typeof import('@/utils/route')>()),
  navPage: vi.fn(),
  openWebPage: vi.fn(),
}))
vi.mock('@/utils/toast', () => ({
  showToast: vi.fn(() => new Promise(resolve => setTimeout(resolve, 1500))),
  showLoading: () => () => {},
  showModal: vi.fn(),
}))

type Answer = { data: unknown } | { refusal: string }
type Server = (path: string, body: Record<string, unknown>) => Answer | Promise<Answer>

const COUNTER = 'checkoutOrPay'
const START = 'initiatePayment'
let calls: { path: string; body: Record<string, unknown> }[]
let server: Server
/** What the order says of itself */
let isPaid: 0 | 1
let unmount: () => void

const callsTo = (path: string) => calls.filter(call => call.path === path)
const toasts = () => vi.mocked(showToast).mock.calls.map(([{ title }]) => title)
const rows = (...values: string[]) => values.map(value => ({ value }))

function counter(fields: Partial<CheckoutCounter> = {}): CheckoutCounter {
  return {
    order: { fee: '12.50', order_sn: 'SN1' },
    member: { credit2: '88.8', brand_credit: 3 },
    payment: rows('credit', 'wechat', 'alipay', 'tng_wallet', 'stripe'),
    ...fields,
  }
}

/** The counter's answer, and one for every payment start. */
const answering =
  (data: CheckoutCounter, start: unknown = {}): Server =>
  path => ({ data: path.startsWith(COUNTER) ? data : start })

beforeEach(() => {
  vi.useFakeTimers({ now: 1_750_000_000_000 })
  vi.clearAllMocks()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.mocked(getPaymentProviders).mockReturnValue(['alipay', 'wxpay'])
  vi.mocked(requestPayment).mockReset()
  vi.mocked(openMiniProgram).mockReset()
  vi.mocked(visitMiniProgram).mockReset()
  localStorage.clear()
  setTokenToCache('t1')
  calls = []
  isPaid = 0
  vi.mocked(httpRequest).mockImplementation(async ({ url, body }) => {
    if (url.includes('order/detail?'))
      return { status: 200, body: { code: 1, data: { order: { id: 7, is_pay: isPaid }, store: { id: 1 } } } }
    const call = { path: url.split('/').pop() ?? '', body: JSON.parse(String(body ?? '{}')) }
    calls.push(call)
    const answer = await server(call.path, call.body)
    return {
      status: 200,
      body: 'refusal' in answer ? { code: 0, msg: answer.refusal } : { code: 1, data: answer.data },
    }
  })
})
afterEach(() => {
  unmount()
  vi.useRealTimers()
})

/** A page that turns the modal off after its reports, as openers do. */
async function openModal(
  props: { orderId?: number; nativeAlipay?: boolean; open?: boolean; retries?: boolean } = {},
) {
  const page = reactive({ orderId: 7, open: true, nativeAlipay: false, retries: false, ...props })
  const events: string[] = []
  const modal = ref<InstanceType<typeof PaySelectModal>>()
  const finish = (event: string) => () => {
    events.push(event)
    page.open = page.retries && event === 'fail'
  }
  const host = document.body.appendChild(document.createElement('div'))
  const app = createApp(() =>
    h(PaySelectModal, {
      ref: modal,
      orderId: page.orderId,
      orderType: 'takeout',
      nativeAlipay: page.nativeAlipay,
      modelValue: page.open,
      'onUpdate:modelValue': (open: boolean) => {
        page.open = open
      },
      onSuccess: finish('success'),
      onLinked: finish('linked'),
      onFail: finish('fail'),
      onCancel: finish('cancel'),
    }),
  )
  app.mount(host)
  unmount = () => {
    app.unmount()
    document.body.replaceChildren()
  }
  await settle()
  return { page, events, modal }
}

const settle = (ms = 0) => vi.advanceTimersByTimeAsync(ms)
const sheet = () => {
  const element = document.querySelector<HTMLElement>('.bottom-modal')
  return element && element.style.display !== 'none' ? element : null
}
const shownRows = () => [...document.querySelectorAll('.pay-row__title')].map(row => row.textContent)

function row(title: string) {
  const found = [...document.querySelectorAll<HTMLElement>('.pay-row')].find(element =>
    element.textContent?.includes(title),
  )
  if (!found) throw new Error(`no row ${title}`)
  return found
}
const closeSheet = () => document.querySelector<HTMLElement>('.bottom-modal__close')?.click()

it('pays once from the balance, however often the row is tapped', async () => {
  server = answering(counter())
  const { events } = await openModal()
  row('余额支付').click()
  row('余额支付').click()
  await nextTick()
  expect(row('余额支付').textContent).toContain('支付中...')
  for (let beat = 0; beat < 8; beat++) {
    await settle(500)
    document.querySelector<HTMLElement>('.pay-row')?.click()
  }
  expect(callsTo(START).map(({ body }) => body)).toEqual([
    { ochannel: 'app', id: 7, order_type: 'takeout', pay_type: 'credit', action: 'pay' },
  ])
  expect(toasts()).toEqual(['支付成功'])
  expect(events).toEqual(['success'])
})

it('asks for nothing that the sheet does not show: a guest has added a dish', async () => {
  server = answering(counter())
  const { events } = await openModal()
  server = answering(counter({ order: { fee: '44.50', order_sn: 'SN1' } }))
  followTaps()
  row('余额支付').dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  row('余额支付').click()
  await settle()
  expect(callsTo(START)).toEqual([])
  expect(toasts()).toEqual(['价格已更新，请确认后再支付'])
  expect(sheet()?.textContent).toContain('44.5')
  expect(shieldedPlaces.value).toHaveLength(2)
  row('余额支付').click()
  await settle(2000)
  expect(callsTo(START)).toHaveLength(1)
  expect(events).toEqual(['success'])
})

it.each(['余额支付', '支付宝'])(
  'remembers what %s has bought until the user has read of it',
  async method => {
    server = answering(counter(), { orderInfo: 'signed-order' })
    vi.mocked(requestPayment).mockResolvedValue('requestPayment:ok')
    const order = { id: 7, orderType: 'takeout' }
    await send(
      { what: 'errand', placed: () => order },
      outgoing(async () => 7),
    )
    const { events } = await openModal()
    isPaid = 1
    row(method).click()
    await settle(1400)
    // Should the phone end the app now, another one asks.
    expect([toasts(), placedOrders('errand').length, doubtOf(order)]).toEqual([['支付成功'], 1, 'wallet'])
    await settle(100)
    expect([events, placedOrders('errand').length, doubtOf(order)]).toEqual([['success'], 0, ''])
  },
)

it('pays nothing while nobody can say what the order costs by now', async () => {
  server = answering(counter())
  const { page, events } = await openModal()
  let lose = () => {}
  server = path =>
    path.startsWith(COUNTER)
      ? new Promise((_, reject) => {
          lose = () => reject(new TypeError('offline'))
        })
      : { data: {} }
  row('余额支付').click()
  await settle(5000)
  lose()
  await settle()
  expect([callsTo(START), toasts(), events, page.open]).toEqual([[], [expect.any(String)], [], true])
  server = answering(counter())
  row('余额支付').click()
  await settle(2000)
  expect([callsTo(START).length, events]).toEqual([1, ['success']])
})

it.each([
  ['a user', true, ['余额支付', '支付宝推荐使用', 'TNG钱包推荐使用']],
  ['a guest', false, ['余额支付']],
])('offers %s the methods that the app can settle', async (_, loggedIn, titles) => {
  if (!loggedIn) localStorage.clear()
  server = answering(counter())
  await openModal()
  expect(shownRows()).toEqual(titles)
  expect(calls[0]?.path).toBe(loggedIn ? COUNTER : `${COUNTER}NoLogin`)
})

it.each<[string, Answer, string]>([
  ['refuses', { refusal: '订单已取消' }, '订单已取消'],
  ['names no method', { data: counter({ payment: [] }) }, '无收款方式'],
  [
    'names none that can be used here',
    { data: counter({ payment: rows('wechat', 'stripe') }) },
    '无收款方式',
  ],
  ['names no amount', { data: counter({ order: { fee: '', order_sn: 'SN1' } }) }, '未知错误'],
])('closes with the reason when the counter %s', async (_, answer, title) => {
  server = () => answer
  const { page, events } = await openModal()
  expect([toasts(), page.open, sheet()]).toEqual([[title], false, null])
  await settle(3000)
  expect(events).toEqual([])
  expect(calls).toHaveLength(1)
})

it.each<[string, 0 | 1, string[]]>([
  ['settles a zero amount on the server', 0, [COUNTER, 'zeroPay']],
  ['asks for no money that has arrived from a wallet meanwhile', 1, []],
])('%s', async (_, paid, expected) => {
  isPaid = paid
  if (paid) expectMoney({ id: 7, orderType: 'takeout' }, 'wallet')
  server = answering(counter({ order: { fee: '0.00', order_sn: 'SN1' } }))
  const { events } = await openModal()
  expect(sheet()).toBeNull()
  await settle(1500)
  expect(calls.map(({ path }) => path)).toEqual(expected)
  expect([toasts(), events]).toEqual([['支付成功'], ['success']])
})

it('asks for another method when the balance is too low, but leaves the brand balance to the server', async () => {
  server = answering(
    counter({ member: { credit2: 5, brand_credit: 3 }, payment: rows('credit', 'brand_credit') }),
  )
  await openModal()
  row('当前账户余额').click()
  expect(toasts()).toEqual(['余额不足'])
  expect(callsTo(START)).toHaveLength(0)
  row('品牌余额支付').click()
  await settle()
  expect(callsTo(START).map(({ body }) => body.pay_type)).toEqual(['brand_credit'])
})

it('follows the clock to the deadline, and then asks the counter', async () => {
  server = answering(counter({ order: { fee: 1, order_sn: 'SN1', pay_endtime: 1_750_000_125.7 } }))
  const { page } = await openModal()
  const header = () => document.querySelector('.pay-sheet__deadline')?.textContent?.trim()
  expect(header()).toBe(', 请在02:05内支付')
  vi.setSystemTime(Date.now() + 60_000)
  await settle(1000)
  expect(header()).toBe(', 请在01:04内支付')
  server = () => ({ refusal: '订单已超时' })
  await settle(65_000)
  expect([page.open, toasts()]).toEqual([false, ['订单已超时']])
})

it('writes a deadline that is hours away in minutes', async () => {
  server = answering(counter({ order: { fee: 1, order_sn: 'SN1', pay_endtime: 1_750_010_767 } }))
  await openModal()
  expect(document.querySelector('.pay-sheet__deadline')?.textContent).toContain('请在179:27内')
})

it.each([
  [
    'completed',
    async () => {
      isPaid = 1
      return 'requestPayment:ok'
    },
    '支付成功',
    'success',
  ],
  ['left', () => Promise.reject(new NoPayment('用户中途取消')), '用户中途取消', 'fail'],
])(
  'tells how the Alipay sheet was %s, and takes no tap while it is open',
  async (_, outcome, title, event) => {
    server = answering(counter(), { orderInfo: 'signed-order' })
    let answer = () => {}
    vi.mocked(requestPayment).mockImplementation(async () => {
      await new Promise<void>(resolve => {
        answer = resolve
      })
      return outcome()
    })
    const { events } = await openModal()
    row('支付宝').click()
    await settle(5000)
    row('余额支付').click()
    await settle()
    expect(requestPayment).toHaveBeenCalledExactlyOnceWith({ provider: 'alipay', orderInfo: 'signed-order' })
    expect(callsTo(START)).toHaveLength(1)
    expect(toasts()).toEqual([])
    answer()
    await settle(1500)
    expect([toasts(), events]).toEqual([[title], [event]])
  },
)

it('reports a refused payment start, and pays at the next try', async () => {
  let refused = false
  server = path => {
    if (path.startsWith(COUNTER)) return { data: counter() }
    if (refused) return { data: {} }
    refused = true
    return { refusal: '支付通道繁忙' }
  }
  const { page, events } = await openModal()
  row('余额支付').click()
  await settle(1500)
  expect([toasts(), events]).toEqual([['支付通道繁忙'], ['fail']])
  page.open = true
  await settle()
  row('余额支付').click()
  await settle(1500)
  expect(events).toEqual(['fail', 'success'])
})

it.each<[string, (pay: () => void) => void, string]>([
  [
    'the balance paid, but its answer was lost',
    pay => {
      server = path => {
        if (path.startsWith(COUNTER)) return { data: counter() }
        pay()
        throw new TypeError('offline')
      }
    },
    '余额支付',
  ],
  [
    'Alipay said no, but took the money',
    pay => {
      server = answering(counter(), { orderInfo: 'signed-order' })
      vi.mocked(requestPayment).mockImplementation(async () => {
        pay()
        throw new NoPayment('支付失败')
      })
    },
    '支付宝',
  ],
])('asks the order when %s', async (_, play, method) => {
  play(() => {
    isPaid = 1
  })
  const { events } = await openModal()
  row(method).click()
  await settle(1500)
  expect([toasts(), events]).toEqual([['支付成功'], ['success']])
})

it('looks at the order when the server refuses another try in the open sheet', async () => {
  const unpaid = answering(counter(), { orderInfo: 'signed-order' })
  server = (path, body) => (isPaid ? { refusal: '订单已支付，请勿重复支付' } : unpaid(path, body))
  vi.mocked(requestPayment).mockRejectedValue(new NoPayment('支付失败'))
  const { events } = await openModal({ retries: true })
  row('支付宝').click()
  await settle(1500)
  // The provider said no: an order placed now asks nothing.
  expect(doubtOf({ id: 7, orderType: 'takeout' })).toBe('')
  isPaid = 1
  row('余额支付').click()
  await settle(1500)
  expect([toasts(), events]).toEqual([
    ['支付失败', '支付成功'],
    ['fail', 'success'],
  ])
})

it.each([
  ['three seconds late', 3000, []],
  ['much later', 60_000, ['上次支付的结果正在确认，可能已经扣款。是否继续支付？']],
])(
  'waits for the server, which hears of a payment %s, and never asks for it again unasked',
  async (_, time, questions) => {
    server = answering(counter(), { orderInfo: 'signed-order' })
    vi.mocked(requestPayment).mockImplementation(async () => {
      setTimeout(() => {
        isPaid = 1
      }, time)
      return 'requestPayment:ok'
    })
    const first = await openModal()
    row('支付宝').click()
    await settle(1000)
    expect([toasts(), row('支付宝').textContent]).toEqual([[], expect.stringContaining('支付中...')])
    await settle(5000)
    expect([toasts(), first.events]).toEqual([['支付成功'], ['success']])

    // The order's own page has a modal of its own.
    unmount()
    await openModal()
    vi.mocked(showModal).mockResolvedValue(false)
    if (questions.length) row('余额支付').click()
    await settle()
    expect(vi.mocked(showModal).mock.calls.map(([{ content }]) => content)).toEqual(questions)
    expect(callsTo(START)).toHaveLength(1)
  },
)

it('reports a close by the user once its toast is gone', async () => {
  server = answering(counter())
  const { page, events } = await openModal()
  closeSheet()
  await settle(1499)
  expect([page.open, toasts(), events]).toEqual([false, ['取消支付'], []])
  await settle(1)
  expect(events).toEqual(['cancel'])
})

it.each([
  ['the modal was turned off', false],
  ['the modal was opened for another order', true],
])('drops a payment answer that arrives after %s', async (_, reopened) => {
  let answerStart = (_answer: Answer) => {}
  server = path =>
    path.startsWith(COUNTER)
      ? { data: counter() }
      : new Promise(resolve => {
          answerStart = resolve
        })
  const { page, events } = await openModal()
  row('支付宝').click()
  await settle()
  page.open = false
  await settle()
  if (reopened) {
    page.orderId = 8
    page.open = true
    await settle()
  }
  answerStart({ data: { orderInfo: 'order 7' } })
  await settle(3000)
  expect(requestPayment).not.toHaveBeenCalled()
  expect([toasts(), events]).toEqual([[], []])
  if (!reopened) return
  row('余额支付').click()
  await settle()
  expect(callsTo(START).at(-1)?.body.id).toBe(8)
})

it('shows the counter of the order that was opened last', async () => {
  const late: ((answer: Answer) => void)[] = []
  server = () => new Promise(resolve => late.push(resolve))
  const { page } = await openModal()
  page.open = false
  await settle()
  Object.assign(page, { orderId: 8, open: true })
  await settle()
  late[1]?.({ data: counter({ order: { fee: 8, order_sn: 'SN8' } }) })
  late[0]?.({ data: counter({ order: { fee: 7, order_sn: 'SN7' } }) })
  await settle()
  expect(document.querySelector('.pay-sheet__fee')?.textContent).toBe('RM8')
})

it('opens the link that the counter names instead of reporting success', async () => {
  server = answering(counter({ pay_direct_url: '/pages/mine/mine' }))
  const { page, events } = await openModal()
  row('余额支付').click()
  await settle(3000)
  expect(navPage).toHaveBeenCalledExactlyOnceWith('/pages/mine/mine')
  expect([page.open, toasts(), events]).toEqual([false, [], ['linked']])
})

it.each([
  ['https://pay.example/tng?a=1&b=2', 'takeout:7', []],
  ['javascript:alert(1)', null, ['支付失败']],
])("leaves a Touch 'n Go payment to its opener (%s)", async (url, noted, titles) => {
  server = answering(counter(), { url })
  const { events } = await openModal()
  row('TNG钱包').click()
  await settle()
  expect(getStorageSync('tng_wallet')).toBe(noted)
  expect(vi.mocked(openWebPage).mock.calls).toEqual(noted ? [[url]] : [])
  expect([toasts(), events]).toEqual([titles, []])
})

const sorvikCounter = counter({ payment: rows('helibao_wechat'), is_sorvik: 1 })
const guotongCounter = counter({
  payment: rows('guotong_wechat'),
  guotongInfo: { agetId: 'A', custId: 'C' },
})
const payByOnlyMethod = async (data: CheckoutCounter) => {
  server = answering(data)
  const opened = await openModal({ open: false })
  opened.modal.value?.getCheckoutCounterData(false)
  await settle()
  return opened
}

it('takes only the word of this visit to the Sorvik cashier', async () => {
  setStorageSync('sorvikPaySuccess', 1)
  const { events } = await payByOnlyMethod(sorvikCounter)
  expect(openMiniProgram).toHaveBeenCalledWith(
    expect.objectContaining({
      path: 'pages/index/ing',
      extraData: expect.objectContaining({ order_id: 7, order_type: 'takeout' }),
    }),
  )
  await settle(4000)
  expect(toasts()).toEqual([])
  setStorageSync('sorvikPaySuccess', 1)
  isPaid = 1
  await settle(1000 + 1500)
  await settle(40_000)
  expect([toasts(), events]).toEqual([['支付成功'], ['success']])
  expect(getStorageSync('sorvikPaySuccess')).toBeNull()
})

it('gives up on the Sorvik cashier after 31 readings', async () => {
  const { events } = await payByOnlyMethod(sorvikCounter)
  await settle(30_999)
  expect(toasts()).toEqual([])
  await settle(60_000)
  expect([toasts(), events]).toEqual([['请查看是否支付完成，支付结果尚未确认'], ['fail']])
})

it.each([
  ['Sorvik', sorvikCounter],
  ['Guotong', guotongCounter],
])(
  'hears no more from the %s cashier once another order is opened, but may have paid there',
  async (_, data) => {
    vi.mocked(visitMiniProgram).mockImplementation(
      (_, signal) =>
        new Promise((_, reject) => signal.addEventListener('abort', () => reject(signal.reason))),
    )
    const { page, events } = await payByOnlyMethod(data)
    Object.assign(page, { orderId: 8, open: true })
    server = answering(counter())
    await settle()
    setStorageSync('sorvikPaySuccess', 1)
    await settle(40_000)
    expect([toasts(), events]).toEqual([[], []])
    expect(doubtOf({ id: 7, orderType: 'takeout' })).toBe('wallet')
  },
)

it.each<[string, 0 | 1, string, string]>([
  ['paid', 1, '支付成功', 'success'],
  ['unpaid', 0, '请查看是否支付完成，支付结果尚未确认', 'fail'],
])('asks the order after the Guotong cashier, which says %s', async (_, afterwards, title, event) => {
  let comeBack = () => {}
  vi.mocked(visitMiniProgram).mockReturnValue(
    new Promise(resolve => {
      comeBack = resolve
    }),
  )
  const { events } = await payByOnlyMethod(guotongCounter)
  const path = vi.mocked(visitMiniProgram).mock.calls[0]?.[0].path ?? ''
  expect(JSON.parse(decodeURIComponent(path.split('?d=')[1] ?? ''))).toEqual({
    AGET_ID: 'A',
    CUST_ID: 'C',
    THREE_ORDER_NO: 'SN1',
    TxnAmt: '12.50',
    ACCESS_TYPE: '02',
    PAY_WAY: '8',
    interface: '000002',
    timeStamp: '1750000000',
  })
  await settle(60_000)
  expect(toasts()).toEqual([])
  isPaid = afterwards
  comeBack()
  await settle(1500)
  expect([toasts(), events]).toEqual([[title], [event]])
})

it('lets the Alipay sheet decide over a guest who came in through Alipay', async () => {
  localStorage.clear()
  server = answering(counter(), { orderInfo: 'guest-order' })
  vi.mocked(requestPayment).mockRejectedValue(new NoPayment('支付失败'))
  const { modal, events } = await openModal({ open: false, nativeAlipay: true })
  modal.value?.getCheckoutCounterData(false)
  await settle(1500)
  expect(requestPayment).toHaveBeenCalledWith({ provider: 'alipay', orderInfo: 'guest-order' })
  expect([toasts(), events]).toEqual([['支付失败'], ['fail']])
})
