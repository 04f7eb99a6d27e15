import type { Amount } from '@/api/wire'

interface ErrandContacts {
  buy_address?: string
  buy_username?: string
  buy_mobile?: string
  accept_address?: string
  accept_username?: string
  accept_mobile?: string
}

export interface ErrandOrderRow extends ErrandContacts {
  id: number
  title: string
  is_pay: number
  /** 1 waiting, 2 in progress, 3 done, 4 cancelled */
  status: number
  addtime: string
  final_fee: Amount
}

export interface ErrandOrder extends ErrandContacts {
  order_sn: string
  /** Pickup code */
  code?: string
  pay_type_cn?: string
  is_pay: number
  status: number
  delivery_tips?: Amount
  tipsTitle?: string
  order_type_cn?: string
  order_type: string
  goods_name?: string
  goods_price?: Amount
  goods_weight?: Amount
  img_list?: string[]
  delivery_time?: string
  addtime_cn?: string
  note?: string
  options?: string
  options_fee?: Amount
  packings?: string
  packings_fee?: Amount
  weight_fee?: Amount
  logistics_sn?: string
  isCanAppeal?: boolean
  /** JSON text of a list of parcels, each with its `note` */
  pickup_code_arr?: string
}

/** `location_x` is the latitude, `location_y` the longitude. */
export interface MapPosition {
  location_x: number
  location_y: number
}

export interface OrderMap {
  store: MapPosition
  user: MapPosition
}

export interface ErrandOrderDetail {
  order: ErrandOrder
  deliveryer?: { id?: number; avatar?: string; title?: string; mobile?: string }
  cancel_fee_info?: { cancel_fee?: Amount; final_cancel_fee?: Amount }
  mapInfo?: OrderMap
}
