import type { ServiceOrder, ServiceOrderQuery } from '@/api/order'
import type { ServicePayment } from '@/api/pay-type'
import type { Id, ServicePayChoice } from '@/api/wire'
import { useOwnPage } from '@/base/useOwnPage'
import { useSingleSubmit } from '@/base/useSingleSubmit'
import { isUnpaid } from '@/common/order/order-texts'
import { asServiceOrder, doubtOf, WALLET_QUESTION } from './doubts'
import { type SheetOptions, usePaySheet } from './usePaySheet'

type GoPay = (payment: ServiceOrderQuery & ServicePayChoice) => Promise<ServicePayment>

interface PurchaseOptions<Order extends object> extends SheetOptions {
  /** Creates and pays the order in one call. An order that exists is paid by `useOrderPay`. */
  submit: ServiceOrderQuery extends Order
    ? never
    : (purchase: Order & ServicePayChoice) => Promise<ServicePayment>
  /** Asks a placed order how far it is, in the lines whose orders can be looked at. */
  look?: (order: ServiceOrderQuery) => Promise<Pick<ServiceOrder, 'order_status'>>
  /** Pays an order that exists, in the lines that can. */
  goPay?: GoPay
  /** The order keeps its way to pay: whoever wants another one is led to it, and no second is placed. */
  keepsPayType?: boolean
  /** The page that lists the line's orders */
  orders: string
}

interface PlacedOrder {
  /** What was ordered, as text */
  contents: string
  payId: Id
  payment: ServicePayment
}

const LOST = '，请先查看订单，以免重复支付'
const QUESTIONS = {
  unpaid: '更换支付方式将重新下单，未支付的原订单请勿再付款。是否继续？',
  unknown: '无法确认原订单是否已支付，建议先查看订单。更换支付方式将重新下单，可能重复付款。是否继续？',
}

/**
 * A purchase in a service line, whose server creates and pays an order in one call. `ComPay` is its sheet.
 * An order whose payment brought no success is looked at by the next try: a paid one is opened, an unpaid one
 * is paid where the line can do that, and only another order is created anew.
 */
export function useServicePurchase<Order extends object>(options: PurchaseOptions<Order>) {
  const { payTypes, submit, look, goPay, keepsPayType, orders, done } = options
  const own = useOwnPage()
  const submitOnce = useSingleSubmit({
    maybe: '订单可能已经生成',
    again: '再次支付将重新下单',
    // Whatever was placed before, this one may be paid.
    lost(reason) {
      placed = undefined
      return lost(reason)
    },
  })

  let placed: PlacedOrder | undefined

  const sheet = usePaySheet<Order>({
    payTypes,
    own,
    start,
    refused: leadToOrder,
    lost,
    isUnpaid: async sn => (await stateOf(sn)) === 'unpaid',
    done(orderSn, isPaid) {
      placed = undefined
      done(orderSn, isPaid)
    },
  })

  /** A settled order is paid, or closed: its own page says which. */
  async function stateOf(sn: string) {
    try {
      const order = await look?.({ sn })
      if (order?.order_status === undefined) return 'unknown'
      return isUnpaid(order) ? 'unpaid' : 'settled'
    } catch (error) {
      console.warn('[pay]查询订单状态失败', error)
      return 'unknown'
    }
  }

  async function start(order: Order, choice: ServicePayChoice) {
    const contents = JSON.stringify(order)
    if (placed?.contents !== contents) placed = undefined
    if (!placed) return place(order, choice, contents)
    const { payId, payment } = placed
    const sn = payment.order_sn
    const state = await stateOf(sn)
    if (state === 'settled') return void sheet.finish(sn)
    if (goPay) return goPay({ sn, ...choice })
    if (payId === choice.pay_id) return payment
    if (keepsPayType) {
      await own.ask({ title: '提示', content: '订单已提交，无法更换支付方式' })
      return void sheet.finish(sn)
    }
    if (!(await own.ask({ title: '提示', content: QUESTIONS[state], showCancel: true }))) return
    // Providers may confirm a payment late: while the user was asked, too.
    if ((await stateOf(sn)) === 'settled') return void sheet.finish(sn)
    return place(order, choice, contents)
  }

  async function place(order: Order, choice: ServicePayChoice, contents: string) {
    const sent = await submitOnce(() => submit({ ...order, ...choice }))
    if (sent) placed = { contents, payId: choice.pay_id, payment: sent.answer }
    return sent?.answer
  }

  /** Closed or paid meanwhile: the order's own page says so, and offers what is left. */
  function leadToOrder() {
    if (goPay && placed) sheet.finish(placed.payment.order_sn)
  }

  async function lost(reason: string) {
    const wantsToLook = await own.ask({
      title: '提示',
      content: reason + LOST,
      showCancel: true,
      confirmText: '查看订单',
    })
    if (!wantsToLook) return
    if (goPay && placed) return leadToOrder()
    sheet.close()
    own.open(orders)
  }

  return sheet
}

/** Pays an order of a service line that exists, from its own page. `ComPay` is its sheet. */
export function useOrderPay({ payTypes, goPay, done }: SheetOptions & { goPay: GoPay }) {
  const own = useOwnPage()
  let sn = ''
  const sheet = usePaySheet<ServiceOrderQuery>({
    payTypes,
    own,
    async start(order, choice) {
      sn = String(order.sn)
      const isAwaited = doubtOf(asServiceOrder(sn)) === 'wallet'
      if (isAwaited && !(await own.ask({ title: '提示', content: WALLET_QUESTION, showCancel: true }))) return
      return goPay({ ...order, ...choice })
    },
    async lost(reason) {
      await own.ask({ title: '提示', content: reason + LOST })
      sheet.finish(sn)
    },
    done,
  })
  return sheet
}
