import type { CartLine } from '@/api/store'
import type { Amount, Id, Keyed } from '@/api/wire'

export interface PreviewAddress {
  id: number
  address: string
  realname: string
  mobile: string
}

export interface PreviewCart {
  /** Groups of lines; goods id 88888 marks a pseudo line that no screen shows. */
  data: CartLine[][]
  discount_by_num_id?: number
  discount_by_num_price?: Amount
}

export interface PreviewRedPacket {
  id: Id
  title: string
  remark: string
  discount: Amount
  condition: Amount
  day_cn: string
}

export interface PreviewCoupon {
  id: Id
  title: string
  discount: Amount
  condition: Amount
}

export interface NamedFee {
  name: string
  fee: Amount
}

export interface Promotion {
  type: string
  name: string
  text: string
}

export interface DeliveryDay {
  days: string
  times: { time_cn: string; total_delivery_price: Amount }[]
}

/** Time slots as the time chooser offers them; `price` is the delivery fee of a slot. */
export interface TimeRangeDay {
  date: string
  times: { time: string; price: number }[]
}
export type TimeRange = TimeRangeDay[]

export interface RoomServiceSlot {
  start: string
  end: string
  /** 1 bookable, 0 not */
  status: number
  /** 1 morning, 2 afternoon */
  half: number
}

export interface RoomServiceDay {
  date: string
  date_day: string
  week_text: string
  times: RoomServiceSlot[]
}

export interface RoomServiceChoice {
  date_time_text: string
  date: string
  timeIndex: number
  dateIndex: number
  time: string
}

export interface OrderPhotoSet {
  title: string
  max: number
  /** 1: marked as required */
  require: number
  fileList: { url: string }[]
}

export interface PreviewStore {
  title: string
  address: string
  /** 1 delivery, 2 pickup, 3 both */
  delivery_type: number
  /** 1: the store delivers itself, otherwise a rider does */
  delivery_mode: number
  /** 0 eat in and take away, 1 take away only, 2 eat in only */
  selfpickup_type?: number
  express_open?: number
  is_rest?: number
  is_in_business?: number
  is_room_service_open?: number
  room_service_tab_title?: string
  room_service_time_title?: string
  room_service_time_description?: string
  appointment_times_arr?: RoomServiceDay[]
  imageSet?: OrderPhotoSet[]
  cn?: { box_price?: string; pack_fee?: string }
}

export interface PreviewOrder {
  box_price?: Amount
  packing_price?: Amount
  pack_fee?: Amount
  delivery_fee?: Amount
  sysextra_fee?: Amount
  /** Of the goods; without it there is nothing to order. */
  price: Amount
  total_fee_show?: Amount
  discount_fee?: Amount
  final_fee_show?: Amount
  atOnceGoodsPrice?: Amount
  note?: string
  deliveryTimes: {
    times: Keyed<DeliveryDay>
    predict_year_day: string
    predict_time_cn: string
  }
  activityed?: { list?: Keyed<Promotion> }
  member_choice?: NamedFee[]
  extra_fee_detail?: NamedFee[]
  store_extra_fee_detail?: NamedFee[]
}

export interface SpellriceSlot {
  sendtime: string
  endtime: string
}

export interface SpellriceSettings {
  times: { days: string; times: SpellriceSlot[] }[]
  predict_index?: number
  days: string[]
}

export interface SwapBuyGoods {
  goods_id: Id
  sid: Id
  image: string
  huangou_text: string
  discount_price: Amount
  old_price: Amount
  /** What the user saves */
  discount: Amount
  is_attrs: number
  is_options: number
  is_materials: number
}

export interface OrderPreview {
  /** Without a default address an empty record or an empty list, so every field may be missing. */
  address?: Partial<PreviewAddress>
  store: PreviewStore
  order: PreviewOrder
  cart: PreviewCart
  redPackets?: PreviewRedPacket[]
  coupons?: PreviewCoupon[]
  spellrice?: SpellriceSettings
  spellrice_delivery_day?: string
  spellrice_delivery_time?: string
  /** The store belongs to an outside brand and must be entered from its brand page. */
  is_api?: boolean
  storeCode?: string
  /** 4: services used in the store */
  goods_type?: number
  /** 1: goods are picked up from the user and sent back */
  is_clothes?: number
  is_show_send_address?: number
  mobile?: string
  isShowMemberChoice?: boolean
  /** Above 0: the first voucher is to be applied at once. */
  tuangouquan_id?: number
  huangou_goods?: SwapBuyGoods[]
  huangou_discount_price?: Amount
}

export interface OneTouchStore {
  id: Id
  title: string
  address: string
  delivery_type: number
  delivery_mode: number
  goods_type?: number
  selfpickup_type?: number
  cart: Pick<PreviewCart, 'data'>
  redPackets?: PreviewRedPacket[]
  coupons?: PreviewCoupon[]
}

export interface OneTouchPreview {
  address?: Partial<PreviewAddress>
  stores: OneTouchStore[]
  order: PreviewOrder
  max_delivery_fee_sid?: Id
  mobile?: string
  isShowMemberChoice?: boolean
  tuangouquan_id?: number
}
