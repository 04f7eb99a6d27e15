/*
 * Holds the two-level tree of shop categories and translates chosen ids into cuisines. Child
 * titles are cuisines themselves, and that is the link to the stores: the class calls compare them
 * with a store's cuisine.
 */
import type { Cuisine } from './stores'

interface Group {
  id: number
  title: string
  icon: string
  children: { id: number; title: Cuisine; icon: string }[]
}

/**
 * Groups and children share one range of ids, because cuisinesOf tests both against the same list;
 * a repeated id would select too much. For example, 2 and 11 together give 奶茶, 甜品 and 中餐, while an
 * unknown id adds nothing.
 */
export const SHOP_CATEGORIES: Group[] = [
  {
    id: 1,
    title: '美食外卖',
    icon: 'steaming-bowl',
    children: [
      { id: 11, title: '中餐', icon: 'shallow-pan-of-food' },
      { id: 12, title: '茶餐室', icon: 'hot-beverage' },
      { id: 13, title: '嘛嘛档', icon: 'flatbread' },
      { id: 14, title: '娘惹菜', icon: 'amphora' },
      { id: 15, title: '火锅', icon: 'fondue' },
      { id: 16, title: '小吃烧烤', icon: 'oden' },
      { id: 17, title: '西式快餐', icon: 'hamburger' },
      { id: 18, title: '日韩料理', icon: 'sushi' },
    ],
  },
  {
    id: 2,
    title: '奶茶甜品',
    icon: 'bubble-tea',
    children: [
      { id: 21, title: '奶茶', icon: 'cup-with-straw' },
      { id: 22, title: '甜品', icon: 'shaved-ice' },
    ],
  },
  {
    id: 3,
    title: '超市生鲜',
    icon: 'shopping-cart',
    children: [
      { id: 30, title: '水果生鲜', icon: 'watermelon' },
      { id: 31, title: '超市', icon: 'shopping-bags' },
    ],
  },
  { id: 4, title: '买药到家', icon: 'pill', children: [{ id: 41, title: '药房', icon: 'stethoscope' }] },
  {
    id: 5,
    title: '超值团购',
    icon: 'admission-tickets',
    children: [{ id: 51, title: '团购', icon: 'ticket' }],
  },
]

/** The cuisines of categories, top-level or not. */
export const cuisinesOf = (ids: number[]): Set<Cuisine> =>
  new Set(
    SHOP_CATEGORIES.flatMap(group =>
      group.children
        .filter(child => ids.includes(group.id) || ids.includes(child.id))
        .map(({ title }) => title),
    ),
  )
