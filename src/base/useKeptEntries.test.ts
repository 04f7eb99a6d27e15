/*
 * Opens the same small form again and again under different addresses and looks at what the cache
 * gives back. Each opening has an effect scope of its own: stopping it is leaving the page, and
 * letting it run on stands for an app that was ended. A tick is awaited after typing, because the
 * watcher writes to the cache then.
 */
import { expect, it, vi } from 'vitest'
import { effectScope, nextTick, reactive, ref } from 'vue'
import { setCache } from '@/utils/cache'
import { forgetEntries, useKeptEntries } from './useKeptEntries'

const HOUR = 60 * 60_000

const page = vi.hoisted(() => ({ url: 'cat/pay?id=1' }))
vi.mock('@/platform/page-hooks', () => ({ usePage: () => page }))

function open(url: string, home?: string) {
  page.url = url
  const scope = effectScope()
  const name = ref('')
  const isKept = scope.run(() => useKeptEntries(reactive({ name }), '', home))
  return { name, isKept, leave: () => scope.stop() }
}

it('brings back what was typed when the app was ended, on the same page and until it is left', async () => {
  open('cat/pay?id=1').name.value = '小黑'
  await nextTick()
  expect(open('cat/pay?id=2').name.value).toBe('')
  const again = open('cat/pay?id=1')
  expect([again.name.value, again.isKept]).toEqual(['小黑', true])
  again.leave()
  expect(open('cat/pay?id=1').isKept).toBe(false)
})

it('forgets what has been sent, on its own page alone', async () => {
  for (const id of [1, 2]) open(`cat/pay?id=${id}`).name.value = '小黑'
  await nextTick()
  forgetEntries('cat/pay?id=1')
  expect([1, 2].map(id => open(`cat/pay?id=${id}`).isKept)).toEqual([false, true])
})

it.each([
  ['left', 0, '小黑'],
  ['sent, then left', 1, ''],
])('hands a form with a home on to the next, though it stood open for hours: %s', async (_, isSent, next) => {
  // Just the date is faked, so ticks and promises go on as usual.
  vi.useFakeTimers({ toFake: ['Date'] })
  const form = open('tour/order?room=1', 'stay:1')
  form.name.value = '小黑'
  await nextTick()
  vi.advanceTimersByTime(3 * HOUR)
  if (isSent) forgetEntries('stay:1')
  // Leaving writes the entries again for a fresh hour: half an hour later they are there, after an
  // hour and a half they aren't. Opening room 2 in between changes no text and so doesn't prolong
  // them.
  form.leave()
  vi.advanceTimersByTime(HOUR / 2)
  expect(open('tour/order?room=2', 'stay:1').name.value).toBe(next)
  vi.advanceTimersByTime(HOUR)
  expect(open('tour/order?room=3', 'stay:1').isKept).toBe(false)
  vi.useRealTimers()
})

// The form's `name` is a string, so a value without that field, or with an object or null in it,
// doesn't resemble the form.
it.each([{}, [], 'x', { name: {} }, { name: null }])('begins anew when %j was kept', kept => {
  setCache('entries:cat/pay?id=3', kept)
  expect(open('cat/pay?id=3')).toMatchObject({ name: { value: '' }, isKept: false })
})
