import { isSameDay, nightsBetween, weekday } from '@/components/calendar/days'
import { isDay, isText, recordOf } from '@/platform/shape'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { formatTime, toDate } from '@/utils/util'

// When a car is collected and returned. Times of day are "HH:MM", moments "YYYY-MM-DD HH:MM".

const HOUR = 3_600_000
const DAY = 24 * HOUR
const MAX_RENTAL_DAYS = 30
const MIN_RENTAL_HOURS = 1
export const DEFAULT_TIME = '09:00'

interface RentalMoment {
  date: string
  weekDay: string
  time: string
  fullDateTime: string
}

interface RentalPeriod {
  start: RentalMoment
  end: RentalMoment
  duration: { days: number; hours: number; totalHours: number }
}

/** What the user has chosen so far: no day, the day of collection, or that and the day of return. */
export interface PeriodChoice {
  days: Date[]
  pickupTime: string
  returnTime: string
}

/** The dates and hours in which cars are handed out. */
export interface RentalBounds {
  minDate: string
  maxDate: string
  minTime: string
  maxTime: string
}

const STORED_PERIOD = 'selectedDateTime'
const isTime = (value: unknown): value is string => isText(value) && /^\d\d:\d\d$/.test(value)
const isMoment = recordOf<RentalMoment>({ date: isDay, time: isTime })
const isPeriod = recordOf<RentalPeriod>({ start: isMoment, end: isMoment })
export const storedPeriod = () => getStorageSync(STORED_PERIOD, isPeriod) ?? undefined
export const storePeriod = (period: RentalPeriod) => setStorageSync(STORED_PERIOD, period)

const pad = (value: number) => String(value).padStart(2, '0')
const hourOf = (time: string) => Number(time.split(':')[0]) || 0
export const dayText = (day: Date) => formatTime(day.getTime(), 'yyyy-MM-dd')
const momentOf = (day: Date, time: string) => toDate(`${dayText(day)} ${time}`)
const daysLater = (day: Date, days: number) =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate() + days)

/** Every full hour from the first one up to the last, which is not included. */
export const timeSlots = ({ minTime, maxTime }: Pick<RentalBounds, 'minTime' | 'maxTime'>): string[] =>
  Array.from(
    { length: Math.max(0, hourOf(maxTime) - hourOf(minTime)) },
    (_, place) => `${pad(hourOf(minTime) + place)}:00`,
  )

const slotsOn = (day: Date | undefined, slots: string[], now: Date) =>
  day && isSameDay(day, now) ? slots.filter(slot => hourOf(slot) > now.getHours()) : slots

export const pickupSlots = ({ days: [from] }: PeriodChoice, slots: string[], now: Date) =>
  slotsOn(from, slots, now)

export function returnSlots({ days: [from, to], pickupTime }: PeriodChoice, slots: string[], now: Date) {
  const isOneDay = from && to && isSameDay(from, to)
  return slotsOn(to, slots, now).filter(slot => !isOneDay || slot > pickupTime)
}

/** The choice with other days. Days that can't be rented leave the first one, with the reason. */
export function withDays(
  choice: PeriodChoice,
  days: Date[],
  slots: string[],
  now: Date,
): PeriodChoice & { fault?: string } {
  const [from, to] = days
  const next = { ...choice, days }
  if (!from) return next
  if (!to) {
    const atPickup = pickupSlots(next, slots, now)
    if (isSameDay(from, now) || !atPickup.includes(next.pickupTime))
      next.pickupTime = atPickup[0] ?? next.pickupTime
    return next
  }

  if (nightsBetween(from, to) > MAX_RENTAL_DAYS)
    return { ...next, days: [from], fault: `租期不能超过${MAX_RENTAL_DAYS}天` }
  const atReturn = returnSlots(next, slots, now)
  if (isSameDay(from, to)) {
    const [first] = atReturn
    if (!first) return { ...next, days: [from], fault: '当天无法完成最少1小时的租期，请选择其他日期' }
    next.returnTime = first
  } else if (!atReturn.includes(next.returnTime)) next.returnTime = atReturn[0] ?? next.returnTime
  return next
}

const toMoment = (day: Date, time: string): RentalMoment => ({
  date: dayText(day),
  weekDay: weekday(day),
  time,
  fullDateTime: `${dayText(day)}T${time}:00`,
})

function toPeriod(from: Date, to: Date, { pickupTime, returnTime }: PeriodChoice): RentalPeriod {
  const length = momentOf(to, returnTime).getTime() - momentOf(from, pickupTime).getTime()
  const days = Math.floor(length / DAY)
  const hours = Math.floor((length % DAY) / HOUR)
  return {
    start: toMoment(from, pickupTime),
    end: toMoment(to, returnTime),
    duration: { days, hours, totalHours: 24 * days + hours },
  }
}

/** The chosen period, or why it is none. */
export function confirmPeriod(choice: PeriodChoice, now: Date): RentalPeriod | string {
  const [from, to] = choice.days
  if (!from || !to) return '请选择完整的租车时间'
  const start = momentOf(from, choice.pickupTime)
  const end = momentOf(to, choice.returnTime)
  if (Number.isNaN(start.getTime()) || Number.isNaN(end.getTime())) return '日期格式错误'
  if (start < now) return '取车时间不能早于当前时间'
  if (end.getTime() - start.getTime() < MIN_RENTAL_HOURS * HOUR) return '租车时长不能少于1小时'
  return toPeriod(from, to, choice)
}

/** One day from the next full hour, or from midnight once cars are no more handed out today. */
export function defaultPeriod({ minDate, minTime, maxTime }: RentalBounds, now: Date) {
  const first = minDate > dayText(now) ? toDate(minDate) : now
  const hour = now.getHours()
  const isLate = hour >= Math.min(23, maxTime ? hourOf(maxTime) : 23)
  const from = daysLater(first, isLate ? 1 : 0)
  const nextHour = isLate ? '00:00' : `${pad(hour + 1)}:00`
  const time = hour + 1 < hourOf(minTime) ? minTime : nextHour
  return { pick: `${dayText(from)} ${time}`, back: `${dayText(daysLater(from, 1))} ${time}` }
}

/** "共1天4小时" */
export function lengthText(start: string, end: string): string {
  if (!start || !end) return ''
  const hours = Math.ceil((toDate(end).getTime() - toDate(start).getTime()) / HOUR)
  const days = Math.floor(hours / 24)
  const rest = hours % 24
  return `共${days ? `${days}天` : ''}${rest || !days ? `${rest}小时` : ''}`
}

/** By date alone, as the server has it: "共1天" */
export const calendarDaysText = (start: string, end: string) =>
  `共${nightsBetween(toDate(start), toDate(end))}天`

/** To the minute, on an order: "共2天05小时" */
export function bookedLengthText(start = '', end = ''): string {
  const minutes = Math.floor((toDate(end).getTime() - toDate(start).getTime()) / 60_000)
  if (Number.isNaN(minutes)) return ''
  const hours = Math.floor(minutes / 60) % 24
  const rest = minutes % 60
  const hoursText = hours || rest ? `${pad(hours)}小时` : ''
  return `共${Math.floor(minutes / 1440)}天${hoursText}${rest ? `${pad(rest)}分钟` : ''}`
}
