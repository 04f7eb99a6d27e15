/*
 * Runs the deposit order against a test platform that creates the order while its reply gets lost
 * on the way. The page must then find that order in the records and not send a second request.
 */
import { expect, it, vi } from 'vitest'
import { getiCabinetApi, keepRecordsApi } from '@/api/locker'
import { depositMessage } from '@/common/locker/messages'
import { httpRequest } from '@/platform/http'
import { showModal } from '@/utils/toast'
import { hearDoor } from '../../../server/areas/lockers/doors'
import { startTestPlatform } from '../../../server/testing'
import { useDepositOrder } from './useDepositOrder'

/**
 * The query is filled in before useDepositOrder is called, since the item is read from it during
 * that call; load holds the onLoad hook.
 */
const page = vi.hoisted(() => ({ query: { item: '' }, load: () => {} }))
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => page,
  onLoad: (hook: () => void) => {
    page.load = hook
  },
  onBackPress: () => {},
}))
vi.mock('@/utils/toast')

it('finds the order whose answer was lost, and makes no second one', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  const { data: cabInfo } = await getiCabinetApi({ lock_id: 17, size: 'big' })
  if (!cabInfo) throw new Error('no free door')
  hearDoor(platform, depositMessage(cabInfo))
  page.query.item = JSON.stringify({ lock_id: 17, cabInfo, address: '', code: '4321', price: 1.2 })
  const { item, pending } = useDepositOrder()

  const creations: string[] = []
  vi.mocked(httpRequest).mockImplementation(async request => {
    // The platform handles the request first and the error comes after, so the order exists
    // although the caller sees a failure.
    const answer = await platform.answer(request)
    if (!request.url.endsWith('createOrder')) return answer
    creations.push(request.url)
    throw new Error('offline')
  })
  page.load()
  await vi.waitFor(() => expect(pending.value).toBe(false))
  const [order] = (await keepRecordsApi({ page: 1, psize: 20 })).list
  expect(item.value?.orderInfo).toEqual(order)
  // One request to create and one dialog: the loss was told to the user, and nothing was sent
  // again.
  expect([creations.length, vi.mocked(showModal).mock.calls.length]).toEqual([1, 1])
})
