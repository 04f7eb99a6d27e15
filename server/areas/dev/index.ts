/*
 * Adds two routes that change a running platform: one moves its clock, the other its settings.
 * Each checks the whole request before it changes anything, so a refusal with 400 leaves the state
 * as it was.
 */
import type { Hono } from 'hono'
import type { Area } from '../../kit/area'
import type { Platform } from '../../kit/platform'
import { settings } from './settings'

interface ClockChange {
  /** Milliseconds to go forward */
  advance?: number
  /** The new time */
  set?: string
}

/** For browser tests and designers: move the time, start over, switch on what is seldom seen. */
function controls(app: Hono, platform: Platform) {
  const { clock } = platform

  app.post('/dev/clock', async context => {
    const { advance, set } = await context.req.json<ClockChange>()
    // A given date replaces the present time, and advance is added to either: advance 60000 alone
    // moves the clock on by a minute.
    const next = (set === undefined ? clock.now() : Date.parse(set)) + Number(advance ?? 0)
    // Catches an unreadable date, an advance that is no number, and times beyond what a Date can
    // hold.
    if (Number.isNaN(new Date(next).getTime()))
      return context.json({ error: 'Takes {set?: a date, advance?: milliseconds}' }, 400)
    clock.set(new Date(next))
    return context.json({ now: clock.text() })
  })

  app.post('/dev/settings', async context => {
    const current = settings(platform)
    const changes = await context.req.json<Record<string, number>>()
    // One unknown name refuses all the changes, so a misspelt setting is not silently stored.
    const unknown = Object.keys(changes).filter(name => !(name in current))
    if (unknown.length) return context.json({ error: `No such settings: ${unknown}`, settings: current }, 400)
    return context.json(Object.assign(current, changes))
  })
}

export const devArea: Area = { web: controls }
