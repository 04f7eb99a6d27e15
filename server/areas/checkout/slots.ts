import { type Clock, minutesOf, timeOf } from '../../kit/clock'
import { toCents } from '../../kit/money'
import type { Store } from '../stores/catalog'
import { hoursOf, isWithin } from '../stores/records'

export interface Slot {
  /** "12:30-13:00" */
  time: string
  startsAt: number
  /** What riders cost more at that time, in cents */
  rush: number
}

export interface SlotDay {
  date: string
  /** As people read it; it names one day, also when the checkout stays open over midnight. */
  name: string
  slots: Slot[]
}

const MINUTE = 60_000
const LENGTH = 30 * MINUTE
const DAYS = 3
const RUSH: [from: string, to: string, fee: number][] = [
  ['11:30', '13:00', 1],
  ['18:00', '20:00', 1.5],
]

const rushAt = (minutes: number) => {
  const rush = RUSH.find(([from, to]) => minutes >= minutesOf(from) && minutes < minutesOf(to))
  return toCents(rush?.[2] ?? 0)
}

/** When an order can come or be fetched. The earliest time never costs more than the listed fee. */
export function slotDays(store: Store, clock: Clock): SlotDay[] {
  const earliest = Math.ceil((clock.now() + LENGTH) / LENGTH) * LENGTH
  const days: SlotDay[] = []
  for (let startsAt = earliest; days.length <= DAYS; startsAt += LENGTH) {
    const { date, minutes } = clock.local(startsAt)
    if (startsAt !== earliest && !isWithin(hoursOf(store), minutes)) continue
    if (days.at(-1)?.date !== date) days.push({ date, name: clock.dayName(startsAt), slots: [] })
    days.at(-1)?.slots.push({
      time: `${timeOf(minutes)}-${timeOf((minutes + 30) % 1440)}`,
      startsAt,
      rush: startsAt === earliest ? 0 : rushAt(minutes),
    })
  }
  return days.slice(0, DAYS)
}
