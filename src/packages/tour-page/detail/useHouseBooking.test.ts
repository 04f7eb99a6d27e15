/*
 * Runs useHouseBooking on mocked house details and checks which room and start it holds when
 * rooms, dates or answers change. `answer` sets the rooms that later loads receive, keepStay
 * writes the nights that the composable reads back, and the hooks collected in `shows` let a test
 * play the return to the page.
 */
import { expect, it, vi } from 'vitest'
import { type HouseDetail, type HouseSummary, UserHouseDetails } from '@/api/tour'
import { navPage } from '@/utils/route'
import { showToast } from '@/utils/toast'
import { keepStay, nightStay, periodStay } from '../stay'
import { useHouseBooking } from './useHouseBooking'

/**
 * vi.mock is moved above the imports, so the list that its factory refers to has to be hoisted as
 * well.
 */
const { shows } = vi.hoisted(() => ({ shows: [] as ((reason: string) => void)[] }))
vi.mock('@/api/tour')
vi.mock('@/base/useOwnPage')
vi.mock('@/platform/page-hooks', () => ({ onShow: (hook: () => void) => shows.push(hook) }))
vi.mock('@/utils/route', async original => ({ ...(await original<object>()), navPage: vi.fn() }))
vi.mock('@/utils/toast')

const room = (id: number) => ({ id, name: `${id}号房`, price: 100 * id })
const answer = (...ids: number[]) =>
  vi.mocked(UserHouseDetails).mockResolvedValue({
    form: { is_book: 1, store_id: 1, house_room: ids.map(room) } as HouseDetail,
  })

it('books no other room than the chosen one when new dates come without it', async () => {
  answer(1, 2, 3)
  const house = useHouseBooking({ id: 7 } as HouseSummary)
  await vi.waitFor(() => expect(house.room.value?.id).toBe(1))
  house.chooseRoom(room(2))

  // Room 2 is missing now. The load fills in only an empty room id, so the id stays 2, no row
  // matches it and booking has to wait for a new choice.
  answer(1, 3)
  keepStay(nightStay(new Date(2040, 2, 7), new Date(2040, 2, 9)))
  shows.at(-1)?.('return')
  await vi.waitFor(() => expect(house.buttonText.value).toBe('请重新选择房间'))
  await house.book()
  expect(navPage).not.toHaveBeenCalled()

  house.chooseRoom(room(3))
  await house.book()
  expect(navPage).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('room_id=3'))
})

it.each([
  ['keeps the start that the user has chosen', {}, '2040-04-01'],
  ['proposes its first day when it is free only later', { earliest: '2040-05-01' }, '2040-05-01'],
  [
    'proposes its first day when it is let only before',
    { earliest: '2040-02-01', latest: '2040-03-01' },
    '2040-02-01',
  ],
])('another room %s', async (_, check_int_date, expected) => {
  answer(1, 2)
  const house = useHouseBooking({ id: 7, time_type: { type: 'month' } } as HouseSummary)
  // The count turns from 0 to 1 when the first load has proposed a stay, 1 being the smallest
  // period where the house names none.
  await vi.waitFor(() => expect(house.count.value).toBe(1))
  const today = house.start.value
  // 2040-03-01 is only a proposal for room 2, so going back to room 1 gives today again. A start
  // from chooseStart, in contrast, is tried on each room chosen later.
  house.chooseRoom({ ...room(2), check_int_date: { earliest: '2040-03-01' } })
  expect(house.start.value).toBe('2040-03-01')
  house.chooseRoom(room(1))
  expect(house.start.value).toBe(today)

  house.chooseStart('2040-04-01')
  house.chooseRoom({ ...room(2), check_int_date })
  expect(house.stay.value.startDate).toBe(expected)
})

// Both rows end on 2040-03-05: in the first it is today, as the kept 2 March is over; in the
// second it is the earliest day of room 2. The kept count of 3 stays.
it.each([
  ['has passed', '2040-03-05', {}, '入住日期已过，请确认新的日期'],
  ['was taken', '2040-03-01', { earliest: '2040-03-05' }, '原入住日期已不可预订，请确认新的日期'],
])('a kept start that %s gives way to the first free day, and says so', async (_, now, dates, said) => {
  // Only Date is faked, so real timers go on running while the test waits.
  vi.useFakeTimers({ now: new Date(`${now}T10:00:00`), toFake: ['Date'] })
  const kept = { roomId: 2, start: '2040-03-02', count: 3 }
  vi.mocked(UserHouseDetails).mockResolvedValue({
    form: { is_book: 1, house_room: [room(1), { ...room(2), check_int_date: dates }] } as HouseDetail,
  })
  const house = useHouseBooking({ id: 7, time_type: { type: 'week' } } as HouseSummary, kept)
  await vi.waitFor(() => expect(house.buttonText.value).toBe('预订房间'))
  expect(house.stay.value).toEqual(periodStay('2040-03-05', 'week', 3))
  expect(house.room.value?.id).toBe(2)
  expect(showToast).toHaveBeenLastCalledWith({ title: said })
  vi.useRealTimers()
})
