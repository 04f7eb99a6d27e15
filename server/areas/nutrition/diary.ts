import type { Platform } from '../../kit/platform'
import type { User } from '../../kit/users'
import { portionsOf, trayMeals } from '../tray/meals'
import type { Portion } from '../tray/menu'

export const MEALS = ['breakfast', 'lunch', 'dinner'] as const
/** Minutes of the day from which a meal counts as lunch and as dinner */
const NOON = 10 * 60 + 30
const EVENING = 16 * 60

const DAY = 24 * 3_600_000

/** "2026-3-4" and "2026-03-04" are the same day, counted from 1970. */
export function dayNumber(date: string) {
  const [year = 0, month = 1, day = 1] = date.split('-').map(Number)
  return Date.UTC(year, month - 1, day) / DAY
}
export const dayLabel = (day: number) => new Date(day * DAY).toISOString().slice(5, 10).replace('-', '/')

export interface Meal {
  day: number
  name: (typeof MEALS)[number]
  portions: Portion[]
}

/** What the user had weighed in the canteen, from one day to another. */
export function mealsBetween(platform: Platform, user: User, first: number, last: number): Meal[] {
  const { clock } = platform
  return trayMeals(platform).flatMap(meal => {
    const portions = meal.uid === user.uid ? portionsOf(meal, clock.now()) : []
    if (!portions[0]) return []
    const { date, minutes } = clock.local(portions[0].at)
    const day = dayNumber(date)
    const name = minutes < NOON ? 'breakfast' : minutes < EVENING ? 'lunch' : 'dinner'
    return day >= first && day <= last ? [{ day, name, portions }] : []
  })
}
