import { Refusal } from '../../kit/api'
import { sum } from '../../kit/money'
import { type Platform, remove } from '../../kit/platform'
import { owned, type User, userById } from '../../kit/users'
import { bills, openBill, payFromBalance, refund, settle } from '../payments/bills'
import { type LineOrder, pastOrder } from '../payments/line-orders'
import { type Portion, priceOf, takeDishes } from './menu'

const SECOND = 1000
const MINUTE = 60 * SECOND
const DAY = 24 * 60 * MINUTE
/** So long after the last dish the canteen ends a meal by itself. */
const MEAL_PAUSE = 15 * MINUTE
const REFUND_TIME = MINUTE

export const CANTEEN = {
  sid: 1,
  title: '双峰塔员工餐厅',
  telephone: '03-2161 5588',
  lat: 3.1578,
  lng: 101.7119,
  address: '双峰塔 2 座 3 楼, Jalan Ampang, Kuala Lumpur',
}

/** What a user takes on the plates that were bound together: one order */
export interface TrayMeal extends LineOrder {
  plates: { number: string; portions: Portion[] }[]
  changedAt: number
  /** Nothing more is weighed: it is paid, or has to be. */
  endedAt?: number
  /** The canteen waits for its payment before it binds another plate. */
  isDue?: boolean
  /** Pays by itself at the end */
  payScore?: string
  refund?: { cents: number; at: number }
}
export const trayMeals = owned((): TrayMeal[] => [])

/** What lies on the plates by now */
export const portionsOf = ({ plates }: TrayMeal, now: number) =>
  plates.flatMap(({ portions }) => portions).filter(({ at }) => at <= now)

export const mealUnderWay = (platform: Platform, { uid }: User) =>
  trayMeals(platform).find(meal => meal.uid === uid && !meal.endedAt)
export const mealDue = (platform: Platform, { uid }: User) =>
  trayMeals(platform).find(meal => meal.uid === uid && meal.isDue && !meal.bill.paid)

/** The dishes follow within the next minute, as they are taken. */
export function addPlate(platform: Platform, { uid }: User, number: string, payScore = '') {
  const now = platform.clock.now()
  let meal = trayMeals(platform).find(other => other.uid === uid && !other.endedAt)
  if (!meal) {
    const bill = openBill(platform, {
      uid,
      type: 'tray',
      title: CANTEEN.title,
      fee: 0,
      onPaid: () => {
        opened.endedAt ??= platform.clock.now()
      },
    })
    const opened: TrayMeal = { uid, bill, plates: [], changedAt: now }
    trayMeals(platform).push(opened)
    meal = opened
  }
  meal.payScore ||= payScore
  meal.changedAt = now
  const dishes = takeDishes(Number(number.replace(/\D/g, '')), place => now + (3 + place * 12) * SECOND)
  meal.plates.push({ number, portions: dishes })
}

function endMeal(platform: Platform, meal: TrayMeal) {
  const { bill, uid, payScore, changedAt } = meal
  if (!bill.fee) {
    remove(trayMeals(platform), other => other === meal)
    remove(bills(platform), other => other === bill)
    return
  }
  meal.endedAt = changedAt + MEAL_PAUSE
  const user = userById(platform, uid)
  if (payScore) return settle(platform, [bill], 'wechat')
  try {
    if (user) payFromBalance(platform, user, [bill], 'credit')
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    meal.isDue = true
  }
}

/** Weighs what was taken meanwhile, ends meals and pays refunds out. */
export function catchUp(platform: Platform) {
  const now = platform.clock.now()
  for (const meal of [...trayMeals(platform)]) {
    if (!meal.endedAt) {
      const portions = portionsOf(meal, now)
      meal.bill.fee = sum(portions.map(priceOf))
      meal.changedAt = Math.max(meal.changedAt, ...portions.map(({ at }) => at))
      if (now - meal.changedAt > MEAL_PAUSE) endMeal(platform, meal)
    }
    if (meal.refund && now - meal.refund.at > REFUND_TIME)
      refund(platform, meal.bill, meal.bill.fee - meal.refund.cents)
  }
}

/** More than one page of lunches; the last one was never paid. */
export function seedMeals(platform: Platform) {
  for (let place = 0; place < 18; place++) {
    const daysAgo = (18 - place) * 1.4 - 1.3
    const at = platform.clock.now() - daysAgo * DAY
    const portions = takeDishes(place, () => at)
    const order = pastOrder(platform, {
      id: 601 + place,
      type: 'tray',
      title: CANTEEN.title,
      fee: sum(portions.map(priceOf)),
      daysAgo,
      unpaid: place === 17,
    })
    const plates = [{ number: String(1101 + place), portions }]
    trayMeals(platform).push({ ...order, plates, changedAt: at, endedAt: at })
  }
}
