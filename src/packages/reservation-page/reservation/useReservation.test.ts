/*
 * Replays a booking whose answer gets lost after the server has stored it, then checks when a
 * later submit asks, when it opens the found booking, and that one booking is made in all.
 * Requests go through a mocked `httpRequest` to a test platform that keeps its bookings through
 * the whole test, so the steps build on each other and their order matters.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import { myAppointmentApi } from '@/api/appointment'
import { httpRequest } from '@/platform/http'
import { navPage } from '@/utils/route'
import { showModal } from '@/utils/toast'
import { NOON, startTestPlatform } from '../../../../server/testing'
import { useReservation } from './useReservation'

vi.mock('@/base/useOwnPage')
vi.mock('@/base/useKeptEntries')
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({
  useView: () => ({ refreshing: ref(false) }),
  onShow: () => {},
  onReconnect: () => {},
  onPullDownRefresh: () => {},
}))
vi.mock('@/utils/route', async original => ({ ...(await original<object>()), navPage: vi.fn() }))
vi.mock('@/utils/toast')

const CHOICE = { end: '2026-03-05 17:00', appointment_goods_id: '13', clerk_id: '11' }
let platform: ReturnType<typeof startTestPlatform>

beforeEach(() => {
  // Only `Date` is faked; real timers keep running, so awaited work that needs them can still
  // finish.
  vi.useFakeTimers({ toFake: ['Date'], now: NOON })
  vi.clearAllMocks()
  vi.spyOn(console, 'error').mockReturnValue()
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

afterEach(() => vi.useRealTimers())

/**
 * Each call builds a fresh reservation with an empty remark, as a newly opened page would have.
 */
const reservationAt = (time: string) => {
  const reservation = effectScope().run(() => useReservation({ ...CHOICE, start: `2026-03-05 ${time}` }))
  if (!reservation) throw new Error('no reservation')
  return reservation
}
const toCome = () => myAppointmentApi(1, 1)

it('finds the booking whose answer was lost, and asks before it makes another', async () => {
  const before = (await toCome()).length
  vi.mocked(httpRequest).mockImplementation(async request => {
    // The platform answers first and the error comes after, so the booking exists although the
    // caller sees a failure.
    const answer = await platform.answer(request)
    if (request.url.includes('makeAppointment')) throw new Error('offline')
    return answer
  })
  await reservationAt('15:00').book()
  expect(vi.mocked(showModal).mock.lastCall?.[0].content).toMatch('预约可能已经成功')

  vi.mocked(httpRequest).mockImplementation(platform.answer)
  // Counting starts anew here, and every question from now on is answered with no.
  vi.mocked(showModal).mockClear().mockResolvedValue(false)
  await reservationAt('19:00').book()
  expect(showModal).toHaveBeenCalledOnce()
  // What was booked knows nothing of the allergy.
  const changed = reservationAt('15:00')
  changed.remark.value = '对坚果过敏'
  await changed.book()
  expect(showModal).toHaveBeenCalledTimes(2)
  expect(navPage).not.toHaveBeenCalled()

  // Same time and the same empty remark as the stored booking: it is found, so its result opens
  // without a third question.
  await reservationAt('15:00').book()
  const made = (await toCome()).find(({ start_time }) => start_time === '15:00')
  expect(navPage).toHaveBeenCalledExactlyOnceWith(`/reservation-page/reservation/result?id=${made?.id}`)
  expect(showModal).toHaveBeenCalledTimes(2)
  expect(await toCome()).toHaveLength(before + 1)
})
