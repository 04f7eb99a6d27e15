/*
 * Checks the wording of membership levels, where missing or full-price values are the edge cases,
 * and that joining one store leaves another untouched.
 */
import { expect, it, vi } from 'vitest'
import { getStoreVipInfoApi, joinStoreVipApi } from '@/api/store'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../../../server/testing'
import { levelText } from './vip-texts'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))

// A sum of 0 is worded as joining, an undefined one is left out; 88 percent becomes 8.8折.
it.each([
  ['普通会员', 0, 95, '普通会员，加入即为普通会员，买单可享9.5折'],
  ['银卡', 500, 88, '银卡，累计消费满500元，买单可享8.8折'],
  ['金卡', 1500, 90, '金卡，累计消费满1500元，买单可享9折'],
  ['体验', 20, 100, '体验，累计消费满20元，买单可享10折'],
  ['神秘', undefined, undefined, '神秘'],
])('words the level %s', (name, price_sum, discount, text) => {
  expect(levelText({ name, price_sum, discount })).toBe(text)
})

it('makes the user a member of the one store', async () => {
  vi.mocked(httpRequest).mockImplementation(startTestPlatform().answer)
  await joinStoreVipApi({ sid: 34 })
  // Store 35 was never joined and serves as the counterpart.
  const [joined, other] = await Promise.all([34, 35].map(sid => getStoreVipInfoApi({ sid })))
  expect([joined?.is_vip, other?.is_vip]).toEqual([1, 0])
})
