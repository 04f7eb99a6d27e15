/*
 * Tests the time limits of guided tours by moving the platform's clock: an order cannot be paid
 * once its tour has left, and the first bookable day changes with the last departure.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as client from '@/api/local-guide'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../testing'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

const BALANCE = 3
let platform: ReturnType<typeof startTestPlatform>

beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

it('takes no money for an order whose tour has left', async () => {
  const { list } = await client.getGuideOrderListApi({ page: 1, page_size: 10 })
  // Status 10 is the seeded order that still waits for payment; it departs at 09:00 five days
  // after the seeding.
  const sn = list.find(({ order_status }) => order_status === 10)?.order_sn ?? ''
  // With money in the balance, a refusal can be put down to the departure alone.
  await platform.dev('balance', { amount: 5000 })
  platform.clock.set(new Date('2026-03-09T09:00:00+08:00'))
  const pay = () => client.goPayApi({ sn, pay_id: BALANCE, scene_id: 0 }).transmit()
  await expect(pay()).rejects.toMatchObject({ msg: '出发时间已过，请重新下单' })
  // One minute earlier the same order can be paid, which also shows that the refusal left it
  // intact.
  platform.clock.set(new Date('2026-03-09T08:59:00+08:00'))
  await pay()
  expect(await client.orderDetailApi({ sn })).toMatchObject({ order_status: 20 })
})

// These two minutes lie on either side of the last departure at 13:00.
it.each([
  ['12:59', '2026-03-04'],
  ['13:00', '2026-03-05'],
])('proposes at %s a day on which a guide still sets out', async (time, start) => {
  platform.clock.set(new Date(`2026-03-04T${time}:00+08:00`))
  const [tour] = (await client.getGuideListApi({ page: 1, page_size: 10 })).list
  const { choose_time } = await client.getGuideDetailApi({ id: tour?.id ?? 0 })
  expect(choose_time?.date?.start).toBe(start)
})
