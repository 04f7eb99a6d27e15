/*
 * Plays the traveler's side of an airport ride through the app's own client calls. Requests go to
 * a test platform instead of the network, and time passes only when its clock is advanced, so the
 * states of a ride can be reached without waiting.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as client from '@/api/airport-transfer'
import { getAirportPickupDetail } from '@/api/order'
import { httpRequest } from '@/platform/http'
import { users } from '../../kit/users'
import { startTestPlatform } from '../../testing'

// Vitest hoists these mocks above the imports, so the client modules already load the replaced
// ones.
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

const BALANCE = 3
let platform: ReturnType<typeof startTestPlatform>

beforeEach(() => {
  // A new platform per test keeps orders and clock changes from leaking into the next one.
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  // The ride is paid from the balance, which has to cover the car.
  for (const user of users(platform)) user.balance = 500
})

/**
 * FM863 leaves at 10:15 and takes 330 minutes, so it lands at 15:45 the same day.
 */
const query = { flight_no: 'FM863', query_type: 1, query_date: '2026-03-05', order_type: '1' } as const

it('drives a traveler for the price that was shown, and names the driver once there is one', async () => {
  const [flight] = await client.getFlight(query)
  const { date = '', arriveTime: time = '', id: flight_id = '' } = flight ?? {}
  const [car] = await client.getVehicle({ dep_time: `${date} ${time}` })
  const [traveler] = await client.transferList()
  const ride = { order_type: 1, date, time, flight_id, user_address_id: 1, vehicle_id: car?.id ?? 0 } as const
  const choice = { pay_id: BALANCE, scene_id: 0 }
  const { order_sn: sn } = await client
    .submitAndPay({ ...ride, ...choice, user_traveler_id: traveler?.id })
    .transmit()

  const order = await getAirportPickupDetail({ sn })
  expect(order).toMatchObject({ order_amount: car?.price, choose_datetime: `${date} ${time}` })
  expect(order.traveller?.first_name).toBe(traveler?.first_name)
  expect(order.vehicle?.driver_phone).toBeUndefined()
  // Two minutes exceed the one minute after payment in which no driver is named yet.
  platform.clock.advance(120_000)
  expect((await getAirportPickupDetail({ sn })).vehicle?.driver_phone).toBeTruthy()

  // Now the ride's time lies in the past, so the same choice is refused.
  platform.clock.advance(2 * 86_400_000)
  await expect(client.submitAndPay({ ...ride, ...choice }).transmit()).rejects.toMatchObject({
    msg: '用车时间已过，请重新选择',
  })
})

// XX1 is in no timetable. FM863 lands here, so it can't be found for a ride to the airport.
it.each([{ flight_no: 'XX1' }, { order_type: '2' }])('finds no flight for %o', async other =>
  expect(await client.getFlight({ ...query, ...other })).toEqual([]),
)
