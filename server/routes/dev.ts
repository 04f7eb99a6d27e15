import type { Hono } from 'hono'
import type { Platform } from '../platform'

interface ClockChange {
  /** Milliseconds to go forward */
  advance?: number
  /** The new time */
  set?: string
}

/** For browser tests and designers: move the time, start over, switch on what is seldom seen. */
export function devRoutes(app: Hono, platform: Platform) {
  const { clock } = platform

  app.post('/dev/clock', async context => {
    const { advance, set } = await context.req.json<ClockChange>()
    if (set && Number.isNaN(Date.parse(set))) return context.json({ error: 'set takes a date' }, 400)
    if (set) clock.set(new Date(set))
    if (advance) clock.advance(advance)
    return context.json({ now: clock.text() })
  })

  app.post('/dev/reset', context => {
    platform.reset()
    return context.json({})
  })

  app.post('/dev/settings', async context => {
    const { settings } = platform.state
    const changes = await context.req.json<Record<string, number>>()
    const unknown = Object.keys(changes).filter(name => !(name in settings))
    if (unknown.length) return context.json({ error: `No such settings: ${unknown}`, settings }, 400)
    return context.json(Object.assign(settings, changes))
  })
}
