/*
 * Buys a voucher for use at once while the cart already holds two portions of a dish, and checks
 * what is left in the cart and whether the checkout opens. The composable and the test platform's
 * cart work for real; the network, page hooks, navigation and dialogs are mocked. Each case
 * differs in the user's answer and in whether the store still sells the voucher.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { httpRequest } from '@/platform/http'
import { navigateTo } from '@/platform/pages'
import { showModal } from '@/utils/toast'
import { TEST_USER } from '../../../../server/areas/accounts/test-user'
import { cartLines, putIntoCart } from '../../../../server/areas/stores/cart'
import { stores } from '../../../../server/areas/stores/catalog'
import { startTestPlatform } from '../../../../server/testing'
import { useVoucher } from './useVoucher'

const VOUCHER = 360003
/**
 * Hoisted because the mock factories below are moved above the imports and refer to it.
 */
const page = vi.hoisted(() => ({ query: { sid: '36', id: '360003' } }))
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/pages', async original => ({
  ...(await original<object>()),
  currentPage: () => page,
  navigateTo: vi.fn(async () => {}),
}))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => page,
  usePageQuery: () => page.query,
  useView: () => ({ refreshing: {} }),
  onReconnect: () => {},
  onPullDownRefresh: () => {},
  // The hook runs in a microtask, after the composable that registers it has finished its setup.
  onShow: (hook: (reason: string) => void) => queueMicrotask(() => hook('open')),
}))
vi.mock('@/utils/toast')

it.each([
  ['the user keeps the cart', false, true, 'dish'],
  ['the voucher is refused', true, false, 'dish'],
  ['the user agrees', true, true, 'voucher'],
])('asks before a voucher takes the place of dishes: %s', async (_, agrees, isSold, left) => {
  vi.spyOn(console, 'error').mockReturnValue()
  vi.mocked(navigateTo).mockClear()
  vi.mocked(showModal).mockReset().mockResolvedValue(agrees)
  const platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  const goods = stores(platform).find(({ id }) => id === 36)?.goods ?? []
  // The dish can be whatever else the store sells; what counts is that its id differs from the
  // voucher's.
  const [dish, voucher] = [goods.find(({ id }) => id !== VOUCHER), goods.find(({ id }) => id === VOUCHER)]
  if (!dish || !voucher) throw new Error('no such goods')
  const { uid } = TEST_USER.user
  putIntoCart(platform, uid, dish, 2)

  const buying = effectScope().run(useVoucher)
  await vi.waitFor(() => expect(buying?.goods.value).toBeTruthy())
  buying?.order_buy()
  await vi.waitFor(() => expect(buying?.choice.value).toBeTruthy())
  // Sold out only after the specs have loaded, so the refusal comes from adding to the cart and
  // not from an earlier step.
  if (!isSold) voucher.stock = 0
  buying?.handleMultiSpecAddEvent()
  await vi.waitFor(() => expect(buying?.isBuying.value).toBe(false))

  expect(showModal).toHaveBeenCalledOnce()
  // Read from the platform and not from the page: a refused voucher must leave both portions of
  // the dish where they were.
  const held = cartLines(platform, String(uid), 36).map(({ goodsId, num }) => [goodsId, num])
  expect(held).toEqual([left === 'dish' ? [dish.id, 2] : [VOUCHER, 1]])
  expect(navigateTo).toHaveBeenCalledTimes(left === 'dish' ? 0 : 1)
})
