/*
 * Leaves the promise unawaited, so that a write delayed by even one await fails.
 */
import { expect, it, vi } from 'vitest'
import { writeClipboard } from './clipboard'

it('writes before the tap is over: Safari allows it no later', () => {
  const write = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue()
  writeClipboard('0123456789')
  expect(write).toHaveBeenCalledWith('0123456789')
})
