import type { BrandGoods } from '@/api/recycling'
import { higherPrice } from '@/components/price/former-price'

/** What the tag on the picture says: the server's words, else how much of the old price is left. */
export function discountText({ price, old_price, discount_txt }: BrandGoods): string {
  if (discount_txt) return discount_txt
  if (!Number(price) || !higherPrice(old_price, price)) return ''
  return `${(Math.round((Number(price) * 100) / Number(old_price)) / 10).toFixed(1)}折`
}

const linesOf = (text: string, length: number) => Math.min(2, Math.ceil([...text].length / length))
const isTall = (picture: string) => /clothes|fashion/.test(picture) && !/watch|jewelry/.test(picture)

/** Known before any picture has loaded, so that no card moves later. */
export function estimateCardHeight(goods: BrandGoods): number {
  const { thumb, img, title, content = '', price, old_price, comment_good, is_hot } = goods
  return (
    150 +
    (isTall(thumb || img || '') ? 450 : 350) +
    linesOf(title, 12) * 30 +
    linesOf(content, 16) * 24 +
    (higherPrice(old_price, price) ? 10 : 0) +
    (comment_good === 1 || is_hot === 1 ? 5 : 0)
  )
}

export type PriceOrder = 'asc' | 'desc'

/** Each page comes sorted; together they may not be. */
export const byPrice = (goods: readonly BrandGoods[], order: PriceOrder) =>
  goods.toSorted((a, b) => ((Number(a.price) || 0) - (Number(b.price) || 0)) * (order === 'asc' ? 1 : -1))
