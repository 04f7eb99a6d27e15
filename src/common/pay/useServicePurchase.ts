import type { ServiceOrderQuery } from '@/api/order'
import type { ServicePayment } from '@/api/pay-type'
import type { Id, ServicePayChoice } from '@/api/wire'
import { useOwnPage } from '@/base/useOwnPage'
import { isLoginExpired, toApiError } from '@/utils/request'
import { type SheetOptions, usePaySheet } from './usePaySheet'

type GoPay = (payment: ServiceOrderQuery & ServicePayChoice) => Promise<ServicePayment>

interface PurchaseOptions<Order extends object> extends SheetOptions {
  /** Creates and pays the order in one call. An order that exists is paid by `useOrderPay`. */
  submit: ServiceOrderQuery extends Order
    ? never
    : (purchase: Order & ServicePayChoice) => Promise<ServicePayment>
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

/**
 * A purchase in a service line, whose server creates and pays an order in one call. `ComPay` is its sheet.
 * An order whose payment was given up is paid by the next try; only another order is created anew.
 */
export function useServicePurchase<Order extends object>(options: PurchaseOptions<Order>) {
  const { payTypes, submit, goPay, keepsPayType, orders, done } = options
  const own = useOwnPage()
  const confirm = (content: string) => own.ask({ title: '提示', content, showCancel: true })

  let placed: PlacedOrder | undefined
  /** An order was sent whose answer never came. */
  let isInDoubt = false

  const sheet = usePaySheet<Order>({
    payTypes,
    own,
    start,
    refused: leadToOrder,
    lost,
    done(orderSn, isPaid) {
      placed = undefined
      done(orderSn, isPaid)
    },
  })

  async function start(order: Order, choice: ServicePayChoice) {
    const contents = JSON.stringify(order)
    if (placed?.contents !== contents) placed = undefined
    const unpaid = placed
    if (unpaid && goPay) return goPay({ sn: unpaid.payment.order_sn, ...choice })
    if (unpaid && String(unpaid.payId) === String(choice.pay_id)) return unpaid.payment
    if (unpaid && keepsPayType) {
      await own.ask({ title: '提示', content: '订单已提交，无法更换支付方式' })
      return void sheet.finish(unpaid.payment.order_sn)
    }
    if (unpaid && !(await confirm('更换支付方式将重新下单，未支付的原订单请勿再付款。是否继续？'))) return
    if (
      isInDoubt &&
      !(await confirm('上次提交没有得到答复，订单可能已经生成。再次支付将重新下单，是否继续？'))
    )
      return
    return place(order, choice, contents)
  }

  async function place(order: Order, choice: ServicePayChoice, contents: string) {
    try {
      const payment = await submit({ ...order, ...choice })
      placed = { contents, payId: choice.pay_id, payment }
      isInDoubt = false
      return payment
    } catch (error) {
      isInDoubt ||= !toApiError(error).answered && !isLoginExpired(error)
      throw error
    }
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
    start(order, choice) {
      sn = String(order.sn)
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
