import { expect, it } from 'vitest'
import { rememberTngOrder, takeTngOrder } from './tng-return'

it("hands out the order of a Touch 'n Go payment once", () => {
  expect(takeTngOrder()).toBe('')
  rememberTngOrder(1024)
  expect([takeTngOrder(), takeTngOrder()]).toEqual(['1024', ''])
})
