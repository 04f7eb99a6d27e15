/*
 * Checks against storage when a noted order is handed out and when it stays.
 */
import { expect, it } from 'vitest'
import { setStorageSync } from '@/platform/storage'
import { rememberTngOrder, takeTngOrder } from './tng-return'

it("hands out the order of a Touch 'n Go payment once, to pages of its kind", () => {
  rememberTngOrder(1024, 'discount_card')
  // Asking for other kinds returns before the note is emptied, so 1024 is still there afterwards.
  expect(takeTngOrder('takeout', 'one_touch')).toBe('')
  expect([takeTngOrder('discount_card'), takeTngOrder('discount_card')]).toEqual(['1024', ''])
})

// Without a colon, 77 counts as `takeout`.
it('takes what an earlier version noted for a store order', () => {
  setStorageSync('tng_wallet', 77)
  expect([takeTngOrder('mall'), takeTngOrder('takeout')]).toEqual(['', '77'])
})
