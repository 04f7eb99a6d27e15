/*
 * Three typed GET requests: two look up a chain's pictures and membership data by `sid`, the third
 * pages through branches by city. The params object goes to `request.get` unchanged, so its keys
 * are the query names sent. The type arguments hold at compile time only.
 */
import type { Id } from '@/api/wire'
import request from '@/utils/request'

export interface ChainHomePictures {
  top_bg_image: string
  bg1_image?: string
  bg2_image: string
  nav_detail: { image: string; title: string; url: string }[]
}

export const getBgimages = (params: { sid: Id }) =>
  request.get<ChainHomePictures>('api/user.store.store/getBgInfo', params)

export interface ChainMember {
  storeInfo: { title: string; logo: string }
  /** Missing when the user has no membership data. */
  memberInfo?: {
    avatar: string
    mobile: string
    /**
     * May arrive as text, so convert it before adding: '5' + 1 gives '51'.
     */
    credit2?: number | string
    platform_credit2?: number | string
    redpacketTotal?: number
  }
  redpacketList?: unknown[]
}

export const getinfoData = (params: { sid: Id }) =>
  request.get<ChainMember>('api/user.store.store/memberStoreInfo', params)

export interface ChainBranch {
  id: number
  logo: string
  title: string
  name: string
  address: string
  is_rest: number
  /** Latitude. */
  location_x: number
  /** Longitude. */
  location_y: number
}

export const getStorCity = (params: {
  city: string
  keywords: string
  is_favorite: boolean
  pindex: number
  psize: number
}) => request.get<ChainBranch[]>('api/user.store.store/getStoreListByCity', params)
