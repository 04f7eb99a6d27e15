/*
 * Presses the back key against an open popup on the second of two pages, first while its `close`
 * refuses and then when it gives in.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { currentPage, getCurrentPages, handleBackKey, navigateTo, reLaunch } from '@/platform/pages'
import { usePopup } from './usePopup'

vi.mock('@/platform/page-files', () => ({ pageFile: () => async () => ({}) }))
vi.mock('@/platform/page-hooks', () => ({ usePage: () => currentPage() }))

beforeEach(async () => {
  await reLaunch('/pages/index/index')
  await navigateTo('/tngRecharge/index')
})

it('keeps a notice and its page from the back key until it may go, then takes one press for each', async () => {
  // Vue warns about `onMounted` outside a component, which is how the popup is set up here.
  vi.spyOn(console, 'warn').mockReturnValue()
  const open = ref(true)
  let isLocked = true
  const scope = effectScope()
  scope.run(() =>
    usePopup(open, () => {
      if (!isLocked) open.value = false
    }),
  )
  const press = async () => {
    await handleBackKey()
    // The popup signs on again, or off, around this tick.
    await nextTick()
    return [open.value, getCurrentPages().length]
  }
  // A refused press leaves the popup open and registers it anew, so the second press is caught too
  // and both pages stay.
  expect([await press(), await press()]).toEqual([
    [true, 2],
    [true, 2],
  ])
  isLocked = false
  expect([await press(), await press()]).toEqual([
    [false, 2],
    [false, 1],
  ])
  scope.stop()
})
