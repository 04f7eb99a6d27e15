import type { Id } from '@/api/wire'
import request from '@/utils/request'

export interface BargainGoods {
  goods_id: number
  sid: number
  title: string
  thumb: string
  /** The regular price. */
  price: number | string
  discount_price?: number | string
  is_attrs?: number
  is_options?: number
  is_materials?: number
  /** How many more orders at the special price the user has today; missing for no limit. */
  avaliable_order_limit?: number
  /** The store's kind: 1 group-buy store, 2 store with its own link. */
  is_haodian?: number
  custom_links?: string
}

export interface StoreBargain extends BargainGoods {
  desc: string
  /** Monthly sales. */
  jindutiao: number
  logo: string
  store_title: string
  score: number | string
  send_price: number | string
  delivery_price: number | string
  delivery_time: number
  distance: number | string
}

export const getBargainGodsApi = (params: { page?: number; limit?: number } = {}) =>
  request.get<{ bargains?: StoreBargain[] }>('api/user.bargain.goods/index', params)

/** Answers a non-empty value once the goods is in its store's cart. */
export const getAddBargainApi = (data: { sid: Id; goods_id: Id; option_id: string; sign: '+' }) =>
  request.post('api/user.bargain.goods/cart', data)

export const getBargainSettingByAgentApi = () =>
  request.get<{ tips_title: string; tips_content: string }>('api/user.bargain.goods/getBargainSettingByAgent')
