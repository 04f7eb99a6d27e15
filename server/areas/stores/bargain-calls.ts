/*
 * Lists the goods that stores sell at a special price and lets the user put them into the cart.
 * onOffer picks pairs of store and goods, and bargainRow turns a pair into the short row that
 * bargainsOf answers with; the index call adds details of the store to the same row. Nothing is
 * kept here: stock, opening hours and the number of bargains left are read on each call.
 */
import type { StoreBargain } from '@/api/bargain'
import type { HomeBargain } from '@/api/home'
import type { Api } from '../../kit/api'
import type { Platform } from '../../kit/platform'
import { settings } from '../dev/settings'
import { stepCart } from './cart'
import { type Goods, type Store, stores } from './catalog'
import { kindOf, storeRow, takesOrders } from './records'

const bargainRow = (platform: Platform, goods: Goods, store: Store, origin: string): HomeBargain => ({
  goods_id: goods.id,
  sid: store.id,
  title: goods.title,
  thumb: origin + goods.picture,
  price: goods.price,
  discount_price: goods.specialPrice,
  is_attrs: goods.attributes.length ? 1 : 0,
  is_options: goods.options ? 1 : 0,
  is_materials: goods.addOns ? 1 : 0,
  avaliable_order_limit: settings(platform).bargainsLeft,
  is_haodian: kindOf(store),
  custom_links: store.traits.link ?? '',
  pageShowType: store.traits.layout ?? 1,
  poi_user_type: goods.id % 3 ? '' : 'new',
})

/**
 * Stock of 0 drops the goods, but a negative stock stays in, which the cart takes as unlimited.
 */
const onOffer = (platform: Platform) =>
  stores(platform)
    .filter(store => takesOrders(store, platform.clock))
    .flatMap(store =>
      store.goods.filter(goods => goods.specialPrice && goods.stock).map(goods => ({ store, goods })),
    )

/** Every goods that an open store sells at a special price now. */
export const bargainsOf = (platform: Platform, origin: string) =>
  onOffer(platform).map(({ goods, store }) => bargainRow(platform, goods, store, origin))

export function bargainCalls({ open, post }: Api, platform: Platform) {
  // The page is cut before the rows are built, so store details are worked out only for the goods
  // on it.
  open.get('api/user.bargain.goods/index', (call): { bargains: StoreBargain[] } => ({
    bargains: call.input.page(onOffer(platform)).map(({ goods, store }) => {
      // Its delivery price may be a plain number or an object, from which only the starting fee is
      // taken.
      const row = storeRow(store, call, platform.clock)
      return {
        ...bargainRow(platform, goods, store, call.origin),
        desc: goods.content,
        jindutiao: goods.sold,
        logo: row.logo ?? '',
        store_title: store.title,
        score: store.score,
        send_price: row.send_price ?? 0,
        delivery_price:
          typeof row.delivery_price === 'object' ? row.delivery_price.start_fee : (row.delivery_price ?? 0),
        delivery_time: row.delivery_time ?? 0,
        distance: row.distance ?? 0,
      }
    }),
  }))
  // The owner is the user's id even at a table, so bargains go into the personal cart.
  post('api/user.bargain.goods/cart', ({ input, user }) => ({
    num: stepCart(platform, String(user.uid), input),
  }))
  open.get('api/user.bargain.goods/getBargainSettingByAgent', () => ({
    tips_title: '特价说明',
    tips_content: '特价商品每日限量，卖完恢复原价。',
  }))
}
