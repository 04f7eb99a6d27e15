/*
 * Runs a second payment of an unpaid rental order against the test platform's answers, then
 * against a bare 404. Only the 404 may lead to the offer of a new order; other errors must reach
 * the caller as they are.
 */
import { expect, it, vi } from 'vitest'
import { orderListApi } from '@/api/car-rental'
import { httpRequest } from '@/platform/http'
import { showModal } from '@/utils/toast'
import { startTestPlatform } from '../../../../server/testing'
import { usePayAgain } from './usePayAgain'

vi.mock('@/base/useOwnPage')
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

const ALIPAY = 2
const BALANCE = 3

it('lets another way to pay follow a refusal, and a new order only a server that pays no old one', async () => {
  const { answer } = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(answer)
  const { list } = await orderListApi({ page: 1, page_size: 10 })
  const sn = list?.find(({ order_status }) => order_status === 10)?.order_sn ?? ''
  const payBy = (pay_id: number) => usePayAgain()({ sn, pay_id, scene_id: 0 }).transmit()

  await expect(payBy(BALANCE)).rejects.toThrow('余额不足')
  expect(await payBy(ALIPAY)).toHaveProperty('pay_params')
  // Must be checked before the 404 below, which does open the dialog.
  expect(showModal).not.toHaveBeenCalled()

  vi.mocked(httpRequest).mockResolvedValue({ status: 404, body: '' })
  // `told` marks an error that the user has already heard of through the dialog.
  await expect(payBy(ALIPAY)).rejects.toMatchObject({ told: true })
  expect(showModal).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ confirmText: '重新下单' }))
})
