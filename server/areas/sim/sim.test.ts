/*
 * Runs the app's own SIM client functions against a test platform and checks what a user would see
 * after buying, topping up, changing plans and reading usage. The mocked httpRequest hands each
 * request to platform.answer, so client and server code are tested together without a network.
 * Time passes only where a test moves the platform's clock forward by hand.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as client from '@/api/sim'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../testing'

// Vitest lifts these mocks above the imports, so the client already gets the replaced httpRequest
// when it loads.
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

/**
 * In these tests a payment by ALIPAY stays open until the dev call completes it, while BALANCE
 * pays at once.
 */
const ALIPAY = { pay_id: 2, scene_id: 0 }
const BALANCE = { pay_id: 3, scene_id: 0 }
const [PHYSICAL, ESIM] = [1, 2]
const JAPAN = { product_id: 6, region: '日本', version: 2 } as const
let platform: ReturnType<typeof startTestPlatform>

// A new platform for each test keeps purchases and clock changes from leaking into the next one.
beforeEach(async () => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  await platform.dev('balance', { amount: 500 })
})

const detail = (sn: string) => client.getOrderDetailApi({ sn })
/**
 * For 日本 this is 1 GB a day for 3 days, hence the total of 3 GB further down.
 */
const firstPlan = async (card_type: number) =>
  (await client.getPackageListApi({ ...JAPAN, card_type }))[0]?.flow_list?.[0]?.day_list?.[0]

async function buy(card_type: number, user_address_id: number | '' = '') {
  const package_id = (await firstPlan(card_type))?.package_id ?? 0
  const card = { pid: 6, package_id, region: '日本', card_type, user_address_id }
  return (await client.submitAndPayApi({ ...card, ...BALANCE }).transmit()).order_sn
}

it('charges what the plan is said to cost, and posts a physical card first', async () => {
  await expect(buy(PHYSICAL)).rejects.toMatchObject({ msg: '请选择地址' })
  const sn = await buy(PHYSICAL, 1)
  const price = (await firstPlan(PHYSICAL))?.sale_price?.val
  expect(await detail(sn)).toMatchObject({
    order_status_text: '配送中',
    pay_amount: { val: price },
    simCard: { flow_show: 0, allow_add_traffic: 0 },
  })
  // Three minutes, one more than the post takes.
  platform.clock.advance(180_000)
  expect(await detail(sn)).toMatchObject({ order_status_text: '使用中', simCard: { flow_show: 1 } })
})

it('adds topped-up data only once it is paid', async () => {
  const order_sn = await buy(ESIM)
  const boost = { order_sn, flow: '3', day: 1 }
  const total = async () => (await client.queryFlowApi({ order_sn })).flow_info?.value?.total
  const { pay_params } = await client.submitAndPayMealApi({ ...boost, ...ALIPAY }).transmit()
  // The boost is ordered but not paid, so its 3 GB don't count yet.
  expect(await total()).toBe(3)
  await platform.dev('pay', { order: pay_params?.params, answer: 'complete' })
  expect(await total()).toBe(6)
  expect((await detail(order_sn)).addTrafficOrderList).toHaveLength(1)
})

it('ends the old plan when another one is paid', async () => {
  const order_sn = await buy(ESIM)
  const [group] = await client.packageChangeListApi({ order_sn, region: '英国' })
  // The second volume with its first length: 2 GB a day for 3 days.
  const package_id = group?.flow_list?.[1]?.day_list?.[0]?.package_id ?? 0
  const change = { order_sn, package_id, region: '英国' }
  await client.submitAndPayPackageApi({ ...change, ...ALIPAY }).transmit()
  // An unpaid change leaves the old card running.
  expect((await detail(order_sn)).order_status_text).toBe('使用中')
  const next = await client.submitAndPayPackageApi({ ...change, ...BALANCE }).transmit()
  expect((await detail(order_sn)).order_status_text).toBe('已更换套餐')
  expect((await detail(next.order_sn)).simCard).toMatchObject({ region: '英国', flow: '2GB/天' })
  await expect(client.listMealApi({ order_sn })).rejects.toMatchObject({ msg: '该卡当前状态无法办理' })
})

it('warns of little data until the user has looked', async () => {
  const page = { page: 1, page_size: 10, order_type: 'phone_sim_card' } as const
  const lacking = async () =>
    ((await client.listApi(page)).list ?? []).filter(({ is_flow_lack }) => is_flow_lack)
  const [card] = await lacking()
  await client.markReadFlowLackApi({ order_sn: card?.order_sn ?? '' })
  expect(card).toBeDefined()
  // Empty, so the card just marked was the only one with a warning.
  expect(await lacking()).toEqual([])
})
