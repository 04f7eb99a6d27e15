/*
 * Follows wash orders through the client functions, from purchase to cancellation, with a balance
 * that covers two orders but not three. Each step relies on the one before: the refund of the
 * first order pays for the last purchase.
 */
import { expect, it, vi } from 'vitest'
import * as client from '@/api/pet-wash'
import { twoDecimals } from '@/common/money'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../testing'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

it('charges what the order form adds up, and gives it back until the groomer is at the door', async () => {
  const platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  const product = await client.getSPDetail({ id: 2 })
  // Adds the displayed amounts as the form does: 128 + 20 + 8.88 = 156.88.
  const total = [product.sale_price, product.visit_fee, product.tax].reduce(
    (sum, money) => sum + Number(money?.value ?? 0),
    0,
  )
  await platform.dev('balance', { amount: 2 * total })
  const answers = { is_bite_people: 1, is_skin_sensitive: 2, is_knotting: 2, is_has_flea: 2 }
  const buy = () =>
    client
      .submitAndPay({
        pid: 2,
        pay_id: 3,
        scene_id: 0,
        user_address_id: 1,
        pet_name: '年糕',
        ...answers,
      })
      .transmit()
  const first = await buy()
  const second = await buy()
  await expect(buy()).rejects.toMatchObject({ msg: '余额不足' })

  const order = await client.getCatOrderDetailApi({ sn: first.order_sn })
  expect(order).toMatchObject({
    order_amount: { value: twoDecimals(total) },
    washPet: { pet_name: '年糕', ...answers },
  })
  await client.cancelCatOrderApi({ sn: first.order_sn })
  expect((await client.getCatOrderDetailApi({ sn: first.order_sn })).order_status_text).toBe('已取消')
  // Succeeds only because the cancelled order's money is back; the same purchase was refused
  // above.
  await buy()
  // 150 seconds after payment the washing begins, status 25, which is past the last one that
  // allows cancelling.
  platform.clock.advance(150_000)
  await expect(client.cancelCatOrderApi({ sn: second.order_sn })).rejects.toThrow()
})
