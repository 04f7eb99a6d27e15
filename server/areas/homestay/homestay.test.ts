/*
 * Runs the homestay client calls against a test platform, with the HTTP layer replaced by the
 * platform's own answers. Covered are the price from preview to order, the expiry of unpaid
 * orders, rebooking the same nights, and refused dates.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as client from '@/api/tour'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../testing'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

const VILLA = 31
const guest = { name: '陈小满', phone: '+60123456789', IDnum: '110101199003078515', remark: '' }
let platform: ReturnType<typeof startTestPlatform>

beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

const stay = (start_date: string, end_date: string) => ({
  id: VILLA,
  room_id: '',
  start_date,
  end_date,
  show_day: '',
})
const isCancelled = async (id: client.HomestayOrderRow['id']) =>
  (await client.HotelUserHomeOrderList({ status: 5 })).some(order => order.id === id)

it('asks for what its preview said, and cancels what stays unpaid', async () => {
  const dates = stay('2040-03-07', '2040-03-09')
  const { price, cash_pledge } = await client.HouseOrderSubmitPreview(dates)
  const { order_id } = await client.HotelUserHomeOrderSubmit({ ...dates, ...guest }).transmit()
  const { data } = await client.HotelUserHomeOrderDetail({ id: order_id })
  expect(data).toMatchObject({ status: 0, is_pay: 0, pay_price: Number(price) + Number(cash_pledge) })

  expect(await isCancelled(order_id)).toBe(false)
  // No call closes the order in between: moving the clock past the payment deadline is enough,
  // since the state is worked out on reading.
  await platform.dev('clock', { advance: 16 * 60_000 })
  expect(await isCancelled(order_id)).toBe(true)
})

it('gives up an unpaid order for another one of the same nights, and for no other', async () => {
  const book = async (start: string, end: string) =>
    (await client.HotelUserHomeOrderSubmit({ ...stay(start, end), ...guest }).transmit()).order_id
  const first = await book('2040-03-07', '2040-03-09')
  // The departure day is free again, so a stay from the 9th leaves the first order alone. The 8th
  // to the 10th shares the night of the 8th with it and closes it.
  await book('2040-03-09', '2040-03-11')
  expect(await isCancelled(first)).toBe(false)
  await book('2040-03-08', '2040-03-10')
  expect(await isCancelled(first)).toBe(true)
})

it.each([
  ['a day that has passed', '2020-01-01', '2020-01-02'],
  ['no night', '2040-03-07', '2040-03-07'],
  ['no date', '', ''],
])('refuses %s', async (_, start, end) => {
  await expect(
    client.HotelUserHomeOrderSubmit({ ...stay(start, end), ...guest }).transmit(),
  ).rejects.toMatchObject({
    msg: '入住日期不正确，请重新选择',
  })
})
