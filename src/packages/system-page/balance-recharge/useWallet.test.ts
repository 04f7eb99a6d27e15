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

it('shows the balance of the store that it was opened for', async () => {
  const { shown } = openWallet({ sid: '1' }, true)
  await vi.waitFor(() => expect(shown.value).toMatchObject({ title: /./, balance: '61.50' }))
})

it('fills nothing until it knows the brand that it was opened for', async () => {
  await platform.dev('settings', { brandBalances: 1 })
  const { brandList } = await getBrandChainRechargeModelApi()
  const brand = brandList.find(({ type }) => type === 'brand')
  const wallet = openWallet({ brand_id: String(brand?.id) }, false)
  expect(wallet.isKnown.value).toBe(false)
  await vi.waitFor(() => expect(wallet.isKnown.value).toBe(true))
  expect(wallet.shown.value.title).toBe(brand?.title)
})
