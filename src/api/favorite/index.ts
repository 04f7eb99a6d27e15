import type { StoreRow } from '@/api/store'
import type { Id, Page } from '@/api/wire'
import request from '@/utils/request'

export interface FavoriteStore extends Omit<StoreRow, 'id'> {
  /** The favourite's own id; the store's is `sid`. */
  aid: number
  sid: number
}

export const getFaviatePageDataApi = (params: Page = {}) =>
  request.get<{ stores: FavoriteStore[] }>('api/user.member.favorite/list', params)

/** `type` 1 adds the store to the user's favourites, 2 removes it. */
export const favoriteStoreDataApi = (params: { sid: Id; type: 1 | 2 }) =>
  request.get('api/user.member.favorite/operate', params)

export const getFaviateStoreCodeApi = (params: Page) =>
  request.get<string[]>('api/user.member.favorite/getStoreCode', params)

export interface FavoriteGoods {
  id: number
  sid: number
  /** The voucher's id. */
  gid: number
  thumb: string
  title: string
  content: string
  price: number | string
  old_price: number | string
  s_logo: string
  s_title: string
}

export const getFavoriteGoodsApi = (params: Page) =>
  request.get<{ list: FavoriteGoods[] }>('api/user.member.goods_favorite/list', params)
