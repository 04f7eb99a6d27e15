import { toDate } from '@/utils/util'

// What the user has chosen, as time goes by: lists of times are loaded anew, and get shorter from their start.

/** A time by its names; its place in a list moves. */
export interface ChosenTime {
  day: string
  time: string
}

interface OfferedDay {
  date: string
  times: { time: string }[]
}

const AHEAD = ['今天', '明天', '后天']

/** The same for all names that a day gets: "明天" is "今天" after midnight, and "3月5日周四" may be both. */
export function dayOf(name: string, now = new Date()): string {
  const numbers = name.match(/\d+/g)
  if (numbers) return numbers.slice(-2).map(Number).join('-')
  const ahead = AHEAD.findIndex(word => name.includes(word))
  if (ahead === -1) return name
  const day = new Date(now.getFullYear(), now.getMonth(), now.getDate() + ahead)
  return `${day.getMonth() + 1}-${day.getDate()}`
}

/** Where a choice stands now; -1 for what is no more on offer. */
export function placeOf(days: OfferedDay[], chosen: ChosenTime, now = new Date()) {
  const day = days.findIndex(({ date }) => dayOf(date, now) === chosen.day)
  // A group meal comes at "12:00", the same dishes ordered again "12:00-12:30".
  const isChosen = ({ time }: { time: string }) => time === chosen.time || time.startsWith(`${chosen.time}-`)
  return { day, slot: days[day]?.times.findIndex(isChosen) ?? -1 }
}

/** Whether a moment has passed, or the whole of a day: "2026-03-05 09:00", "2026-03-05" */
export const hasPassed = (moment: string, now = new Date()) =>
  toDate(moment.includes(':') ? moment : `${moment} 23:59:59`) < now
