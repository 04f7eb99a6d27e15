import type { GuidePackage, GuideProductDetail } from '@/api/local-guide'
import type { Amount, Id, Money } from '@/api/wire'
import { weekday } from '@/components/calendar/days'
import { formatTime, toDate } from '@/utils/util'

/** What the product's page hands to the order form. */
export interface GuideBooking {
  pid: Id
  package_id: Id
  product_name: string
  /** The chosen package, in short */
  cardName: string
  price: Amount
  currency: string
  product_img: string
  /** YYYY-MM-DD */
  day: string
  /** Earliest and latest departure, HH:MM */
  start: string
  end: string
}

const LAST_DAY = '2100-12-30'
const HALF_HOUR = 30

export const dayText = (date: Date) => formatTime(date.getTime(), 'yyyy-MM-dd')

function dayAfter(day: string, days: number) {
  const date = toDate(day)
  date.setDate(date.getDate() + days)
  return date
}

/** The package's price; without one the product's own, which is the lowest. */
export function priceOf({ sale_price }: Pick<GuideProductDetail, 'sale_price'>, chosen?: GuidePackage) {
  const own = chosen?.sale_price
  const price: Money =
    own && Number(own.value) ? own : { value: sale_price?.value || 0, unit: sale_price?.unit ?? '' }
  return { price, isLowest: !Number(own?.value) }
}

const minutesOf = (time: string) => {
  const [hours = 0, minutes = 0] = time.split(':').map(Number)
  return hours * 60 + minutes
}

/** The half hours at which the guide can set out */
export function departureTimes({ start, end }: Pick<GuideBooking, 'start' | 'end'>) {
  if (!start || !end) return []
  const times: string[] = []
  for (let minutes = minutesOf(start); minutes <= minutesOf(end); minutes += HALF_HOUR) {
    const [hour, minute] = [Math.floor(minutes / 60), minutes % 60].map(part => String(part).padStart(2, '0'))
    times.push(`${hour}:${minute}`)
  }
  return times
}

/** The first and the last day, as the server tells them */
export const bookableDays = ({ choose_time }: Pick<GuideProductDetail, 'choose_time'>, now: Date) => ({
  first: choose_time?.date?.start || dayText(now),
  last: choose_time?.date?.end || LAST_DAY,
})

/** A day and the three after it. */
export const fourDays = (from: string) =>
  [0, 1, 2, 3].map(offset => {
    const date = dayAfter(from, offset)
    const value = dayText(date)
    return { week: weekday(date), date: value.slice(5), value }
  })
