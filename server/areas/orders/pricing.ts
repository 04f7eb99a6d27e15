import { sum } from '../../kit/money'

// Amounts are whole cents.

export interface Fees {
  goods: number
  box: number
  pack: number
  delivery: number
  /** The store's own service fee */
  service: number
}

export interface Discount {
  type: string
  name: string
  fee: number
}

export interface Price extends Fees {
  /** Surcharges that the user chose, and red packets bought with the order */
  extras: number
  /** What each discount really takes off */
  discounts: Discount[]
  total: number
  discount: number
  final: number
}

/** The total holds every fee that is reported, and nothing else. Discounts give no change. */
export function priceOf(fees: Fees, offered: Discount[], surcharges = 0, redPacketPack = 0): Price {
  const extras = surcharges + redPacketPack
  const total = sum([fees.goods, fees.box, fees.pack, fees.delivery, fees.service, extras])
  let left = total
  const discounts = offered.map(discount => {
    const fee = Math.min(discount.fee, left)
    left -= fee
    return { ...discount, fee }
  })
  const discount = sum(discounts.map(({ fee }) => fee))
  return { ...fees, extras, discounts, total, discount, final: total - discount }
}
