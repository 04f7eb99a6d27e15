/*
 * Turns the meals a user had weighed in the canteen into the figures of three nutrition calls, and
 * serves a few icons. The handlers read meals by day number through mealsBetween and hand the
 * lists to small helpers, which add them up and hold them against the recommended ranges. Nothing
 * is stored: the figures are worked out anew at each request, so a constant changed here also
 * changes what past days show.
 */
import type { getOrderChartApi, getOrderChartReportApi, getOrderChartReportDetailApi } from '@/api/tray'
import type { Api, UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import { gridIcon } from '../../kit/pictures/art'
import type { Platform } from '../../kit/platform'
import { headers } from '../pictures'
import { contentOf } from '../tray/menu'
import { dayLabel, dayNumber, MEALS, type Meal, mealsBetween } from './diary'

/**
 * In kcal a day, the middle of ENERGY.total: (1920 + 2346) / 2 = 2133.
 */
const BUDGET = 2133
/** In kcal a day: at least, at most */
const ENERGY = { breakfast: [533, 747], lunch: [747, 960], dinner: [533, 747], total: [1920, 2346] } as const
/** In grams a day */
const NUTRIENTS = {
  carbohydrate: { name: '碳水', part: 'carbs', range: [240, 350], kcal: 4 },
  protein: { name: '蛋白质', part: 'protein', range: [60, 90], kcal: 4 },
  fat: { name: '脂肪', part: 'fat', range: [50, 75], kcal: 9 },
  dietary_fiber: { name: '膳食纤维', part: 'fibre', range: [25, 30], kcal: 2 },
} as const
const NUTRIENT_KEYS = ['carbohydrate', 'protein', 'fat', 'dietary_fiber'] as const
const MEAL_NAMES = { breakfast: '早餐', lunch: '午餐', dinner: '晚餐' }
const ICONS: Record<string, string> = {
  happy: 'smiling-face-with-smiling-eyes',
  sad: 'worried-face',
  star: 'star',
}

type Nutrient = (typeof NUTRIENT_KEYS)[number]
/**
 * Object.fromEntries forgets which keys it was given, hence the cast.
 */
const record = <K extends string, T>(keys: readonly K[], make: (key: K) => T) =>
  Object.fromEntries(keys.map(key => [key, make(key)])) as Record<K, T>

const portionsIn = (meals: Meal[]) => meals.flatMap(({ portions }) => portions)
const kcalIn = (meals: Meal[]) => contentOf(portionsIn(meals), 'kcal')
const gramsIn = (meals: Meal[], key: Nutrient) => contentOf(portionsIn(meals), NUTRIENTS[key].part)
const kindsIn = (meals: Meal[]) => new Set(portionsIn(meals).map(({ dish }) => dish.name)).size
/**
 * The 0 is there for a list without meals, where Math.max alone would give -Infinity.
 */
const highestIn = (meals: Meal[]) => Math.max(0, ...meals.map(meal => kcalIn([meal])))

/**
 * What is left never falls below zero: 2500 kcal eaten leave 0, not -367.
 */
const budget = (meals: Meal[]) => ({
  kcal: Math.max(0, BUDGET - kcalIn(meals)),
  recommend_kcal: BUDGET,
  in_kcal: kcalIn(meals),
})
/**
 * The low end of a range is the goal: 120 g of carbohydrate are 50 percent of 240, and 300 g still
 * show as 100.
 */
const nutrition = (meals: Meal[]) =>
  record(NUTRIENT_KEYS, key => {
    const eaten = gramsIn(meals, key)
    const [recommend] = NUTRIENTS[key].range
    return { percent: Math.min(100, Math.round((eaten / recommend) * 100)), in: eaten, recommend }
  })

const rangeText = ([low, high]: readonly [number, number], days: number) => `${low * days}-${high * days}`
/**
 * Gives 1 for too much, 2 for too little and 3 for within the range, both ends included. Over 7
 * days breakfast may have 3731 to 5229 kcal, so 5229 is still a 3 and 5230 a 1.
 */
const verdict = (eaten: number, [low, high]: readonly [number, number], days: number) =>
  eaten > high * days ? 1 : eaten < low * days ? 2 : 3

function calls({ get }: Api, platform: Platform) {
  const today = () => dayNumber(platform.clock.local().date)
  const read = ({ user }: UserCall, first: number, last = first) => mealsBetween(platform, user, first, last)

  function recentDays(call: UserCall, last: number) {
    // Oldest first: the last place, 6, gives `last` itself.
    const days = Array.from({ length: 7 }, (_, place) => last - 6 + place)
    return { x: days.map(dayLabel), y: days.map(day => kcalIn(read(call, day))) }
  }

  get<typeof getOrderChartApi>('api/user.tray.nutrition_analysis/index', call => {
    const meals = read(call, dayNumber(call.input.text('date')))
    // Portions of two breakfasts on one day run together here; categories and series_data keep the
    // same order, so that a dish and its kcal share an index.
    const meal = (name: Meal['name']) => {
      const portions = portionsIn(meals.filter(other => other.name === name))
      return {
        calorie: contentOf(portions, 'kcal'),
        categories: portions.map(({ dish }) => dish.name),
        series_data: portions.map(portion => contentOf([portion], 'kcal')),
      }
    }
    return { stat: budget(meals), nutrition: nutrition(meals), ...record(MEALS, meal) }
  })

  get<typeof getOrderChartReportApi>('api/user.tray.nutrition_analysis/report', call => {
    const meals = read(call, today())
    return {
      description: '好好吃饭，就是好好生活',
      stat: { ...budget(meals), order_count: meals.length, calorie: kcalIn(meals) },
      today_nutrition: nutrition(meals),
      ...recentDays(call, today()),
    }
  })

  get<typeof getOrderChartReportDetailApi>('api/user.tray.nutrition_analysis/reportDetail', call => {
    const { input } = call
    // Whatever is not 7 means a single day.
    const days = input.number('days') === 7 ? 7 : 1
    const day = dayNumber(input.text('date'))
    // Needed for a single day too, since heat and type compare weeks in both cases.
    const [monday, sunday] = [dayNumber(input.text('startDate')), dayNumber(input.text('endDate'))]
    const [thisDay, lastDay] = [read(call, day), read(call, day - 1)]
    const [week, lastWeek] = [read(call, monday, sunday), read(call, monday - 7, sunday - 7)]
    const meals = days === 7 ? week : thisDay

    // 'total' takes in the meals of the whole day or week; kcalChart uses these sums again.
    const energy = record([...MEALS, 'total'], name => {
      const in_kcal = kcalIn(meals.filter(meal => name === 'total' || meal.name === name))
      const range = ENERGY[name]
      return { in_kcal, recommend_kcal: rangeText(range, days), type: verdict(in_kcal, range, days) }
    })
    // energyChart turns these grams into kcal: 10 g of fat become 90.
    const supplyRatio = record(NUTRIENT_KEYS, key => {
      const in_can = gramsIn(meals, key)
      const { range } = NUTRIENTS[key]
      return { in_can, recommend_can: rangeText(range, days), type: verdict(in_can, range, days) }
    })
    return {
      stat: { order_count: meals.length, calorie: kcalIn(meals) },
      heat: {
        today: kcalIn(thisDay),
        last_day: kcalIn(lastDay),
        top_once: highestIn(thisDay),
        week: kcalIn(week),
        last_week: kcalIn(lastWeek),
        top_day: highestIn(week),
      },
      type: {
        today: kindsIn(thisDay),
        last_day: kindsIn(lastDay),
        week: kindsIn(week),
        last_week: kindsIn(lastWeek),
      },
      heatRadio: energy,
      supplyRatio,
      ...recentDays(call, days === 7 ? sunday : day),
      kcalChart: MEALS.map(name => ({ name: MEAL_NAMES[name], value: energy[name].in_kcal })),
      energyChart: NUTRIENT_KEYS.map(key => ({
        name: NUTRIENTS[key].name,
        value: supplyRatio[key].in_can * NUTRIENTS[key].kcal,
      })),
    }
  })
}

/** What the meals of the canteen were made of, by day. */
export const nutritionArea: Area = {
  calls,
  web(app) {
    app.get('/static/福袋背景图/xcx/:file', context => {
      const icon = ICONS[context.req.param('file').replace('.png', '')]
      return icon ? context.body(gridIcon(icon, 48), 200, headers) : context.notFound()
    })
  },
}
