const MINUTE = 60_000
/** Kuala Lumpur, in minutes east of Greenwich */
const HOME_ZONE = 480
const pad = (value: number) => String(value).padStart(2, '0')

/**
 * The platform's time. Left alone it follows the machine's clock; a clock that is given a start stands
 * still until it is moved, so that tests decide what time it is.
 */
export class Clock {
  private offset = 0
  private frozenAt: number | null

  constructor(
    private readonly start?: Date,
    private readonly zone = HOME_ZONE,
  ) {
    this.frozenAt = start?.getTime() ?? null
  }

  reset() {
    this.offset = 0
    this.frozenAt = this.start?.getTime() ?? null
  }

  now() {
    return this.frozenAt ?? Date.now() + this.offset
  }

  set(date: Date) {
    if (this.frozenAt === null) this.offset = date.getTime() - Date.now()
    else this.frozenAt = date.getTime()
  }

  advance(milliseconds: number) {
    if (this.frozenAt === null) this.offset += milliseconds
    else this.frozenAt += milliseconds
  }

  /** What a clock on the wall shows. */
  local(time = this.now()) {
    const date = new Date(time + this.zone * MINUTE)
    return {
      date: date.toISOString().slice(0, 10),
      weekday: date.getUTCDay() || 7,
      minutes: date.getUTCHours() * 60 + date.getUTCMinutes(),
    }
  }

  /** A day as people read it: "3月4日周三" */
  dayName(time = this.now()) {
    const { date, weekday } = this.local(time)
    const [, month, day] = date.split('-').map(Number)
    return `${month}月${day}日周${'一二三四五六日'[weekday - 1]}`
  }

  /** The text form of every time the platform sends. */
  text(time = this.now()) {
    return new Date(time + this.zone * MINUTE).toISOString().slice(0, 19).replace('T', ' ')
  }
}

/** Minutes of a day from "09:30" and back. */
export const minutesOf = (time: string) => {
  const [hours = 0, minutes = 0] = time.split(':').map(Number)
  return hours * 60 + minutes
}
export const timeOf = (minutes: number) => `${pad(Math.floor(minutes / 60))}:${pad(minutes % 60)}`
