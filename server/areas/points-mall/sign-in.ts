import { Refusal } from '../../kit/api'
import type { Platform } from '../../kit/platform'
import { owned, type User } from '../../kit/users'

const DAY = 86_400_000
/** What each day in a row gives; from then on as much as the last */
const CREDITS = [5, 5, 10, 10, 15, 20, 50]
export const LADDER = CREDITS.map((credit, place) => ({ day: place + 1, credit }))

interface SignIn {
  uid: number
  date: string
  streak: number
}
export const signIns = owned((): SignIn[] => [])

export const dayOf = ({ clock }: Platform, daysAgo = 0) => clock.local(clock.now() - daysAgo * DAY).date

/** How many days in a row the user has come, and what today gives. */
export function streakOf(platform: Platform, { uid }: User) {
  const last = signIns(platform).findLast(row => row.uid === uid)
  const isDone = last?.date === dayOf(platform)
  const days = last && (isDone || last.date === dayOf(platform, 1)) ? last.streak : 0
  const today = isDone ? days : days + 1
  return { days, isDone, credit: CREDITS[Math.min(today, CREDITS.length) - 1] ?? 0 }
}

export function signInToday(platform: Platform, user: User) {
  const { days, isDone, credit } = streakOf(platform, user)
  if (isDone) throw new Refusal('今天已经签到过了')
  signIns(platform).push({ uid: user.uid, date: dayOf(platform), streak: days + 1 })
  user.points += credit
  return credit
}
