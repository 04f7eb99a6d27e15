import type { Amount, Id } from '@/api/wire'
import { orEmpty, orZero, takeoutFlag } from '@/api/wire'
import request, { outgoing } from '@/utils/request'
import type { FreeOrderOffer, MealRedPacketOffer } from './offers'
import type { OneTouchPreview, OrderPhotoSet, OrderPreview, RoomServiceChoice } from './preview'
import type { OpenTableOrder, TableCart, TableOrderPreview } from './table'

export type * from './offers'
export type * from './preview'
export type * from './table'

export interface CreatedOrder {
  order_id: number
}

/** What a page hands on from its query, where numbers are text. */
type QueryValue = number | string

interface SpellriceChoice {
  fromzhitong?: QueryValue
  spellrice?: QueryValue
  spellrice_oid?: Id
}

interface BrandStoreFields {
  is_api_shop?: boolean | ''
  api_store_title?: string
  api_store_address?: string
  api_store_logo?: string
  storeCode?: string
  api_store_lat?: QueryValue
  api_store_lng?: QueryValue
  api_brand?: string
}

interface PreviewChoice extends SpellriceChoice {
  extra?: string
  addressId?: Id
  spellrice_id?: Id
  /** 1 delivery, 2 pickup */
  order_type?: number
  /** 1 take away, 2 eat in */
  zitiType?: number
}

export interface OrderPreviewRequest extends PreviewChoice, BrandStoreFields {
  sid: Id
  table_id?: Id
  predict_index?: number
  predictDayCn?: string
  type?: string
  use_tuangouquan_place_order_at_once_id?: Id
  is_takeout?: number
}

/** The meal red-packet pack bought with the order. */
export interface MealPackChoice {
  buy_add_mealredpacket_index: number
  buy_mealredpacket: number
  pre_mealredpacket_: string
  buy_add_mealredpacket: number
  pre_add_mealredpacket_: string
}

interface SubmitChoice extends MealPackChoice, SpellriceChoice {
  note?: string
  /** 1 delivery, 2 pickup */
  orderType?: number
  predictDayCn?: string
  predictIndex?: number
  addressId?: Id
  memberChoice?: { status: boolean }[]
  /** 1 take away, 2 eat in */
  zitiType?: number
  mobile?: string
  spellrice_time?: string
}

export interface OrderSubmitRequest extends SubmitChoice, BrandStoreFields {
  sid: Id
  redpacketId?: Id
  couponId?: Id
  type?: string
  tuangouquan_id?: Id
  cut_time_id?: Id
  room_service_params?: RoomServiceChoice
  select_recharge_exemption_price?: number
  use_tuangouquan_place_order_at_once_id?: Id
  is_clothes?: number
  send_address_id?: Id
  imageSet?: OrderPhotoSet[]
  is_takeout?: number
}

export interface OneTouchSubmitRequest extends SubmitChoice {
  sids: Id[]
  /** One entry per store, empty where the store has none. */
  coupons?: Id[]
  redpackets?: Id[]
  max_delivery_fee_sid?: Id
}

const previewFields = (choice: PreviewChoice) => ({
  extra: orEmpty(choice.extra),
  fromzhitong: orZero(choice.fromzhitong),
  spellrice: orZero(choice.spellrice),
  address_id: orEmpty(choice.addressId),
  spellrice_oid: orZero(choice.spellrice_oid),
  spellrice_id: orZero(choice.spellrice_id),
  order_type: choice.order_type || 1,
  zitiType: choice.zitiType || 1,
})

const brandStoreFields = (store: BrandStoreFields) => ({
  is_api_shop: orEmpty(store.is_api_shop),
  api_store_title: orEmpty(store.api_store_title),
  api_store_address: orEmpty(store.api_store_address),
  api_store_logo: orEmpty(store.api_store_logo),
  storeCode: orEmpty(store.storeCode),
  api_store_lat: orEmpty(store.api_store_lat),
  api_store_lng: orEmpty(store.api_store_lng),
  api_brand: orEmpty(store.api_brand),
})

const mealPackFields = (pack: MealPackChoice) => ({
  buy_add_mealredpacket_index: pack.buy_add_mealredpacket_index,
  buy_mealredpacket: pack.buy_mealredpacket,
  pre_mealredpacket_: pack.pre_mealredpacket_,
  buy_add_mealredpacket: pack.buy_add_mealredpacket,
  pre_add_mealredpacket_: pack.pre_add_mealredpacket_,
})

export const getOrderPreInfoApi = (choice: OrderPreviewRequest) =>
  request.post<OrderPreview>('api/user.order.orderCreate/index', {
    sid: choice.sid,
    ...previewFields(choice),
    ...brandStoreFields(choice),
    table_id: orEmpty(choice.table_id),
    predict_index: orZero(choice.predict_index),
    predict_day_cn: orEmpty(choice.predictDayCn),
    type: orEmpty(choice.type),
    use_tuangouquan_place_order_at_once_id: orZero(choice.use_tuangouquan_place_order_at_once_id),
    is_takeout: takeoutFlag(choice.is_takeout),
  })

export const getOneTouchOrderPreInfoApi = (choice: PreviewChoice & { sids: Id[] }) =>
  request.post<OneTouchPreview>('api/user.order.orderCreate/oneTouchIndex', {
    sids: choice.sids,
    ...previewFields(choice),
  })

