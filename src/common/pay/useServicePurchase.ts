import type { ServiceOrder, ServiceOrderQuery } from '@/api/order'
import type { OrderCharge, ServicePayment } from '@/api/pay-type'
import type { Id, Money, ServicePayChoice } from '@/api/wire'
import { charge, doubtOf, mayBeDone } from '@/base/sent'
import { forgetForm, keepForm } from '@/base/useKeptEntries'
import { useOwnPage } from '@/base/useOwnPage'
import { useSingleSubmit } from '@/base/useSingleSubmit'
import { isUnpaid } from '@/common/order/order-texts'
import { usePage } from '@/platform/page-hooks'
import { type Outgoing, toApiError } from '@/utils/request'
import { lookAtOrder } from './is-order-paid'
import { asServiceOrder, doubtQuestion, earlierInstead } from './order-doubts'
import { type SheetOptions, usePaySheet } from './usePaySheet'

interface PurchaseOptions<Order extends object> extends SheetOptions {
  /** What is bought: "cleaning" */
  what: string
  /** Tells one product from another; the order itself unless it is named here. */
  item?: (order: Order) => unknown
  /** Creates and pays the order in one call. An order that exists is paid by `useOrderPay`. */
  submit: ServiceOrderQuery extends Order
    ? never
    : (purchase: Order & ServicePayChoice) => Outgoing<ServicePayment>
  /** Asks a placed order how far it is, in the lines whose orders can be looked at. */
  look?: (order: ServiceOrderQuery) => Promise<Pick<ServiceOrder, 'order_status'>>
  /** What keeps the order from being placed, also after a long look at its sheet: a time that has passed */
  fault?: (order: Order) => string
  /** The form places one order. What becomes of that, its own page tells. */
  ordersOnce?: boolean
  /** The page that lists the line's orders */
  orders: string
}

interface Purchase<Order> {
  order: Order
  /** All that the user pays */
  money: Money
  /** Where to, as it reads: the order names it by an id that a correction keeps. */
  address?: object
}

const LOST = '，请先查看订单，以免重复支付'

/**
 * A purchase in a service line, whose server creates and pays an order in one call. `ComPay` is its sheet. Each
 * confirmation orders anew, unless the last order turns out to be paid.
 */
export function useServicePurchase<Order extends object>(options: PurchaseOptions<Order>) {
  const { what, item: itemOf, payTypes, submit, look, fault, ordersOnce, orders, done, reload } = options
  const own = useOwnPage()
  const page = usePage()
  const submitOnce = useSingleSubmit({
    what,
    maybe: '订单可能已经生成',
    again: '再次支付将重新下单',
    lost,
  })
  /** What the sheet was opened for */
  let contents = ''
  /** The order that the open sheet has placed */
  let placed: { sn: string; contents: string } | undefined

  const readOrder = async (sn: Id) => {
    const order = await look?.({ sn })
    return order?.order_status === undefined ? undefined : !isUnpaid(order)
  }
  const isPaid = (sn: string) => lookAtOrder(asServiceOrder(sn), readOrder)
  const sheet = usePaySheet<Order>({
    payTypes,
    own,
    start,
    isPaid,
    done(orderSn, isSettled) {
      if (isSettled) forgetForm(orderSn)
      done(orderSn, isSettled)
    },
    reload,
  })

  function hasFault(order: Order) {
    const content = fault?.(order)
    if (content) own.ask({ title: '提示', content })
    return Boolean(content)
  }

  async function start(order: Order, choice: ServicePayChoice) {
    // Providers may confirm a payment late.
    if (placed?.contents === contents && (ordersOnce || (await isPaid(placed.sn))))
      return void sheet.finish(placed.sn)
    if (hasFault(order)) return void sheet.close()
    const item = JSON.stringify(itemOf ? itemOf(order) : order)
    const earlier = await earlierInstead({ what, item, ask: own.ask, read: readOrder })
    if (earlier) return void sheet.finish(String(earlier.id))
    const sent = await submitOnce(submit({ ...order, ...choice }), {
      item,
      placed: ({ order_sn }) => asServiceOrder(order_sn),
    })
    placed = sent && { sn: sent.answer.order_sn, contents }
    if (placed) keepForm(placed.sn, page.url)
    return sent?.answer
  }

  async function lost(reason: string) {
    const wantsToLook = await own.ask({
      title: '提示',
      content: reason + LOST,
      showCancel: true,
      confirmText: '查看订单',
    })
    // What was bought may stand on this very page.
    if (!wantsToLook) return void reload?.()
    sheet.close()
    own.open(orders)
  }

  function open(purchase: Purchase<Order>) {
    if (hasFault(purchase.order)) return
    if (!ordersOnce) placed = undefined
    contents = JSON.stringify([purchase.order, purchase.address])
    sheet.open(purchase)
  }

  return { ...sheet, open }
}

/** Pays an order of a service line that exists, from its own page. `ComPay` is its sheet. */
export function useOrderPay({
  payTypes,
  goPay,
  done,
  reload,
}: SheetOptions & { goPay: (payment: ServiceOrderQuery & ServicePayChoice) => Outgoing<OrderCharge> }) {
  const own = useOwnPage()
  const sheet = usePaySheet<ServiceOrderQuery>({
    payTypes,
    own,
    async start({ sn }, choice) {
      const order_sn = String(sn)
      const order = asServiceOrder(order_sn)
      // Its own page offers the payment only while the order says that it is unpaid.
      const doubt = doubtOf(order, true)
      if (doubt && !(await own.ask(doubtQuestion(doubt)))) return
      try {
        return { ...(await charge(order, goPay({ sn: order_sn, ...choice }))), order_sn }
      } catch (error) {
        if (!mayBeDone(error)) throw error
        console.error('[pay]支付没有得到答复', error)
        await own.ask({ title: '提示', content: toApiError(error).msg + LOST })
        sheet.finish(order_sn)
      }
    },
    done,
    reload,
  })
  return sheet
}
