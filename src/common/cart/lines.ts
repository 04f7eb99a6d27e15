import type { CartLine, StoreCart } from '@/api/store'
import { toCents } from '@/common/money'
import { sectionOf } from './rules'
import type { CategoryGoodsNum, MenuSection, StoreCartLine } from './types'

const PSEUDO_GOODS = '88888'

/** Of a special-price line: the number of the first item that costs the full price again; 0 for none. */
function discountNum({ num, price, total_discount_price }: CartLine, specialPrice: number) {
  const [full, special] = [toCents(price), toCents(specialPrice)]
  if (full === special) return 0
  const atFullPrice = Math.floor((toCents(total_discount_price) - special * num) / (full - special))
  return atFullPrice === num ? 0 : num - atFullPrice + 1
}

function toStoreCartLine(line: CartLine, cartPrice: number): StoreCartLine {
  const price = Number(line.price)
  const caigou_discount_price = Number(line.caigou_discount_price) || price
  return {
    cid: line.cid,
    goodId: line.goods_id,
    optionId: String(line.option_id),
    title: line.title,
    image: line.thumb,
    spec: line.option_title,
    min: 0,
    max: -1,
    num: Number(line.num),
    price,
    oldPrice: Number(line.old_price || price),
    cart_price: cartPrice,
    total_discount_price: Number(line.total_discount_price),
    is_tuangouquan: Boolean(Number(line.is_tuangouquan)),
    tuangouquan_price: Number(line.tuangouquan_price) || 0,
    bargain_type: line.bargain_type || '',
    caigou_discount_price,
    discount_num: discountNum(line, caigou_discount_price),
    is_single_no_delivery: Number(line.is_single_no_delivery) || 0,
    origin_discount_num: Number(line.origin_discount_num) || 0,
    buy_limit: Number(line.buy_limit) || 0,
  }
}

export const toStoreCartLines = ({ data = [], cart_price }: StoreCart) =>
  data
    .flat()
    .filter(({ goods_id }) => String(goods_id) !== PSEUDO_GOODS)
    .map(line => toStoreCartLine(line, Number(cart_price)))

export function countCategories(lines: StoreCartLine[], menu: MenuSection[] = []): CategoryGoodsNum[] {
  const counts = new Map<string, CategoryGoodsNum>()
  for (const line of lines) {
    const { num } = line
    const cid = line.cid || sectionOf(line, menu)?.id
    if (!cid) continue
    const known = counts.get(String(cid))
    if (known) known.num += num
    else counts.set(String(cid), { cid, num })
  }
  return [...counts.values()]
}
