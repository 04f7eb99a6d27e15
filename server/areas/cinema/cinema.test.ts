/*
 * Runs the app's own movie client against a test platform instead of the network. The platform is
 * started anew before each test, so orders left by one cannot hold seats in another. The cases
 * compare the charged fee with the sum the app works out, follow a seat through unpaid orders, and
 * move the clock across the end of a show.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as client from '@/api/movie'
import { sumMoney } from '@/common/money'
import { markedUp } from '@/packages/cinema-page/prices'
import { httpRequest } from '@/platform/http'
import { addUser, signIn } from '../../kit/users'
import { ask, startTestPlatform } from '../../testing'
import { findShow } from './shows'

// Vitest hoists these calls above the imports, so modules loaded here already get the mocked
// request.
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

/** In a hall with two prices */
const SHOW = '73-2-20260305-1'
let platform: ReturnType<typeof startTestPlatform>

beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

const order = (seats: string, ticket_model = 0) => ({
  movie_title: '',
  movie_image: '',
  cinema_title: '',
  movieShowTime: '',
  buy_seats_id: seats,
  showId: SHOW,
  ticket_model,
  mobile: '0123456789',
  accept_change_seat: 1,
})
const book = async (seats: string, model?: number) =>
  (await client.createOrder(order(seats, model)).transmit()).data.id
const detail = async (id: client.MovieOrderRow['id']) => (await client.getMoverInfo({ id })).data
const seatStatus = async (id: string) =>
  (await client.getSeats({ showId: SHOW })).movieFilmSeatData.find(({ seatId }) => seatId === id)?.status

// Row 2 costs 1350 cents and row 4 costs 1900, together 3250. Mode 0 makes 3510 of it; mode 1
// lands on 3737.5, so the rounding of a half cent is tested too.
it.each([0, 1] as const)('asks for the amount that the app shows in mode %s', async model => {
  const { movieFilmSeatData: seats } = await client.getSeats({ showId: SHOW })
  const [front, back] = ['2_5', '4_5'].map(id => seats.find(({ seatId }) => seatId === id)?.fastPrice)
  expect(front).not.toBe(back)
  const { total_fee } = await detail(await book('2_5,4_5', model))
  expect(total_fee).toBe(markedUp(sumMoney(front, back), await client.getIncrease(), model))
})

it('holds the seats of an unpaid order for the one who left it, until they take others', async () => {
  await book('2_5')
  expect(await seatStatus('2_5')).toBe('LK')
  const other = signIn(platform, addUser(platform, {}))
  const refused = await ask(platform, 'user.vurer.vurer_movie_order/createOrder', {
    body: order('2_5'),
    token: other,
  })
  expect(refused).toMatchObject({ code: 0, msg: '所选座位已售出，请重新选座' })
  // Every new order closes the one before it, so the third, for 2_6 alone, frees 2_5.
  await book('2_5', 1)
  await book('2_6')
  expect(await seatStatus('2_5')).toBe('N')
})

it('sells tickets until the end of the show', async () => {
  const { film, date, time } = findShow(SHOW)
  // 13:40 plus 111 minutes is 15:31.
  const end = new Date(`${date}T${time}+08:00`).getTime() + film.minutes * 60_000
  platform.clock.set(new Date(end - 1000))
  await book('2_5')
  platform.clock.set(new Date(end))
  await expect(book('2_6')).rejects.toMatchObject({ msg: '该场次已停售，请重新选择' })
})
