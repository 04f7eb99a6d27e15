/*
 * Follows one piece of goods from two competing orders to its receipt, through the app's own API
 * functions with the transport replaced by a test platform. The steps build on one another: the
 * first payment closes the second order, and only the moved clock makes the parcel appear that
 * lets the buyer confirm.
 */
import { expect, test, vi } from 'vitest'
import {
  getMarkeGoodsDetailApi,
  postMarkeCreateOrderApi,
  postMarkeGoodsStatusApi,
  postMarketGoodFinishApi,
  postMarketGoodSendOutApi,
} from '@/api/market'
import { httpRequest } from '@/platform/http'
import { NOON, startTestPlatform } from '../../testing'
import { findBills, refusalOf, settle } from '../payments/bills'

// Vitest hoists this call above the imports, so the API functions already get the mocked
// httpRequest.
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))

test('goods are sold to whoever pays first, and sent and received once', async () => {
  const platform = startTestPlatform(NOON)
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  // Goods 3103 are the third offer of the seed, at 138.5 plus 10 for postage, which is where the
  // final fee of 148.5 comes from.
  const buy = async () =>
    Number((await postMarkeCreateOrderApi({ good_id: 3103, address_id: 1 }).transmit()).order_id)
  const [first, second] = [await buy(), await buy()]

  // An empty text means that the bill can be paid; otherwise it is the reason why not.
  const payable = (id: number) => refusalOf(findBills(platform, 'market', id), platform.clock.now())
  expect([payable(first), payable(second)]).toEqual(['', ''])
  settle(platform, findBills(platform, 'market', first), 'credit')
  expect(payable(second)).toBe('订单已取消')
  await expect(buy()).rejects.toMatchObject({ msg: '商品已售出或已下架' })

  const order = async () => (await getMarkeGoodsDetailApi({ id: first })).order
  // The buyer can't send the goods, as only the seller may, and can't confirm them while no parcel
  // is on its way.
  await expect(postMarketGoodSendOutApi({ id: first, express_no: 'A1' })).rejects.toThrow()
  await expect(postMarketGoodFinishApi({ id: first })).rejects.toThrow()
  expect(await order()).toMatchObject({ status: 1, express_no: '', final_fee: 148.5 })
  // Exactly SHIPPING_TIME is enough, because parcelOf compares with >=.
  platform.clock.advance(60_000)
  await postMarketGoodFinishApi({ id: first })
  expect(await order()).toMatchObject({ status: 3 })
  await expect(postMarkeGoodsStatusApi({ id: 3103, type: 'delete' })).rejects.toThrow()
})
