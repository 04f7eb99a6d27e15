import type { PreviewCart } from '@/api/order/create'
import type { CartLine } from '@/api/store'
import type { Amount, Id } from '@/api/wire'
import { isShownLine } from '@/common/goods/pseudo-goods'
import { toCents } from '@/common/money'

export interface GoodsLine {
  goods_id: Id
  title: string
  image: string
  spec: string
  price: Amount
  num: number
  badge: string
  /** The unit from which on the special price no longer holds; 0: it holds for none or needs no word */
  discount_num: number
}

/** Special prices may be limited to the first units: the line's total tells how many paid the full price. */
function firstFullPriceUnit({ price, caigou_discount_price, total_discount_price, num }: CartLine) {
  const full = toCents(price)
  const special = toCents(caigou_discount_price) || full
  if (full === special) return 0
  const fullPriceUnits = Math.floor((toCents(total_discount_price) - special * num) / (full - special))
  const specialUnits = num - fullPriceUnits
  return specialUnits > 0 ? specialUnits + 1 : 0
}

function badgeOf({ bargain_type, discount_price, price }: CartLine) {
  if (bargain_type === 'huangou') return '超值换购'
  if (bargain_type === 'bargain' || (toCents(discount_price) || toCents(price)) < toCents(price))
    return '含特价'
  return ''
}

/** `full`: at its usual price; what has none is left out, as beside the goods of other stores. */
export const goodsLines = (cart: Pick<PreviewCart, 'data'>, full = false): GoodsLine[] =>
  cart.data
    .flat()
    .filter(line => line.num !== 0 && isShownLine(line) && !(full && !line.price))
    .map(line => {
      const isSpecial = !full && line.bargain_type === 'bargain'
      return {
        goods_id: line.goods_id,
        title: line.title,
        image: line.thumb,
        spec: line.option_title,
        price: (isSpecial && Number(line.caigou_discount_price)) || Number(line.price),
        num: line.num,
        badge: badgeOf(line),
        discount_num: isSpecial ? firstFullPriceUnit(line) : 0,
      }
    })
