import { formatTime, toDate } from '@/utils/util'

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

const AHEAD = ['今天', '明天', '后天', '大后天']
const FULL_DATE = /\d{4}-\d\d-\d\d/

/** A day by its name as it stands; only "明天" and its like, which mean another day after midnight, by their date. */
export const dayOf = (name: string, now = new Date()) =>
  name.replace(/今天|明天|大?后天/, word =>
    formatTime(new Date(now).setDate(now.getDate() + AHEAD.indexOf(word)), 'yyyy-MM-dd'),
  )

/** The last two numbers that are neither a year nor a time */
function monthAndDay(name: string) {
  const numbers = name.replace(/\d+:\d+/g, '').match(/\b\d\d?\b/g) ?? []
  return numbers.slice(-2).map(Number).join('-')
}

/** Where a chosen day stands now: under its own name, else as the "今天" that "3月5日周四" has become; -1 for nowhere. */
export function findDay(names: string[], chosen: string, now = new Date()) {
  const days = names.map(name => dayOf(name, now))
  if (days.includes(chosen)) return days.indexOf(chosen)
  return days.findIndex(day => FULL_DATE.test(`${day} ${chosen}`) && monthAndDay(day) === monthAndDay(chosen))
}

/** Where a choice stands now; -1 for what is no more on offer. */
export function placeOf(days: OfferedDay[], chosen: ChosenTime, now = new Date()) {
  const names = days.map(({ date }) => date)
  const day = findDay(names, chosen.day, now)
  // A group meal comes at "12:00", the same dishes ordered again "12:00-12:30".
  const isChosen = ({ time }: { time: string }) => time === chosen.time || time.startsWith(`${chosen.time}-`)
  return { day, slot: days[day]?.times.findIndex(isChosen) ?? -1 }
}

/** Whether a moment has passed, or the whole of a day: "2026-03-05 09:00", "2026-03-05". Other texts tell no date. */
export const hasPassed = (moment: string, now = new Date()) =>
  FULL_DATE.test(moment) && toDate(moment.includes(':') ? moment : `${moment} 23:59:59`) < now
