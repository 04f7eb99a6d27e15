/*
 * Turns the nested cart answer into flat lines for the rest of the cart code, and counts from them
 * how many items fall under a special price, a sale or a category. A line carries one total for
 * its items, not a price for each, so the counts by price are worked back from that total. This is
 * done in cents, as fractions of a yuan would upset the rounding down.
 */
import type { CartLine, StoreCart } from '@/api/store'
import type { Id } from '@/api/wire'
import { isShownLine } from '@/common/goods/pseudo-goods'
import { timesMoney, toCents } from '@/common/money'
import { sectionOf } from './rules'
import type { CategoryGoodsNum, MenuSection, StoreCartLine } from './types'

/** Of a special-price line: the number of the first item that costs the full price again; 0 for none. */
function discountNum({ num, price, total_discount_price }: CartLine, specialPrice: number) {
  const [full, special] = [toCents(price), toCents(specialPrice)]
  // Equal prices would divide by zero below. Lines without a special price end here too, since
  // theirs falls back to the usual price.
  if (full === special) return 0
  // Three at 10 or 7.90 for 27.90 in all: (2790 - 2370) / 210 = 2 at full price, so it starts at
  // item 2. With none at full price the result is `num` + 1, past the last item.
  const atFullPrice = Math.floor((toCents(total_discount_price) - special * num) / (full - special))
  return atFullPrice === num ? 0 : num - atFullPrice + 1
}

function toStoreCartLine(line: CartLine, cartPrice: number): StoreCartLine {
  const price = Number(line.price)
  const caigou_discount_price = Number(line.caigou_discount_price) || price
  return {
    cid: line.cid,
    goodId: line.goods_id,
    optionId: line.option_id,
    title: line.title,
    image: line.thumb,
    spec: line.option_title,
    min: 0,
    max: -1,
    num: line.num,
    price,
    oldPrice: Number(line.old_price || price),
    cart_price: cartPrice,
    total_discount_price: Number(line.total_discount_price ?? timesMoney(price, line.num)),
    is_tuangouquan: Boolean(line.is_tuangouquan),
    tuangouquan_price: Number(line.tuangouquan_price) || 0,
    bargain_type: line.bargain_type || '',
    caigou_discount_price,
    discount_num: discountNum(line, caigou_discount_price),
    is_single_no_delivery: line.is_single_no_delivery ?? 0,
    origin_discount_num: line.origin_discount_num ?? 0,
    buy_limit: line.buy_limit ?? 0,
  }
}

/** How many items of a line cost no more than `salePrice`: the server may keep them on the line of the others. */
export function countAtPrice({ num, price, total_discount_price }: StoreCartLine, salePrice: number): number {
  // Three at 10 for 28 with a sale at 8: 200 saved / 200 each = 1 item.
  const saving = toCents(price) - toCents(salePrice)
  if (saving <= 0) return num
  return Math.floor((toCents(price) * num - toCents(total_discount_price)) / saving)
}

export const toStoreCartLines = ({ data = [], cart_price }: StoreCart) =>
  data
    .flat()
    .filter(isShownLine)
    .map(line => toStoreCartLine(line, Number(cart_price)))

export function countCategories(lines: StoreCartLine[], menu: MenuSection[] = []): CategoryGoodsNum[] {
  const counts = new Map<Id, CategoryGoodsNum>()
  for (const line of lines) {
    const { num } = line
    // A line without a category is placed by the menu, and left out of the counts if that doesn't
    // know it either.
    const cid = line.cid || sectionOf(line, menu)?.id
    if (!cid) continue
    const known = counts.get(cid)
    if (known) known.num += num
    else counts.set(cid, { cid, num })
  }
  return [...counts.values()]
}
