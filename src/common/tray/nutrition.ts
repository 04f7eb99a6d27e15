import type { DailyNutrition } from '@/api/tray'

export type NutrientName = keyof DailyNutrition['nutrition']

/** What a healthy diet takes in, in kcal */
export const DAILY_BAND = { low: 1920, high: 2346 }
export const WEEKLY_BAND = { low: 13400, high: 16422 }

const percent = (part: number) => Math.min(100, Math.max(0, part * 100))

/** How full the bars "不足", "合适" and "超标" are; the last one is as wide as the band. */
export function bandFills(calorie: number, { low, high }: typeof DAILY_BAND) {
  const width = high - low
  return [
    percent(calorie / low),
    percent((calorie - low) / width),
    percent((calorie - high) / width),
  ] as const
}

export const isInBand = (calorie: number, { low, high }: typeof DAILY_BAND) =>
  calorie >= low && calorie <= high

/**
 * 1 high, 2 low, 3 suitable: an intake against a range such as "533-747". On and above its bounds the server's
 * own word counts; `noLimit`: there cannot be too much.
 */
export function judgeIntake(intake: number, range: string | undefined, said?: number, noLimit = false) {
  const [low = Number.NaN, high = Number.NaN] = (range ?? '').split('-').map(Number.parseFloat)
  if (intake < low) return 2
  if (intake > low && (noLimit || intake < high)) return 3
  return said
}

/** The two parts of a comparison in percent; nothing against nothing is two empty bars. */
export function sharesOf(one: number, other: number) {
  const sum = one + other
  return sum > 0 ? ([(one / sum) * 100, (other / sum) * 100] as const) : ([0, 0] as const)
}
