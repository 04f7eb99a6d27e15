import { nextTick, ref } from 'vue'
import type { Id } from '@/api/wire'
import { doubtOf, placedOrders, type SentOrder } from '@/base/sent'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { NEW_ORDER, type SubmitOptions, useSingleSubmit } from '@/base/useSingleSubmit'
import type { Outgoing } from '@/utils/request'
import { showToast } from '@/utils/toast'
import { canStillBePaid } from './counter'
import { earlierInstead, earlierOrder } from './order-doubts'

interface PaymentOptions {
  /** What is paid, in the counter's words: "recharge", "svip", ... */
  orderType: string
  /**
   * The order is paid; without an id it was free. Not `isSure`: the user is back from a wallet, and orders of
   * this kind don't tell whether they are paid.
   */
  paid: (orderId: Id, isSure: boolean) => void
  /**
   * The payment has failed, or the user left it: for pages that then show the order. `mayBePaid`: money was asked
   * for, and nobody has said no.
   */
  left?: (orderId: Id, ending: { hasFailed: boolean; mayBePaid: boolean }) => void
  /**
   * Brings the page up to date: the counter takes no payment for the order, or one has failed and nothing else
   * follows.
   */
  reload?: () => unknown
  /** After a failure the sheet stays open for another try. */
  retries?: boolean
}

interface BillOptions<Order extends object> extends PaymentOptions {
  /** The call that creates the order: it answers its id, or null when there is nothing to pay. */
  create: (order: Order) => Outgoing<Id | null>
  /** Tells one product from another; the order itself unless it is named here. */
  item?: (order: Order) => unknown
  /** Opens an order that may be paid already, or the list that has it. */
  show?: (orderId: Id) => void
  /** An unpaid order keeps what was ordered, such as points or seats: it is paid as long as that is possible. */
  reserves?: boolean
  /** What is told of an order whose answer was lost, where "order" is not the word for it, and where it shows */
  unanswered?: Partial<SubmitOptions>
  /** The server's refusal of an order stays until it is read. */
  dialog?: boolean
}

/** Pays an order that exists at the platform's counter. `BillPayment` is its payment modal. */
export function useOrderPayment({ orderType, paid, left, reload, retries }: PaymentOptions) {
  const own = useOwnPage()
  const isOpen = ref(false)
  const orderId = ref<Id>('')

  async function payOrder(id: Id) {
    orderId.value = id
    // The modal knows the order before it opens.
    await nextTick()
    isOpen.value = own.isInFront()
  }

  function finish(isSure = true) {
    isOpen.value = false
    paid(orderId.value, isSure)
  }

  const leave = (mayBePaid: boolean) => left?.(orderId.value, { hasFailed: false, mayBePaid })
  function fail(mayBePaid: boolean) {
    if (retries) return
    isOpen.value = false
    if (left) left(orderId.value, { hasFailed: true, mayBePaid })
    else reload?.()
  }
  const refuse = () => reload?.()

  return { orderType, orderId, isOpen, payOrder, finish, fail, leave, refuse }
}

/**
 * An order that is created first and paid at the platform's counter. Each purchase creates a new one; only after a
 * lost answer, and when the same may be paid already, the user is asked.
 */
export function useBillPayment<Order extends object>(options: BillOptions<Order>) {
  const { orderType, create, item: itemOf, show, reserves, paid, unanswered, dialog } = options
  const own = useOwnPage()
  const payment = useOrderPayment(options)
  const submit = useSingleSubmit({ ...NEW_ORDER, what: orderType, ...unanswered })
  const textOf = (order: Order) => JSON.stringify(itemOf ? itemOf(order) : order)
  /**
   * Created while the user looked at another page, or the counter gave no answer: the next tap on the same pays it.
   */
  let waiting: { contents: string; order: SentOrder } | undefined
  const endsWait =
    <Args extends unknown[]>(next: (...args: Args) => void) =>
    (...args: Args) => {
      waiting = undefined
      next(...args)
    }

  async function orderToPay(contents: string, item: string) {
    const reserved = reserves && placedOrders(orderType).findLast(one => one.item === item)?.order
    const order = waiting?.contents === contents ? waiting.order : reserved
    return order && (await canStillBePaid(order)) ? order.id : undefined
  }

  const { run: pay, pending } = useGuardedAction(
    async (order: Order) => {
      const contents = JSON.stringify(order)
      const item = textOf(order)
      let id: Id | null | undefined = await orderToPay(contents, item)
      if (id === undefined) {
        const cancelText = show ? '查看订单' : '取消'
        const earlier = await earlierInstead({ what: orderType, item, ask: own.ask, cancelText })
        if (earlier) return show?.(earlier.id)
        const created = await submit(create(order), {
          item,
          placed: answer => (answer === null ? undefined : { id: answer, orderType }),
        })
        if (!created) return
        id = created.answer
      }
      if (id === null) return paid('', true)
      const placed = { id, orderType }
      if (own.isGone()) {
        // Whoever has found it in the list may be paying it.
        if (!doubtOf(placed)) showToast({ title: '订单已提交，尚未支付' })
        return
      }
      waiting = { contents, order: placed }
      await payment.payOrder(id)
    },
    { log: '[pay]创建订单失败', dialog },
  )

  /** What is no longer on offer may have gone to this user, who paid for it: true when that order shows. */
  async function showEarlier(order: Order) {
    const earlier = await earlierOrder(orderType, textOf(order))
    if (earlier) show?.(earlier.order.id)
    return Boolean(earlier)
  }

  return {
    ...payment,
    finish: endsWait(payment.finish),
    fail: endsWait(payment.fail),
    leave: endsWait(payment.leave),
    refuse: endsWait(payment.refuse),
    pending,
    pay,
    showEarlier,
  }
}

/** What the payment modal needs to know of a bill. */
export type Bill = Omit<ReturnType<typeof useOrderPayment>, 'payOrder'>
