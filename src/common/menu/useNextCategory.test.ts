/*
 * Drives the pull gesture with fake timers and counts how often it leads on to the next category.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useNextCategory } from './useNextCategory'

const touch = (clientY: number) => ({ changedTouches: [{ clientY }] })

// The finger starts at 500 and must move up by more than 200: ending at 299 makes 201 and counts,
// ending at 300 doesn't.
it.each([
  ['a long pull from the end', { atEnd: true, to: 299 }, 1],
  ['a shorter one', { atEnd: true, to: 300 }, 0],
  ['a pull down', { atEnd: true, to: 800 }, 0],
  ['the pull that only reaches the end', { atEnd: false, to: 100 }, 0],
  ['a category chosen meanwhile', { atEnd: true, to: 100, stops: true }, 0],
])('leads on after %s', (_, { atEnd, to, stops }: { atEnd: boolean; to: number; stops?: boolean }, times) => {
  vi.useFakeTimers()
  const goOn = vi.fn()
  const next = effectScope().run(() => useNextCategory(() => atEnd, goOn))
  next?.handleTouchStart(touch(500))
  // Reaching the end during the pull is too late, because the start of the touch decides.
  atEnd = true
  next?.handleTouchEnd(touch(to))
  // A second end within the pause must not lead on twice.
  next?.handleTouchEnd(touch(to))
  if (stops) next?.stop()
  vi.runAllTimers()
  expect(goOn).toHaveBeenCalledTimes(times)
})
