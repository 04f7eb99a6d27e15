import { expect, it, vi } from 'vitest'
import { effectScope, nextTick, reactive, ref } from 'vue'
import { setCache } from '@/utils/cache'
import { forgetEntries, useKeptEntries } from './useKeptEntries'

const page = vi.hoisted(() => ({ url: 'cat/pay?id=1' }))
vi.mock('@/platform/page-hooks', () => ({ usePage: () => page }))

function open(url: string) {
  page.url = url
  const scope = effectScope()
  const name = ref('')
  const isKept = scope.run(() => useKeptEntries(reactive({ name })))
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

it.each([{}, [], 'x', { name: {} }, { name: null }])('begins anew when %j was kept', kept => {
  setCache('entries:cat/pay?id=3', kept)
  expect(open('cat/pay?id=3')).toMatchObject({ name: { value: '' }, isKept: false })
})
