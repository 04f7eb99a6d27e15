import { nextTick, ref } from 'vue'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { NEW_ORDER, type SubmitOptions, useSingleSubmit } from '@/base/useSingleSubmit'

export interface PaymentEnding {
  hasFailed: boolean
  /** Money was asked for, and nobody has said no. */
  mayBePaid: boolean
}

interface BillOptions<Order extends object> {
  /** What is paid, in the counter's words: "recharge", "svip", ... */
  orderType: string
  /** Creates the order on the server; answers its id, or null when there is nothing to pay. */
  create: (order: Order) => Promise<Id | null>
  /**
   * The order is paid; without an id it was free. Not `isSure`: the user is back from a wallet, and orders of
   * this kind don't tell whether they are paid.
   */
  paid: (orderId: Id, isSure: boolean) => void
  /** The user left the payment: for pages that then show the order. */
  left?: (orderId: Id, ending: PaymentEnding) => void
  /** A payment that fails closes the modal as if the user had left it; otherwise it offers another try. */
  oneTry?: boolean
  /** What is told of an order whose answer was lost, where "order" is not the word for it, and where it shows */
  unanswered?: Partial<Pick<SubmitOptions, 'maybe' | 'again' | 'records' | 'reload'>>
  /** The server's refusal of an order stays until it is read. */
  dialog?: boolean
}

/**
 * An order that is created first and paid at the platform's counter. `BillPayment` is its payment modal.
 * An order that was left unpaid is paid by the next tap; only another order is created anew, and after a lost
 * answer only once the user has agreed.
 */
export function useBillPayment<Order extends object>({
  orderType,
  create,
  paid,
  left,
  oneTry,
  unanswered,
  dialog,
}: BillOptions<Order>) {
  const own = useOwnPage()
  const submit = useSingleSubmit({ ...NEW_ORDER, ...unanswered })
  const isOpen = ref(false)
  const orderId = ref<Id>('')
  let contents = ''

  const { run: pay, pending } = useGuardedAction(
    async (order: Order) => {
      const wanted = JSON.stringify(order)
      if (!orderId.value || wanted !== contents) {
        const created = await submit(() => create(order))
        if (!created) return
        if (created.answer === null) return paid('', true)
        orderId.value = created.answer
        contents = wanted
        // The modal knows the new order before it opens.
        await nextTick()
      }
      // The user has gone on: back here, the next tap pays this order.
      isOpen.value = own.isInFront()
    },
    { log: '[pay]创建订单失败', dialog },
  )

  /** The next tap creates a new order. */
  function forget() {
    orderId.value = ''
  }

  function finish(isSure = true) {
    const id = orderId.value
    isOpen.value = false
    forget()
    paid(id, isSure)
  }

  const leave = (mayBePaid: boolean) => left?.(orderId.value, { hasFailed: false, mayBePaid })
  function fail(mayBePaid: boolean) {
    if (!oneTry) return
    isOpen.value = false
    left?.(orderId.value, { hasFailed: true, mayBePaid })
  }

  return { orderType, orderId, isOpen, pending, pay, finish, fail, forget, leave }
}

/** What the payment modal needs to know of a bill. */
export type Bill = Omit<ReturnType<typeof useBillPayment>, 'pay'>
