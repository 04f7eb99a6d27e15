/*
 * Runs the app's own API functions against a test platform, from the purchase to the order detail.
 * Each test starts with a new platform and RM500 on the user's balance, which covers the purchases
 * made here.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as prepaid from '@/api/phone-recharge'
import * as codes from '@/api/tng-recharge'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../testing'

// The client sends its requests through this function, so replacing it lets `platform.answer`
// reply without a network.
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

const [ALIPAY, BALANCE] = [2, 3]
let platform: ReturnType<typeof startTestPlatform>
beforeEach(async () => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  await platform.dev('balance', { amount: 500 })
})

it('hands over as many codes as were bought, once they are paid', async () => {
  const buy = (pay_id: number) =>
    codes
      .submitAndPayApi({ pid: 1, product_num: 3, pay_id, scene_id: 0 })
      .transmit()
      .then(({ order_sn }) => order_sn)

  // Alipay is only started and nobody confirms it, so the order stays unpaid.
  const unpaid = await codes.orderDetailPayApi({ sn: await buy(ALIPAY) })
  expect(unpaid).toMatchObject({ order_status: 10, pay_amount: { val: 30.6, currency: 'RM' } })
  expect(unpaid.phoneRecharge).toBeUndefined()

  const paid = await codes.orderDetailPayApi({ sn: await buy(BALANCE) })
  const pins = paid.phoneRecharge?.tngCardList?.map(({ card_pin }) => card_pin)
  // A set drops duplicates, so this proves three different codes, not just three entries.
  expect(new Set(pins).size).toBe(3)
})

it('credits a phone a while after the payment, and refuses an operator of another country', async () => {
  const line = { pid: 102, operator_id: 1, phone: '0123456789', phone_area: '+60' }
  const payment = { pay_id: BALANCE, scene_id: 0 }
  await expect(
    prepaid.submitAndPayApi({ ...line, phone_area: '+65', ...payment }).transmit(),
  ).rejects.toMatchObject({
    msg: '运营商与号码归属地不符',
  })

  const { order_sn: sn } = await prepaid.submitAndPayApi({ ...line, ...payment }).transmit()
  expect((await prepaid.orderDetailPayApi({ sn })).order_status_text).toBe('充值中')
  // One second more than the 60 that crediting takes.
  platform.clock.advance(61_000)
  expect((await prepaid.orderDetailPayApi({ sn })).order_status_text).toBe('充值成功')
})
