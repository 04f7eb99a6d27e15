import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { getBrandChainRechargeModelApi } from '@/api/credit'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../../../server/testing'
import { useWallet } from './useWallet'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/base/useLoadOnShow', () => ({ useLoadOnShow: (load: () => void) => load() }))
vi.mock('@/utils/toast')

let platform: ReturnType<typeof startTestPlatform>
beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

function openWallet(opened: Parameters<typeof useWallet>[0], ofStore: boolean) {
  const wallet = effectScope().run(() => useWallet(opened, () => ofStore))
  if (!wallet) throw new Error('no wallet')
  return wallet
}

it('takes card codes for the platform balance alone', async () => {
  expect(openWallet({}, false)).toMatchObject({ name: { value: '平台余额' }, isPlatform: { value: true } })
  const store = openWallet({ sid: '1' }, true)
  await vi.waitFor(() => expect(store.name.value).toMatch(/^(?!门店|平台).+余额$/))
  expect(store.isPlatform.value).toBe(false)
})

it('fills nothing until it knows the brand that it was opened for', async () => {
  await platform.dev('settings', { brandBalances: 1 })
  const { brandList } = await getBrandChainRechargeModelApi()
  const brand = brandList.find(({ type }) => type === 'brand')
  const wallet = openWallet({ brand_id: String(brand?.id) }, false)
  expect([wallet.isKnown.value, wallet.isPlatform.value]).toEqual([false, false])
  await vi.waitFor(() => expect(wallet.isKnown.value).toBe(true))
  expect([wallet.name.value, wallet.isPlatform.value]).toEqual([`${brand?.title}余额`, false])
})
