/*
 * Turns the server's cart of each store into the flat group that the cart page shows, and adds up
 * the groups the user has chosen. Amounts are summed through the money helpers and leave as texts
 * with two decimals.
 */
import type { CartOfStore } from '@/api/cart'
import type { Amount, Id } from '@/api/wire'
import { isShownLine } from '@/common/goods/pseudo-goods'
import { sumMoney, timesMoney, toCents, twoDecimals } from '@/common/money'
import { isShut } from '@/common/store/open-state'

interface CartGoods {
  title: string
  image: string
  sid: number
  goodsId: Id
  /** The cart's key of the chosen spec */
  optionId: Id
  optionTitle: string
  price: number
  discount_price: number
  num: number
}

/** The user's cart at one store. */
export interface StoreGroup {
  /**
   * The store's `sid`, by which the page also keeps its list and its ticks.
   */
  id: number
  storeTitle: string
  storeLogo: string
  isOpen: boolean
  boxPrice: Amount
  /**
   * One chosen group without this leaves the whole total undefined rather than too low.
   */
  finalFee?: Amount
  data: CartGoods[]
}

/**
 * The nested cart lines become one list without those that `isShownLine` rejects. A line without a
 * special price takes the usual one and so saves nothing; a price that is no number becomes 0.
 */
export const toStoreGroup = ({ cart, ...store }: CartOfStore): StoreGroup => ({
  id: store.sid,
  storeTitle: store.storeName,
  storeLogo: store.logo,
  isOpen: !isShut(store),
  boxPrice: cart.box_price ?? 0,
  finalFee: store.final_fee,
  data: cart.data
    .flat()
    .filter(isShownLine)
    .map(line => ({
      title: line.title,
      image: line.thumb,
      sid: store.sid,
      goodsId: line.goods_id,
      optionId: line.option_id,
      optionTitle: line.option_title,
      price: Number(line.price) || 0,
      discount_price: Number(line.discount_price ?? line.price) || 0,
      num: line.num,
    })),
})

/**
 * Compared in cents; a special price at or above the usual one saves 0, never less. Three units at
 * 3.9 instead of 4 save 0.3.
 */
const savingOf = ({ price, discount_price, num }: CartGoods) =>
  toCents(discount_price) < toCents(price) ? timesMoney(sumMoney(price, -discount_price), num) : 0

/** What the chosen carts cost together, if all are priced, and what their special prices save on all units. */
export const totalsOf = (chosen: StoreGroup[]) => ({
  totalPrice: chosen.every(({ finalFee }) => finalFee !== undefined)
    ? twoDecimals(sumMoney(...chosen.map(({ finalFee }) => finalFee)))
    : undefined,
  preferential: twoDecimals(sumMoney(...chosen.flatMap(({ data }) => data.map(savingOf)))),
})
