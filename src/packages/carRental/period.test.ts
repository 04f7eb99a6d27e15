/*
 * Checks how a rental period comes about: the proposed one, the hours on offer for each day, the
 * corrections made when days change, and the final confirmation with its length. Most cases play
 * on 1 August 2026 with an explicit clock, because today's hours are cut off by the time of day
 * while other days offer them all.
 */
import { describe, expect, it } from 'vitest'
import {
  bookedLengthText,
  confirmPeriod,
  defaultPeriod,
  lengthText,
  type PeriodChoice,
  pickupSlots,
  returnSlots,
  storedPeriod,
  storePeriod,
  timeSlots,
  withDays,
} from './period'

const at = (time: string) => new Date(`2026-08-01T${time}:00`)
/**
 * Months count from 1 here, unlike in `Date`.
 */
const day = (date: number, month = 8) => new Date(2026, month - 1, date)
const bounds = { minDate: '2026-08-01', maxDate: '2027-01-28', minTime: '08:00', maxTime: '22:00' }
/**
 * Gives 08:00 to 21:00; the closing hour 22:00 is not a slot.
 */
const slots = timeSlots(bounds)
const choice = (days: Date[], pickupTime = '09:00', returnTime = '09:00'): PeriodChoice => ({
  days,
  pickupTime,
  returnTime,
})

// At 06:30 the next hour, 07:00, lies before opening, so 08:00 is taken. From 22:00 on the
// proposal moves to midnight of the next day.
it.each([
  ['10:15', '2026-08-01 11:00', '2026-08-02 11:00'],
  ['06:30', '2026-08-01 08:00', '2026-08-02 08:00'],
  ['20:59', '2026-08-01 21:00', '2026-08-02 21:00'],
  ['21:10', '2026-08-01 22:00', '2026-08-02 22:00'],
  ['22:30', '2026-08-02 00:00', '2026-08-03 00:00'],
])('at %s proposes a day from %s', (now, pick, back) => {
  expect(defaultPeriod(bounds, at(now))).toEqual({ pick, back })
})

it('proposes nothing before today', () => {
  expect(defaultPeriod({ ...bounds, minDate: '2026-07-01' }, at('10:15')).pick).toBe('2026-08-01 11:00')
})

it('keeps a chosen period as it is, also when it has passed', () => {
  const days = [new Date(2020, 6, 10), new Date(2020, 6, 12)]
  // The clock is set before the period so that it can be confirmed; reading it back checks only
  // its form, not whether it has passed.
  const period = confirmPeriod(choice(days), new Date(2020, 6, 1))
  if (typeof period === 'string') throw new Error(period)
  storePeriod(period)
  expect(storedPeriod()).toEqual(period)
})

it('proposes midnight where cars are handed out around the clock, never 24:00', () => {
  // The late limit is capped at 23, so 23:10 counts as late and moves to the next day instead of
  // becoming hour 24.
  const allDay = { ...bounds, minTime: '00:00', maxTime: '24:00' }
  expect(defaultPeriod(allDay, at('23:10')).pick).toBe('2026-08-02 00:00')
})

describe('the times on offer', () => {
  it.each([
    ['today, before noon', '10:45', choice([day(1)]), '11:00'],
    ['today, after closing time', '21:10', choice([day(1)]), undefined],
    ['another day', '21:10', choice([day(2)]), '08:00'],
  ])('%s', (_, now, chosen, first) => {
    expect(pickupSlots(chosen, slots, at(now))[0]).toBe(first)
  })

  it('leave an hour between both on one day', () => {
    // Slots are compared as text, which works because the hours are padded to two digits.
    expect(returnSlots(choice([day(2), day(2)], '10:00'), slots, at('10:00'))[0]).toBe('11:00')
  })
})

// 1 to 31 August is 30 nights and allowed, 1 September makes 31. With pick-up at 21:00, the last
// slot, no later one is left for a return that day. Both faults keep only the first day.
it.each([
  ['30 days', [day(1), day(31)], undefined, 2],
  ['31 days', [day(1), day(1, 9)], '租期不能超过30天', 1],
  ['one day from its last hour', [day(2), day(2)], '当天无法完成最少1小时的租期，请选择其他日期', 1],
])('%s: %#', (_, days, fault, left) => {
  const next = withDays(choice(days.slice(0, 1), '21:00'), days, slots, at('07:00'))
  expect([next.fault, next.days.length]).toEqual([fault, left])
})

// With two days the pick-up time is not checked again: 10:00 stays although it is 15:10 today.
// `confirmPeriod` is what refuses a start that has passed.
it.each([
  ['today begins with its next hour', [day(1)], ['16:00', '09:00']],
  ['the day of return leaves the pick-up time', [day(1), day(2)], ['10:00', '09:00']],
  ['a return on the same day is an hour later', [day(2), day(2)], ['10:00', '11:00']],
])('%s', (_, days, expected) => {
  const next = withDays(choice(days.slice(0, 1), '10:00'), days, slots, at('15:10'))
  expect([next.pickupTime, next.returnTime]).toEqual(expected)
})

// The order of checks decides the message: a missing day first, then a start in the past, then a
// length under one hour.
it.each([
  ['no return day', choice([day(2)]), '请选择完整的租车时间'],
  ['in the past', choice([day(1), day(2)]), '取车时间不能早于当前时间'],
  ['back before it began', choice([day(2), day(2)], '12:00', '11:00'), '租车时长不能少于1小时'],
  ['one hour', choice([day(2), day(2)], '11:00', '12:00'), { days: 0, hours: 1, totalHours: 1 }],
  ['28 hours', choice([day(2), day(3)], '10:00', '14:00'), { days: 1, hours: 4, totalHours: 28 }],
])('confirms %s', (_, chosen, result) => {
  const period = confirmPeriod(chosen, at('10:00'))
  expect(typeof period === 'string' ? period : period.duration).toEqual(result)
})

// The two texts round differently. 24 hours and 30 minutes become 25 full hours in a search, so 1
// day and 1 hour, while an order keeps the 30 minutes and pads its hours.
it.each([
  ['2026-08-03 15:00', '共2天5小时', '共2天05小时'],
  ['2026-08-04 10:00', '共3天', '共3天'],
  ['2026-08-01 15:00', '共5小时', '共0天05小时'],
  ['2026-08-02 10:30', '共1天1小时', '共1天00小时30分钟'],
])('from 10:00 on the 1st to %s', (end, search, order) => {
  const start = '2026-08-01 10:00'
  expect([lengthText(start, end), bookedLengthText(start, end)]).toEqual([search, order])
})
