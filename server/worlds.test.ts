/*
 * Checks that named worlds have separate clocks, that the least recently used one is dropped when
 * room runs out, and that a reset also restores the time.
 */
import { expect, it } from 'vitest'
import { Worlds } from './worlds'

it('keeps worlds apart and forgets the longest unused', async () => {
  const worlds = new Worlds({}, 2)
  const [first, second] = [worlds.of('a=1; world=first'), worlds.of('world=second')]
  first.clock.advance(86_400_000)
  expect(second.clock.local().date).toBe(worlds.of(undefined).clock.local().date)
  expect(first.clock.local().date).not.toBe(second.clock.local().date)

  // Asking for "first" makes it the most recently used, so with room for two, "third" pushes out
  // "second".
  expect(worlds.of('world=first')).toBe(first)
  worlds.of('world=third')
  expect(worlds.of('world=first')).toBe(first)
  expect(worlds.of('world=second')).not.toBe(second)
})

it('starts over with the time, too', async () => {
  const world = new Worlds({}).of(null)
  const clock = (body: object) =>
    world.app.request('/dev/clock', { method: 'POST', body: JSON.stringify(body) })
  expect((await clock({ advance: 'soon' })).status).toBe(400)
  expect((await clock({ set: '2031-01-01', advance: 1000 })).status).toBe(200)
  expect(world.clock.text()).toMatch(/^2031/)
  await world.app.request('/dev/reset', { method: 'POST' })
  // Allows a second, since real time passes between the reset and the comparison.
  expect(Math.abs(world.clock.now() - Date.now())).toBeLessThan(1000)
})
