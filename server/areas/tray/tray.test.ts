/*
 * Runs the tray API client against a test platform whose clock the tests move by hand. httpRequest
 * is mocked and handed to platform.answer, so client calls end in the test server. Each test sets
 * a balance, binds a plate, then moves time forward to close the meal.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as client from '@/api/tray'
import { getUserInfoApi } from '@/api/user'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../testing'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

const MINUTE = 60_000
let platform: ReturnType<typeof startTestPlatform>

// A new platform for each test keeps balances, plates and clock from leaking into the next one.
beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})
const balance = async () => Number((await getUserInfoApi()).userInfo.credit2)

it('takes a meal off the balance when its diner has gone, and gives a refund back', async () => {
  await platform.dev('balance', { amount: 50 })
  await client.bindTrayApi('1004').transmit()
  platform.clock.advance(MINUTE)
  const { data: meal } = await client.getIngOrderApi()
  expect(meal?.list['1004']).toHaveLength(3)
  // With 17 minutes gone since the plate was bound, the meal is no longer under way and its fee
  // has left the balance.
  platform.clock.advance(16 * MINUTE)
  expect((await client.getIngOrderApi()).data).toBeUndefined()
  expect(await balance()).toBeCloseTo(50 - Number(meal?.total_fee), 2)

  const { data: order } = await client.getOrderDetailApi(meal?.id ?? 0)
  const [dish] = order.goods
  const price = dish?.price ?? 0
  const request = { id: order.id, reasons: '', description: '', images: '', goods_string: '', price }
  await client.applyRefundApi(request).transmit()
  // The same request a second time must be refused, or one dish could be paid back twice.
  await expect(client.applyRefundApi(request).transmit()).rejects.toMatchObject({ msg: '该订单不能申请退款' })
  platform.clock.advance(2 * MINUTE)
  expect(await balance()).toBeCloseTo(50 - Number(meal?.total_fee) + price, 2)
})

it('binds no further plate until an unpaid meal is settled', async () => {
  // 5 is too little for the meal, so it ends up as the abnormal order that blocks the next plate.
  await platform.dev('balance', { amount: 5 })
  await client.bindTrayApi('1000').transmit()
  platform.clock.advance(MINUTE)
  const { data: meal } = await client.getIngOrderApi()
  platform.clock.advance(16 * MINUTE)
  expect((await client.getAbnormalOrderApi()).data).toMatchObject({ id: meal?.id })
  await expect(client.bindTrayApi('1001').transmit()).rejects.toMatchObject({ code: 4 })
})
