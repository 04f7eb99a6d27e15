import type { Money } from '@/api/wire'

interface NamedStatus {
  status: number
  is_clothes?: number
  delivery_status_cn?: string
  custom_status_text?: string
}

/** The laundry's and the server's own words for a status; empty where the usual ones apply. */
export function ownStatusText({ status, is_clothes, delivery_status_cn, custom_status_text }: NamedStatus) {
  if (is_clothes === 1 && status === 3) return '待上门取件'
  return (is_clothes === 1 && status === 4 && delivery_status_cn) || custom_status_text || ''
}

/** Only 0 is unpaid: 2 is paid as well. */
export const isPaid = ({ is_pay = 0 }: { is_pay?: number }) => is_pay > 0

/** An order that was placed, and neither paid, completed nor cancelled since */
export const isPayable = (order: { is_pay: number; status: number }) => !isPaid(order) && order.status < 5

/** What gives an order back that the store has not yet accepted. */
export function cancelText(order: { is_pay: number; refund_status?: number }) {
  if (!isPaid(order)) return '取消支付'
  return order.refund_status === 1 ? '退款申请中' : '取消订单'
}

interface ServiceStatus {
  order_status?: number
}

/** The service lines agree on this state alone. */
export const isUnpaid = ({ order_status }: ServiceStatus) => order_status === 10

/** Nothing of an unpaid order may be called paid. */
export const amountTitle = (order: ServiceStatus) => (isUnpaid(order) ? '订单金额' : '实付金额')

/** What the payment sheet asks for; an order without an amount shows 0. */
export const amountDue = ({ order_amount }: { order_amount?: Money }): Money => ({
  value: order_amount?.value || 0,
  unit: order_amount?.unit ?? '',
})

/** The label, then the value; `none` where there is nothing to show. */
export const moneyText = (money?: Partial<Money> | null, none = '-') =>
  Number(money?.value) ? `${money?.unit ?? ''}${money?.value}` : none
