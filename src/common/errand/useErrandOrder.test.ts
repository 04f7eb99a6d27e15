import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import { showToast } from '@/utils/toast'
import { useErrandForm } from './useErrandForm'
import { useErrandOrder } from './useErrandOrder'

const { ask, shows } = vi.hoisted(() => ({ ask: vi.fn(), shows: new Set<(reason: string) => void>() }))
vi.mock('@/utils/request', async original => ({
  ...(await original<typeof import('@/utils/request')>()),
  default: { get: ask, post: ask },
}))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => ({ url: '' }),
  usePageQuery: () => ({ pageId: '1' }),
  takeQuery: () => undefined,
  useView: () => ({ refreshing: ref(false) }),
  onReconnect: () => {},
  onPullDownRefresh: () => {},
  onShow: (hook: (reason: string) => void) => shows.add(hook),
}))
vi.mock('@/base/useOwnPage')
vi.mock('@/utils/toast')

const SETTINGS = 'api/user.order.errander.errander/getErranderPageParams'
const CREATE = 'api/user.order.errander.erranderOrderCreate/createOrder'
const deliveryinfo = { a: { day: '今天', times: ['12:00-13:00'] } }
beforeEach(() => {
  vi.clearAllMocks()
  shows.clear()
})

it.each([
  ['none, and none is asked', { is_show_send_time: 0 }, {}, ''],
  ['some, but none is asked', { is_show_send_time: 0, deliveryinfo }, {}, ''],
  ['some to choose from', { is_show_send_time: 1, deliveryinfo }, {}, '12:00-13:00'],
  ['none, though one is asked', { is_show_send_time: 1 }, {}, undefined],
  [
    'some, in a form that always asks',
    { is_show_send_time: 0, deliveryinfo },
    { isAlwaysTimed: true },
    '12:00-13:00',
  ],
])('orders an errand where the times are: %s', async (_, settings, kind, time) => {
  ask.mockImplementation(async (path: string) => (path === SETTINGS ? settings : { data: 9 }))
  const [form, order] =
    effectScope().run(() => {
      const form = useErrandForm(kind)
      return [form, useErrandOrder(form, { choices: () => ({}), obstacle: () => undefined })] as const
    }) ?? []
  for (const show of shows) show('open')
  await vi.waitFor(() => expect(form?.page.data.value).toBeDefined())
  await order?.submit()
  const sent = ask.mock.calls.find(([path]) => path === CREATE)
  expect(sent?.[1].current_pickup_time).toBe(time)
  if (time === undefined) expect(showToast).toHaveBeenCalledWith({ title: '暂无可选时间' })
})
