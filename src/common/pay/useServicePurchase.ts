import type { ServiceOrder, ServiceOrderQuery } from '@/api/order'
import type { OrderCharge, ServicePayment } from '@/api/pay-type'
import type { Money, ServicePayChoice } from '@/api/wire'
import { charge, forgetOrder, nextStep, openDoubt } from '@/base/sent'
import { useOwnPage } from '@/base/useOwnPage'
import { useSingleSubmit } from '@/base/useSingleSubmit'
import { isUnpaid } from '@/common/order/order-texts'
import type { Outgoing } from '@/utils/request'
import { asServiceOrder, doubtQuestion, mayOrderAgain } from './order-doubts'
import { inTime, type OrderWord } from './order-word'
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
  /** The form places one order. What becomes of that, its own page tells. */
  ordersOnce?: boolean
  /** The page that lists the line's orders */
  orders: string
}

interface Purchase<Order> {
  order: Order
  /** All that the user pays */
  money: Money
}

const LOST = '，请先查看订单，以免重复支付'

/**
 * A purchase in a service line, whose server creates and pays an order in one call. `ComPay` is its sheet. Each
 * confirmation orders anew, unless the last order turns out to be paid.
 */
export function useServicePurchase<Order extends object>(options: PurchaseOptions<Order>) {
  const { what, item: itemOf, payTypes, submit, look, ordersOnce, orders, done } = options
  const own = useOwnPage()
  const submitOnce = useSingleSubmit({
    what,
    maybe: '订单可能已经生成',
    again: '再次支付将重新下单',
    lost,
  })
  /** The order that the open sheet has placed */
  let placed: { sn: string; contents: string } | undefined

  const sheet = usePaySheet<Order>({
    payTypes,
    own,
    start,
    lost,
    isUnpaid: async sn => (await wordOf(sn)) === 'unpaid',
    done,
  })

  async function wordOf(sn: string): Promise<OrderWord> {
    if (!look) return 'silent'
    try {
      const order = await inTime(look({ sn }))
      if (order.order_status === undefined) return 'lost'
      if (isUnpaid(order)) return 'unpaid'
      forgetOrder(asServiceOrder(sn))
      return 'paid'
    } catch (error) {
      console.warn('[pay]查询订单状态失败', error)
      return 'lost'
    }
  }

  async function start(order: Order, choice: ServicePayChoice) {
    const contents = JSON.stringify(order)
    // Providers may confirm a payment late.
    if (placed?.contents === contents && (ordersOnce || (await wordOf(placed.sn)) === 'paid'))
      return void sheet.finish(placed.sn)
    const item = JSON.stringify(itemOf ? itemOf(order) : order)
    const step = nextStep(what, item)
    if (step.do === 'look') {
      const sn = String(step.order.id)
      const show = () => sheet.finish(sn)
      if (!(await mayOrderAgain(step.order, { ask: own.ask, word: () => wordOf(sn), show }))) return
    }
    const sent = await submitOnce(submit({ ...order, ...choice }), {
      item,
      placed: ({ order_sn }) => asServiceOrder(order_sn),
    })
    placed = sent && { sn: sent.answer.order_sn, contents }
    return sent?.answer
  }

  async function lost(reason: string) {
    const wantsToLook = await own.ask({
      title: '提示',
      content: reason + LOST,
      showCancel: true,
      confirmText: '查看订单',
    })
    if (!wantsToLook) return
    sheet.close()
    own.open(orders)
  }

  function open(purchase: Purchase<Order>) {
    if (!ordersOnce) placed = undefined
    sheet.open(purchase)
  }

  return { ...sheet, open }
}

/** Pays an order of a service line that exists, from its own page. `ComPay` is its sheet. */
export function useOrderPay({
  payTypes,
  goPay,
  done,
}: SheetOptions & { goPay: (payment: ServiceOrderQuery & ServicePayChoice) => Outgoing<OrderCharge> }) {
  const own = useOwnPage()
  let sn = ''
  const sheet = usePaySheet<ServiceOrderQuery>({
    payTypes,
    own,
    async start(order, choice) {
      sn = String(order.sn)
      const paying = asServiceOrder(sn)
      // Its own page offers the payment only while the order says that it is unpaid.
      const doubt = openDoubt(paying, true)
      if (doubt && !(await own.ask(doubtQuestion(doubt)))) return
      return { ...(await charge(paying, goPay({ sn, ...choice }))), order_sn: sn }
    },
    async lost(reason) {
      await own.ask({ title: '提示', content: reason + LOST })
      sheet.finish(sn)
    },
    done,
  })
  return sheet
}
