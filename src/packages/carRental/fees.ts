import type { RentalOrder } from '@/api/car-rental'
import type { Money } from '@/api/wire'
import { centsText, sumCents, toCents } from '@/common/money'
import { isUnpaid } from '@/common/order/order-texts'

const FEES = [
  ['基本租车费', 'product_price'],
  ['车行手续费', 'handling_fee'],
  ['送车上门服务费', 'delivery_fee'],
  ['上门取车服务费', 'pickup_fee'],
] as const

interface FeeRow {
  title: string
  fee: Money
}

/** What an order's total is made of. The order doesn't name its deposit: it is what the fees leave. */
export function feeRows(order: RentalOrder): FeeRow[] {
  const { price_detail: prices = {}, order_amount } = order
  const rows = FEES.flatMap(([title, name]): FeeRow[] => {
    const fee = prices[name]
    return fee ? [{ title, fee }] : []
  })
  const total = prices.pay_amount ?? order_amount
  const deposit = toCents(total?.value) - sumCents(rows.map(({ fee }) => fee.value))
  const isOneCurrency = rows.every(({ fee }) => fee.unit === total?.unit)
  if (total && prices.product_price && isOneCurrency && deposit > 0)
    rows.push({ title: '押金', fee: { value: centsText(deposit), unit: total.unit } })
  if (prices.pay_amount && !isUnpaid(order)) rows.push({ title: '实付款', fee: prices.pay_amount })
  return rows
}
