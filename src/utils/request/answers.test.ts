/*
 * Checks that API calls convert loosely typed server data into the types they declare. Only the
 * transport is mocked, so an answer passes through the real request client and the conversion of
 * its API function.
 */
import { expect, it, vi } from 'vitest'
import { getTakeoutOrderListApi } from '@/api/order'
import { getGoodsDetailsApi } from '@/api/store/good'
import { HotelUserHomeOrderDetail } from '@/api/tour'
import { httpRequest } from '@/platform/http'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
/**
 * Code 1 is what makes the client hand on `data`; another code would reject the call.
 */
const answer = (data: unknown) =>
  vi.mocked(httpRequest).mockResolvedValue({ status: 200, body: { code: 1, msg: '', data } })

it('an answer has the types that its call names', async () => {
  answer({ goodsDetail: { id: '7', title: 2024, total: '-1', slides: null }, store: { id: 1, title: 'A' } })
  const { goodsDetail, store } = await getGoodsDetailsApi({ sid: 1, id: 7 })
  expect(goodsDetail).toMatchObject({ id: 7, title: '2024', total: -1 })
  // The null list may come out as null or undefined; both pass. The missing `logo` below becomes
  // an empty text.
  expect(goodsDetail.slides ?? 'none').toBe('none')
  expect(store).toMatchObject({ id: 1, logo: '' })
})

it('both ends of a pair have its type', async () => {
  answer({ data: { status: '0', longitude: ['3.1478', '101.7137'] } })
  const { data } = await HotelUserHomeOrderDetail({ id: 1 })
  expect(data).toMatchObject({ status: 0, longitude: [3.1478, 101.7137] })
})

it('an absent answer is an empty page of orders', async () => {
  answer(null)
  expect(await getTakeoutOrderListApi({ page: 1 })).toEqual({})
})
