/*
 * Tests commission payouts and applications through the client's own API functions. The mocked
 * `httpRequest` hands each request to an in-process platform, so client and server code run
 * together. Time moves only through `platform.clock.advance`, which brings on the delayed steps.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as client from '@/api/spread'
import { getUserInfoApi } from '@/api/user'
import { httpRequest } from '@/platform/http'
import { setTokenToCache } from '@/utils/user-cache'
import { addUser, signIn } from '../../kit/users'
import { startTestPlatform } from '../../testing'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

let platform: ReturnType<typeof startTestPlatform>

beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

const withdraw = (fee: string) => client.applyWithdrawal({ fee, channel: 'credit', invoice: '' }).transmit()
const available = async () => Number((await client.getSpreadWithdrawal()).member.spreadcredit2)

it('pays commission out to the balance, once and less the charge', async () => {
  const before = await available()
  await withdraw('100')
  expect(await available()).toBe(before - 100)
  expect(await client.getWithdrawalRecord({ status: 2 })).toMatchObject([{ get_fee: '100.00' }])
  // The first 100 is already set aside, so asking for the full earlier amount exceeds what is
  // left.
  await expect(withdraw(String(before))).rejects.toMatchObject({ msg: '可提现佣金不足' })

  platform.clock.advance(120_000)
  expect(await client.getWithdrawalRecord({ status: 2 })).toEqual([])
  platform.clock.advance(120_000)
  // The seeded balance of 28.5 plus 100 less a charge of 1 makes 127.5.
  expect((await getUserInfoApi()).userInfo.credit2).toBe(127.5)
})

it('lets a user in once the application is accepted', async () => {
  setTokenToCache(signIn(platform, addUser(platform, { mobile: '0111111111' })))
  // Pairs `become`, which turns 0 once the user is a promoter, with the application's status: 0
  // waiting, 1 accepted, 2 turned down.
  const state = async () => [(await client.getSpreadIndex()).become, (await client.myApplyApi()).data?.status]
  expect(await state()).toEqual([1, undefined])

  await client.applyApi({ name: '新人', mobile: '123', remark: '' }).transmit()
  // A second application is refused while the first is still waiting.
  await expect(client.applyApi({ name: '新人', mobile: '123', remark: '' }).transmit()).rejects.toBeDefined()
  platform.clock.advance(60_000)
  expect(await state()).toEqual([1, 2])

  await client.applyApi({ name: '新人', mobile: '0111111111', remark: '' }).transmit()
  expect(await state()).toEqual([1, 0])
  platform.clock.advance(60_000)
  expect(await state()).toEqual([0, 1])
})
