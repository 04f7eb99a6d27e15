/*
 * Shows the group meals near the user and the menu a group orders from. Groups that users started
 * and rounds computed for nearby stores go through the same row builder, so the client sees no
 * difference between them. Prices, dishes and tiers come from shared helpers, which keeps the list
 * and the detail page in step. Joining happens at checkout, outside these calls; the area also
 * registers the cashback as its catch-up step.
 */
import type * as client from '@/api/spellrice'
import type { Api, GuestCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import { distanceBetween } from '../../kit/places'
import type { Platform } from '../../kit/platform'
import { findStore, type Goods } from '../stores/catalog'
import { storeFields } from '../stores/records'
import { atGroupPrice, specsOf, unitPrice } from '../stores/specs'
import {
  type GroupMeal,
  mealGoods,
  mealStores,
  membersOf,
  neighboursMeal,
  payCashback,
  startedMeals,
  TIERS,
} from './meals'

/**
 * Applies the group discount first and takes the unit price of the result, so every price shown
 * here follows one calculation.
 */
const groupPrice = (goods: Goods) => unitPrice(atGroupPrice(goods))
const NEARBY = 3
const OFFERS = 24

function calls({ open }: Api, platform: Platform) {
  const { clock } = platform

  // The spellrice id is the store's, while the row's id names the group; the two are equal only
  // for a neighbours' group. Members are neighbours plus paid orders, so an unpaid order doesn't
  // raise the count. With three members, the first tier's quantity, the status turns to 1.
  function mealRow(meal: GroupMeal, { origin }: GuestCall): client.SpellriceOrder {
    const store = findStore(platform, meal.sid)
    const members = membersOf(platform, meal)
    return {
      id: meal.id,
      sid: store.id,
      spellrice_id: store.id,
      goods_id: meal.goodsId,
      logo: origin + store.logo,
      title: store.title,
      score: store.score,
      spellrice_num: members.length,
      goods: mealGoods(store).map(goods => ({
        title: goods.title,
        thumb: origin + goods.picture,
        discount_price: groupPrice(goods),
        price: goods.price,
      })),
      spellrice_end_time: clock.text(meal.endsAt).slice(11, 16),
      avatars: members.map(picture => origin + picture),
      spellrice_status: members.length >= (TIERS[0]?.quantity ?? 0) ? 1 : 0,
      quantity_price: TIERS,
    }
  }

  open.get<typeof client.getEatmergeDataApi>('api/user.spellrice.Spellrice/list', call => {
    const { input, origin, position } = call
    // Sorted by distance, which is what makes the slice below pick the three nearest stores.
    const nearby = mealStores(platform, position)
    // Groups started by users come first, wherever their store is. Neighbours' groups are computed
    // anew on each call from the store and the clock, so nothing has to be stored for them.
    const meals = [
      ...startedMeals(platform),
      ...nearby.slice(0, NEARBY).map(store => neighboursMeal(platform, store)),
    ]
    // Each store adds at most four dishes, nearest store first. The cap of 24 is applied before
    // paging, and the same page input cuts both lists.
    const offers = nearby.flatMap(store => mealGoods(store).map(goods => ({ store, goods })))
    return {
      orders: input.page(meals).map(meal => mealRow(meal, call)),
      spellrices: input.page(offers.slice(0, OFFERS)).map(({ store, goods }) => ({
        sid: store.id,
        spellrice_id: store.id,
        goods_id: goods.id,
        thumb: origin + goods.picture,
        title: goods.title,
        store_score: store.score,
        store_title: store.title,
        delivery_time: Number(storeFields(store, call, clock).delivery_time),
        distance: distanceBetween(store, position),
        quantity_price: TIERS,
        discount_price: groupPrice(goods),
        old_price: goods.price,
      })),
    }
  })

  open.get<typeof client.getEatmergeDataInfoApi>('api/user.spellrice.Spellrice/detail', call => {
    const { input, origin, position } = call
    // Only the store id matters here: the menu is the same whichever of its groups is joined.
    const store = findStore(platform, input.number('sid'))
    const { delivery_time } = storeFields(store, call, clock)
    return {
      store: { delivery_price: store.traits.deliveryFee ?? 4, distance: distanceBetween(store, position) },
      goods: mealGoods(store).map(goods => {
        // The options are built from the goods at group price, not from the plain goods, so that
        // they agree with the price shown beside them.
        const { options, attrs, materials } = specsOf(atGroupPrice(goods))
        return {
          goods_id: goods.id,
          sid: store.id,
          title: goods.title,
          thumb: origin + goods.picture,
          price: groupPrice(goods),
          discount_price: groupPrice(goods),
          delivery_time: Number(delivery_time),
          description: `<p>${goods.content || goods.title}</p><p>一人份，附餐具，${store.title}现做。</p>`,
          goods_attrs: attrs,
          goods_materials: materials,
          goods_options: options,
          spellOrderSetting: { spellrice_id: store.id, quantity_price: TIERS },
        }
      }),
    }
  })
}

/** Meals that neighbours order together. */
export const groupMealsArea: Area = { calls, catchUp: payCashback }
