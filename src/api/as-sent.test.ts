import { expect, it, vi } from 'vitest'
import { depositMessage, orderPageMessage, storeOrderMessage, takeoutMessage } from '@/common/locker/messages'
import request from '@/utils/request'
import { getBrandChainRechargeModelApi, refundBalanceApi, refundBalanceByStoreApi } from './credit'
import { getTimePriceApi } from './errander'
import { getiCabinetApi, getOrderInfoApi, getTakeoutOrderInfoApi } from './locker'
import { getChannelApi } from './order'

vi.mock('@/utils/request', async original => ({
  ...(await original<object>()),
  default: { get: vi.fn(), post: vi.fn() },
}))

function answer(data: unknown) {
  vi.mocked(request.get).mockResolvedValue(data)
  vi.mocked(request.post).mockResolvedValue(data)
}

const here = { lock_id: '3', channel: 4, ccid: '5', panelId: 6 }
const order = { order_sn: 2026, channel_id: '7', device_sn: 8 }

it.each<[string, unknown, () => Promise<string>, object]>([
  [
    'a free door',
    { data: { id: '12', lock_id: '3' } },
    async () =>
      depositMessage((await getiCabinetApi({ lock_id: 3, size: 'big' })).data || { id: 0, lock_id: 0 }),
    { lock_id: '3', channel_id: '12' },
  ],
  [
    'a deposit',
    [{ id: '9', lock_id: 3, channel_id: '12' }],
    async () => (await getOrderInfoApi({ lock_id: 3, code: '4321' })).map(takeoutMessage).join(),
    { lock_id: 3, channel_id: '12', order_id: '9' },
  ],
  [
    'a store order at the locker',
    { data: { ...order, channelInfo: here } },
    async () => {
      const { data } = await getTakeoutOrderInfoApi({ lock_id: 3, code: '4321' })
      return data ? storeOrderMessage(data) : ''
    },
    { ...order, ...here },
  ],
  [
    'a store order on its page',
    { data: { ...order, ...here } },
    async () => orderPageMessage((await getChannelApi(1)).data),
    { ...order, ...here },
  ],
])('tells the locker of %s in the values that came', async (_, data, message, members) => {
  answer(data)
  expect(JSON.parse(await message())).toMatchObject(members)
})

it('hands on the way of delivery and the brand as they came', async () => {
  const standard = { duration: 30, delivery_fee: '5', level: null }
  answer({ standard })
  expect(await getTimePriceApi({ acceptAddressId: 1, buyAddressId: 2 })).toEqual({ standard })
  const brandList = [{ id: '7', title: 88, logo: null, balance: '5', type: 'brand' }]
  answer({ is_open: '1', brandList })
  expect(await getBrandChainRechargeModelApi()).toEqual({ is_open: 1, brandList })
})

it.each(['余额不足', 2, 1, 'true', true])('takes %j for no other outcome of a refund', async data => {
  answer({ data })
  expect([await refundBalanceApi(1).transmit(), await refundBalanceByStoreApi(1).transmit()]).toEqual([
    { data },
    { data },
  ])
})
