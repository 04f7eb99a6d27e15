/*
 * Runs the app's own client functions against a test platform, with the HTTP layer replaced by the
 * platform's `answer`. The tests book, cancel and list as the app would, and move the platform's
 * clock to reach later states.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as client from '@/api/appointment'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../testing'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

/** 120 minutes, offered by three craftsmen */
const BAKING = 13
const CHEF = 10
const BAKER = 11
let platform: ReturnType<typeof startTestPlatform>

beforeEach(() => {
  // The tests set the clock, so each starts a platform of its own.
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

/**
 * Has to lie within the seven days from the platform's starting time, or timesFor would show
 * another day.
 */
const day = '2026-03-05'
/**
 * The fixed end fits only the default start; the server works out its own, so the call at 16:30
 * can send it as well.
 */
async function book(clerk_id: number, start = `${day} 15:00`) {
  const { data } = await client
    .makeAppointmentApi({
      start,
      end: `${day} 17:00`,
      appointment_goods_id: BAKING,
      clerk_id,
      remark: '靠窗',
      tempids: [],
    })
    .transmit()
  return data?.id ?? 0
}
/**
 * An empty clerk asks for anybody who does the service.
 */
const slotAt = async (clerk: number | '', time: string) => {
  const { actionsList } = await client.getAppointmentTimeListApi(clerk, BAKING, day)
  return actionsList.flatMap(({ times }) => times).find(({ value }) => value === time)
}
const idsOf = async (status: number) => (await client.myAppointmentApi(1, status)).map(({ id }) => id)

it('books a craftsman once for the same hours, and frees them when cancelled', async () => {
  const id = await book(BAKER)
  // 16:30 to 18:30 would run into the booking from 15:00 to 17:00.
  await expect(book(BAKER, `${day} 16:30`)).rejects.toMatchObject({ msg: '该时段已被预约，请选择其他时间' })
  expect(await slotAt(BAKER, '16:30')).toMatchObject({ disabled: true })
  // Right behind it there is room, and somebody else is free all the while.
  expect(await slotAt(BAKER, '17:00')).toMatchObject({ disabled: false, end: `${day} 19:00` })
  expect(await slotAt('', '16:30')).toMatchObject({ disabled: false })
  const free = (await client.clerkListApi(BAKING, `${day} 15:00`)).map(({ id }) => id)
  expect(free).toContain(CHEF)
  expect(free).not.toContain(BAKER)

  expect(await client.cancelAppointmentApi({ id })).toBeTruthy()
  expect(await slotAt(BAKER, '16:30')).toMatchObject({ disabled: false })
  // 4 is the history, which takes in cancelled bookings.
  expect(await idsOf(4)).toContain(id)
})

it('goes through its states by the clock', async () => {
  const id = await book(CHEF)
  expect(await idsOf(1)).toContain(id)
  // Half an hour into the booking its status is 2, which can no longer be cancelled.
  platform.clock.set(new Date(`${day}T15:30:00+08:00`))
  await expect(client.cancelAppointmentApi({ id })).rejects.toMatchObject({
    msg: '服务已开始，无法取消',
  })
  // Exactly at the end counts as finished, hence the status 3.
  platform.clock.set(new Date(`${day}T17:00:00+08:00`))
  expect((await client.appointmentDetailApi(id)).data).toMatchObject({ status: 3, remark: '靠窗' })
})

it('proposes nothing on a day that is over', async () => {
  // The last start for 120 minutes is 20:00, so by 21:00 every slot is past.
  platform.clock.set(new Date(`${day}T21:00:00+08:00`))
  const today = await client.getAppointmentTimeListApi(BAKER, BAKING, day)
  expect([today.closest_start, today.closest_end]).toEqual(['', ''])
  // Unasked, the next day with room comes up.
  expect((await client.getAppointmentTimeListApi(BAKER, BAKING, '')).closest_start).toMatch(/^2026-03-06/)
})
