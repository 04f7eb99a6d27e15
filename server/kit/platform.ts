import { Clock } from './clock'

export interface PlatformOptions {
  /** The clock stands at this time until it is moved; without it, it follows the machine's. */
  now?: Date
  /** Minutes east of Greenwich; Kuala Lumpur's unless given. */
  zone?: number
  /** Tells the developer what the outside world would have been told, an SMS for instance. */
  log?: (line: string) => void
}

/** Ids below this are for records that the areas bring themselves. */
const FIRST_ID = 10_000

/** One world of its own: a clock and, in the `part`s of the areas, everything that has happened in it. */
export class Platform {
  readonly clock: Clock
  readonly log: (line: string) => void
  /** Stands for the time since the last reset. */
  life = {}
  private lastId = FIRST_ID

  constructor({ now, zone, log = () => {} }: PlatformOptions) {
    this.clock = new Clock(now, zone)
    this.log = log
  }

  nextId() {
    this.lastId += 1
    return this.lastId
  }

  forget() {
    this.life = {}
    this.lastId = FIRST_ID
    this.clock.reset()
  }
}

function keep<T>(ownerOf: (platform: Platform) => object, make: () => T) {
  const made = new WeakMap<object, { value: T }>()
  return (platform: Platform): T => {
    const owner = ownerOf(platform)
    const kept = made.get(owner) ?? { value: make() }
    made.set(owner, kept)
    return kept.value
  }
}

/** An area's own state: made at first use, forgotten by a reset. Read it anew in every call. */
export const part = <T>(make: () => T) => keep(({ life }) => life, make)

/** The same for what a reset leaves alone: open connections. */
export const lastingPart = <T>(make: () => T) => keep(platform => platform, make)

export function remove<T>(rows: T[], matches: (row: T) => boolean) {
  rows.splice(0, rows.length, ...rows.filter(row => !matches(row)))
}
