/*
 * Answers two open calls about the platform's catalogue: one lists the classes with their child
 * categories, the other gives the categories of one class with their goods. Both take the menu
 * from the first listed store of the cuisine, found anew by storeOf in each call. A class without
 * such a store yields empty lists.
 */
import type * as client from '@/api/store'
import { type Api, Refusal } from '../../kit/api'
import { goodsPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { type Category, type Store, stores } from './catalog'
import { SHOP_CATEGORIES } from './data/shop-categories'
import { goodsRow } from './records'

/** The catalogue of the platform: a class for each kind of food, with the menu of its first store. */
const CLASSES = SHOP_CATEGORIES.flatMap(({ children }) => children).filter(({ title }) => title !== '团购')

/**
 * The category's own minimum and mandatory flag are not passed on; both fields are 0 here.
 */
const classRow = ({ id, title, picture }: Category, origin: string) => ({
  id,
  title,
  icon: origin + picture,
  description: '',
  category_min_fee: 0,
  is_mandatory: 0,
})

export function classCalls({ open }: Api, platform: Platform) {
  const storeOf = (cuisine: string): Store | undefined =>
    stores(platform).find(store => store.cuisine === cuisine)

  open.get<typeof client.getCategorys>('api/user.store.goods/plugin_categorys', ({ origin }) =>
    CLASSES.map(({ id, title, icon }) => ({
      id,
      title,
      icon: origin + goodsPath(icon, title),
      child: storeOf(title)?.categories.map(category => classRow(category, origin)) ?? [],
    })),
  )

  open.get<typeof client.getClassChild>('api/user.store.goods/plugin_goods', ({ input, origin }) => {
    // This cid is the id of a class, such as 11, while the cid of goods below is a store's
    // category id, such as 101.
    const chosen = CLASSES.find(({ id }) => id === input.number('cid'))
    if (!chosen) throw new Refusal('分类不存在')
    const { categories = [], goods = [] } = storeOf(chosen.title) ?? {}
    return categories.map(category => ({
      ...classRow(category, origin),
      goods: goods.filter(({ cid }) => cid === category.id).map(row => goodsRow(row, origin, 0)),
    }))
  })
}
