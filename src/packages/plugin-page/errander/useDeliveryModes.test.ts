import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import { useErrandForm } from '@/common/errand/useErrandForm'
import { useErrandOrder } from '@/common/errand/useErrandOrder'
import { showModal } from '@/utils/toast'
import { useDeliveryModes } from './useDeliveryModes'

const { ask, shows } = vi.hoisted(() => ({ ask: vi.fn(), shows: new Set<(reason: string) => void>() }))
vi.mock('@/utils/request', async original => ({
  ...(await original<typeof import('@/utils/request')>()),
  default: { get: ask, post: ask },
}))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => ({ url: '' }),
  usePageQuery: () => ({ pageId: '3' }),
  takeQuery: () => undefined,
  useView: () => ({ refreshing: ref(false) }),
  onReconnect: () => {},
  onPullDownRefresh: () => {},
  onShow: (hook: (reason: string) => void) => shows.add(hook),
}))
vi.mock('@/base/useOwnPage')
vi.mock('@/utils/toast')

const place = (id: number) => ({
  ...{ id, username: '', mobile: '', sex: '', address: '', number: '' },
  lat: id,
  lng: id,
})
const standard = { duration: '30分钟', delivery_fee: 5 }
let prices: () => unknown
const orders = () => ask.mock.calls.filter(([path]) => path.endsWith('createOrder'))

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  localStorage.clear()
  for (const level of ['error', 'warn'] as const) vi.spyOn(console, level).mockReturnValue()
  ask.mockImplementation(async (path: string) =>
    path.endsWith('getTimePrice')
      ? prices()
      : path.endsWith('createOrder')
        ? { data: 9 }
        : { title: '1对1直送' },
  )
})
afterEach(() => vi.useRealTimers())

async function openForm() {
  const form = useErrandForm({ soonest: '立即配送', weight: 5, isPlain: true })
  const modes = useDeliveryModes(form)
  const order = useErrandOrder(form, {
    choices: () => ({ delivery: modes.fee.value }),
    obstacle: () => undefined,
    quote: modes.quote,
  })
  for (const show of shows) show('open')
  await form.pickup.take(place(1))
  await form.delivery.take(place(2))
  await vi.advanceTimersByTimeAsync(4000)
  return { form, modes, order }
}
const open = () => effectScope().run(openForm) ?? Promise.reject(new Error('no scope'))
const refuse = () => Promise.reject(new Error('系统繁忙'))

it('keeps the fees that an answer leaves out, and orders after a refusal', async () => {
  prices = () => ({ standard, car: null })
  const { form, modes, order } = await open()
  expect(form.settings.value.weightMax).toBe(5)
  prices = () => ({
    only: { duration: '20分钟', delivery_fee: 8 },
    standard: { duration: '', delivery_fee: 3 },
  })
  await form.delivery.take(place(3))
  await vi.advanceTimersByTimeAsync(400)
  expect(modes.modes.value.map(({ fee }) => fee)).toEqual([5, 8, 0])
  prices = refuse
  await form.delivery.take(place(4))
  await vi.advanceTimersByTimeAsync(400)
  await order.submit()
  expect([order.total.value, orders().length, vi.mocked(showModal).mock.calls.length]).toEqual(['5.00', 1, 0])
})

it.each([
  ['refused', refuse],
  ['silent', () => new Promise(() => {})],
  ['without the chosen mode', async () => ({ car: standard })],
])('orders, and asks nothing, at a price that is %s', async (_, answer) => {
  prices = answer
  const { order } = await open()
  await order.submit()
  expect(order.lines.value).toContainEqual({ text: '配送费用', price: 0 })
  expect([orders().length, vi.mocked(showModal).mock.calls.length]).toEqual([1, 0])
})
