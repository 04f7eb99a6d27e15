/*
 * Follows one takeaway order through a locker: the client functions of the app are answered by a
 * fresh in-memory platform, door messages go in through hearDoor and money through settle. Each
 * stage is tried too early first, so the test also fixes the order of the steps.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as client from '@/api/locker'
import { depositMessage, takeoutMessage } from '@/common/locker/messages'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../testing'
import { bills, settle } from '../payments/bills'
import { hearDoor } from './doors'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

let platform: ReturnType<typeof startTestPlatform>
beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

it('gives food to the customer only after the courier has paid for the door', async () => {
  const { data: door } = await client.getiCabinetApi({ lock_id: 17, size: 'big' })
  if (!door) throw new Error('no free door')
  const deposit = { lock_id: 17, channel_id: door.id, code: '4321' }
  await expect(client.craterOrderApi(deposit).transmit()).rejects.toMatchObject({
    msg: '柜门未打开，请重新开柜',
  })

  expect(hearDoor(platform, depositMessage(door))).toBe('open success!')
  const { data: order } = await client.craterOrderApi(deposit).transmit()
  // A repeated deposit must return the same order, so a retry opens no second one. Its fee of 1.2
  // is the 120 cents of a big door in locker 17.
  expect((await client.craterOrderApi(deposit).transmit()).data.id).toBe(order.id)
  expect(order).toMatchObject({ total_fee: 1.2, order_status: 0 })
  expect(await client.getOrderInfoApi(deposit)).toEqual([])
  expect(hearDoor(platform, takeoutMessage(order))).toBeUndefined()

  // The order id is also the id of its bill, which is how this one is picked out for payment.
  settle(
    platform,
    bills(platform).filter(({ id }) => id === order.id),
    'alipay',
  )
  expect(await client.getOrderInfoApi(deposit)).toMatchObject([{ id: order.id, order_status: 1 }])
  expect(hearDoor(platform, takeoutMessage(order))).toBe('open success!')
  expect(await client.getOrderInfoApi(deposit)).toEqual([])
})
