import { Refusal } from '../../kit/api'
import { gridIconPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'

export const [TO_REVIEW, ON_SALE, SOLD, OFF_SHELF] = [0, 1, 2, -1]
export const STATUS_TEXTS: Record<number, string> = {
  [TO_REVIEW]: '待销售',
  [ON_SALE]: '销售中',
  [SOLD]: '已售出',
  [OFF_SHELF]: '已下架',
}

const REVIEW_TIME = 60_000

/** Goods that a user sells. */
export interface SaleGoods {
  id: number
  uid: number
  title: string
  /** In cents, as is the fee for the parcel */
  price: number
  express: number
  category: number
  /** Pictures of this server as their paths, others as their addresses */
  thumb: string
  album: string[]
  description: string
  address: string
  /** Milliseconds since 1970 */
  at: number
  /** What has become of them since the review */
  ended?: typeof SOLD | typeof OFF_SHELF
}
export const saleGoods = owned((): SaleGoods[] => [])

export const statusOf = ({ ended, at }: SaleGoods, { clock }: Platform) =>
  ended ?? (clock.now() - at < REVIEW_TIME ? TO_REVIEW : ON_SALE)

export function findGoods(platform: Platform, id: number): SaleGoods {
  const goods = saleGoods(platform).find(row => row.id === id)
  if (!goods) throw new Refusal('商品不存在或已删除')
  return goods
}

const CATEGORIES: [title: string, icon: string, hue: number][] = [
  ['数码', 'mobile-phone', 210],
  ['家具', 'couch-and-lamp', 34],
  ['图书', 'books', 12],
  ['运动', 'badminton', 96],
  ['母婴', 'teddy-bear', 330],
  ['乐器', 'guitar', 268],
  ['服饰', 'handbag', 350],
]
export const categories = CATEGORIES.map(([title, icon, hue], place) => ({
  id: place + 1,
  title,
  cover: gridIconPath(icon, hue),
}))
export const categoryTitle = (id: number) => categories.find(row => row.id === id)?.title ?? '其他'
