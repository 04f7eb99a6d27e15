import type { CategoryRow, CategoryWithGoods, GoodsCategory, GoodsItem, GoodsRow } from '@/api/store'
import type { Id } from '@/api/wire'
import { hasSpecs } from '@/common/goods/spec-choice'

/** A category with the goods that have arrived so far. */
export interface MenuCategory extends GoodsCategory {
  /** Goods still to come; the list keeps their place. */
  missing: number
  /** The child category to which its goods are narrowed */
  child_id?: Id
}

export const toGoodsItem = (row: GoodsRow): GoodsItem => ({
  cid: row.cid,
  id: row.id,
  title: row.title,
  image: row.thumb,
  label: row.label || '',
  content: row.content || '',
  sailed: row.sailed || 0,
  price: row.price || 0,
  oldPrice: row.old_price || row.price || 0,
  bargain_price: row.bargain_price || '',
  specOptions: hasSpecs(row) ? 1 : 0,
  num: row.totalnum || 0,
  min: 0,
  max: row.total || 0,
  buy_limit: row.buy_limit || 0,
  is_tuangouquan: Boolean(row.is_tuangouquan),
  is_api: row.is_api || 0,
  brand: row.brand || '',
  storeCode: row.storeCode || '',
})

/** Nothing is to be had of it. A child may have no goods where its category has. */
export const isEmptyCategory = ({ goods, missing, child_id }: MenuCategory) =>
  !goods.length && !missing && !child_id

/** Without a count nobody knows how much is missing, only that something may be. */
export const toMenuCategory = (row: CategoryRow): MenuCategory => ({
  ...row,
  child: row.child ?? [],
  goods: [],
  missing: row.goods_count ?? 1,
})

/** A category that came with all its goods, whatever its count says; they needn't name it. */
export const toWholeCategory = ({ goods, ...row }: CategoryWithGoods): MenuCategory => ({
  ...toMenuCategory(row),
  goods: goods.map(item => toGoodsItem({ ...item, cid: row.id })),
  missing: 0,
})

/** A category that came with all its goods: they are its count. */
export const toFullCategory = ({
  goods = [],
  ...row
}: CategoryRow & { goods?: GoodsRow[] }): MenuCategory => ({
  ...row,
  child: row.child ?? [],
  goods: goods.map(toGoodsItem),
  missing: 0,
})

/**
 * Puts goods behind those of their category; one that is there already stays where it is. In the
 * categories from `from` to `to` nothing is missing any more, whatever their count says.
 */
export function addGoods(
  categories: MenuCategory[],
  items: GoodsItem[],
  { from = 0, to = -1 }: { from?: number; to?: number } = {},
): MenuCategory[] {
  return categories.map((category, place) => {
    const known = new Set(category.goods.map(({ id }) => id))
    const added = items.filter(({ cid, id }) => {
      if (cid !== category.id || known.has(id)) return false
      known.add(id)
      return true
    })
    const isPassed = place >= from && place <= to
    if (!added.length && !isPassed) return category
    const goods = [...category.goods, ...added]
    const left = category.goods_count === undefined ? 1 : category.goods_count - goods.length
    return { ...category, goods, missing: isPassed ? 0 : Math.max(0, Math.min(category.missing, left)) }
  })
}

/** What is known anew takes the place of what was, in its category. */
export function renewGoods(categories: MenuCategory[], items: GoodsItem[]): MenuCategory[] {
  const renewed = new Map(items.map(item => [item.id, item]))
  return categories.map(category => ({
    ...category,
    goods: category.goods.map(item => ({ ...item, ...renewed.get(item.id), cid: item.cid })),
  }))
}

const minutesOf = (time = '') => {
  const [hours, minutes] = time.split(':').map(Number)
  return (hours ?? 0) * 60 + (minutes ?? 0)
}

/** Some categories are on the menu on certain days and hours only. Supper from 22:00 to 02:00 belongs to its evening. */
export function isOnMenu({ is_showtime, week, start_time, end_time }: CategoryRow, now: Date) {
  if (is_showtime !== 1) return true
  const isOnDay = (day: number) => (week ?? '').split(',').includes(String(day || 7))
  const today = now.getDay()
  const minutes = now.getHours() * 60 + now.getMinutes()
  const hasBegun = minutes >= minutesOf(start_time)
  const isLeft = minutes <= minutesOf(end_time)
  if (minutesOf(start_time) <= minutesOf(end_time)) return isOnDay(today) && hasBegun && isLeft
  return hasBegun ? isOnDay(today) : isLeft && isOnDay((today + 6) % 7)
}
