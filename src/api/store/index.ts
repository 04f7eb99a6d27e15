import { type Id, orEmpty, orZero, type Page, takeoutFlag } from '@/api/wire'
import request, { outgoing } from '@/utils/request'
import type { CategoryRow, GoodsRow, SharedStoreCart, StoreCart } from './goods-records'
import type { StoreRecord, VipLevel } from './records'

export type * from './goods-records'
export type * from './records'

interface StoreQuery {
  sid: Id
  table_id?: Id
  storeCode?: string
  brand?: string
}

export const getStoreInfoApi = ({ sid, table_id, storeCode, brand }: StoreQuery) =>
  request.get<{ store: StoreRecord }>('api/user.store.store/index', { sid, table_id, storeCode, brand })

export interface StoreMembership {
  store_info: { logo: string; title: string }
  user_vip_info?: { image: string; leve_icon: string }
  vip_config: VipLevel[]
  is_vip?: number
}

export const getStoreVipInfoApi = (params: { sid: Id }) =>
  request.get<StoreMembership>('api/user.store.store/storeVip', params)

export const joinStoreVipApi = (data: { sid: Id }) => request.post('api/user.store.store/joinStoreVip', data)

export interface GoodsQuery {
  sid: Id
  child_id?: Id
  search?: string
  orderId?: Id
  cid?: Id
  page?: number
  is_api_shop?: boolean | ''
  storeCode?: string
  api_brand?: string
  order_type?: 'tangshi' | 'takeout'
  encrypted_data?: string
  write_off_type?: string
  /** -1 all goods, 1 promoted goods. */
  is_promotion?: number
  chrid?: Id
  /** 1 delivery, 0 in the store, -1 not chosen. */
  is_takeout?: number
  version?: number | ''
  psize?: number | ''
  slide?: number | ''
  offset?: number | ''
}

export interface CategoryWithGoods extends CategoryRow {
  goods: GoodsRow[]
}

export interface StoreMenu {
  template_page?: number
  result?: {
    template_page?: number
    goods: GoodsRow[]
    category: CategoryRow[]
    cid?: Id
    /** The place of the category that the server shows first */
    cindex?: number
    psize?: number
  }
  cate_has_goods?: CategoryWithGoods[]
}

export const getStoreGoodsListApi = (query: GoodsQuery) =>
  request.get<StoreMenu>('api/user.store.goods/goods', {
    sid: query.sid,
    child_id: orEmpty(query.child_id),
    search: orEmpty(query.search),
    order_id: orEmpty(query.orderId),
    cid: orEmpty(query.cid),
    page: query.page || 1,
    is_api_shop: orEmpty(query.is_api_shop),
    storeCode: orEmpty(query.storeCode),
    api_brand: orEmpty(query.api_brand),
    order_type: orEmpty(query.order_type),
    encrypted_data: orEmpty(query.encrypted_data),
    write_off_type: orEmpty(query.write_off_type),
    is_promotion: query.is_promotion || -1,
    chrid: orEmpty(query.chrid),
    is_takeout: takeoutFlag(query.is_takeout),
    version: orEmpty(query.version),
    psize: orEmpty(query.psize),
    slide: orEmpty(query.slide),
    offset: orEmpty(query.offset),
  })

interface StoreCartQuery {
  sid: Id
  tableId?: Id
  encrypted_data?: string
  is_takeout?: number
}

/** `cart` is a list for a store whose cart spans several stores. */
export const getStoreShoppingCartDataApi = ({ sid, tableId, encrypted_data, is_takeout }: StoreCartQuery) =>
  request.get<{ cart: StoreCart | SharedStoreCart[] }>('api/user.store.goods/cartIndex', {
    sid,
    table_id: orEmpty(tableId),
    encrypted_data: orEmpty(encrypted_data),
    is_takeout: takeoutFlag(is_takeout),
  })

export interface StoreComment {
  id: number
  avatar: string
  mobile: string
  /** One entry, or one character, per star. */
  scores: unknown[] | string
  addtime: string
  note?: string
  thumbs?: string[]
  reply?: string
  replytime?: string
}

export interface StoreScores {
  score: number | string
  goods_quality: number | string
  delivery_service: number | string
  delivery_service_percent: number | string
}

interface CommentPage {
  page: number
  pSize: number
}

export const getStoreCommentListApi = ({
  sid,
  type,
  note,
  page,
  pSize,
}: CommentPage & { sid: Id; type?: string; note?: number }) =>
  request.get<{ stat?: StoreScores; comments: StoreComment[] }>('api/user.store.store/comment', {
    sid,
    type: orEmpty(type),
    note: orZero(note),
    page,
    psize: pSize,
  })

export interface MyComment extends StoreComment {
  storeInfo: { logo: string; title: string }
}

export const getMyCommentListApi = ({ page, pSize }: CommentPage) =>
  request.get<{ comments: MyComment[] }>('api/user.store.store/myComment', { page, psize: pSize })

export const delCommentApi = (data: { id: Id }) => request.post('api/user.store.store/delComment', data)

