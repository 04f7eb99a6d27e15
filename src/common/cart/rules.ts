import type { Amount } from '@/api/wire'
import { centsText, sumCents, toCents } from '@/common/money'
import type { MenuSection, StoreCartLine } from './types'

// Whether a store's cart may go to checkout. Amounts are counted in cents.

export const CHECK_OUT = '去结算'
export const CHOOSE_GOODS = '请选择商品'
export const NOT_ALONE = '单点不送'

export interface CartTotals {
  num: number
  total: number
  /** Before discounts. */
  old: number
  /** A group-buy voucher has paid this much; it counts towards the minimum order. */
  voucher: number
}

interface CartActivity {
  price: Amount
  discount_by_num_id: number
  encrypted_data: string
}

export function countLines(lines: StoreCartLine[]): CartTotals {
  const vouchers = lines.filter(({ is_tuangouquan }) => is_tuangouquan)
  return {
    num: lines.reduce((sum, { num }) => sum + num, 0),
    total: sumCents(lines.map(line => line.total_discount_price)),
    old: lines.reduce((sum, { oldPrice, num }) => sum + toCents(oldPrice) * num, 0),
    voucher: toCents(vouchers.at(-1)?.tuangouquan_price),
  }
}

const isPricedByServer = (lines: StoreCartLine[], { discount_by_num_id, encrypted_data }: CartActivity) =>
  lines.length > 0 && (discount_by_num_id > 0 || encrypted_data !== '')

/** The total of one store's cart; where an activity takes part, the server's word counts. */
export function countCart(lines: StoreCartLine[], activity: CartActivity): CartTotals {
  const totals = countLines(lines)
  if (isPricedByServer(lines, activity)) return { ...totals, total: toCents(activity.price) }
  const paid = lines.filter(({ is_tuangouquan }) => is_tuangouquan).map(line => line.tuangouquan_price)
  // A voucher worth more than the goods gives no change, and fills no minimum.
  return {
    ...totals,
    total: Math.max(0, totals.total - sumCents(paid)),
    voucher: Math.min(totals.voucher, totals.total),
  }
}

/** The same in the store tab: vouchers take nothing off there, and the struck total has the packing in it. */
export function countTabCart(
  lines: StoreCartLine[],
  { boxPrice, ...activity }: CartActivity & { boxPrice: Amount },
): CartTotals {
  const { num, total, old } = countLines(lines)
  return {
    num,
    total: isPricedByServer(lines, activity) ? toCents(activity.price) : total,
    old: old + toCents(boxPrice),
    voucher: 0,
  }
}

export interface OrderTerms {
  isPickup: boolean
  sendPrice: Amount
  selfPickupMinPrice: Amount
}

/** Guests at a table order what they like: nothing is delivered. */
export const TABLE_TERMS: OrderTerms = { isPickup: true, sendPrice: 0, selfPickupMinPrice: 0 }

const shortBy = (cents: number) => `差${centsText(cents)}元起送`

/** What the submit button says. */
export function submitText(
  lines: StoreCartLine[],
  { total, voucher }: CartTotals,
  { isPickup, sendPrice, selfPickupMinPrice }: OrderTerms,
): string {
  const [delivery, pickup, worth] = [toCents(sendPrice), toCents(selfPickupMinPrice), total + voucher]
  const isNotAlone = lines.length > 0 && lines.every(line => line.is_single_no_delivery === 1)
  if (isNotAlone && !isPickup) return NOT_ALONE
  if (delivery > 0) {
    const minimum = isPickup ? pickup : delivery
    return worth >= minimum ? CHECK_OUT : shortBy(minimum - total)
  }
  if (isPickup && worth < pickup) return shortBy(pickup - worth)
  return worth > 0 ? CHECK_OUT : CHOOSE_GOODS
}

export function reachesMinimum(
  { total, voucher }: CartTotals,
  { isPickup, sendPrice, selfPickupMinPrice }: OrderTerms,
) {
  const minimum = toCents(isPickup ? selfPickupMinPrice : sendPrice)
  const worth = total + voucher
  // Below 0 the store doesn't take orders this way.
  if (minimum < 0) return false
  return isPickup && minimum === 0 ? worth > 0 : worth >= minimum
}

const holds = ({ id, goods }: MenuSection, line: StoreCartLine) =>
  line.cid === id || goods?.some(item => item.id === line.goodId)

/** Not every cart says of which category its goods are: then the menu knows, as far as it has loaded. */
export const sectionOf = (line: StoreCartLine, menu: MenuSection[]) =>
  menu.find(({ id }) => line.cid === id) ?? menu.find(section => holds(section, line))

/** Some categories sell only from an amount on; names the last one that is short. */
export function categoryMinimumText(lines: StoreCartLine[], menu: MenuSection[]): string {
  const spent = new Map<MenuSection, number>()
  for (const line of lines) {
    const section = sectionOf(line, menu)
    if (section) spent.set(section, (spent.get(section) ?? 0) + toCents(line.price) * line.num)
  }
  const texts = [...spent].flatMap(([{ title, category_min_fee }, cents]) => {
    const short = toCents(category_min_fee) - cents
    return short > 0 ? `${title}还需消费${centsText(short)}元` : []
  })
  return texts.at(-1) ?? ''
}

/** The category to choose from first, when the cart holds nothing of any mandatory one. */
export function missingCategory(lines: StoreCartLine[], menu: MenuSection[]): MenuSection | undefined {
  const mandatory = menu.filter(
    ({ is_mandatory, goods, missing }) => is_mandatory === 1 && (goods?.length || missing !== 0),
  )
  const isChosen = mandatory.some(section => lines.some(line => holds(section, line)))
  // What the menu doesn't know yet may be of a category that it has loaded in part.
  const isUnknown = lines.some(line => !line.cid && !sectionOf(line, menu))
  const mayBeChosen = isUnknown && mandatory.some(({ missing }) => missing)
  return isChosen || mayBeChosen ? undefined : mandatory.at(-1)
}
