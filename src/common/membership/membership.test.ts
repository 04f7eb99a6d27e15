/*
 * Runs the purchase of a membership against the project's own test server. httpRequest is answered
 * by a platform started anew before each test, so the api modules do their real work while toasts
 * and dialogs are mocked. Whether an order was cancelled is read from the server's bills: closedAt
 * is set on a cancelled one and undefined on one that was kept.
 */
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
import { toMealOffer } from './meal-offer'
import { giveUp, useMealMembership } from './useMealMembership'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-files', () => ({ pageFile: () => async () => ({}) }))
vi.mock('@/utils/toast')

let platform: ReturnType<typeof startTestPlatform>
beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

/**
 * Orders through the api alone, without a page or a payment sheet, so that giveUp can be tried on
 * an unpaid order.
 */
async function orderMonth() {
  const { mealRedpacket } = await getMealRedpacket()
  const { id } = (await createOrderTcRedpacket({ mealRedpacket_id: mealRedpacket?.id ?? 0 }).transmit()).data
  return { id, bills: findBills(platform, 'mealRedpacket', Number(id)) }
}

it('cancels an order whose payment was left', async () => {
  const { id, bills } = await orderMonth()
  await giveUp(id)
  expect(bills[0]?.closedAt).toBeDefined()
})

it('keeps an order that a wallet paid while its sheet was being closed', async () => {
  await reLaunch('user-info-page/becomeMember/becomeMember')
  const page = currentPage()
  let membership: ReturnType<typeof useMealMembership> | undefined
  const app = createApp({
    setup() {
      membership = useMealMembership({ isTab: false })
      return () => null
    },
  })
  // The page has to be provided before mount, because setup runs during mount and looks for it
  // there.
  if (page) app.provide(pageKey, page)
  app.mount(document.createElement('div'))
  // buyMonth does nothing while the offer has no data, so the load is awaited first.
  await membership?.offer.load()

  membership?.buyMonth()
  const bill = membership?.bills[0]
  await vi.waitFor(() => expect(bill?.isOpen.value).toBe(true))
  const bills = findBills(platform, 'mealRedpacket', Number(bill?.orderId.value))
  // The wallet pays before the sheet is left, so a cancel at that point would hit a paid order.
  settle(platform, bills, 'tng_wallet')
  bill?.leave(true)
  // canBuy turns false only when the offer is loaded again, so this waits until the leaving has
  // been dealt with; closedAt read any earlier could be undefined merely because a cancel was
  // still on its way.
  await vi.waitFor(() => expect(membership?.offer.data.value?.canBuy).toBe(false))
  expect(bills[0]?.closedAt).toBeUndefined()
  app.unmount()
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
  // runWithContext lets useOwnPage find the provided page without a mounted component.
  const own = createApp({}).provide(pageKey, page).runWithContext(useOwnPage)
  // The second case puts another page on top before the thanks, and the relaunch must then leave
  // both pages standing.
  await move()
  await celebrate(own, WELCOME)
  expect(showModal).toHaveBeenLastCalledWith({ title: '提示', content: WELCOME }, page)
  expect(getCurrentPages().map(({ path }) => path)).toEqual(paths)
})

it('says so when an order could not be cancelled', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  const { id } = await orderMonth()
  // Requests fail only from here on, since orderMonth needs a server that answers.
  vi.mocked(httpRequest).mockRejectedValue(new Error('offline'))
  await giveUp(id)
  expect(showToast).toHaveBeenCalledWith({ title: '取消订单失败, 请重试' })
})

// The worth is the first packet's discount times the number of packets: 3 × 3 = 9, whatever the
// others hold. 1.1 × 3 must give 3.3, where plain floating point gives 3.3000000000000003.
it.each([
  ['a list', [{ discount: 3 }, { discount: 5 }, { discount: 5 }], 9],
  ['a record', { 0: { discount: '1.1' }, 1: { discount: 2 }, 2: { discount: 2 } }, 3.3],
  ['nothing', [], 0],
])('counts what a month is worth from %s of red packets', async (_, redpackets, worth) => {
  const index = await getMealRedpacket()
  if (index.mealRedpacket) index.mealRedpacket.data.redpackets = redpackets
  expect(toMealOffer(index)?.worth).toBe(worth)
})
