import { nextTick, ref } from 'vue'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'

interface BillOptions<Order extends object> {
  /** What is paid, in the counter's words: "recharge", "svip", ... */
  orderType: string
  /** Creates the order on the server; answers its id, or null when there is nothing to pay. */
  create: (order: Order) => Promise<Id | null>
  /** The order is paid; without an id it was free. */
  paid: (orderId: Id) => void
  /** The user left the payment: for pages that then show the unpaid order. */
  left?: (orderId: Id, hasFailed: boolean) => void
  /** A payment that fails closes the modal as if the user had left it; otherwise it offers another try. */
  oneTry?: boolean
}

/**
 * An order that is created first and paid at the platform's counter. `BillPayment` is its payment modal.
 * An order that was left unpaid is paid by the next tap; only another order is created anew.
 */
export function useBillPayment<Order extends object>({
  orderType,
  create,
  paid,
  left,
  oneTry,
}: BillOptions<Order>) {
  const own = useOwnPage()
  const isOpen = ref(false)
  const orderId = ref<Id>('')
  let contents = ''

  const { run: pay, pending } = useGuardedAction(
    async (order: Order) => {
      const wanted = JSON.stringify(order)
      if (!orderId.value || wanted !== contents) {
        const id = await create(order)
        if (id === null) return paid('')
        orderId.value = id
        contents = wanted
        // The modal knows the new order before it opens.
        await nextTick()
      }
      // The user has gone on: back here, the next tap pays this order.
      isOpen.value = own.isInFront()
    },
    { log: '[pay]创建订单失败', loading: '' },
  )

  /** The next tap creates a new order. */
  function forget() {
    orderId.value = ''
  }

  function finish() {
    const id = orderId.value
    isOpen.value = false
    forget()
    paid(id)
  }

  const leave = () => left?.(orderId.value, false)
  function fail() {
    if (!oneTry) return
    isOpen.value = false
    left?.(orderId.value, true)
  }

  return { orderType, orderId, isOpen, pending, pay, finish, fail, forget, leave }
}

/** What the payment modal needs to know of a bill. */
export type Bill = Omit<ReturnType<typeof useBillPayment>, 'pay'>
