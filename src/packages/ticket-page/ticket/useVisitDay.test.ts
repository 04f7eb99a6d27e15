/*
 * Checks how the day of a visit is chosen: from the offered chips or from the calendar behind the
 * last chip. The calendar cases cover the fallback to one price for unknown days; the others cover
 * what happens to a choice when days are offered anew. Fake timers fix today's date, since the
 * fallback days are counted from it.
 */
import { expect, it, vi } from 'vitest'
import { getTicketGoodsBookDateList } from '@/api/ticket'
import { ApiError } from '@/utils/request'
import { useVisitDay } from './useVisitDay'

vi.mock('@/api/ticket')
vi.mock('@/utils/toast')

const known = [{ date_list: [{ date: '2026-03-31', price: 99, status: 1 }] }]
/**
 * The date has another format, so the day is filtered out and the list counts as empty.
 */
const worded = [{ date_list: [{ date: '31/03/2026', price: 99, status: 1 }] }]
/**
 * With answered false, the code decides: 404 still leads to the fallback days, while 0 means no
 * connection and keeps the calendar shut.
 */
const failure = (code: number, answered: boolean) => new ApiError({ code, msg: '', answered })

it.each([
  ['the server tells them', async () => ({ data: known }), { price: 99, opens: true }],
  ['the server tells none', async () => ({ data: [] }), { price: '58', opens: true }],
  ['the server words them otherwise', async () => ({ data: worded }), { price: '58', opens: true }],
  ['the server has no such call', () => Promise.reject(failure(404, false)), { price: '58', opens: true }],
  ['the server refuses', () => Promise.reject(failure(0, true)), { price: '58', opens: true }],
  ['the connection is lost', () => Promise.reject(failure(0, false)), { price: undefined, opens: false }],
])('opens the calendar of prices when %s', async (_, answer, { price, opens }) => {
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(console, 'error').mockReturnValue()
  vi.useFakeTimers({ now: new Date(2026, 2, 31, 12) })
  vi.mocked(getTicketGoodsBookDateList).mockImplementation(answer)
  // Nothing has been offered yet, so the only chip is the one that opens the calendar.
  const { chips, chosen, choose, calendar } = useVisitDay(() => [], '58')
  const [more] = chips.value
  if (more) choose(more)
  await vi.waitFor(() => expect(getTicketGoodsBookDateList).toHaveBeenCalled())
  // Advancing by zero lets the pending promises settle before the calendar is looked at.
  await vi.advanceTimersByTimeAsync(0)
  expect(calendar.isOpen.value).toBe(opens)
  // The price tells where the day came from: 99 from the server, '58' from the fallback. After a
  // lost connection no days are loaded, so the take is ignored and nothing is chosen.
  calendar.take([new Date(2026, 2, 31)])
  expect(chosen.value?.price).toBe(price)
})

it('proposes the first day that is left, and keeps the one that was chosen', () => {
  const chip = (day: number) => ({
    title: '',
    date: `3-${day}`,
    date1: `2026-03-${day}`,
    price: 58,
    status: 1,
  })
  const { chips, chosen, offer, choose } = useVisitDay(() => [], '58')
  offer([chip(30), chip(31)])
  // The 30th was only proposed, so once it is gone the proposal moves to the 31st.
  offer([chip(31)])
  expect(chosen.value).toEqual(chip(31))
  offer([chip(30), chip(31)])
  if (chips.value[1]) choose(chips.value[1])
  // The 31st is now the user's own choice and stays, though the 30th comes first; its chip is
  // matched by date1 and brings the new price of 60.
  offer([chip(30), { ...chip(31), price: 60 }])
  expect(chosen.value?.price).toBe(60)
})

it('chooses a day from the calendar again by a tap, and changes it by one more', async () => {
  vi.useFakeTimers({ now: new Date(2026, 2, 30, 12) })
  vi.mocked(getTicketGoodsBookDateList).mockResolvedValue({ data: known })
  const { chips, chosen, offer, choose, calendar } = useVisitDay(() => [], '58')
  const tap = async (place: number) => {
    const chip = chips.value[place]
    if (chip) choose(chip)
    await vi.advanceTimersByTimeAsync(0)
  }
  offer([{ title: '今天', date: '3-30', date1: '2026-03-30', price: 58, status: 1 }])
  await tap(1)
  calendar.take([new Date(2026, 2, 31)])
  // Taking a day does not close the calendar, so the test does it to see whether a later tap opens
  // it.
  calendar.isOpen.value = false

  await tap(0)
  // After today was chosen, this tap merely selects the 31st again; the next one, on a day already
  // chosen, opens the calendar.
  await tap(1)
  expect([chosen.value?.date1, calendar.isOpen.value]).toEqual(['2026-03-31', false])
  await tap(1)
  expect(calendar.isOpen.value).toBe(true)

  // One that is offered anyway stands there as chosen already.
  calendar.isOpen.value = false
  offer([{ title: '明天', date: '3-31', date1: '2026-03-31', price: 99, status: 1 }])
  // The 31st now stands both among the offered chips and in the last one. The offered chip is
  // preferred, which shows in its title, and a tap on the last chip still opens the calendar
  // because the dates match.
  calendar.take([new Date(2026, 2, 31)])
  expect(chosen.value?.title).toBe('明天')
  await tap(1)
  expect(calendar.isOpen.value).toBe(true)
})
