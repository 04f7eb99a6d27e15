/*
 * Follows a ticket order from the chosen seats to payment against the test platform, which answers
 * in place of httpRequest. Before each test an order for seats 4_5 and 2_5 is placed and kept in
 * the shared variable order; the tests then change the choice, the clock or the payment. They
 * check what useTicketTerms still lets the user order and which seats ownSeats still counts as
 * theirs.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createOrder, getSchedule, type MovieOrderRequest } from '@/api/movie'
import { expectMoney, placedOrders, send } from '@/base/sent'
import { httpRequest } from '@/platform/http'
import { showToast } from '@/utils/toast'
import { TEST_USER } from '../../../server/areas/accounts/test-user'
import { addUser, signIn } from '../../../server/kit/users'
import { ask, startTestPlatform } from '../../../server/testing'
import { keepCinema, keepSeats, keepShow, seatChoice } from './booking'
import { ownSeats, settleSeats } from './placed-order'
import { useTicketTerms } from './useTicketTerms'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

const SHOW = '73-2-20260305-1'
const HOUR = 60 * 60_000
let platform: ReturnType<typeof startTestPlatform>
let order: MovieOrderRequest

const choose = (...seats: string[]) =>
  keepSeats({
    buySeats: seats.map(seatId => ({ seatId })),
    acceptChangeseat: 1,
    showId: SHOW,
    money: '42.00',
    fastPrice: 32.5,
  })
const termsOfChoice = () => useTicketTerms(seatChoice())
const own = () => ownSeats(SHOW)
const place = (order: MovieOrderRequest) =>
  send(
    {
      what: 'movie',
      item: JSON.stringify(order),
      placed: ({ data }) => ({ id: data.id, orderType: 'movie' }),
    },
    createOrder(order),
  )

beforeEach(async () => {
  platform = startTestPlatform()
  // Without fake timers this sets only Date, to the platform's own time, so that both sides agree
  // on what has expired. useRealTimers undoes it after each test.
  vi.setSystemTime(platform.clock.now())
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  keepCinema({ cinemaName: 'GSC', address: '谷中城', data: '2026-03-05', time: ' 13:40-15:31' })
  choose('4_5', '2_5')
  const { mobile, mode, readOrder } = termsOfChoice()
  mobile.value = '0123456789'
  mode.value = 1
  const read = readOrder()
  if (!read) throw new Error('no order')
  order = read
  await place(order)
})

afterEach(() => void vi.useRealTimers())

it('leads from the same seats to the same order, and from others to a new one', async () => {
  // The same seats in another order: orderOf compares them as a set.
  choose('2_5', '4_5')
  const { mode, mobile, agrees, readOrder } = termsOfChoice()
  expect(agrees.value).toBe(false)
  // Compared as text, which also pins the order of the keys and of the seats: it is the placed
  // order's 4_5,2_5 and not the new choice.
  expect(JSON.stringify(readOrder())).toBe(JSON.stringify(order))
  mode.value = 0
  mobile.value = '0198765432'
  expect(readOrder()).toEqual({ ...order, ticket_model: 0, mobile: '0198765432' })

  // Its money may have been taken: nobody pays twice for these seats.
  const [placed] = placedOrders('movie')
  if (placed) expectMoney(placed.order, 'wallet')
  expect(readOrder()).toBeUndefined()
  // The refusal also puts the placed order's mode and number back in place of the ones just
  // entered.
  expect([mode.value, mobile.value]).toEqual([1, '0123456789'])

  // One seat of the two is not the same order, since the counts differ, so nothing is filled in
  // from it.
  choose('2_5')
  expect(termsOfChoice().mobile.value).toBe('')
})

it('gives the seats up with an order that is paid, or too late while others took them', async () => {
  expect(await own()).toEqual(['4_5', '2_5'])
  await platform.dev('clock', { advance: HOUR })
  const token = signIn(platform, addUser(platform, {}))
  // The other user's order goes straight to the platform with a token of its own, so it isn't sent
  // as one of this user's.
  await ask(platform, 'user.vurer.vurer_movie_order/createOrder', { body: order, token })
  expect(await own()).toEqual([])

  // ownSeats looks at the latest order for the show, so 2_6 now answers in place of the first two
  // seats.
  const { id } = (await place({ ...order, buy_seats_id: '2_6' })).data
  expect(await own()).toEqual(['2_6'])
  const body = { id, order_type: 'movie', pay_type: 'credit' }
  // Paid without settleSeats, so the empty list has to come from asking whether the order can
  // still be paid.
  await ask(platform, 'user.order.pay/initiatePayment', { body, token: signIn(platform, TEST_USER.user) })
  expect(await own()).toEqual([])
})

it('offers paid seats no more, although an order on other terms can still be paid', async () => {
  const seats = seatChoice()
  // An order is settled only if both the show and at least one seat match, so another show's id
  // leaves this one alone.
  if (seats) settleSeats({ ...seats, showId: 'another show' })
  expect(await own()).toEqual(['4_5', '2_5'])
  if (seats) settleSeats(seats)
  expect(await own()).toEqual([])
})

// Each end is the start plus 111 minutes, such as 23:10 to 01:01 on the next day. The listed date
// plays no part in it, however it is written.
it.each([
  ['in the afternoon of a day written otherwise', '03-05', '2026-03-05 13:40:00', '2026-03-05T15:31'],
  ['after midnight', '2026-03-05', '2026-03-05 23:10:00', '2026-03-06T01:01'],
  ['at night, listed under the evening', '2026-03-05', '2026-03-06 00:20:00', '2026-03-06T02:11'],
])('sells no ticket for a show that ended %s', async (_, showDate, showTime, end) => {
  const show = (await getSchedule({ cinemaId: 73, standardId: 9073 })).find(({ showId }) => showId === SHOW)
  if (!show) throw new Error('no show')
  keepShow({ ...show, showDate, showTime }, { cinemaName: 'GSC', address: '谷中城' })
  const { readOrder } = termsOfChoice()
  // The end itself is already too late: one millisecond before it an order can be read, and at it
  // none. The terms are created once, so the check has to run on each reading.
  vi.setSystemTime(new Date(end).getTime() - 1)
  expect(readOrder()).toBeDefined()
  vi.setSystemTime(new Date(end))
  expect(readOrder()).toBeUndefined()
  expect(showToast).toHaveBeenLastCalledWith({ title: '该场次已停售，请重新选择' })
})
