/*
 * Replaces the shown order while a payment is open, then checks whether the payment stays open and
 * whether the dishes are followed. The order starts unpaid at a table with a fee of 32, so each
 * row names only what changes.
 */
import { expect, it, vi } from 'vitest'
import { effectScope, nextTick, ref, shallowRef } from 'vue'
import type { StoreOrder, StoreOrderDetail } from '@/api/order'
import { useMovedDishes } from '@/common/checkout/useMovedDishes'
import { useTableOrder } from './useTableOrder'

vi.mock('@/common/cart/useTableSocket')
vi.mock('@/common/checkout/useMovedDishes')
vi.mock('@/utils/toast')

const detailOf = (changes: Partial<StoreOrder> = {}): StoreOrderDetail => ({
  order: {
    id: 12,
    ordersn: 'a',
    serial_sn: '1',
    status: 1,
    is_pay: 0,
    order_type: 3,
    final_fee: 32,
    table: { id: 3, title: 'A3' },
    ...changes,
  },
  store: { id: 1, title: '店', telephone: '1', address: '', logo: '' },
})

// A paid order gives the fee watcher undefined, so 64 together with `is_pay: 1` ends nothing,
// while 64 alone does.
it.each([
  ['goes on when nothing changed', {}, true, 0],
  ['goes on while the order turns paid', { is_pay: 1, final_fee: 64 }, true, 0],
  ['ends when another guest added a dish', { final_fee: 64 }, false, 0],
  ['ends when the dishes moved into another order', { status: 6 }, false, 1],
] as const)('a payment at a table %s', async (_, change, stays, follows) => {
  const followDishes = vi.fn()
  vi.mocked(useMovedDishes).mockReturnValue({ followDishes })
  const detail = shallowRef<StoreOrderDetail | undefined>(detailOf())
  const isPaying = ref(true)
  const scope = effectScope()
  scope.run(() => useTableOrder(detail, { isPaying, load: () => {} }))
  detail.value = detailOf(change)
  // The watchers run in the next flush, not at the assignment.
  await nextTick()
  expect([isPaying.value, followDishes.mock.calls.length]).toEqual([stays, follows])
  scope.stop()
})
