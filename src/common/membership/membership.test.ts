import { beforeEach, expect, it, vi } from 'vitest'
import { createOrderTcRedpacket, getMealRedpacket } from '@/api/meal-redpacket'
import { httpRequest } from '@/platform/http'
import { showToast } from '@/utils/toast'
import { findBills, settle } from '../../../server/areas/payments/bills'
import { startTestPlatform } from '../../../server/testing'
import { giveUp, ORDER_TYPE } from './give-up'
import { toMealOffer } from './meal-offer'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

let platform: ReturnType<typeof startTestPlatform>
beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

async function orderMonth() {
  const { mealRedpacket } = await getMealRedpacket()
  const { id } = (await createOrderTcRedpacket({ mealRedpacket_id: mealRedpacket.id })).data
  return { id, bills: findBills(platform, ORDER_TYPE, Number(id)) }
}

it('cancels an order whose payment was left', async () => {
  const { id, bills } = await orderMonth()
  const paid = vi.fn()
  await giveUp(id, paid)
  expect(bills[0]?.closedAt).toBeDefined()
  expect(paid).not.toHaveBeenCalled()
})

it('keeps an order that a wallet paid while its sheet was being closed', async () => {
  const { id, bills } = await orderMonth()
  settle(platform, bills, 'tng_wallet')
  const paid = vi.fn()
  await giveUp(id, paid)
  expect(paid).toHaveBeenCalledOnce()
  expect(bills[0]?.closedAt).toBeUndefined()
  expect((await getMealRedpacket()).can_buy_meal_redpacket).toBe(false)
})

it('says so when an order could not be cancelled', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  const { id } = await orderMonth()
  vi.mocked(httpRequest).mockRejectedValue(new Error('offline'))
  await giveUp(id, vi.fn())
  expect(showToast).toHaveBeenCalledWith({ title: '取消订单失败, 请重试' })
})

it.each([
  ['a list', [{ discount: 3 }, { discount: 5 }, { discount: 5 }], 9],
  ['a record', { 0: { discount: '1.1' }, 1: { discount: 2 }, 2: { discount: 2 } }, 3.3],
  ['nothing', [], 0],
])('counts what a month is worth from %s of red packets', async (_, redpackets, worth) => {
  const index = await getMealRedpacket()
  index.mealRedpacket.data.redpackets = redpackets
  expect(toMealOffer(index).worth).toBe(worth)
})
