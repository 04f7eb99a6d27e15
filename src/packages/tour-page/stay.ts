import type { BookedMonth, RentUnit } from '@/api/tour'
import type { Keyed } from '@/api/wire'
import { nightsBetween } from '@/components/calendar/days'
import { isDay, isText, recordOf } from '@/platform/shape'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { formatTime, toDate } from '@/utils/util'

/** The chosen stay, as the device keeps it between the pages. */
export interface DateRecord {
  startDate: string
  /** Empty for stays by longer periods */
  startWeek: string
  startMonth: number | ''
  startDay: number | ''
  endDate: string
  endWeek: string
  endMonth: number | ''
  endDay: number | ''
  /** The length in words: "1", "3晚", "2个月" */
  day: string
}

const KEY = 'dateRecord'
/** The nights chosen last: a look at a house for weeks or months puts its own stay in the place of the other record. */
const NIGHTS = 'dateRecord_nights'
const isStay = recordOf<DateRecord>({ startDate: isDay, startWeek: isText, endDate: isDay, day: isText })

/** After a price, and after a number of periods */
const UNITS: Record<RentUnit, [price: string, count: string]> = {
  day: ['天', '晚'],
  week: ['周', '周'],
  month: ['月', '个月'],
  quarter: ['季', '季'],
  year: ['年', '年'],
}
export const priceUnit = (unit: RentUnit) => UNITS[unit]?.[0] ?? '年'
export const periodText = (unit: RentUnit, count: number) => `${count}${UNITS[unit]?.[1] ?? '年'}`

export const dayText = (day: Date) => formatTime(day.getTime(), 'yyyy-MM-dd')
const weekText = (day: Date) => `星期${day.getDay() || '天'}`

export function nightStay(from: Date, to: Date, day = `${nightsBetween(from, to)}晚`): DateRecord {
  return {
    startDate: dayText(from),
    startWeek: weekText(from),
    startMonth: from.getMonth() + 1,
    startDay: from.getDate(),
    endDate: dayText(to),
    endWeek: weekText(to),
    endMonth: to.getMonth() + 1,
    endDay: to.getDate(),
    day,
  }
}

/** From today to tomorrow */
export const defaultStay = (now = new Date()) =>
  nightStay(now, new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1), '1')

/** The last day of a stay by periods; a day that its month doesn't have falls into the next one. */
export function endOfPeriod(start: string, unit: RentUnit, count: number): string {
  const date = toDate(start)
  const months = { day: 0, week: 0, month: 1, quarter: 3, year: 12 }[unit] * count
  const days = unit === 'week' ? 7 * count : 0
  return dayText(new Date(date.getFullYear(), date.getMonth() + months, date.getDate() + days))
}

export const periodStay = (start: string, unit: RentUnit, count: number): DateRecord => ({
  startDate: start,
  startWeek: '',
  startMonth: '',
  startDay: '',
  endDate: endOfPeriod(start, unit, count),
  endWeek: '',
  endMonth: '',
  endDay: '',
  day: periodText(unit, count),
})

export function keepStay(stay: DateRecord) {
  setStorageSync(KEY, stay)
  if (stay.startWeek) setStorageSync(NIGHTS, stay)
}

/** A stay that has passed counts no more. */
function read(key: string, now: Date): DateRecord {
  const stay = getStorageSync(key, isStay)
  return stay && stay.startDate >= dayText(now) && stay.endDate > stay.startDate ? stay : defaultStay(now)
}
/** The stay that was chosen last */
export const keptStay = (now = new Date()) => read(KEY, now)
/** The same for a house that is rented by the night */
export const keptNights = (now = new Date()) => read(NIGHTS, now)

const at = <T>(rows: Keyed<T | undefined>, place: number) => (Array.isArray(rows) ? rows[place] : rows[place])

/** What the server tells of a day: its months are counted from the current one. */
export function roomState(months: Keyed<BookedMonth | undefined>, day: Date, now = new Date()) {
  const month = at(months, (day.getFullYear() - now.getFullYear()) * 12 + day.getMonth() - now.getMonth())
  return month && at(month.date_list, day.getDate() - 1)
}
