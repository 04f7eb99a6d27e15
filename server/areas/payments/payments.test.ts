/*
 * Checks the rules of a brand's balance directly on the bill functions, without going through the
 * API.
 */
import { expect, it } from 'vitest'
import { createPlatform } from '../../app'
import { userById } from '../../kit/users'
import { TEST_USER } from '../accounts/test-user'
import { brandBalance, brandBalances, openBill, payFromBalance, refund } from './bills'

it("pays with a brand's balance only what is that brand's, and never more than there is", () => {
  const platform = createPlatform()
  const { uid } = TEST_USER.user
  const user = userById(platform, uid)
  if (!user) throw new Error('no test user')
  brandBalances(platform).push({ uid, brand: 1, cents: 5000 })
  const open = (brand: number, fee: number) =>
    openBill(platform, { type: 'takeout', uid, title: '', fee, brand })
  const [first, other, second] = [open(1, 3000), open(2, 1000), open(1, 3000)]
  const pay = (...bills: ReturnType<typeof open>[]) => payFromBalance(platform, user, bills, 'brand_credit')

  // Together the bills have no common brand, so the balance counts as 0 despite the 5000 of brand
  // 1.
  expect(() => pay(first, other)).toThrow('品牌余额不足')
  pay(first)
  expect(() => pay(second)).toThrow('品牌余额不足')
  // 5000 less 3000; the refused attempts before and after took nothing.
  expect(brandBalance(platform, user, 1)).toBe(2000)
  refund(platform, first)
  expect(brandBalance(platform, user, 1)).toBe(5000)
})
