/*
 * Mounts the delivery time picker under a fake clock, chooses the second batch, then moves the
 * clock and has the server answer differently before the page is shown again. Each case checks
 * which arrival text the picker reported last and how often it said that the choice had passed.
 * The batch keeps its id 2 throughout, so only its date can tell whether it is still the delivery
 * that was chosen.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { createApp, h, ref } from 'vue'
import type { CutTime } from '@/api/order/operation'
import { getCutTImeData } from '@/api/order/operation'
import DeliveryTime from './DeliveryTime.vue'

/**
 * The mock factories run before the imports, so what they write to must be hoisted too. An object
 * is needed: the hook registered on mounting replaces `show`, and the test calls it later.
 */
const { page } = vi.hoisted(() => ({ page: { show: (_reason: string) => {} } }))
vi.mock('@/api/order/operation')
vi.mock('@/platform/page-hooks', () => ({
  onShow: (hook: (reason: string) => void) => {
    page.show = hook
  },
}))

afterEach(() => void vi.useRealTimers())

const batch = (id: number, date: CutTime['date'], send_time: string): CutTime => ({
  id,
  date,
  send_time,
  cut_time: '23:59',
  pre_day: 0,
  time_status: 1,
  is_countdown: 0,
  remark: '',
})
const offer = (...batches: CutTime[]) => vi.mocked(getCutTImeData).mockResolvedValue(batches)

it.each<[string, string, CutTime['date'], string, number]>([
  ['has been cut off: its id means the next day', '2026-03-04T19:00', '明天', '今天 21:30', 1],
  ['is today by now', '2026-03-05T08:00', 0, '今天 18:00', 0],
])('a chosen batch of %s', async (_, later, date, arrival, passed) => {
  vi.useFakeTimers({ now: new Date('2026-03-04T12:00') })
  // The first answer is the reverse of the second: a batch that ends as "明天" starts as today's,
  // and one that ends as today's starts as "明天".
  const isForTomorrow = date === 0
  offer(batch(1, 0, '21:30'), batch(2, isForTomorrow ? '明天' : 0, '18:00'))
  const wanted = ref('')
  const arrivals: string[] = []
  const losses: unknown[] = []
  const root = document.createElement('div')
  const app = createApp(() =>
    h(DeliveryTime, {
      wanted: wanted.value,
      'onUpdate:wanted': text => {
        // Hands the choice back as a prop, as a parent with `v-model` does.
        wanted.value = text
      },
      onChangClick: (_id, text) => arrivals.push(text),
      onPassed: () => losses.push(1),
    }),
  )
  app.mount(root)
  await vi.advanceTimersByTimeAsync(10)
  expect(arrivals).toEqual(['今天 21:30'])
  root.querySelectorAll('button')[1]?.click()

  vi.setSystemTime(new Date(later))
  offer(batch(1, 0, '21:30'), batch(2, date, '18:00'))
  page.show('return')
  await vi.advanceTimersByTimeAsync(10)
  expect([arrivals.at(-1), losses.length]).toEqual([arrival, passed])
  app.unmount()
})
