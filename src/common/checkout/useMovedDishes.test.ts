import { expect, it, vi } from 'vitest'
import { addTangshiGoodToCartApi } from '@/api/store/shopping-cart'
import { httpRequest } from '@/platform/http'
import { navPage } from '@/utils/route'
import { startTestPlatform } from '../../../server/testing'
import { TABLE_ORDER } from './order-kinds'
import { useMovedDishes } from './useMovedDishes'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/base/useOwnPage')
vi.mock('@/utils/toast')
vi.mock('@/utils/route', async original => ({
  ...(await original<typeof import('@/utils/route')>()),
  navPage: vi.fn(),
}))

const table = { sid: 7, tableId: 3 }
async function order() {
  await addTangshiGoodToCartApi({ ...table, goodsId: 57, optionId: '', sign: '+', num: 1 })
  return TABLE_ORDER.send(table).transmit()
}

it('leads from an order that the next one took over, and from no other', async () => {
  vi.mocked(httpRequest).mockImplementation(startTestPlatform().answer)
  const { followDishes } = useMovedDishes()
  const [first, second] = [await order(), await order()]
  const onMoved = vi.fn()
  expect(await followDishes(second, onMoved)).toBe(false)
  expect(onMoved).not.toHaveBeenCalled()
  expect(await Promise.all([followDishes(first, onMoved), followDishes(first, onMoved)])).toEqual([
    true,
    true,
  ])
  expect(onMoved).toHaveBeenCalledOnce()
  expect(navPage).toHaveBeenCalledExactlyOnceWith(TABLE_ORDER.detailUrl(second), 'redirect')
})

const row = (id: number, fields = {}) => ({
  id,
  sid: 7,
  order_type: 3,
  status: 1,
  is_pay: 0,
  addtime: '2026-03-04 12:10:00',
  total_fee: 9,
  ...fields,
})
const closed = row(50, { status: 6 })
const earlier = { is_pay: 1, addtime: '2026-03-04 12:00:00' }

it.each([
  ['the open order, whose id may be lower', [row(20), closed], 20],
  ['the open order before an earlier round', [row(80, { ...earlier, status: 2 }), closed, row(20)], 20],
  ['the order that another guest has paid since', [closed, row(20, { is_pay: 1, status: 2 })], 20],
  ['no earlier round', [row(80, { ...earlier, status: 2 }), closed], 0],
  ['no finished meal', [row(80, { status: 5 }), closed], 0],
  ['no order of another store', [row(80, { sid: 8 }), closed], 0],
  ['no delivery', [row(80, { order_type: 1 }), closed], 0],
])('leads from a closed order to %s', async (_, orders, id) => {
  vi.mocked(httpRequest).mockResolvedValue({ status: 200, body: { code: 1, msg: '', data: { orders } } })
  vi.mocked(navPage).mockClear()
  expect(await useMovedDishes().followDishes(50, () => {})).toBe(id > 0)
  expect(vi.mocked(navPage).mock.calls).toEqual(id ? [[TABLE_ORDER.detailUrl(id), 'redirect']] : [])
})
