import { beforeEach, expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { createOrderTcRedpacket, getMealRedpacket } from '@/api/meal-redpacket'
import { useOwnPage } from '@/base/useOwnPage'
import { httpRequest } from '@/platform/http'
import { pageKey } from '@/platform/page-hooks'
import { currentPage, getCurrentPages, navigateTo, reLaunch } from '@/platform/pages'
import { showModal, showToast } from '@/utils/toast'
import { findBills, settle } from '../../../server/areas/payments/bills'
import { startTestPlatform } from '../../../server/testing'
import { celebrate, WELCOME } from './celebrate'
import { giveUp, ORDER_TYPE } from './give-up'
import { toMealOffer } from './meal-offer'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-files', () => ({ pageFile: () => async () => ({}) }))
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

it.each([
  ['leads to the home', () => {}, ['pages/index/index']],
  [
    'leaves a user alone who has gone on',
    () => navigateTo('store-page/search/index'),
    ['user-info-page/becomeMember2/becomeMember2', 'store-page/search/index'],
  ],
])('thanks a new member and %s', async (_, move, paths) => {
  await reLaunch('user-info-page/becomeMember2/becomeMember2')
  const page = currentPage()
  if (!page) throw new Error('no page')
  const own = createApp({}).provide(pageKey, page).runWithContext(useOwnPage)
  await move()
  await celebrate(own, WELCOME)
  expect(showModal).toHaveBeenLastCalledWith({ title: '提示', content: WELCOME }, page)
  expect(getCurrentPages().map(({ path }) => path)).toEqual(paths)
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
