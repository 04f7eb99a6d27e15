/*
 * Runs changes of a cart against the test platform and reads both carts back after each, so that a
 * change landing in the wrong one shows up at once.
 */
import { expect, it, vi } from 'vitest'
import { getStoreShoppingCartDataApi } from '@/api/store'
import type { Id } from '@/api/wire'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../../server/testing'
import { changeCart, clearCart, setCartAmount } from './changes'
import { toStoreCartLines } from './lines'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))

const sid = 7
const own = { sid }
const table = { sid, tableId: 3 }

async function linesOf(cart: { sid: Id; tableId?: Id }) {
  const answer = await getStoreShoppingCartDataApi(cart)
  return Array.isArray(answer.cart) ? [] : toStoreCartLines(answer.cart)
}
const amounts = () => Promise.all([own, table].map(async cart => (await linesOf(cart)).map(({ num }) => num)))

it('changes the cart of the table or the diner’s own, never both', async () => {
  vi.mocked(httpRequest).mockImplementation(startTestPlatform().answer)
  const line = { goodsId: 57, options_id: '', value: 1, buy_limit: 0 }
  for (const cart of [own, table]) await changeCart({ ...cart, goodsId: 57, sign: '+', num: 1 })
  expect(await amounts()).toEqual([[1], [1]])

  // A table's cart takes steps only, so going from 1 to 3 is sent as a step of +2.
  await setCartAmount(table, line, 3)
  expect(await amounts()).toEqual([[1], [3]])
  await setCartAmount(own, line, 2)
  // The screen may say more than the table holds by now.
  await setCartAmount(table, { ...line, value: 5 }, 2)
  // The table held 3, so one is taken off; a step worked out from the 5 on the screen would have
  // taken three.
  expect(await amounts()).toEqual([[2], [2]])

  // A table is cleared line by line, so its lines must be read first. The diner's own cart goes in
  // one call and needs none.
  await clearCart(table, await linesOf(table))
  expect(await amounts()).toEqual([[2], []])
  await clearCart(own, [])
  expect(await amounts()).toEqual([[], []])
})
