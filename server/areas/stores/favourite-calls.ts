/*
 * Lists and switches the stores and goods that a user has marked as favourites. Both operate calls
 * look the id up in the catalogue first and refuse an unknown one, then set or clear the mark. The
 * lists go the other way: they filter the catalogue by the marks, so they follow catalogue order
 * and not the order of marking. The two mark sets are exported because the store list and the
 * goods detail read them as well.
 */
import type { FavoriteGoods, FavoriteStore } from '@/api/favorite'
import { type Api, Refusal } from '../../kit/api'
import type { Platform } from '../../kit/platform'
import { marks } from '../../kit/users'
import { goodsById, storeById, stores } from './catalog'
import { storeRow } from './records'

/**
 * The type that sets a mark; any other number clears it.
 */
const ADD = 1

export const favouriteStores = marks()
export const favouriteGoods = marks()

export function favouriteCalls({ open, get }: Api, platform: Platform) {
  const { clock } = platform
  // The goods page asks for these before a login, too.
  open.get('api/user.member.favorite/list', (call): { stores: FavoriteStore[] } => {
    const followed = stores(platform).filter(({ id }) => favouriteStores.has(platform, call.user, id))
    return {
      stores: call.input
        .page(followed, 20)
        .map(store => ({ ...storeRow(store, call, clock), aid: store.id, sid: store.id })),
    }
  })
  get('api/user.member.favorite/operate', call => {
    const store = storeById(platform, call.input.number('sid'))
    if (!store) throw new Refusal('店铺不存在或已下线')
    favouriteStores.set(platform, call.user, store.id, call.input.number('type') === ADD)
  })
  get('api/user.member.favorite/getStoreCode', () => [])

  get('api/user.member.goods_favorite/list', ({ user, input, origin }): { list: FavoriteGoods[] } => {
    // Each goods is paired with its store before the filter, since the answer needs the store's
    // id, logo and title beside the goods.
    const goods = stores(platform)
      .flatMap(store => store.goods.map(row => ({ store, row })))
      .filter(({ row }) => favouriteGoods.has(platform, user, row.id))
    return {
      list: input.page(goods, 20).map(({ store, row }) => ({
        id: row.id,
        sid: store.id,
        gid: row.id,
        thumb: origin + row.picture,
        title: row.title,
        content: row.content,
        price: row.price,
        old_price: row.oldPrice || row.price,
        s_logo: origin + store.logo,
        s_title: store.title,
      })),
    }
  })
  get('api/user.member.goods_favorite/operate', call => {
    const goods = goodsById(platform, call.input.number('goods_id'))
    if (!goods) throw new Refusal('商品不存在或已下架')
    favouriteGoods.set(platform, call.user, goods.id, call.input.number('type') === ADD)
  })
}
