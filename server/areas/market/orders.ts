/*
 * Keeps the sales of the market and works out where each one stands. A sale ties a copy of the
 * goods to a bill, and its status is never stored: statusOf derives it from the bill, the parcel
 * and the receipt each time it is asked. Payment reaches the goods through onPaid, which marks
 * them sold and closes competing bills. Shipping and receiving look the sale up among the caller's
 * own and then demand the right role and status.
 */
import type { MarketOrder } from '@/api/market'
import { Refusal, type UserCall } from '../../kit/api'
import { toRinggit } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { owned, userById } from '../../kit/users'
import { type Address, addressLine } from '../accounts/addresses'
import { type Bill, openBill } from '../payments/bills'
import { payTypeText } from '../payments/service-pay'
import { findGoods, type SaleGoods, SOLD } from './goods'
import { pictureAddress } from './pictures'

/** Sellers without an account here ship by themselves. */
const SHIPPING_TIME = 60_000

interface Sale {
  /** The buyer's */
  uid: number
  /**
   * May have no account on this platform; parcelOf then sends the goods in the seller's place.
   */
  seller: number
  /** As they were when they were bought */
  goods: SaleGoods
  address: string
  mobile: string
  bill: Bill
  /**
   * Unset until the seller enters a number or the buyer confirms receipt, so read it through
   * parcelOf.
   */
  parcel?: string
  received?: boolean
}
const sales = owned((): Sale[] => [])

const STATUS_TEXTS = ['待付款', '待发货', '待收货', '已完成']
/**
 * The first four are also positions in STATUS_TEXTS. CLOSED is -1 and finds no text there, which
 * leads orderRecord to its fallback.
 */
const [UNPAID, TO_SHIP, ON_ITS_WAY, COMPLETED, CLOSED] = [0, 1, 2, 3, -1]

/**
 * A stored number wins. Otherwise, a minute after payment, a seller without an account gets one
 * made from the bill, such as MY32048036KUL for bill 3204. It is computed on reading, so no timer
 * is needed; an empty text means not sent yet.
 */
function parcelOf({ parcel, seller, bill }: Sale, platform: Platform): string {
  if (parcel) return parcel
  const isShipped = bill.paid && platform.clock.now() - bill.paid.at >= SHIPPING_TIME
  return isShipped && !userById(platform, seller) ? `MY${bill.id}8036KUL` : ''
}

function statusOf(sale: Sale, platform: Platform) {
  // Payment is checked first, so a paid sale never counts as closed, even if its bill has a
  // closing time. Receipt comes before the parcel, since a received sale has a parcel too.
  if (!sale.bill.paid) return sale.bill.closedAt ? CLOSED : UNPAID
  if (sale.received) return COMPLETED
  return parcelOf(sale, platform) ? ON_ITS_WAY : TO_SHIP
}

/** Goods that are gone can't be paid any more. */
export function closeUnpaid(platform: Platform, goodsId: number) {
  // Paid bills are skipped, and ??= keeps the first closing time when a bill is closed again.
  for (const { goods, bill } of sales(platform))
    if (goods.id === goodsId && !bill.paid) bill.closedAt ??= platform.clock.now()
}

type Buyer = Pick<Address, 'uid' | 'address' | 'number' | 'mobile'>

/**
 * Opens the bill and records the sale without checking whether the goods are on sale; the caller
 * has to do that. Values in past replace the defaults, which lets the seed set ids and times, but
 * onPaid comes after them and can't be replaced.
 */
export function sell(platform: Platform, goods: SaleGoods, buyer: Buyer, past: Partial<Bill> = {}) {
  const bill = openBill(platform, {
    type: 'market',
    uid: buyer.uid,
    title: goods.title,
    fee: goods.price + goods.express,
    ...past,
    // Who pays first has bought them.
    onPaid: () => {
      // The mark goes on the record found by its id, not on the copy kept in the sale.
      findGoods(platform, goods.id).ended = SOLD
      closeUnpaid(platform, goods.id)
    },
  })
  // The goods are copied so that a later change of a field, such as being taken down, does not
  // reach the order.
  const sale: Sale = {
    uid: buyer.uid,
    seller: goods.uid,
    goods: { ...goods },
    address: addressLine(buyer),
    mobile: buyer.mobile,
    bill,
  }
  sales(platform).push(sale)
  return sale
}

export const orderedGoods = ({ title, thumb, price, description }: SaleGoods, origin: string) => ({
  title,
  thumb: pictureAddress(origin, thumb),
  price: toRinggit(price),
  description,
  total: 1,
})

export function orderRecord(sale: Sale, platform: Platform, origin: string): MarketOrder {
  const { bill, goods, address } = sale
  const status = statusOf(sale, platform)
  return {
    id: bill.id,
    ordersn: bill.sn,
    status,
    status_text: { text: STATUS_TEXTS[status] ?? '已关闭' },
    uid: sale.uid,
    seller_uid: sale.seller,
    express_no: parcelOf(sale, platform),
    goods: { ...orderedGoods(goods, origin), address },
    express_price: toRinggit(goods.express),
    final_fee: toRinggit(bill.fee),
    mobile: sale.mobile,
    addtime: platform.clock.text(bill.openedAt),
    from_path: payTypeText(bill),
  }
}

/** Bought and sold by the caller, from the newest. */
export const salesOf = (platform: Platform, { user: { uid } }: UserCall) =>
  sales(platform)
    .filter(sale => sale.uid === uid || sale.seller === uid)
    .toSorted((a, b) => b.bill.openedAt - a.bill.openedAt)

export function findSale(platform: Platform, call: UserCall): Sale {
  // Searching only the caller's sales makes another user's order look the same as one that does
  // not exist.
  const sale = salesOf(platform, call).find(({ bill }) => bill.id === call.input.number('id'))
  if (!sale) throw new Refusal('订单不存在')
  return sale
}

export function ship(platform: Platform, call: UserCall) {
  const sale = findSale(platform, call)
  // Trimmed before the check, so a number made of spaces is refused as missing.
  const parcel = call.input.text('express_no').trim()
  if (sale.seller !== call.user.uid || statusOf(sale, platform) !== TO_SHIP)
    throw new Refusal('订单当前不能发货')
  if (!parcel) throw new Refusal('请输入物流单号')
  sale.parcel = parcel
}

export function receive(platform: Platform, call: UserCall) {
  const sale = findSale(platform, call)
  if (sale.uid !== call.user.uid || statusOf(sale, platform) !== ON_ITS_WAY)
    throw new Refusal('订单当前不能收货')
  // Stores the number that may so far have been only computed. From here on parcelOf returns it
  // without asking for the time or the seller's account.
  sale.parcel = parcelOf(sale, platform)
  sale.received = true
}
