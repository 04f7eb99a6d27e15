/*
 * Drives the app's own client functions against a test platform, whose `answer` stands in for the
 * HTTP layer. Orders only open bills, so the tests settle these themselves through `pay` before
 * they look at balances. The expected sums build on the seeded state: 28.50 in the platform wallet
 * and 53.50 refundable at store 1.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as client from '@/api/credit'
import { getIngOrderApi } from '@/api/tray'
import { getUserInfoApi } from '@/api/user'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../testing'
import { findBills, settle } from '../payments/bills'

// Vitest moves these mocks above the imports, so the client modules already load with the replaced
// `httpRequest`.
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

let platform: ReturnType<typeof startTestPlatform>

// Each test gets a new platform; otherwise paid bills, refunds and used cards would carry over and
// upset the sums.
beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

const pay = (type: string, id: unknown) => settle(platform, findBills(platform, type, Number(id)), 'alipay')
/**
 * Each amount is rounded to whole cents before adding, so fractions can't pile up.
 */
const totalOf = (rows: client.BalanceRecord[]) =>
  rows.reduce((cents, { num }) => cents + Math.round(Number(num) * 100), 0)

it('keeps records that add up to the balance, page by page', async () => {
  const { id } = await client.submitBalanceOrderApi({ price: 50, current: null }).transmit()
  pay('recharge', id)
  // Paying the same bill again must credit nothing: 28.50 + 50 + a gift of 3 stays 81.50.
  pay('recharge', id)
  const pages = await Promise.all(
    [1, 2, 3].map(async page => (await client.getBalanceDetailListApi({ page, psize: 20 })).records),
  )
  const { userInfo } = await getUserInfoApi()
  expect(userInfo.credit2).toBe(81.5)
  expect(totalOf(pages.flat())).toBe(8150)
})

it('fills the balance of the store or brand that was meant, and no other', async () => {
  const { data } = await client.submitStoreBalanceOrderApi({ price: 80, sid: 1 }).transmit()
  pay('member_store_recharge', data)
  // The 53.50 that was refundable, the 80 just paid and 16 of gifts make 149.50.
  expect(await client.balanceListByStoreApi()).toMatchObject([{ sid: 1, credit2: '149.50', send: '16.00' }])

  await platform.dev('settings', { brandBalances: 1 })
  const brand = async () =>
    (await client.getBrandChainRechargeModelApi()).brandList.find(({ type }) => type === 'brand')
  const current = (await brand()) ?? null
  pay('recharge', (await client.submitBalanceOrderApi({ price: 12.5, current }).transmit()).id)
  expect(await brand()).toMatchObject({ balance: 12.5 })
  expect(await client.getRechargeDetailListByBrandApi({ brand_id: current?.id ?? 0 })).toMatchObject([
    { amount: '12.50' },
  ])
  // The platform wallet still holds its first 28.50, so neither order leaked into it.
  expect((await getUserInfoApi()).userInfo.credit2).toBe(28.5)
})

it('pays a balance back once, without its gifts, and clears it', async () => {
  expect((await getIngOrderApi()).data).toBeUndefined()
  expect(await client.getCanRefundStoreBalanceApi(1)).toEqual({ data: '53.50' })
  expect(await client.refundBalanceByStoreApi(1).transmit()).toEqual({ data: true })
  // A second refund answers false rather than failing, and the emptied store then leaves the list.
  expect(await client.refundBalanceByStoreApi(1).transmit()).toEqual({ data: false })
  expect(await client.balanceListByStoreApi()).toEqual([])
})

it('credits a prepaid card once', async () => {
  expect(await client.submitRechargeCardApi('velnora50').transmit()).toEqual({ msg: '充值成功，到账50元' })
  await expect(client.submitRechargeCardApi('velnora50').transmit()).rejects.toMatchObject({
    msg: '卡密无效或已被使用',
  })
  expect((await getUserInfoApi()).userInfo.credit2).toBe(78.5)
})
