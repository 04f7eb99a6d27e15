/*
 * Watches the shown order of a table and ends an open payment when the unpaid order is cancelled
 * or its fee changes. `unpaidOrder` feeds both of these watchers and the socket's table id; it
 * gives undefined once the order is paid, which keeps them quiet.
 */
import { type Ref, watch } from 'vue'
import type { StoreOrderDetail } from '@/api/order'
import { notePaidMeal } from '@/common/cart/table-visit'
import { useTableSocket } from '@/common/cart/useTableSocket'
import { useMovedDishes } from '@/common/checkout/useMovedDishes'
import { isPaid } from '@/common/order/order-texts'
import { showToast } from '@/utils/toast'

const CANCELLED = 6

/** The unpaid order of a table changes under the hands of its other guests: nobody pays what they haven't seen. */
export function useTableOrder(
  detail: Ref<StoreOrderDetail | undefined>,
  { isPaying, load }: { isPaying: Ref<boolean>; load: () => void },
) {
  const { followDishes } = useMovedDishes()
  const unpaidOrder = () => {
    const order = detail.value?.order
    return order?.table && order.is_pay === 0 ? order : undefined
  }
  // Empty for a cancelled order too, although `unpaidOrder` still returns that one: the status
  // watcher needs its id to follow the dishes.
  const tableId = () => (unpaidOrder()?.status === CANCELLED ? '' : (unpaidOrder()?.table?.id ?? ''))
  useTableSocket({ tableId, load })

  watch(
    detail,
    shown => {
      if (shown?.store.id && shown.order.table && isPaid(shown.order)) notePaidMeal(shown.store.id)
    },
    { immediate: true },
  )
  watch(
    () => unpaidOrder()?.status,
    (status, before) => {
      const order = unpaidOrder()
      // `before` is undefined at the first load, so an order that was already cancelled when
      // opened is not followed.
      if (!order || !before || status !== CANCELLED) return
      isPaying.value = false
      followDishes(order.id, () => {})
    },
  )
  watch(
    () => unpaidOrder()?.final_fee,
    (fee, before) => {
      // From 32 to 64 the payment ends; from 32 to undefined, as when the order turns paid, it
      // goes on.
      if (!isPaying.value || fee === undefined || before === undefined) return
      isPaying.value = false
      showToast({ title: '菜品或价格已更新，请确认后再支付' })
    },
  )
}
