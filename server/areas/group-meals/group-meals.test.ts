/*
 * Follows one user through a group meal: finding a group, filling the cart, checking out, paying
 * and receiving the cashback. The client's API functions run against a fresh simulated platform,
 * whose clock the test moves forward to end the group.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { getOrderPreInfoApi, submitOrderApi } from '@/api/order/create'
import { confirmPayApi } from '@/api/pay'
import { getEatmergeDataApi, getEatmergeDataInfoApi, type SpellriceOrder } from '@/api/spellrice'
import { addGoodToCartApi } from '@/api/store/shopping-cart'
import { packFields } from '@/common/checkout/red-packets'
import { createMealChoice, mealOptionId } from '@/common/promotions/meal-choice'
import { httpRequest } from '@/platform/http'
import { userById } from '../../kit/users'
import { startTestPlatform } from '../../testing'
import { TEST_USER } from '../accounts/test-user'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

const HOUR = 3_600_000
let platform: ReturnType<typeof startTestPlatform>

beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

const meals = async () => (await getEatmergeDataApi({ page: 1, limit: 10 })).orders ?? []

/**
 * Takes the first dish of the group's store with its default choice of options. The spellrice id
 * ties the cart line to the group menu.
 */
async function fillCart({ id, sid, spellrice_id }: SpellriceOrder) {
  const [goods] = (await getEatmergeDataInfoApi({ id, sid, spellrice_id })).goods
  if (!goods) throw new Error('no goods')
  const optionId = mealOptionId(createMealChoice(goods))
  await addGoodToCartApi({
    sid,
    goodsId: goods.goods_id,
    spellriceId: spellrice_id,
    optionId,
    sign: '+',
    type: 'spellrice',
    num: 1,
  })
  return goods
}

it('joins a group at its price and time, with one portion, and pays back what its size earns', async () => {
  // Two members are one short of the first tier, so the user's order is the one that reaches it.
  const meal = (await meals()).find(({ spellrice_num }) => spellrice_num === 2)
  if (!meal) throw new Error('no meal')
  await fillCart(meal)
  // The user came back from the checkout and ordered anew.
  const goods = await fillCart(meal)

  // The flag marks a group checkout, and the group's id says which one is joined; without an id a
  // new group would start.
  const entry = { sid: meal.sid, spellrice: 1, spellrice_oid: meal.id, addressId: 1 }
  const preview = await getOrderPreInfoApi(entry)
  expect(Number(preview.order.price)).toBe(Number(goods.discount_price))
  const day = preview.spellrice_delivery_day
  // The order is paid from the balance, which therefore has to be filled first.
  await platform.dev('balance', { amount: 200 })
  const { order_id } = await submitOrderApi({
    ...entry,
    ...packFields(null),
    orderType: 1,
    predictDayCn: day,
  }).transmit()
  await confirmPayApi({ id: order_id, orderType: 'takeout', payType: 'credit', ochannel: 'app' }).transmit()
  const joined = (await meals()).find(({ id }) => id === meal.id)
  expect(joined).toMatchObject({ spellrice_num: 3, spellrice_status: 1 })

  const balance = () => userById(platform, TEST_USER.user.uid)?.balance ?? 0
  const paid = balance()
  // A neighbours' group of two ends within an hour, so three hours are well past its end.
  platform.clock.advance(3 * HOUR)
  await meals()
  await meals()
  // Three members reach the tier of quantity 3, which returns 1. The list is called twice to show
  // that the cashback is paid only once.
  expect(balance() - paid).toBeCloseTo(1)
})
