/*
 * Works out when craftsmen can be booked and keeps the bookings. The slots of a day are built
 * afresh on each request from the opening hours, the length of the service, the rest hours and the
 * stored bookings, so nothing has to be updated when a booking is made or cancelled. Times are
 * compared as texts of equal shape, and the state of a booking is derived from the clock, with
 * only a cancellation being stored.
 */
import type { AppointmentRecord, AppointmentSlot, AppointmentTimes } from '@/api/appointment'
import { minutesOf, timeOf } from '../../kit/clock'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { TEST_USER } from '../accounts/test-user'
import {
  craftsmanRecord,
  craftsmenFor,
  findCraftsman,
  findService,
  goodsRecord,
  type Member,
  type Service,
} from './craftsmen'

const DAY = 86_400_000
const STEP = 30
const OPENS = minutesOf('10:00')
const CLOSES = minutesOf('22:00')
/**
 * Minutes of rest, counted from the craftsman's `rest` time.
 */
const REST = 60
const PARTS = [
  { title: '上午', until: '12:00' },
  { title: '中午', until: '14:00' },
  { title: '下午', until: '18:00' },
  { title: '晚上', until: '22:00' },
]

interface Booking {
  uid: number
  id: number
  service: number
  craftsman: number
  /** "2026-03-04 14:00": such texts stand in the order of time */
  start: string
  end: string
  remark: string
  /**
   * Cancelled bookings stay in the list for the history; isFree passes over them.
   */
  cancelled?: boolean
}

export const bookings = owned((): Booking[] => [])

/**
 * Cut to the minute, the same shape as `start` and `end`, so that the texts can be compared
 * directly.
 */
const minuteText = ({ clock }: Platform, time?: number) => clock.text(time).slice(0, 16)

/**
 * The rest hour counts as one more busy span. An end that equals the next start is no clash: with
 * 15:00 to 17:00 taken, 16:30 to 18:30 overlaps, while a start at 17:00 is free.
 */
export function isFree(platform: Platform, { id, rest }: Member, start: string, end: string) {
  const day = start.slice(0, 10)
  const taken = [
    { start: `${day} ${rest}`, end: `${day} ${timeOf(minutesOf(rest) + REST)}` },
    ...bookings(platform).filter(({ craftsman, cancelled }) => craftsman === id && !cancelled),
  ]
  return taken.every(busy => end <= busy.start || start >= busy.end)
}

/** The day's slots for a service: free when any of these craftsmen is. */
export function slotsOn(platform: Platform, day: string, service: Service, craftsmen: Member[]) {
  const now = minuteText(platform)
  const slots: AppointmentSlot[] = []
  // The service must be over by closing time, so 120 minutes can start at 20:00 at the latest and
  // 240 minutes at 18:00.
  for (let at = OPENS; at + service.minutes <= CLOSES; at += STEP) {
    const value = timeOf(at)
    const start = `${day} ${value}`
    const end = `${day} ${timeOf(at + service.minutes)}`
    // The current minute counts as past, in line with statusOf, where a booking has begun once its
    // start is reached.
    const isPast = start <= now
    const disabled = isPast || !craftsmen.some(craftsman => isFree(platform, craftsman, start, end))
    slots.push({ value, start, end, disabled, show: isPast })
  }
  return slots
}

const week = ({ clock }: Platform) =>
  Array.from({ length: 7 }, (_, ahead) => {
    const time = clock.now() + ahead * DAY
    const { date, weekday } = clock.local(time)
    // Weekdays count from 1 for Monday to 7 for Sunday, hence the minus one; Number drops the
    // zero, so "2026-03-05" shows as "5".
    return { time: date, value: String(Number(date.slice(8))), label: `周${'一二三四五六日'[weekday - 1]}` }
  })

/** The first day with room, unless one is asked for. */
export function timesFor(
  platform: Platform,
  service: Service,
  chosen: Member | undefined,
  day: string,
  origin: string,
): AppointmentTimes {
  const craftsmen = chosen ? [chosen] : craftsmenFor(service)
  const weekList = week(platform)
  const on = (time: string) => slotsOn(platform, time, service, craftsmen)
  // A day outside the coming seven, or an empty one, matches nothing here and falls through to the
  // first day with a free slot, then to today when the whole week is full.
  const shown =
    weekList.find(({ time }) => time === day) ??
    weekList.find(({ time }) => on(time).some(slot => !slot.disabled)) ??
    weekList[0]
  const weekValue = shown?.time ?? ''
  const slots = on(weekValue)
  const closest = slots.find(slot => !slot.disabled)
  // "2026-03-05" gives 3 and 5; the year is skipped.
  const [, month, date] = weekValue.split('-').map(Number)
  return {
    weekList,
    weekValue,
    date_text: `${month}月${date}日 ${shown?.label}`,
    actionsList: PARTS.map(({ title, until }, place) => ({
      title,
      times: slots.filter(({ value }) => value < until && value >= (PARTS[place - 1]?.until ?? '')),
    })).filter(({ times }) => times.length),
    clerk: chosen && craftsmanRecord(chosen, origin),
    closest_start: closest?.start ?? '',
    closest_end: closest?.end ?? '',
  }
}

export const BOOKED = 1
/**
 * The place in the list is the number that statusOf returns.
 */
const STATUS_TEXTS = ['已取消', '已预约', '服务中', '已完成']

/**
 * A cancellation is looked at first, so it holds after the hours have passed as well. For 15:00 to
 * 17:00 the result is 1 at 14:59, 2 from 15:00 and 3 from 17:00.
 */
export function statusOf(platform: Platform, { start, end, cancelled }: Booking) {
  const now = minuteText(platform)
  if (cancelled) return 0
  if (now < start) return BOOKED
  return now < end ? 2 : 3
}

export function bookingRecord(platform: Platform, booking: Booking, origin: string): AppointmentRecord {
  const { id, service, craftsman, start, end, remark } = booking
  const status = statusOf(platform, booking)
  return {
    id,
    status,
    status_text: STATUS_TEXTS[status] ?? '',
    start_date: start.slice(0, 10),
    start_time: start.slice(11),
    end_time: end.slice(11),
    remark,
    clerk: craftsmanRecord(findCraftsman(craftsman), origin),
    goods: goodsRecord(findService(service)),
  }
}

/** One to come, one over, one cancelled */
export function seedBookings(platform: Platform) {
  const { uid } = TEST_USER.user
  const on = (days: number, time: string) =>
    `${platform.clock.local(platform.clock.now() + days * DAY).date} ${time}`
  // Put in without the slot check, so each end has to fit the length of its service by hand: 120
  // minutes for 13, 90 for 10 and for 16.
  bookings(platform).push(
    {
      uid,
      id: 701,
      service: 13,
      craftsman: 11,
      start: on(2, '10:00'),
      end: on(2, '12:00'),
      remark: '两位小朋友，其中一位对坚果过敏',
    },
    { uid, id: 702, service: 10, craftsman: 10, start: on(-6, '18:30'), end: on(-6, '20:00'), remark: '' },
    {
      uid,
      id: 703,
      service: 16,
      craftsman: 12,
      start: on(-3, '19:00'),
      end: on(-3, '20:30'),
      remark: '',
      cancelled: true,
    },
  )
}
