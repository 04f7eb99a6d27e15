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
  return TABLE_ORDER.send(table)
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
