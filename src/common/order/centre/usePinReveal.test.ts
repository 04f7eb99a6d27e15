/*
 * Runs the reveal in an effect scope instead of a component. Modals are mocked, so what the user
 * was told is read from their calls, while the preview mark is read from storage.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { getStorageSync } from '@/platform/storage'
import { showModal } from '@/utils/toast'
import { usePinReveal } from './usePinReveal'

vi.mock('@/utils/toast')
vi.mock('@/platform/media')

beforeEach(() => {
  vi.resetAllMocks()
  vi.mocked(showModal).mockResolvedValue(true)
})

function start(...options: Parameters<typeof usePinReveal>) {
  const reveal = effectScope().run(() => usePinReveal(...options))
  if (!reveal) throw new Error('no reveal')
  return reveal
}
const told = () => vi.mocked(showModal).mock.calls.map(([{ content }]) => content)

it('shows a PIN only after a look at the notices, and each time anew', async () => {
  const { isOpen, open, look, close } = start()
  for (const pin of ['1234', '5678']) {
    open(pin)
    // Nothing was looked at yet, so this attempt only brings the reminder and leaves the notice
    // open.
    await close()
    expect(isOpen.value).toBe(true)
    look(0)
    await close()
    expect(isOpen.value).toBe(false)
  }
  expect(told()).toEqual(['请点击查看两张图片', '1234', '请点击查看两张图片', '5678'])
})

it('warns a page that asks for it only once', async () => {
  const give = vi.fn()
  const { isOpen, open, look, close } = start({ give, onlyOnce: true })
  open('1234')
  look(0)
  // This first close marks the user as warned; the next PIN is then given without opening
  // anything.
  await close()
  open('5678')
  expect(isOpen.value).toBe(false)
  expect(give.mock.calls).toEqual([['1234'], ['5678']])
})

it.each(['closed', 'left with its page'])('lets the order tab load again once the notice is %s', how => {
  const scope = effectScope()
  const reveal = scope.run(usePinReveal)
  reveal?.open('1234')
  reveal?.look(1)
  expect(getStorageSync('preview_image')).toBe(true)
  // Needs no await: `isOpen` turns false before the first await in `close`, and the sync watcher
  // removes the mark at once.
  if (how === 'closed') reveal?.close()
  else scope.stop()
  expect(getStorageSync('preview_image')).toBeFalsy()
})
