import type { PreviewOrder } from '@/api/order/create'
import type { Amount } from '@/api/wire'
import type { SpecChoice } from '@/common/goods/spec-choice'
import { centsText, sumCents, sumMoney, timesMoney, toCents } from '@/common/money'

/** The amounts of an order, none of them before its first preview. */
type OrderAmounts = Partial<Omit<PreviewOrder, 'deliveryTimes'>>

export interface ServiceChoice {
  isDelivery: boolean
  /** Eaten at the store: nothing is packed. */
  eatsIn: boolean
}

interface PriceChoice extends ServiceChoice {
  /** Prices of the chosen surcharges */
  surcharges: Amount[]
  redPacket?: Amount
  coupon?: Amount
  /** Price of the red-packet pack bought with the order */
  pack?: Amount
  /** Recharging this many times the amount makes the order free. */
  rechargeMul?: number
}

interface Payable {
  totalPrice: string
  discountPrice: string
  paidPrice: string
  recharge_exemption_price: string
}

/** Two decimals; nothing to pay is a plain 0. */
export const toPrice = (cents: number) => (cents ? centsText(cents) : '0')

/** The server's amounts hold every fee; these the chosen way of getting the order doesn't cost. */
function unusedFees(order: OrderAmounts, { isDelivery, eatsIn }: ServiceChoice) {
  if (isDelivery) return 0
  return sumCents([
    order.delivery_fee,
    ...(eatsIn ? [order.box_price, order.pack_fee, order.packing_price] : []),
  ])
}

export const totalCents = (order: OrderAmounts, choice: ServiceChoice) =>
  toCents(order.total_fee_show) - unusedFees(order, choice)

/** What the user pays; the user's own choices are counted here only. */
export function payable(order: OrderAmounts, choice: PriceChoice): Payable {
  const unused = unusedFees(order, choice)
  const benefits = sumCents([choice.redPacket, choice.coupon])
  const full = sumCents([order.final_fee_show, order.atOnceGoodsPrice, ...choice.surcharges])
  return {
    totalPrice: toPrice(totalCents(order, choice)),
    discountPrice: toPrice(toCents(order.discount_fee) + benefits),
    // A red packet may pay for the pack it came with, but it gives no change.
    paidPrice: toPrice(Math.max(0, full - unused - benefits + toCents(choice.pack))),
    recharge_exemption_price: toPrice(Math.round(full * (choice.rechargeMul ?? 0))),
  }
}

/** What a discount card would save, without trailing zeros; the rate is in tenths. */
export const cardSaving = (goodsTotal: Amount | undefined, rate: number) =>
  timesMoney(goodsTotal, 1 - rate / 10)

/** Of goods that are cheaper with an order: an option's price holds its add-ons, without options they are the price. */
export const swapBuyPrice = ({ options, materials }: Pick<SpecChoice, 'options' | 'materials'>) =>
  sumMoney(...(options.length ? options : materials).map(({ price, select }) => (select ? price : 0)))
