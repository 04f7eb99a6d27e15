/*
 * Checks how chosen days and times are found again in fresh lists, how cut-offs are counted down,
 * and which day, half or batch comes first. The functions take the present moment as an argument,
 * and the tests pass fixed local times, so the real clock plays no part. Many cases sit on either
 * side of midnight, where "今天" and "明天" change their meaning.
 */
import { expect, it } from 'vitest'
import { dayOf, hasPassed, placeOf } from './chosen-time'
import { firstBatch, remainingTime } from './cut-off'
import { daysWithSlots, findSlot, firstHalf, firstRoomServiceDay } from './time-slots'

const slots = (...times: string[]) => times.map(time => ({ time, price: 0 }))

// Positions count after `daysWithSlots` has dropped the empty "今天", so "明天" is day 0 and "11月2日"
// is day 2. "明天 11:30" has no end time to look for, so the group meal falls back to the whole text
// and finds slot 0.
it.each([
  ['the slot beside its date', '明天 12:00', false, { day: 0, slot: 1 }],
  ['no slot for a time that is gone', '明天 09:00', false, { day: 0, slot: -1 }],
  ['nothing for another day', '后天 12:00', false, { day: -1, slot: -1 }],
  ['the run of a group meal', '明天 11:30-12:00', true, { day: 0, slot: 1 }],
  ['a group meal named without its order time', '明天 11:30', true, { day: 0, slot: 0 }],
  ['a day whose name holds another', '11月2日 12:00', false, { day: 2, slot: 0 }],
])('finds %s', (_, choice, isGroupMeal, found) => {
  const range = [
    { date: '今天', times: [] },
    { date: '明天', times: slots('11:30', '12:00') },
    { date: '1月2日', times: slots('12:00') },
    { date: '11月2日', times: slots('12:00') },
  ]
  expect(findSlot(daysWithSlots(range), choice, isGroupMeal)).toEqual(found)
})

/**
 * Twenty minutes lie between these two, and midnight: 3 July 23:50 and 4 July 00:10.
 */
const LATE = new Date(2025, 6, 3, 23, 50)
const AFTER = new Date(2025, 6, 4, 0, 10)
// "07/04" is found by its own name first, although today, 4 July, has the same two numbers. "周五"
// and "周六" have no numbers left once their hours are removed; only the demand for a full date on
// one side keeps them from matching.
it.each([
  ['a slot that has moved to the front', '今天', LATE, LATE, ['今天'], { day: 0, slot: 0 }],
  ['a slot of tomorrow after midnight', '明天', LATE, AFTER, ['今天', '明天'], { day: 0, slot: 0 }],
  ['a date that is called today by now', '周五 07-04', LATE, AFTER, ['今天 07-04'], { day: 0, slot: 0 }],
  ['no day that only has the same name', '今天', LATE, AFTER, ['今天'], { day: -1, slot: -1 }],
  ['a date that has no other name today', '7月4日周五', LATE, AFTER, ['今天', '明天'], { day: 0, slot: 0 }],
  [
    'one of many days of a month',
    '05/07/2025',
    LATE,
    AFTER,
    ['04/07/2025', '05/07/2025'],
    { day: 1, slot: 0 },
  ],
  ['no other day of the month', '04/07/2025', LATE, AFTER, ['05/07/2025'], { day: -1, slot: -1 }],
  ['a day in April, which July 4 resembles', '07/04', LATE, AFTER, ['今天', '07/04'], { day: 1, slot: 0 }],
  [
    'no other day with the same hours',
    '周五 10:00-22:00',
    LATE,
    AFTER,
    ['周六 10:00-22:00'],
    { day: -1, slot: -1 },
  ],
])('finds in a new list %s', (_, name, chosenAt, now, dates, place) => {
  const days = dates.map(date => ({ date, times: slots('12:00', '13:00') }))
  // The name is resolved at the moment of choosing and the list at the present one. "明天" chosen
  // late on 3 July becomes 2025-07-04, which is what "今天" means after midnight.
  expect(placeOf(days, { day: dayOf(name, chosenAt), time: '12:00' }, now)).toEqual(place)
})

// A day without a time lasts until 23:59:59, so 3 July is over at 00:10 and 4 July isn't. Texts
// without a full date never count as passed.
it.each([
  ['2025-07-04 00:09', true],
  ['2025-07-04 00:11', false],
  ['2025-07-03', true],
  ['2025-07-04', false],
  ['07-03 18:00', false],
  ['01/07/2025', false],
  ['', false],
])('tells whether %s has passed: %s', (moment, isOver) => {
  expect(hasPassed(moment, AFTER)).toBe(isOver)
})

it('starts room service with the chosen day, else today, and with a half that has something left', () => {
  const slot = (half: number, status: number) => ({ start: '', end: '', half, status })
  const day = (date: string, ...times: ReturnType<typeof slot>[]) => ({
    date,
    date_day: '',
    week_text: '',
    times,
  })
  const days = [day('2025-07-02'), day('2025-07-03', slot(1, 0), slot(2, 1)), day('2025-07-04')]
  const now = new Date(2025, 6, 3, 15)
  expect(firstRoomServiceDay(days, '2025-07-04', now)).toBe(days[2])
  expect(firstRoomServiceDay(days, '', now)).toBe(days[1])
  // Neither the chosen day nor 1 September is in the list, so the first day is taken.
  expect(firstRoomServiceDay(days, '2025-06-01', new Date(2025, 8, 1))).toBe(days[0])
  expect(firstHalf(days[1])).toBe(2)
  // A day without any times starts with the morning.
  expect(firstHalf(days[0])).toBe(1)
})

const at = (day: number, hours: number, minutes = 0, seconds = 0) =>
  new Date(2025, 6, day, hours, minutes, seconds).getTime()

// Batches are loaded on 3 July at 08:00. With `pre_day` 1 the cut-off is 4 July 10:00, and at
// 00:30 that night 9:30 hours remain; counted from the present day it would slip to 5 July. Hours
// aren't wrapped at 24, hence 49.
it.each([
  ['before it', '18:00', 0, at(3, 16, 20, 15), { hour: 1, minutes: 39, second: 45 }],
  ['after it, until the next day', '18:00', 0, at(3, 18, 30), { hour: 23, minutes: 30, second: 0 }],
  ['the day before', '10:00', 1, at(3, 22), { hour: 12, minutes: 0, second: 0 }],
  ['more than a day ahead', '10:00', 2, at(3, 9), { hour: 49, minutes: 0, second: 0 }],
  ['over midnight', '10:00', 1, at(4, 0, 30), { hour: 9, minutes: 30, second: 0 }],
])('counts to a cut-off %s', (_, cut_time, pre_day, now, left) => {
  expect(remainingTime({ cut_time, pre_day }, at(3, 8), now)).toEqual(left)
})

it('chooses a batch that is offered', () => {
  const batch = (id: number) => ({
    id,
    cut_time: '18:00',
    pre_day: 0,
    send_time: '19:00',
    date: 0 as const,
    time_status: 1,
    is_countdown: 1,
    remark: '',
  })
  const offered = [batch(2), batch(3)]
  // Ids are compared as text, so '3' finds the batch with the number 3.
  expect(firstBatch(offered, '3')?.id).toBe(3)
  expect(firstBatch(offered, 1)?.id).toBe(2)
  expect(firstBatch([], 1)).toBeUndefined()
})
