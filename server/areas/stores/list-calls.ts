/*
 * Serves the lists in which a user looks for a store: the home list, the search by goods, and the
 * brand stores. All start from the catalogue sorted by distance, then filter, cut a page and turn
 * the stores into rows. Sorting is done in layers: each later sort is stable, so stores of equal
 * rank stay nearest first.
 */
import type { StoreRow } from '@/api/store'
import type { Api, GuestCall } from '../../kit/api'
import { byDistance } from '../../kit/places'
import type { Platform } from '../../kit/platform'
import { settings } from '../dev/settings'
import { type Store, stores } from './catalog'
import { cuisinesOf } from './data/shop-categories'
import { favouriteStores } from './favourite-calls'
import { brandStore, kindOf, listedGoods, storeRow, takesOrders } from './records'

/** Tabs over the home's list */
const FOLLOWED = 1
const WITH_MEMBERSHIP = 2
const DELIVERING = 3

const RECOMMENDED_SCORE = 4.7
/**
 * An empty keyword is part of any text, so without a search nothing is filtered out.
 */
const names = (text: string, keyword: string) => text.toLowerCase().includes(keyword.toLowerCase())

/**
 * Only a stock of 0 is left out. toSorted works on a new array, so the menu keeps its own order.
 */
const bestsellers = ({ goods }: Store) =>
  goods
    .filter(({ stock }) => stock)
    .toSorted((a, b) => b.sold - a.sold)
    .slice(0, 8)

/** The same list again and again, later rounds under ids of their own */
const repeated = (list: Store[], length: number) =>
  Array.from({ length: Math.ceil(length / list.length) }, (_, round) =>
    list.map(store => (round ? { ...store, id: store.id + 10_000 * round } : store)),
  )
    .flat()
    .slice(0, length)

export function storeListCalls({ open }: Api, platform: Platform) {
  const { clock } = platform

  /** Nearest first; who takes no orders now comes after those who do. */
  const nearest = ({ position }: GuestCall) =>
    byDistance(stores(platform), position).toSorted(
      (a, b) => Number(takesOrders(b, clock)) - Number(takesOrders(a, clock)),
    )

  /** The home is for the hungry: who cooks comes before who sells vouchers. */
  const kitchensFirst = (call: GuestCall) => {
    // Taking orders ranks 2, or 1 for a group-buy store, and taking none ranks 0. A far kitchen
    // that is open thus comes before a near voucher seller.
    const rank = (store: Store) => (takesOrders(store, clock) ? 2 - Number(kindOf(store) === 1) : 0)
    return nearest(call).toSorted((a, b) => rank(b) - rank(a))
  }

  open.get('api/user.home.Home/storeList', (call): { stores: StoreRow[] } => {
    const { input, user } = call
    const cuisines = cuisinesOf([input.number('cid'), input.number('cate_childid1'), ...input.ids('cids')])
    // Tells whether a category was asked for at all. If the ids lead to no cuisine, the list is
    // then empty instead of unfiltered.
    const chosen = input.number('cid') || input.number('cate_childid1') || input.ids('cids').length
    const tab = input.number('tabIndex')
    const keyword = input.text('keyword')
    // A store must pass every line; a filter that wasn't asked for lets it through.
    const belongs = (store: Store) =>
      (!chosen || cuisines.has(store.cuisine)) &&
      names(`${store.title}${store.cuisine}`, keyword) &&
      (!input.number('is_recommend') || store.score >= RECOMMENDED_SCORE) &&
      (tab !== FOLLOWED || favouriteStores.has(platform, user, store.id)) &&
      (tab !== WITH_MEMBERSHIP || store.traits.vip || store.traits.cardDiscount) &&
      (tab !== DELIVERING || store.traits.modes !== 2)

    const banner = input.number('isShowGoodsBanner')
    // Sorting by distance is taken literally: stores that take no orders are not moved to the end.
    const ordered = () => {
      if (input.text('order_by') === 'distance') return byDistance(stores(platform), call.position)
      return input.text('from') === 'home' ? kitchensFirst(call) : nearest(call)
    }
    const found = ordered().filter(belongs)
    const { storesAround } = settings(platform)
    // Repeating comes after the filter, because favourites are looked up by the real ids. It needs
    // a store to repeat, as dividing by an empty list's length would give an infinite number of
    // rounds. With 6 stores and 20 wanted, 4 rounds make 24, cut to 20. A setting below the number
    // found shortens the list.
    const around = storesAround && found.length ? repeated(found, storesAround) : found
    return {
      stores: input.page(around, 15).map(store => ({
        ...storeRow(store, call, clock),
        isShowGoodsBanner: banner,
        commend_goods: banner ? bestsellers(store).map(goods => listedGoods(goods, call.origin)) : [],
      })),
    }
  })

  open.get('api/user.home.Home/getStoreGoodList', (call): { stores: StoreRow[] } => {
    const keyword = call.input.text('keyword')
    // A store without matching goods drops out; the others carry on only the goods that match, of
    // which the answer shows the first 10.
    const found = nearest(call).flatMap(store => {
      const goods = store.goods.filter(({ title }) => names(title, keyword))
      return goods.length ? [{ store, goods }] : []
    })
    return {
      stores: call.input.page(found, 20).map(({ store, goods }) => ({
        ...storeRow(store, call, clock),
        goods: goods.slice(0, 10).map(row => listedGoods(row, call.origin)),
      })),
    }
  })

  open.get('api/user.store.store/brandStore', call => ({
    stores: call.input
      .page(
        nearest(call).filter(({ traits, score }) => traits.brand || score >= RECOMMENDED_SCORE),
        20,
      )
      .map(store => brandStore(store, call, clock)),
  }))
}
