/*
 * Puts a stub in place of the request module's `get`, so the order list is answered from a fixed
 * row without a server.
 */
import { expect, it, vi } from 'vitest'
import request from '@/utils/request'
import { getOrderListApi } from '.'

vi.mock('@/utils/request', () => ({ default: { get: vi.fn() } }))

it('reads the states of an order as numbers, however the server writes them', async () => {
  vi.mocked(request.get).mockResolvedValue([{ id: 1, order_status: '2', orderStatus: '2', is_pay: '1' }])
  expect(await getOrderListApi(1, 15)).toMatchObject([{ order_status: 2, orderStatus: 2, is_pay: 1 }])
})
