/*
 * Runs the household client against a test platform, from ordering and paying to extra time and
 * the review. The client's HTTP function is replaced by the platform's answer function, so
 * requests reach the server code without a network. Payments are settled through the platform's
 * dev calls, and time passes only when a test advances the clock.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as client from '@/api/household'
import { getPayType } from '@/api/pay-type'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../testing'

// Vitest hoists this above the imports, so the client modules already get the mock when they load.
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

const [ALIPAY, BALANCE, TNG] = [2, 3, 10]
const DEEP_CLEANING = 3
let platform: ReturnType<typeof startTestPlatform>

beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

const submit = (pay_id: number) =>
  client.submitAndPay({ pid: DEEP_CLEANING, pay_id, scene_id: 0, user_address_id: 1 }).transmit()
const detail = (sn: string) => client.getHousewiferyOrderdetailApi({ sn })
const ordersIn = async (order_status: number) =>
  (await client.getHousewiferyListOrderListApi({ page: 1, page_size: 10, order_status })).list ?? []

it('is paid later when the first payment was cancelled, and only once', async () => {
  const { order_sn, pay_params } = await submit(ALIPAY)
  await platform.dev('pay', { order: pay_params?.params, answer: 'cancel' })
  // The amount leaves out the tax of 19.68, though the bill includes it.
  expect(await detail(order_sn)).toMatchObject({
    order_status: 10,
    order_amount: { value: '328.00', unit: 'RM' },
  })

  const again = await client.goPayApi({ sn: order_sn, pay_id: TNG, scene_id: 0 }).transmit()
  // The payment URL ends in the order number that the dev call needs.
  const order = again.pay_params?.url?.split('/').at(-1)
  await platform.dev('pay', { order, answer: 'complete' })
  expect(await detail(order_sn)).toMatchObject({ order_status: 15, pay_id_text: 'TNG钱包' })
  await expect(
    client.goPayApi({ sn: order_sn, pay_id: ALIPAY, scene_id: 0 }).transmit(),
  ).rejects.toMatchObject({
    msg: '订单已支付，请勿重复支付',
  })
})

it('leaves no order behind when the balance is too small', async () => {
  // Seeding leaves an unpaid order, so the list is compared with its earlier state and not with an
  // empty one.
  const before = await ordersIn(10)
  await expect(submit(BALANCE)).rejects.toMatchObject({ msg: '余额不足' })
  expect(await ordersIn(10)).toEqual(before)
  // Exactly one deep cleaning: 328.00 plus 19.68 tax. The second order below must therefore fail.
  await platform.dev('balance', { amount: 347.68 })
  const { order_sn } = await submit(BALANCE)
  expect((await detail(order_sn)).order_status).toBe(15)
  await expect(submit(BALANCE)).rejects.toMatchObject({ msg: '余额不足' })
})

it('goes from the payment to the review by the clock, with time added on the way', async () => {
  await platform.dev('balance', { amount: 500 })
  const { order_sn: sn } = await submit(BALANCE)
  const statuses = []
  // The advances add up to 30 and 150 seconds after the payment, the very moments at which the
  // first two steps are reached.
  for (const seconds of [30, 120]) {
    platform.clock.advance(seconds * 1000)
    statuses.push((await detail(sn)).order_status)
  }
  const { specsList = [] } = await client.appendSpecListApi({ sn })
  const spec_id = specsList[0]?.spec_id ?? 0
  // Not settled, so this extra time must stay out of the order's appendList.
  await client.appendSubmitPayApi({ sn, spec_id, pay_id: ALIPAY, scene_id: 0 }).transmit()
  expect((await detail(sn)).appendList).toEqual([])
  await client.appendSubmitPayApi({ sn, spec_id, pay_id: BALANCE, scene_id: 0 }).transmit()
  expect((await detail(sn)).appendList).toHaveLength(1)
  await expect(client.evaluateApi({ sn, star: 5, remark: '' }).transmit()).rejects.toThrow()

  // Brings the total to 420 seconds, when the service ends and a review is accepted.
  platform.clock.advance(270_000)
  expect([...statuses, (await detail(sn)).order_status]).toEqual([16, 20, 30])
  await client.evaluateApi({ sn, star: 4, remark: '准时上门' }).transmit()
  expect(await detail(sn)).toMatchObject({ is_evaluate: 1, evaluate_star: 4, evaluate_remark: '准时上门' })
})

it('begins with an order under every tab', async () => {
  // Relies on the seeded orders; an empty list would fail as well, since its set lacks the status.
  for (const status of [10, 15, 16, 20, 30])
    expect(new Set((await ordersIn(status)).map(row => row.order_status))).toEqual(new Set([status]))
  expect((await getPayType({ order_type: 'household_clean', scene_id: 0 })).map(({ id }) => id)).toContain(3)
})
