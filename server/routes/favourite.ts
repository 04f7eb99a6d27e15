/*
 * Keeps favourite stores and goods as "user:item" keys in two sets of the shared state and lists
 * them back. The operate routes look the item up first, so an unknown id is refused before a set
 * changes. The lists walk the catalogue and test each key, so they follow catalogue order, not the
 * order of adding.
 */
import type { FavoriteGoods, FavoriteStore } from '@/api/favorite'
import { type Api, Refusal, type UserCall } from '../api'
import type { Platform } from '../platform'
import { storeRow } from '../records'

const ADD = 1

export function favouriteRoutes({ open, get }: Api, platform: Platform) {
  const { clock } = platform
  // User 7 and store 3 give the key "7:3". Type 1 adds and other values remove; repeating either
  // changes nothing.
  const operate = (favourites: Set<string>, id: number, { user, input }: UserCall) => {
    const key = `${user.uid}:${id}`
    if (input.number('type') === ADD) favourites.add(key)
    else favourites.delete(key)
  }

  // The goods page asks for these before a login, too.
  open.get('api/user.member.favorite/list', (call): { stores: FavoriteStore[] } => {
    const { state } = platform
    // Without a login the key starts with "undefined:", so a guest gets an empty list.
    const stores = state.stores.filter(({ id }) => state.favouriteStores.has(`${call.user?.uid}:${id}`))
    return {
      stores: call.input
        .page(stores, 20)
        .map(store => ({ ...storeRow(store, call, clock), aid: store.id, sid: store.id })),
    }
  })
  get('api/user.member.favorite/operate', call => {
    const { state } = platform
    const store = state.store(call.input.number('sid'))
    if (!store) throw new Refusal('店铺不存在或已下线')
    operate(state.favouriteStores, store.id, call)
  })
  get('api/user.member.favorite/getStoreCode', () => [])

  get('api/user.member.goods_favorite/list', ({ user, input, origin }): { list: FavoriteGoods[] } => {
    const { state } = platform
    // Goods are paired with their store before filtering, because each row also shows the store's
    // logo and title.
    const goods = state.stores
      .flatMap(store => store.goods.map(row => ({ store, row })))
      .filter(({ row }) => state.favouriteGoods.has(`${user.uid}:${row.id}`))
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
    const goods = platform.state.goods(call.input.number('goods_id'))
    if (!goods) throw new Refusal('商品不存在或已下架')
    operate(platform.state.favouriteGoods, goods.id, call)
  })
}
