import { expect, it, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../../../server/testing'
import { useRecharge } from './useRecharge'

const query = vi.hoisted((): { sid?: string; brand_id?: string } => ({ sid: '1' }))
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => ({ url: '' }),
  usePageQuery: () => query,
  useView: () => ({ refreshing: ref(false) }),
  onReconnect: () => {},
  onPullDownRefresh: () => {},
  onShow: (hook: (reason: string) => void) => hook('open'),
}))
vi.mock('@/base/useOwnPage')
vi.mock('@/utils/toast')

it('takes a typed amount for the platform where the store’s own recharge is refused', async () => {
  for (const level of ['error', 'warn'] as const) vi.spyOn(console, level).mockReturnValue()
  const platform = startTestPlatform()
  const orders: unknown[] = []
  vi.mocked(httpRequest).mockImplementation(async request => {
    if (request.url.includes('getMemberStoreRechargeSetting'))
      return { status: 200, body: { code: 0, msg: '系统繁忙', data: [] } }
    if (request.url.endsWith('RechargeOrderCreate/submit')) orders.push(JSON.parse(String(request.body)))
    return platform.answer(request)
  })
  const recharge = effectScope().run(useRecharge)
  await vi.waitFor(() => expect(recharge?.isBlocked.value).toBe(false))
  expect(recharge?.offers.state.value).toBe('failed')
  if (recharge) recharge.customAmount.value = '20'
  recharge?.buyCustom()
  await vi.waitFor(() => expect(orders).toEqual([{ price: 20, current: null }]))
})

it('offers no gifts where nobody says whether the agency has its own, and takes a typed amount', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  query.sid = undefined
  const platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(async request =>
    request.url.includes('balance_agency_chain_setting/isOpen')
      ? { status: 200, body: { code: 0, msg: '系统繁忙', data: null } }
      : platform.answer(request),
  )
  const recharge = effectScope().run(useRecharge)
  await vi.waitFor(() => expect(recharge?.offers.state.value).toBe('failed'))
  expect(recharge?.isBlocked.value).toBe(false)
})

it.each([
  ['store', { sid: '1' }, 'getMemberStoreRechargeSetting'],
  ['brand', { brand_id: '1' }, 'getBrandChainRechargeModel'],
])('fills no other balance than that of the %s while the network is down', async (_, opened, call) => {
  vi.spyOn(console, 'error').mockReturnValue()
  Object.assign(query, { sid: undefined, brand_id: undefined }, opened)
  const platform = startTestPlatform()
  let isDown = true
  vi.mocked(httpRequest).mockImplementation(async request => {
    if (isDown && request.url.includes(call)) throw new Error('offline')
    return platform.answer(request)
  })
  const recharge = effectScope().run(useRecharge)
  await vi.waitFor(() => expect(recharge?.offers.state.value).toBe('failed'))
  expect(recharge?.isBlocked.value).toBe(true)
  isDown = false
  recharge?.offers.load()
  await vi.waitFor(() => expect(recharge?.isBlocked.value).toBe(false))
})

it.each([
  ['come up above the typed amount', 2900, false],
  ['stay below it once they are late', 3100, true],
])('offers %s', async (_, ms, isLate) => {
  vi.useFakeTimers()
  Object.assign(query, { sid: undefined, brand_id: undefined })
  const platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(async request => {
    if (request.url.endsWith('RechargeOrderCreate/index')) await new Promise(done => setTimeout(done, ms))
    return platform.answer(request)
  })
  const recharge = effectScope().run(useRecharge)
  expect(recharge?.areOffersLate.value).toBeUndefined()
  await vi.advanceTimersByTimeAsync(4000)
  expect([recharge?.offers.state.value, recharge?.areOffersLate.value]).toEqual(['ready', isLate])
  vi.useRealTimers()
})
