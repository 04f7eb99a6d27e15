/** What a day shows beside its number. */
export interface DayInfo {
  /** Above the number, such as "无票" */
  top?: string
  /** Below the number, such as its price */
  bottom?: string
  disabled?: boolean
}

export interface CalendarOptions {
  /** A first and a last day instead of one day. */
  range?: boolean
  min?: Date
  max?: Date
  /** The longest range, counted in days from the first to the last day. */
  maxNights?: number
  /** The last day may be the first one too. */
  sameDay?: boolean
  info?: (day: Date) => DayInfo | undefined
  /** All months below one another, for a short time span; else one month between arrows. */
  scroll?: boolean
  startText?: string
  endText?: string
  /** Marks the choice; without one the page's accent does. */
  color?: string
}

const DAY = 24 * 60 * 60 * 1000

export const weekday = (day: Date) => `周${'日一二三四五六'[day.getDay()]}`

/** Counted by date: neither the time of day nor a changed clock matters. */
export const nightsBetween = (from: Date, to: Date) =>
  (Date.UTC(to.getFullYear(), to.getMonth(), to.getDate()) -
    Date.UTC(from.getFullYear(), from.getMonth(), from.getDate())) /
  DAY

export const isSameDay = (one: Date, other: Date) => nightsBetween(one, other) === 0

/** Why a range cannot be taken; an empty text when it can. */
export function rangeFault(from: Date, to: Date, { maxNights, info }: CalendarOptions): string {
  const nights = nightsBetween(from, to)
  if (maxNights && nights > maxNights) return `不能超过${maxNights}天`
  for (let night = 1; night < nights; night++) {
    const day = new Date(from.getFullYear(), from.getMonth(), from.getDate() + night)
    if (info?.(day)?.disabled) return '所选日期中有不可选的日期'
  }
  return ''
}
