import { beforeEach, expect, it, vi } from 'vitest'
import { getCreditshopOrderList, getUserIntegral, postEexchange, signInApi } from '@/api/creditshop'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../testing'
import { PAYMENT_TIME } from '../payments/bills'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))

const DAY = 86_400_000
let platform: ReturnType<typeof startTestPlatform>
beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

it('counts days in a row, once a day, and from the start after a day without', async () => {
  expect(await signInApi()).toEqual({ msg: '签到成功，积分+10' })
  await expect(signInApi()).rejects.toMatchObject({ msg: '今天已经签到过了' })
  expect(await getUserIntegral()).toMatchObject({ credit1: '1290.00', continuous_sign: 4, is_sign: 0 })
  platform.clock.advance(2 * DAY)
  expect(await getUserIntegral()).toMatchObject({ continuous_sign: 0, today_credit1: 5, is_sign: 1 })
})

it('keeps the points of an unpaid exchange until it lapses', async () => {
  const backpack = { goods_id: 716, options_index: 0 }
  expect(await postEexchange(backpack).transmit()).toHaveProperty('data.order_id')
  expect(await getUserIntegral()).toMatchObject({ credit1: '1280.00' })
  await expect(postEexchange({ goods_id: 723, options_index: -1 }).transmit()).rejects.toMatchObject({
    msg: '积分不足',
  })
  platform.clock.advance(PAYMENT_TIME)
  expect(await postEexchange({ goods_id: 723, options_index: -1 }).transmit()).toEqual({ msg: '兑换成功' })
  expect(await getUserIntegral()).toMatchObject({ credit1: '800.00' })
  expect((await getCreditshopOrderList({ page: 1, psize: 2 })).map(order => order.status_cn)).toEqual([
    '待取货',
    '待支付',
  ])
})
