import type { StoreSummary } from '@/api/store'
import { higherPrice } from '@/components/price/former-price'
import { state } from '@/state'

const amount = (value: number | string) => `${state.currencyUnit} ${value}`

/** From metres, or a text that already carries its unit; no position gives no text. */
export function distanceText(distance: number | string) {
  if (typeof distance === 'string' && distance.includes('m')) return distance
  if (!Number(distance)) return ''
  const metres = Number(distance)
  return metres < 1000 ? `${metres.toFixed(1)}m` : `${(metres / 1000).toFixed(1)}km`
}

export const timeAndDistanceText = ({ deliveryTime, distance }: StoreSummary) =>
  [deliveryTime && `${deliveryTime}分钟`, distanceText(distance)].filter(Boolean).join(' | ')

/** Stores from which the user fetches everything have no fee and no time of delivery. */
export const delivers = ({ delivery_type }: { delivery_type?: number }) => delivery_type !== 2

export const minimumOrderText = ({ sendPrice }: StoreSummary) => `${amount(sendPrice)}起送`

export function deliveryFeeText({
  delivery_fee_mode,
  deliveryPrice,
  deliveryFreePrice,
}: Pick<StoreSummary, 'delivery_fee_mode' | 'deliveryPrice' | 'deliveryFreePrice'>) {
  const growing = typeof deliveryPrice === 'object'
  const fee = growing ? deliveryPrice.start_fee : deliveryPrice
  const isFree = !growing && Number(fee) === 0
  // A fixed fee of 0 needs no amount to become free.
  if (deliveryFreePrice > 0 && !(delivery_fee_mode === 1 && isFree)) return `满${deliveryFreePrice}元免配送费`
  if (isFree) return '免配送费'
  return `配送费${amount(fee)}${growing ? '起' : ''}`
}

/** What the discount card takes off, as long as it does so for both ways of eating. */
export function discountCardText({ discountCardInfo }: Pick<StoreSummary, 'discountCardInfo'>) {
  if (!discountCardInfo) return ''
  const { takeout_discount, in_store_discount } = discountCardInfo
  const applies = [takeout_discount, in_store_discount].every(rate => Number(rate) > 0 && Number(rate) < 10)
  return applies ? `专享外卖${takeout_discount}折 堂食${in_store_discount}折` : ''
}

interface PricedGoods {
  price: number | string
  old_price?: number | string
  bargain_price?: number | string
}

export const sellingPrice = ({ price, bargain_price }: PricedGoods) =>
  Number(bargain_price) ? bargain_price : price

/** The price to strike through, if any. */
export const formerPrice = (goods: PricedGoods) =>
  higherPrice(goods.old_price, sellingPrice(goods)) ?? undefined
