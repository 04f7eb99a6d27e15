/*
 * Mounts BillPayment without its real modal, notes an order as left for the wallet and plays the
 * page's return: only a note of the shown order ends the payment.
 */
import { expect, it, vi } from 'vitest'
import { createApp, ref } from 'vue'
import { rememberTngOrder } from '../tng-return'
import BillPayment from './BillPayment.vue'

const { shows } = vi.hoisted(() => ({ shows: [] as ((reason: string) => void)[] }))
vi.mock('@/platform/page-hooks', () => ({ onShow: (hook: (reason: string) => void) => shows.push(hook) }))
vi.mock('./PaySelectModal.vue', () => ({ default: { render: () => null } }))

it.each([
  ['the order that was left for the wallet', 6, 1],
  ['no other one, whose note a reload has left', 5, 0],
])('counts as paid on the return %s', (_, left, ends) => {
  const finish = vi.fn()
  const of = { orderType: 'recharge', orderId: ref(6), isOpen: ref(true), finish }
  const app = createApp(BillPayment, { of })
  app.mount(document.createElement('div'))
  rememberTngOrder(left, 'recharge')
  // Emptying the list keeps the next case from calling hooks of a component that is already
  // unmounted.
  for (const show of shows.splice(0)) show('return')
  expect(finish).toHaveBeenCalledTimes(ends)
  app.unmount()
})
