/*
 * Asks for goods data: one goods with its store, the choices for the specs chooser, and a brand's
 * combos. `getGoodSpecInfoApi` and `initAttrsApi` both answer `GoodsSpecs`, so one chooser can
 * serve either source. Combo groups take two calls, `initMaterialApi` and then `getMaterialApi`.
 * All requests here are GETs, even the last one, which changes the user's favourites.
 */
import type { Id } from '@/api/wire'
import request from '@/utils/request'
import type { AsSent } from '@/utils/request/shape'

interface GoodsOption {
  id: number
  name: string
  /**
   * May come as text, so convert before adding: "5" + 1 gives "51", not 6.
   */
  price: number | string
  /** Stock; -1 is unlimited. */
  total?: number
}

export interface GoodsMaterial {
  id: number
  name: string
  price: number | string
}

/** What the specs chooser offers; a missing list offers nothing. */
export interface GoodsSpecs {
  options?: GoodsOption[]
  attrs?: { name: string; label: string[] }[]
  materials?: GoodsMaterial[]
  /** Most add-ons allowed, 0 for no limit. */
  material_limit?: number
  /** Fewest add-ons needed. */
  material_least_limit?: number
}

interface GoodsSpecQuery {
  sid: Id
  goodsId: Id
  type?: string
  activity_id?: Id
}

/**
 * Sends `goodsId` as `goods_id`. Picking out the four fields keeps anything else on the caller's
 * object out of the query.
 */
export const getGoodSpecInfoApi = ({ sid, type, activity_id, goodsId }: GoodsSpecQuery) =>
  request.get<GoodsSpecs>('api/user.store.goods/material', { sid, type, activity_id, goods_id: goodsId })

export interface DescriptionLine {
  title?: string
  detail?: string
}

export interface GoodsDetail {
  id: number
  title: string
  thumb: string
  slides?: string[]
  video?: string
  /** Rich text. */
  description?: string
  content?: string
  desc?: string
  price: number | string
  old_price: number | string
  seckill_price?: number | string
  /** Stock; -1 is unlimited. */
  total?: number
  sailed?: number
  is_attrs?: number
  is_options?: number
  is_materials?: number
  is_api?: number
  is_favorite?: boolean
  other_desc?: DescriptionLine[]
  /**
   * Missing, `false`, or an object that may lack `info`: test `seckillInfo` for truth before
   * reading `info`, since TypeScript rejects `?.info` on `false`.
   */
  seckillInfo?: false | { status: boolean; info?: { activity_id: number; remaining_seconds: number } }
  zhijiang?: number | string
  tuangouquan_rate?: string
  is_support_buy_at_once?: number
}

export interface GoodsStore {
  id: number
  title: string
  logo: string
  is_rest?: number
  isRest?: number
  isInBusiness?: number
  delivery_time?: number
  delivery_price?: number | string
  is_haodian?: number
  custom_links?: string
  pageShowType?: number
  /** 1: call the store, 2: the platform's customer service. */
  custom_service_type?: number
  telephone?: string
  other_desc?: DescriptionLine[]
}

export interface GoodsDetailAnswer {
  goodsDetail: GoodsDetail
  store?: GoodsStore
  scene?: { is_scene?: number; icon?: string; mobile?: string }
}

export const getGoodsDetailsApi = (params: { sid: Id; id: Id; type?: string; activity_id?: Id }) =>
  request.get<GoodsDetailAnswer>('api/user.store.goods/detail', params)

/**
 * `id` must stay text: as a number "0012" becomes 12, and the zeros cannot be restored.
 */
export interface ComboProduct {
  /** Such as "0012": it names the portion in the cart */
  id: AsSent<Id>
  name: string
  image: string
  diff_price: number | string
}

export interface ComboGroup {
  /** 1: always included. */
  type: number
  title: string
  min_quantity: number
  max_quantity: number
  comboProducts: ComboProduct[]
}

/**
 * Unlike `ComboGroup` it has no title and no minimum, so code for one cannot take the other,
 * though the portions share a type.
 */
interface BrandComboItem {
  isChoices: boolean
  maxQuantity: number
  comboProducts: ComboProduct[]
}

export const getApiGoodsDetailApi = (params: { productCode: string; sid: Id }) =>
  request.get<{ comboItems?: BrandComboItem[] }>('api/user.store.goods/getApiGoodsDetail', params)

interface BrandGoodsQuery {
  sid: Id
  goods_id: Id
  storeCode?: string
}

/** `data` is set once the brand's combo groups can be asked for. */
export const initMaterialApi = (params: BrandGoodsQuery) =>
  request.get<{ data?: unknown }>('api/user.store.goods/initMaterial', params)

/**
 * Call it once `initMaterialApi` has answered with `data`. Only the goods id goes along; store and
 * store code are sent in the earlier call alone.
 */
export const getMaterialApi = (params: { goods_id: Id }) =>
  request.get<ComboGroup[]>('api/user.store.goods/getMaterial', params)

export const initAttrsApi = (params: BrandGoodsQuery) =>
  request.get<GoodsSpecs>('api/user.store.goods/initAttrs', params)

/**
 * The entries are `unknown`: they can be counted, but need narrowing before a field is read.
 */
export const getSpecialOfferGoodsApi = (params: { cid: Id }) =>
  request.get<{ data?: unknown[] }>('api/user.store.goods/getSpecialOfferGoods', params)

/** `type` 1 adds the goods to the user's favourites, 2 removes it. */
export const postGoodsCollectApi = (params: { goods_id: Id; type: 1 | 2 }) =>
  request.get('api/user.member.goods_favorite/operate', params)
