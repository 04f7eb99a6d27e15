import type { GoodsMaterial } from '@/api/store/good'
import type { Amount, Id } from '@/api/wire'
import request from '@/utils/request'

/** `discount_price` comes back once the group reaches `quantity`. */
export interface CashbackTier {
  quantity: number
  discount_price: Amount
}

/** A group order under way nearby. */
export interface SpellriceOrder {
  id: Id
  sid: Id
  spellrice_id: Id
  goods_id: Id
  logo: string
  title: string
  score: Amount
  /** Portions already ordered */
  spellrice_num: number
  goods: { thumb: string; title: string; discount_price: Amount; price: Amount }[]
  spellrice_end_time: string
  avatars: string[]
  /** 0 under way, 1 succeeded, 2 failed */
  spellrice_status: number
  quantity_price: CashbackTier[]
}

/** An offer that starts a new group order. */
export interface SpellriceOffer {
  id?: Id
  sid: Id
  spellrice_id: Id
  goods_id: Id
  thumb: string
  title: string
  store_score: Amount
  store_title: string
  /** Minutes */
  delivery_time: number
  /** Metres */
  distance?: number
  quantity_price: CashbackTier[]
  discount_price: Amount
  old_price: Amount
}

export interface SpellriceGoods {
  goods_id: Id
  sid: Id
  title: string
  thumb: string
  /** Shown when the goods has options */
  price: Amount
  discount_price: Amount
  delivery_time: number
  description: string
  goods_attrs: { name: string; label: string[] }[]
  goods_materials: GoodsMaterial[]
  goods_options: GoodsMaterial[]
  spellOrderSetting?: { spellrice_id: Id; quantity_price: CashbackTier[] }
}

export interface SpellriceDetail {
  goods: SpellriceGoods[]
  store?: { delivery_price: Amount; distance?: number }
}

export const getEatmergeDataApi = (query: { page: number; limit: number }) =>
  request.get<{ orders?: SpellriceOrder[]; spellrices?: SpellriceOffer[] }>(
    'api/user.spellrice.Spellrice/list',
    query,
  )

export const getEatmergeDataInfoApi = (meal: { id?: Id; sid: Id; spellrice_id: Id }) =>
  request.get<SpellriceDetail>('api/user.spellrice.Spellrice/detail', meal)
