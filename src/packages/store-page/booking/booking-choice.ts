import type { BookingChoice, BookingIndexes, BookingSettings, TableType } from '@/api/booking'
import { sumMoney } from '@/common/money'
import { type ChosenTime, dayOf, placeOf } from '@/common/time/chosen-time'

const NONE = -1
export const NO_CHOICE: BookingIndexes = {
  dateIndex: NONE,
  timesIndex: NONE,
  bookingTypeIndex: NONE,
  peopleOptionsIndex: NONE,
}
const firstOf = (list: unknown[] | undefined) => (list?.length ? 0 : NONE)

/** A table for nobody can't be booked, whatever the store has set. */
export function partySizes(type?: TableType): number[] {
  if (!type) return []
  const smallest = Math.max(1, type.min)
  return Array.from({ length: Math.max(0, type.max - smallest + 1) }, (_, place) => smallest + place)
}

/** The choice as the page opens: the first of everything; a first date without times is none. */
export function firstChoice({ bookingDate, orderTableType }: BookingSettings): BookingIndexes {
  const start = firstOf(bookingDate[0]?.times)
  return {
    dateIndex: start,
    timesIndex: start,
    bookingTypeIndex: firstOf(orderTableType),
    peopleOptionsIndex: firstOf(partySizes(orderTableType[0])),
  }
}

const namedDays = ({ bookingDate }: BookingSettings) =>
  bookingDate.map(({ date, times = [] }) => ({ date, times: times.map(({ start }) => ({ time: start })) }))

export function timeOf({ bookingDate }: BookingSettings, choice: BookingIndexes): ChosenTime | undefined {
  const day = bookingDate[choice.dateIndex]
  const time = day?.times?.[choice.timesIndex]
  return day && time && { day: dayOf(day.date), time: time.start }
}

/**
 * The choice in settings that were loaded anew. The user's own time stands where it is by now, or nowhere; a
 * proposal gives way to the first that is left.
 */
export function renewChoice(
  store: BookingSettings,
  choice: BookingIndexes,
  own?: ChosenTime,
): BookingIndexes {
  if (choice === NO_CHOICE) return firstChoice(store)
  const { dateIndex, timesIndex } = firstChoice(store)
  const place = own ? placeOf(namedDays(store), own) : { day: dateIndex, slot: timesIndex }
  return { ...choice, dateIndex: place.day, timesIndex: place.slot }
}

/** The user's own time stays where the other day has it, too. */
export function chooseDate(
  { bookingDate }: BookingSettings,
  choice: BookingIndexes,
  dateIndex: number,
  own?: ChosenTime,
): BookingIndexes {
  const times = bookingDate[dateIndex]?.times
  const same = times?.findIndex(({ start }) => start === own?.time) ?? NONE
  return { ...choice, dateIndex, timesIndex: same === NONE ? firstOf(times) : same }
}

export const chooseType = (
  { orderTableType }: BookingSettings,
  choice: BookingIndexes,
  bookingTypeIndex: number,
): BookingIndexes => ({
  ...choice,
  bookingTypeIndex,
  peopleOptionsIndex: firstOf(partySizes(orderTableType[bookingTypeIndex])),
})

/** The choice as the server takes it; null while something is missing. */
export function bookingOf(
  { bookingDate, orderTableType }: BookingSettings,
  indexData: BookingIndexes,
): BookingChoice | null {
  const date = bookingDate[indexData.dateIndex]
  const time = date?.times?.[indexData.timesIndex]
  const type = orderTableType[indexData.bookingTypeIndex]
  const people = partySizes(type)[indexData.peopleOptionsIndex]
  if (!date || !time || !type || people === undefined) return null
  return {
    // The server counts the sizes from the type's own smallest, also from 0.
    indexData: { ...indexData, peopleOptionsIndex: people - type.min },
    chooseData: `${date.date} ${time.start} ${type.name} ${people}人`,
    basicPrice: sumMoney(date.price, time.price, type.price),
  }
}
