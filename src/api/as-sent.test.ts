/*
 * Checks that the API modules pass values on in the type in which the server sent them, and that
 * the messages for a locker are built from those same values. The request module's `get` and
 * `post` are mocks, so a test first sets the answer, then runs the real API function and compares
 * the outcome. The mocks are shared by the tests, and an answer stays in force until the next one
 * replaces it.
 */
import { expect, it, vi } from 'vitest'
import { depositMessage, orderPageMessage, storeOrderMessage, takeoutMessage } from '@/common/locker/messages'
import request from '@/utils/request'
import { changeIdCardApi } from './car-rental'
import { getBrandChainRechargeModelApi, refundBalanceApi, refundBalanceByStoreApi } from './credit'
import { getTimePriceApi } from './errander'
import { getiCabinetApi, getOrderInfoApi, getTakeoutOrderInfoApi } from './locker'
import { dictApi, getLineListApi } from './logistics'
import { getChannelApi } from './order'

// The original module is spread in first so that `outgoing` stays real: the API modules import it
// by name and would fail without it. Only the default export is replaced.
vi.mock('@/utils/request', async original => ({
  ...(await original<object>()),
  default: { get: vi.fn(), post: vi.fn() },
}))

/**
 * Both verbs get the same answer, so a case need not know which one its API function uses.
 */
function answer(data: unknown) {
  vi.mocked(request.get).mockResolvedValue(data)
  vi.mocked(request.post).mockResolvedValue(data)
}

/**
 * Texts and numbers are mixed on purpose: '3' does not match 3, so a conversion on the way makes
 * the comparison fail.
 */
const here = { lock_id: '3', channel: 4, ccid: '5', panelId: 6 }
const order = { order_sn: 2026, channel_id: '7', device_sn: 8 }

// Each row holds a name, the server's answer, the call that builds the message, and the members
// expected in it. Further members in the message are allowed.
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
      // Without `data` the message is an empty text, which `JSON.parse` rejects, so the case fails
      // instead of passing unnoticed.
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

// `is_open` is the one value here that changes: '1' comes out as the number 1. The brand beside it
// keeps its text id '7' and its numeric title 88.
it('hands on ways of delivery and payment, brands and shipping lines as they came', async () => {
  const standard = { duration: 30, delivery_fee: '5', level: null }
  answer({ standard })
  expect(await getTimePriceApi({ acceptAddressId: 1, buyAddressId: 2 })).toEqual({ standard })
  const brandList = [{ id: '7', title: 88, logo: null, balance: '5', type: 'brand' }]
  answer({ is_open: '1', brandList })
  expect(await getBrandChainRechargeModelApi()).toEqual({ is_open: 1, brandList })
  const lines = [{ id: '12', name: '海运' }]
  answer(lines)
  expect(await getLineListApi()).toEqual(lines)
  const payment_list = [{ id: '3', name: '余额', img_url: '' }]
  answer({ order_status_list: [], payment_list })
  expect(await dictApi({ scene_id: 0 })).toMatchObject({ payment_list })
})

// Whatever `data` holds, be it a text, a number or a boolean, both refund calls have to resolve to
// the whole answer unaltered.
it.each(['余额不足', 2, 1, 'true', true])('takes %j for no other outcome of a refund', async data => {
  answer({ data })
  expect([await refundBalanceApi(1).transmit(), await refundBalanceByStoreApi(1).transmit()]).toEqual([
    { data },
    { data },
  ])
})

// The listed driver also has `create_time`. The expected body lacks it, so the test fails if the
// record is posted whole.
it('sends of a driver from the list what the form can change', async () => {
  const driver = { id: 7, id_no: '110101199003', phone_area: '+60', user_name: '林志明', phone: '0123456789' }
  const listed = { ...driver, create_time: '2026-12-01' }
  await changeIdCardApi(listed)
  expect(request.post).toHaveBeenLastCalledWith(expect.any(String), driver)
})
