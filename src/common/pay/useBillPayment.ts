import { nextTick, ref } from 'vue'
import type { Id } from '@/api/wire'
import { nextStep, noteRefusal, openDoubt, type SentOrder, type Step, settleOrder } from '@/base/sent'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { NEW_ORDER, type SubmitOptions, useSingleSubmit } from '@/base/useSingleSubmit'
import type { Outgoing } from '@/utils/request'
import { askOrder } from './order-word'

/** How long (ms) a tap waits for what an earlier order says of itself */
const PATIENCE = 2000

export interface PaymentEnding {
  hasFailed: boolean
  /** Money was asked for, and nobody has said no. */
  mayBePaid: boolean
}

interface PaymentOptions {
  /** What is paid, in the counter's words: "recharge", "svip", ... */
  orderType: string
  /**
   * The order is paid; without an id it was free. Not `isSure`: the user is back from a wallet, and orders of
   * this kind don't tell whether they are paid.
   */
  paid: (orderId: Id, isSure: boolean) => void
  /** The user left the payment: for pages that then show the order. */
  left?: (orderId: Id, ending: PaymentEnding) => void
  /** A payment that fails closes the modal as if the user had left it; otherwise it offers another try. */
  oneTry?: boolean
}

interface BillOptions<Order extends object> extends PaymentOptions {
  /** The call that creates the order: it answers its id, or null when there is nothing to pay. */
  create: (order: Order) => Outgoing<Id | null>
  /** What is told of an order whose answer was lost, where "order" is not the word for it, and where it shows */
  unanswered?: Partial<Pick<SubmitOptions, 'maybe' | 'again' | 'records' | 'reload' | 'isDone'>>
  /** The server's refusal of an order stays until it is read. */
  dialog?: boolean
}

/** Pays an order that exists at the platform's counter. `BillPayment` is its payment modal. */
export function useOrderPayment({ orderType, paid, left, oneTry }: PaymentOptions) {
  const own = useOwnPage()
  const isOpen = ref(false)
  const orderId = ref<Id>('')
  const order = () => ({ id: orderId.value, orderType })

  async function payOrder(id: Id) {
    orderId.value = id
    // The modal knows the order before it opens.
    await nextTick()
    // The user has gone on: back here, the next tap pays this order.
    isOpen.value = own.isInFront()
  }

  /** The next tap creates a new order. */
  function forget() {
    settleOrder(order())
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
  /** A counter that is busy takes the same order later. */
  const refuse = (isOver: boolean) => (isOver ? forget() : noteRefusal(order()))

  return { orderType, orderId, isOpen, payOrder, finish, fail, forget, leave, refuse }
}

/**
 * An order that is created first and paid at the platform's counter. One that was left unpaid is paid by the next
 * tap; only another order is created anew, and after a lost answer only once the user has agreed.
 */
export function useBillPayment<Order extends object>(options: BillOptions<Order>) {
  const { orderType, create, paid, unanswered, dialog } = options
  const own = useOwnPage()
  const payment = useOrderPayment(options)
  const submit = useSingleSubmit({ ...NEW_ORDER, what: orderType, ...unanswered })

  /** Why the order that was left is not just paid now; undefined: nothing speaks against it. */
  async function obstacleTo({ do: step, order }: Step & { order: SentOrder }) {
    const isDoubted = openDoubt(order, false) !== ''
    // What was left on another visit may have been paid since, on its own page or in a wallet.
    if (isDoubted || payment.orderId.value !== order.id) {
      // An order that is slow to answer is asked again by the payment modal.
      const late = new Promise(resolve => setTimeout(resolve, PATIENCE))
      const word = await Promise.race([askOrder(order), late])
      if (word === 'paid') return step === 'doubt' ? undefined : '上次的订单已支付'
      if (isDoubted && (step === 'doubt' || word === 'silent')) return '上次的订单可能已经支付'
    }
    return step === 'reorder' ? '上次的订单暂时无法支付' : undefined
  }

  /** `seen`: what the order names by an id alone, and the user by its contents, such as an address */
  const { run: pay, pending } = useGuardedAction(
    async (order: Order, seen?: object) => {
      const contents = JSON.stringify([order, seen])
      const step = nextStep(orderType, contents)
      if ('order' in step) {
        const fact = await obstacleTo(step)
        const reorders = fact && { title: '提示', content: `${fact}。是否重新下单？`, showCancel: true }
        if (!reorders && step.do !== 'doubt') return payment.payOrder(step.order.id)
        if (reorders && !(await own.ask(reorders)))
          return step.do === 'reorder' && payment.payOrder(step.order.id)
      }
      const created = await submit(create(order), {
        contents,
        placed: id => (id === null ? undefined : { order: { id, orderType } }),
      })
      if (!created) return
      if (created.answer === null) return paid('', true)
      await payment.payOrder(created.answer)
    },
    { log: '[pay]创建订单失败', dialog },
  )

  return { ...payment, pending, pay }
}

/** What the payment modal needs to know of a bill. */
export type Bill = Omit<ReturnType<typeof useOrderPayment>, 'payOrder'>
