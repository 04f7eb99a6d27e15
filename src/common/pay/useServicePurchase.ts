import type { ServiceOrder, ServiceOrderQuery } from '@/api/order'
import type { OrderCharge, ServicePayment } from '@/api/pay-type'
import type { Id, Money, ServicePayChoice } from '@/api/wire'
import { charge, forgetOrder, nextStep, openDoubt } from '@/base/sent'
import { useOwnPage } from '@/base/useOwnPage'
import { useSingleSubmit } from '@/base/useSingleSubmit'
import { isUnpaid } from '@/common/order/order-texts'
import { isId, isText, recordOf } from '@/platform/shape'
import type { Outgoing } from '@/utils/request'
import { asServiceOrder, doubtQuestion } from './order-doubts'
import { type SheetOptions, usePaySheet } from './usePaySheet'

type GoPay = (payment: ServiceOrderQuery & ServicePayChoice) => Outgoing<OrderCharge>

interface PurchaseOptions<Order extends object> extends SheetOptions {
  /** What is bought: "cleaning" */
  what: string
  /** Creates and pays the order in one call. An order that exists is paid by `useOrderPay`. */
  submit: ServiceOrderQuery extends Order
    ? never
    : (purchase: Order & ServicePayChoice) => Outgoing<ServicePayment>
  /** Asks a placed order how far it is, in the lines whose orders can be looked at. */
  look?: (order: ServiceOrderQuery) => Promise<Pick<ServiceOrder, 'order_status'>>
  /** Pays an order that exists, in the lines that can. */
  goPay?: GoPay
  /** The order keeps its way to pay: whoever wants another one is led to it, and no second is placed. */
  keepsPayType?: boolean
  /** The page that lists the line's orders */
  orders: string
}

interface Purchase<Order> {
  order: Order
  /** All that the user pays */
  money: Money
  /** What the order names by its id alone, such as an address: edited, it makes another order. */
  seen?: object
}

interface Placed {
  payId: Id
  payment: ServicePayment
}
const isPlaced = recordOf<Placed>({ payId: isId, payment: recordOf<ServicePayment>({ order_sn: isText }) })

const LOST = '，请先查看订单，以免重复支付'
const QUESTIONS = {
  unpaid: '更换支付方式将重新下单，未支付的原订单请勿再付款。是否继续？',
  unknown: '无法确认原订单是否已支付，建议先查看订单。更换支付方式将重新下单，可能重复付款。是否继续？',
}
const SETTLED_BEFORE = '上次的订单已支付或已关闭。是否重新下单？'
const ORDER_AGAIN = '再次支付将重新下单，是否继续？'

async function payAgain(goPay: GoPay, sn: string, choice: ServicePayChoice): Promise<ServicePayment> {
  return { ...(await charge(asServiceOrder(sn), goPay({ sn, ...choice }))), order_sn: sn }
}

/**
 * A purchase in a service line, whose server creates and pays an order in one call. `ComPay` is its sheet.
 * An order whose payment brought no success is looked at by the next try: a paid one is opened, an unpaid one
 * is paid where the line can do that, and only another order is created anew.
 */
export function useServicePurchase<Order extends object>(options: PurchaseOptions<Order>) {
  const { what, payTypes, submit, look, goPay, keepsPayType, orders, done } = options
  const own = useOwnPage()
  const submitOnce = useSingleSubmit({
    what,
    maybe: '订单可能已经生成',
    again: '再次支付将重新下单',
    lost: reason => lost(reason),
  })

  /** The order that the sheet is paying */
  let paying = ''

  const sheet = usePaySheet<Purchase<Order>>({
    payTypes,
    own,
    start,
    refused: leadToOrder,
    lost,
    isUnpaid: async sn => (await stateOf(sn)) === 'unpaid',
    done(orderSn, isPaid) {
      if (!isPaid) stateOf(orderSn)
      done(orderSn, isPaid)
    },
  })

  /** A settled order is paid, or closed: its own page says which. */
  async function stateOf(sn: string) {
    try {
      const order = await look?.({ sn })
      if (order?.order_status === undefined) return 'unknown'
      if (isUnpaid(order)) return 'unpaid'
      forgetOrder(asServiceOrder(sn))
      return 'settled'
    } catch (error) {
      console.warn('[pay]查询订单状态失败', error)
      return 'unknown'
    }
  }

  async function start(purchase: Purchase<Order>, choice: ServicePayChoice) {
    const before = paying
    paying = ''
    const contents = JSON.stringify(purchase)
    const step = nextStep(what, contents)
    if (!('order' in step) || !isPlaced(step.details)) return place(purchase.order, choice, contents)
    const { payId, payment } = step.details
    const sn = payment.order_sn
    const state = await stateOf(sn)
    const isSame = step.do !== 'doubt'
    if (state === 'settled') {
      if (isSame && before === sn) return void sheet.finish(sn)
      if (isSame && !(await own.ask({ title: '提示', content: SETTLED_BEFORE, showCancel: true }))) return
      return place(purchase.order, choice, contents)
    }
    const doubt = openDoubt(step.order, state === 'unpaid')
    const isPayable = isSame && look
    if (doubt && !(await own.ask(doubtQuestion(doubt, isPayable ? undefined : ORDER_AGAIN)))) return
    if (!isSame || (doubt && !look)) return place(purchase.order, choice, contents)
    paying = sn
    if (goPay) return payAgain(goPay, sn, choice)
    if (payId === choice.pay_id) return payment
    if (keepsPayType) {
      await own.ask({ title: '提示', content: '订单已提交，无法更换支付方式' })
      return void sheet.finish(sn)
    }
    if (!(await own.ask({ title: '提示', content: QUESTIONS[state], showCancel: true }))) return
    // Providers may confirm a payment late: while the user was asked, too.
    if ((await stateOf(sn)) === 'settled') return void sheet.finish(sn)
    return place(purchase.order, choice, contents)
  }

  async function place(order: Order, choice: ServicePayChoice, contents: string) {
    const sent = await submitOnce(submit({ ...order, ...choice }), {
      contents,
      placed: payment => ({
        order: asServiceOrder(payment.order_sn),
        details: { payId: choice.pay_id, payment },
      }),
    })
    paying = sent?.answer.order_sn ?? ''
    return sent?.answer
  }

  /** Closed or paid meanwhile: the order's own page says so, and offers what is left. */
  function leadToOrder() {
    if (goPay && paying) sheet.finish(paying)
  }

  async function lost(reason: string) {
    const wantsToLook = await own.ask({
      title: '提示',
      content: reason + LOST,
      showCancel: true,
      confirmText: '查看订单',
    })
    if (!wantsToLook) return
    if (goPay && paying) return leadToOrder()
    sheet.close()
    own.open(orders)
  }

  const open = (purchase: Purchase<Order>) => sheet.open({ order: purchase, money: purchase.money })

  return { ...sheet, open }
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
      // Its own page offers the payment only while the order says that it is unpaid.
      const doubt = openDoubt(asServiceOrder(sn), true)
      if (doubt && !(await own.ask(doubtQuestion(doubt)))) return
      return payAgain(goPay, sn, choice)
    },
    async lost(reason) {
      await own.ask({ title: '提示', content: reason + LOST })
      sheet.finish(sn)
    },
    done,
  })
  return sheet
}
