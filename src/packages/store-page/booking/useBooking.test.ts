/*
 * Runs the booking page against a test platform whose clock can be moved, to see what becomes of a
 * proposed or chosen time as hours pass. The page hooks are mocked: `onShow` collects its
 * callbacks in `shows`, and the tests call them through `show` to play opening and returning.
 * Answers to `createOrder` land in `orders`, which tells whether a booking really went out.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import { httpRequest } from '@/platform/http'
import type { ShowReason } from '@/platform/pages'
import { showToast } from '@/utils/toast'
import { startTestPlatform } from '../../../../server/testing'
import { useBooking } from './useBooking'

/**
 * `vi.mock` is hoisted above ordinary declarations, so the set its factory uses has to be hoisted
 * as well.
 */
const { shows } = vi.hoisted(() => ({ shows: new Set<(reason: ShowReason) => void>() }))
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => ({ url: '' }),
  usePageQuery: () => ({ sid: '3' }),
  useView: () => ({ refreshing: ref(false) }),
  onReconnect: () => {},
  onPullDownRefresh: () => {},
  onShow: (hook: (reason: ShowReason) => void) => shows.add(hook),
}))
vi.mock('@/base/useOwnPage')
vi.mock('@/utils/toast')

const HALF_HOUR = 30 * 60_000
const TWELVE_HOURS = 24 * HALF_HOUR

let platform: ReturnType<typeof startTestPlatform>
const orders: unknown[] = []
beforeEach(() => {
  vi.clearAllMocks()
  localStorage.clear()
  // Callbacks of pages from earlier tests would otherwise run again with the next `show`.
  shows.clear()
  orders.length = 0
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(async request => {
    const answer = await platform.answer(request)
    if (request.url.endsWith('createOrder')) orders.push(answer.body)
    return answer
  })
})
const show = (reason: ShowReason) => shows.forEach(hook => void hook(reason))

async function open() {
  const page = effectScope().run(useBooking)
  if (!page) throw new Error('no page')
  show('open')
  // The settings load asynchronously; before they are in, there is no booking to read or change.
  await vi.waitFor(() => expect(page.booking.value).toBeTruthy())
  const text = () => page.booking.value?.chooseData
  return { ...page, text }
}

// At noon the first time is 12:30.
it('proposes a time that is still to come when the user is back', async () => {
  const { text } = await open()
  expect(text()).toBe('今天 03-04 12:30 大厅 1人')
  // The clock moves from 12:00 to 13:00, past the proposed 12:30. A proposal may be replaced
  // silently, hence no toast.
  await platform.dev('clock', { advance: 2 * HALF_HOUR })
  show('return')
  await vi.waitFor(() => expect(text()).toBe('今天 03-04 14:00 大厅 1人'))
  expect(showToast).not.toHaveBeenCalled()
})

it('is filled in as it was when the phone has ended the app', async () => {
  const { choice, choose } = await open()
  choose({ ...choice.value, dateIndex: 1, timesIndex: 1, peopleOptionsIndex: 2 })
  await platform.dev('clock', { advance: 2 * HALF_HOUR })
  // Opening a second page stands for the restart: `localStorage` is cleared between tests, not
  // between these two pages.
  expect((await open()).text()).toBe('周四 03-05 12:30 大厅 3人')
})

// In the second case 12.5 hours pass, from noon to 00:30. The day chosen as index 1 is today by
// then, so its label changes while date and time stay.
it.each([
  ['later on the day', 2 * HALF_HOUR, '今天 03-04 18:00 大厅 1人', 0, 2],
  ['after midnight', TWELVE_HOURS + HALF_HOUR, '今天 03-05 12:30 大厅 1人', 1, 1],
])(
  'books the chosen time %s, wherever it stands by then',
  async (_, later, wanted, dateIndex, timesIndex) => {
    const { choice, choose, next, text } = await open()
    choose({ ...choice.value, dateIndex, timesIndex })
    await platform.dev('clock', { advance: later })
    show('return')
    await vi.waitFor(() => expect(text()).toBe(wanted))
    await next()
    expect(orders).toMatchObject([{ code: 1 }])
  },
)

it('tells that a time has passed before it books another', async () => {
  const proposed = await open()
  await platform.dev('clock', { advance: 2 * HALF_HOUR })
  // No `show('return')` comes before this, so the page still holds 12:30 when the user submits at
  // 13:00.
  await proposed.next()
  expect(showToast).toHaveBeenLastCalledWith({ title: '价格或时间已更新，请确认后再提交' })

  // The proposed time is tapped, and so the user's own.
  const { choice, choose, next, booking } = await open()
  // The indexes are the same; the call to `choose` is what makes the time the user's own.
  choose({ ...choice.value })
  // Six more hours bring the clock from 13:00 to 19:00.
  await platform.dev('clock', { advance: TWELVE_HOURS / 2 })
  await next()
  expect(showToast).toHaveBeenLastCalledWith({ title: '所选时间已过，请重新选择' })
  // A passed time of the user's own isn't swapped for another: the booking is empty, and neither
  // submit has placed an order.
  expect([booking.value, orders]).toEqual([null, []])
})
