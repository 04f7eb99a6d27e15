/*
 * Checks which country a change of plan starts with, using a real order from the test platform.
 * The plans are loaded through start, as on the page, because the country is settled while they
 * are being fetched.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { getOrderDetailApi, listApi } from '@/api/sim'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../../../server/testing'
import { usePackageChange } from './usePackageChange'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({ onShow: vi.fn(), usePage: vi.fn() }))
vi.mock('@/utils/toast')

// A new platform for each test, so no orders carry over.
beforeEach(() => {
  vi.mocked(httpRequest).mockImplementation(startTestPlatform().answer)
})

it('begins with the country of the card, and with the first one when that is not on offer', async () => {
  // The list gives only order numbers to go by here; the card's region is looked up in the detail
  // of each order.
  const { list = [] } = await listApi({ page: 1, page_size: 10, order_type: 'phone_sim_card' })
  const cards = await Promise.all(list.map(({ order_sn }) => getOrderDetailApi({ sn: order_sn })))
  const card = cards.find(({ simCard }) => simCard?.region === '日本')
  if (!card) throw new Error('no card for Japan')

  // "日本" is on offer and is taken as it is. "火星" is not, so the first region of the platform's
  // list, "新加坡", takes its place.
  for (const [region, first] of [
    ['日本', '日本'],
    ['火星', '新加坡'],
  ]) {
    const change = effectScope().run(() => usePackageChange(card.order_sn, () => region))
    change?.start()
    // start does not hand back the loading of the plans, so the test waits until the tree has
    // entries; the country is set before that.
    await vi.waitFor(() => expect(change?.plans.tree.data.value?.length).toBeGreaterThan(0))
    expect(change?.country.value).toBe(first)
  }
})
