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
const PACKETS = 'api/user.order.errander.erranderOrderCreate/getRedpacketList'
const CREATE = 'api/user.order.errander.erranderOrderCreate/createOrder'
const deliveryinfo = { a: { day: '今天', times: ['12:00-13:00'] } }
beforeEach(() => {
  vi.clearAllMocks()
  shows.clear()
})

async function open(settings: object, kind = {}) {
  answer(settings)
  const opened = effectScope().run(() => {
    const form = useErrandForm(kind)
    return {
      form,
      order: useErrandOrder(form, { choices: () => ({ freight: 20 }), obstacle: () => undefined }),
    }
  })
  if (!opened) throw new Error('no form')
  for (const show of shows) show('open')
  await vi.waitFor(() => expect(opened.form.page.data.value).toBeDefined())
  return opened
}
const answer = (settings: object) =>
  ask.mockImplementation(async (path: string) => (path === SETTINGS ? settings : { data: 9 }))
const sent = () => ask.mock.calls.filter(([path]) => path === CREATE).map(([, order]) => order)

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
  const { order } = await open(settings, kind)
  await order.submit()
  expect(sent()[0]?.current_pickup_time).toBe(time)
  if (time === undefined) expect(showToast).toHaveBeenCalledWith({ title: '暂无可选时间' })
})

const CHOOSE_AGAIN = '所选时间已过，请重新选择'
const LOOK_AGAIN = '价格或时间已更新，请确认后再提交'
it.each([
  ['proposed, and has passed', undefined, ['13:00-14:00', '14:00-15:00'], LOOK_AGAIN, '今天 13:00-14:00'],
  ['chosen, and has moved', 2, ['13:00-14:00', '14:00-15:00'], undefined, '今天 14:00-15:00'],
  ['chosen, and has passed', 1, ['14:00-15:00'], CHOOSE_AGAIN, '请选择送达时间'],
])('orders no errand for another time than was seen: %s', async (_, chosen, left, told, shown) => {
  const timed = (times: string[]) => ({ is_show_send_time: 1, deliveryinfo: { a: { day: '今天', times } } })
  const { form, order } = await open(timed(['12:00-13:00', '13:00-14:00', '14:00-15:00']))
  if (chosen) form.chooseSlot({ date: '今天', timeIndex: chosen })
  answer(timed(left))
  await order.submit()
  expect(form.slotText.value).toBe(shown)
  if (told) expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: told })
  expect(sent()).toEqual(told ? [] : [expect.objectContaining({ delivery_index: 1 })])
})

it('orders no errand without the red packet that was seen', async () => {
  const { order } = await open({ is_show_send_time: 0 })
  const settings = ask.getMockImplementation()
  ask.mockResolvedValue([{ id: 7, discount: 5, condition: 10 }])
  await order.loadPackets()
  order.choosePacket(0)
  expect(order.total.value).toBe('15.00')
  // A lighter errand is too cheap for it.
  ask.mockImplementation(async (path: string) => (path === PACKETS ? [] : settings?.(path)))
  await order.submit()
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: LOOK_AGAIN })
  expect([order.total.value, sent()]).toEqual(['20.00', []])
  await order.submit()
  expect(sent()).toEqual([expect.objectContaining({ redpacket_id: 0 })])
})
