import type { Amount, Id, Keyed } from '@/api/wire'
import type { AsSent } from '@/utils/request/shape'

/** 1 waiting for payment or acceptance, 2 accepted, 3 waiting for delivery, 4 on the way, 5 completed, 6 cancelled */
export type StoreOrderStatus = 1 | 2 | 3 | 4 | 5 | 6

export interface StoreOrderRow {
  id?: number
  /** The order id where `id` is empty */
  aid?: number
  sid: number
  title?: string
  logo?: string
  store?: {
    is_rest?: number
    is_in_business?: number
    custom_links?: string
    is_haodian?: number
  }
  is_pay?: number
  is_comment?: number
  /** 1 delivery, 2 pickup, 3 dine-in */
  order_type: number
  ziti_type?: number
  status: StoreOrderStatus
  addtime?: string
  total_fee: Amount
  goods?: {
    goods_id: number
    options: Keyed<{ title: string; thumb: string; num: number }>
  }[]
  consumer_is_can_applyrefund?: number
  refund_status?: number
  custom_status_text?: string
  is_clothes?: number
  clothes?: { delivery_status_cn?: string }
}

/** The locker door that an order waits behind. */
export interface LockerChannel {
  order_sn: AsSent<Id>
  channel_id: AsSent<Id>
  device_sn: AsSent<Id>
  lock_id: AsSent<Id>
  channel: AsSent<Id>
  ccid: AsSent<Id>
  panelId: AsSent<Id>
}

export interface LockResult extends LockerChannel {
  channel_name: string
  areaInfo?: { title: string }
  mobile_tail: string
}

/** A price difference that the store may ask for on a line. */
interface PriceDifference {
  op_id?: Id
  /** 0 unpaid */
  op_status?: number
  op_price_difference?: Amount
}

export interface OrderCartLine extends PriceDifference {
  goods_id?: number
  title: string
  thumb: string
  option_title: string
  /** Missing or negative where `price_total` counts */
  price?: Amount
  price_total?: Amount
  num: Amount
}

export interface OrderCartEntry {
  options: Keyed<OrderCartLine>
}

export interface StoreOrder {
  id: number
  ordersn: string
  serial_sn: string
  is_spellrice?: number
  spellrice_serial_sn?: string
  status: StoreOrderStatus
  is_pay: number
  is_comment?: number
  /** 1 delivery, 2 pickup, 3 dine-in */
  order_type: number
  /** For pickup orders: 1 take away, otherwise eat in the store */
  ziti_type?: number
  /** 7: the rider has not yet picked the order up */
  delivery_status?: number
  /** 1 while a refund request is pending */
  refund_status?: number
  consumer_is_can_applyrefund?: number
  custom_status_text?: string
  isPriceDifference?: boolean
  pay_type_cn?: string
  total_fee?: Amount
  discount_fee?: Amount
  final_fee?: Amount
  price?: Amount
  delivery_fee?: Amount
  box_price?: Amount
  packing_price?: Amount
  pack_fee?: Amount
  extra_fee?: Amount
  store_extra_fee?: Amount
  delivery_day?: string
  delivery_time?: string
  username?: string
  sex?: string
  mobile?: string
  address?: string
  note?: string
  person_num?: number
  table?: { id: Id; title: string }
  is_room_service?: number
  batch_result?: { station_id?: number; station_name?: string; station_mobile?: string }
  lock_status?: number
  lock_result?: LockResult
  qrcode?: string
  send_success_image?: { images?: string[] }
  /** The goods, keyed by goods id or as a list; goods id 88888 is a pseudo line. */
  data?: { cart?: Record<string, OrderCartEntry> | OrderCartEntry[] }
}

export interface StoreOrderGoods extends PriceDifference {
  thumb: string
  goods_title: string
  goods_options_title?: string
  goods_price: Amount
  goods_num: number
  /** The store's explanation of the price difference */
  op_remarks?: string
}

export interface StoreOrderDetail {
  order: StoreOrder
  store: {
    /** Missing once the store is gone: its orders stay. */
    id?: number
    title: string
    telephone: string
    address: string
    logo: string
    cn?: { pack_fee?: string }
    pageShowType?: number
    is_haodian?: number
    delivery_title?: string
  }
  goods?: StoreOrderGoods[]
  log?: { note?: string }
  deliveryer?: { id?: number; title?: string; mobile?: string }
  send_platform?: string
  activityed?: { name: string; fee: Amount }[]
  /** The dine-in order is paid after the meal. */
  is_finishMeal?: number
  is_clothes?: number
  clothes?: { delivery_status_cn?: string }
  sortRecord?: { clothes: string; images?: string[]; sortint_time: string }[]
  imageSet?: { title: string; fileList: string[] }[]
  spellRiceInfo?: {
    /** Seconds since 1970 */
    spellrice_end_time?: number
    dis_num?: number
    max_return?: Amount
    leaderInfo?: { avatar: string }
  }
}

export interface OrderLogEntry {
  info: string
  time: string
  is_pickup?: number
  is_delivery?: number
  express_type?: string
  waybillno?: string
}

export interface ExpressEvent {
  remark: string
  acceptTime: string
  status: number
}
