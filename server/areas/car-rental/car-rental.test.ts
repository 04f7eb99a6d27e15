/*
 * Checks the car rental calls through the client's own functions, with the HTTP request beneath
 * them answered by a test platform. The cases cover the rounding of rental days, paging across
 * vehicle groups, and one order from quote to payment. A platform is started before each test, so
 * a case doesn't build on the orders of another.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as client from '@/api/car-rental'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../testing'
import { chargedDays } from './vehicles'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

const [ALIPAY, BALANCE] = [2, 3]
let platform: ReturnType<typeof startTestPlatform>

beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

const [pick_time, return_time] = ['2026-03-05 10:00', '2026-03-06 22:00']
const search: client.RentalSearch = {
  ...{ pick_city: '吉隆坡', pick_time, return_time, is_to_door: 1, show_time: '共1天', switchValue: false },
  address_name: '安邦路 8',
  pick: { time: pick_time, address: 1 },
  return: { time: return_time, address: 1, address_name: '安邦路 8' },
}
const vehicle = { ...search, pid: 101, id: 101 }

it.each([
  [1, 1],
  [24, 1],
  [25, 1.5],
  [36, 1.5],
  [37, 2],
  [48, 2],
  [60, 2.5],
])('charges %i hours as %f days', (hours, days) => expect(chargedDays(hours * 3_600_000)).toBe(days))

it('lists from the chosen group on, as many cars as the groups count', async () => {
  const groups = await client.vehicleCateListApi(search)
  const list = (query: object) => client.getListApi({ ...search, page: 1, page_size: 20, slide: 1, ...query })
  // With delivery to the door the groups count 7, 6, 6, 4 and 0 cars. These 23 need a page of 20
  // and one of 3.
  const pages = [await list({}), await list({ page: 2 })]
  expect(pages.flatMap(({ list = [] }) => list)).toHaveLength(
    groups.reduce((sum, { count = 0 }) => sum + count, 0),
  )
  expect((await list({ group_id: 3 })).list?.[0]?.group_id).toBe(3)
})

it('charges what the order form showed, and once', async () => {
  // 36 hours count as 1.5 days, so car 101 costs 14700 rent, 30000 deposit, 1500 handling and 6000
  // for both trips: 52200 cents, or RM522.
  const { price_info } = await client.getDetailApi(vehicle)
  const [driver] = await client.getIdCardListApi({ is_to_door: 1 })
  const order = { ...vehicle, certificate_id: driver?.id ?? 0, scene_id: 0 }
  await expect(client.submitAndPayApi({ ...order, pay_id: BALANCE }).transmit()).rejects.toMatchObject({
    msg: '余额不足',
  })
  const { order_sn: sn } = await client.submitAndPayApi({ ...order, pay_id: ALIPAY }).transmit()
  expect(await client.orderDetailApi({ sn })).toMatchObject({
    order_status: 10,
    order_amount: price_info?.total_price,
  })
  // The order opened for ALIPAY is now paid from the balance, which was too low at the first
  // attempt.
  await platform.dev('balance', { amount: 5000 })
  await client.goPayApi({ sn, pay_id: BALANCE, scene_id: 0 }).transmit()
  expect(await client.orderDetailApi({ sn })).toMatchObject({
    order_status: 20,
    price_detail: { pay_amount: price_info?.total_price },
  })
  await expect(client.goPayApi({ sn, pay_id: BALANCE, scene_id: 0 }).transmit()).rejects.toThrow()
})
