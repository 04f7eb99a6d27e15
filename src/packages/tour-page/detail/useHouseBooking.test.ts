import { expect, it, vi } from 'vitest'
import { type HouseDetail, type HouseSummary, UserHouseDetails } from '@/api/tour'
import { navPage } from '@/utils/route'
import { keepStay, nightStay } from '../stay'
import { useHouseBooking } from './useHouseBooking'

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
  await vi.waitFor(() => expect(house.count.value).toBe(1))
  const today = house.start.value
  house.chooseRoom({ ...room(2), check_int_date: { earliest: '2040-03-01' } })
  expect(house.start.value).toBe('2040-03-01')
  house.chooseRoom(room(1))
  expect(house.start.value).toBe(today)

  house.chooseStart('2040-04-01')
  house.chooseRoom({ ...room(2), check_int_date })
  expect(house.stay.value.startDate).toBe(expected)
})