export const getStoreTangshiGoodsListApi = ({
  sid,
  search,
  tableId,
  clear,
}: {
  sid: Id
  search?: string
  tableId: Id
  clear?: boolean
}) =>
  request.get<{ cate_has_goods?: CategoryWithGoods[] }>('api/user.store.table/goods', {
    sid,
    search: orEmpty(search),
    table_id: tableId,
    clear: clear || false,
  })

export const postStoreCouponApi = ({ sid }: { sid: Id }) =>
  outgoing(() => request.post('api/user.channel.coupon/receive', { sid }))

/** `type` 1 adds the store to the user's favourites, 2 removes it. */
export const postStoreCollectApi = ({ sid, type, storeCode }: { sid: Id; type: 1 | 2; storeCode?: string }) =>
  request.get('api/user.member.favorite/operate', { sid, type, storeCode })

export interface TopClass {
  id: number
  title: string
  icon: string
  child?: ChildClass[]
}

interface ChildClass extends Omit<CategoryRow, 'thumb' | 'child'> {
  icon: string
  goods?: GoodsRow[]
}

export const getCategorys = ({ template_id }: { template_id?: Id }) =>
  request.get<TopClass[]>('api/user.store.goods/plugin_categorys', { template_id })

export const getClassChild = ({ cid }: { cid: Id }) =>
  request.get<ChildClass[]>('api/user.store.goods/plugin_goods', { cid })

/** A branch of a chain. Outside brands name it by `storeCode` and `name`, the platform's own by `id` and `title`. */
export interface BranchStore {
  id: number
  title?: string
  storeCode?: string
  name?: string
  storeName?: string
  mainPic: string
  address: string
  lat: number
  lng: number
  starttime?: string
  endtime?: string
  distancekm?: number | string
  telephone: string
}

interface BranchQuery {
  lat?: number | string
  lng?: number | string
  cityId: Id
  keywords: string
  /** The brand. */
  type: string
}

export const getOrderDinnerStoreListApi = (params: BranchQuery) =>
  request.get<BranchStore[]>('api/user.store.store/getOrderDinnerStoreList', params)

export const getOrderDinnerStoreIdApi = (params: { type: string; storeCode: string }) =>
  request.get<{ sid: Id } | undefined>('api/user.store.store/getOrderDinnerStoreId', params)

/** `type` is empty for a store without an outside brand. */
export const getBrandApi = (sid: Id) =>
  request.get<{ type?: string; code?: string }>('api/user.store.store/getBrand', { sid })

export interface CodeInfo {
  sid: number
  table_id?: number
  tableInfo?: { status: number }
}

export const getCodeInfoByCodeApi = (code: string) =>
  request.get<CodeInfo>('api/user.store.store/getCodeInfo', { code })

export const searchRecordApi = (data: { sid: Id }) =>
  request.post<{ data?: unknown[] }>('api/user.tuangouquan.write_off/searchRecords', data)

export const getIsBrandStoreApi = (sid: Id) =>
  request.get<{ id: number }[]>('api/user.store.store/getIsBrandStore', { sid })

interface BrandStoreQuery {
  system_brand_id: Id
  keywords: string
  markers?: { lat?: number | string; lng?: number | string }
}

export const getBrandStoreListApi = (data: BrandStoreQuery) =>
  request.post<BranchStore[]>('api/user.store.store/getBrandStoreList', data)

export const getFaviateBrandStoreListApi = (params: Page & { system_brand_id: Id }) =>
  request.get<BranchStore[]>('api/user.store.store/getFaviateBrandStoreList', params)

export interface BookableService {
  id: number
  title: string
  image: string
  appointment_num: number
  old_price: number | string
  duration: number | string
}

export const getBrandGoodsApi = (sid: Id) =>
  request.get<BookableService[]>('api/user.appointment.index/goods', { sid })

export interface CentreVoucher {
  id: number
  sid: number
  thumb: string
  store_title: string
  title: string
  all_receive_num: number
  old_price: number | string
  /** Above 0 the voucher is bought, otherwise received free. */
  price: number | string
}

export interface CentreVoucherDetail extends CentreVoucher {
  content: string
  can_receive: boolean
  is_favorite: boolean
  coupon_id?: number
  orderInfo?: {
    order_no: string
    user_mobile: string
    paytime: string
    num: number
    pay_price: number | string
  }
}

export const postTuangouquanList = () => request.post<CentreVoucher[]>('api/user.tuangouquan.index/index')

export const postTuangouquanReceive = (data: { receive_id: Id }) =>
  outgoing(() => request.post<{ coupon_id?: number }>('api/user.tuangouquan.index/receive', data))

export const postTuangouquanDetail = (data: {
  receive_id: Id
  is_received: boolean | string
  coupons_id: Id
}) => request.post<CentreVoucherDetail>('api/user.tuangouquan.index/detail', data)

/** The store's opening periods. Only an empty list means that none are set: no answer closes no store. */
export const isShopBusinessApi = (sid: Id) =>
  request.get<unknown>('api/user.store.store/isShopBusiness', { sid })