export const submitOrderApi = (order: OrderSubmitRequest) =>
  outgoing(() =>
    request.post<CreatedOrder>('api/user.order.orderCreate/submit', {
      ...mealPackFields(order),
      sid: order.sid,
      note: orEmpty(order.note),
      fromzhitong: orEmpty(order.fromzhitong),
      spellrice_oid: orZero(order.spellrice_oid),
      order_type: order.orderType,
      redpacket_id: orEmpty(order.redpacketId),
      coupon_id: orEmpty(order.couponId),
      predict_day_cn: orEmpty(order.predictDayCn),
      predict_index: orZero(order.predictIndex),
      address_id: orEmpty(order.addressId),
      type: orEmpty(order.type),
      member_choice: order.memberChoice || [],
      ziti_type: orEmpty(order.zitiType),
      mobile: orEmpty(order.mobile),
      spellrice: orZero(order.spellrice),
      spellrice_time: orEmpty(order.spellrice_time),
      tuangouquan_id: orZero(order.tuangouquan_id),
      cut_time_id: orEmpty(order.cut_time_id),
      ...brandStoreFields(order),
      room_service_params: order.room_service_params || [],
      select_recharge_exemption_price: orZero(order.select_recharge_exemption_price),
      use_tuangouquan_place_order_at_once_id: orZero(order.use_tuangouquan_place_order_at_once_id),
      is_clothes: orZero(order.is_clothes),
      send_address_id: orZero(order.send_address_id),
      imageSet: order.imageSet || [],
      is_takeout: takeoutFlag(order.is_takeout),
    }),
  )

export const submitOneTouchOrderApi = (order: OneTouchSubmitRequest) =>
  outgoing(() =>
    request.post<CreatedOrder>('api/user.order.orderCreate/oneTouchSubmit', {
      ...mealPackFields(order),
      sids: order.sids,
      note: orEmpty(order.note),
      fromzhitong: orEmpty(order.fromzhitong),
      spellrice_oid: orZero(order.spellrice_oid),
      order_type: order.orderType,
      predict_day_cn: orEmpty(order.predictDayCn),
      predict_index: orZero(order.predictIndex),
      address_id: orEmpty(order.addressId),
      member_choice: order.memberChoice || [],
      ziti_type: orEmpty(order.zitiType),
      mobile: orEmpty(order.mobile),
      spellrice: orZero(order.spellrice),
      spellrice_time: orEmpty(order.spellrice_time),
      coupons: order.coupons || [],
      redpackets: order.redpackets || [],
      max_delivery_fee_sid: orZero(order.max_delivery_fee_sid),
    }),
  )

// The table endpoints expect this literal text for an order without an invoice.
const NO_INVOICE = 'invoiceId'

export const getTangshiOrderPreInfoApi = ({ sid, tableId }: { sid: Id; tableId: Id }) =>
  request.post<TableOrderPreview>('api/user.store.table/create', {
    sid,
    table_id: tableId,
    coupon_id: 0,
    redpacket_id: 0,
    person_num: 0,
    note: '',
    invoiceId: NO_INVOICE,
  })

export interface TableOrderRequest {
  sid: Id
  tableId: Id
  couponId?: Id
  redpacketId?: Id
  personNum?: QueryValue
  note?: string
  isPindan?: number
  username?: string
  /** 1 take away, 2 eat in */
  zitiType?: number
  mobile?: string
  tuangouquan_id?: Id
}

export const submitTangshiOrderApi = (order: TableOrderRequest) =>
  outgoing(() =>
    request.post<CreatedOrder>('api/user.store.table/submit', {
      sid: order.sid,
      table_id: order.tableId,
      coupon_id: orZero(order.couponId),
      redpacket_id: orZero(order.redpacketId),
      person_num: orZero(order.personNum),
      note: orEmpty(order.note),
      invoiceId: NO_INVOICE,
      is_pindan: orZero(order.isPindan),
      username: orEmpty(order.username),
      ziti_type: order.zitiType,
      mobile: orEmpty(order.mobile),
      tuangouquan_id: orZero(order.tuangouquan_id),
    }),
  )

interface StoreTable {
  sid: Id
  table_id: Id
}

export const getIngOrderApi = ({ sid, table_id }: StoreTable) =>
  request.post<OpenTableOrder>('api/user.store.table/getIngOrder', { sid, table_id })

export const addOrderApi = ({ sid, table_id }: StoreTable) =>
  outgoing(() => request.post('api/user.store.table/addOrder', { sid, table_id }))

export const getTableShoppingCardApi = (table: StoreTable) =>
  request.get<TableCart>('api/user.store.table/tableShoppingCard', table)

export const getRechargeFreChargeStatusApi = ({ sid }: { sid: Id }) =>
  request.post<FreeOrderOffer>('api/user.store.store/getRechargeFreChargeStatus', { sid })

export interface VoucherPurchase {
  sid: Id
  id: Id
  num?: number
  finalPrice: Amount
}

export const getTuangouquanOrderAddApi = ({ sid, id, num, finalPrice }: VoucherPurchase) =>
  outgoing(() =>
    request.post<CreatedOrder>('api/user.tuangouquan.order/submit', { sid, id, num: num || 1, finalPrice }),
  )

export const gemMealRedpacketBuildVirtual = (sid: Id) =>
  request.get<MealRedPacketOffer>('api/user.mealRedpacket.meal_redpacket/mealRedpacket_build_virtual', {
    sid,
  })
