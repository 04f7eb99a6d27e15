import type { Amount, Id, Keyed } from '@/api/wire'
import type { AsSent } from '@/utils/request/shape'

export interface SlotSurcharge {
  start: string
  end: string
  /** 1: the fee applies */
  status: number
  fee: Amount
}

export interface ExtraFeeGroup {
  title: string
  min: number
  max: number
  list: FormOption[]
}

export interface PickupStation {
  id: Id
  address: string
  number: string
  username: string
  mobile: string
  sex: string
}

export interface ErranderNotice {
  /** 1: shown when the form opens */
  is_notice: number
  noticeThumb?: string[]
  notice1_title?: string
  notice1_description?: string
  notice2_title?: string
  notice2_description?: string
}

export interface FormOption {
  fee_name: string
  fee: Amount
}

/** The settings of an errand or express form. */
export interface ErranderPageParams {
  title: string
  base_fee: Amount
  /** Handed back to the server for the prices of the delivery modes */
  type?: Id
  deliveryinfo: Keyed<{ day: string; times: string[] }>
  /** Some settings name plain slots here; their fees stand at the same place in `old_times`. */
  times?: (SlotSurcharge | string)[]
  old_times?: SlotSurcharge[]
  tips?: { showtips?: number; minfee?: Amount; maxfee?: Amount; tipsname?: string }
  weight_max?: number
  weight_result?: {
    weight_status?: number
    /** Weight included in the base fee */
    weight_basic?: number
    list?: { over_kgs: number; pre_kg_fees: Amount }[]
  }
  extra_fee?: ExtraFeeGroup[]
  pickup?: { pickup_location_open: number; pickup_locations?: PickupStation[]; pickup_times?: string[] }
  notice_page?: ErranderNotice
  itemTypes?: { title: string; image: string }[]
  options?: FormOption[]
  packings?: FormOption[]
  tipsText?: string
  placeholderTitle?: string
  upload_image_title?: string
  timesTitle?: string
  is_sex_ask?: number
  is_show_description?: number
  is_show_upload_image?: number
  is_show_send_time?: number
  is_show_send_address?: number
  is_show_receive_address?: number
  is_show_mobile?: number
}

export interface DeliveryMode {
  duration?: string
  delivery_fee?: Amount
}
/** The chosen one goes back with the order. */
export type DeliveryModes = Partial<Record<'standard' | 'only' | 'car', AsSent<DeliveryMode>>>

/** One parcel of an order that fetches several. */
export interface PickupParcel {
  /** JSON text, as `extraFee` of the form */
  extraFee: string
  buyAddressId: Id
  /** 1 station, 0 address */
  address_type: number | ''
  tips: Amount
  images: string[]
  note: string
  addressObj: { address: string; username: string; mobile: string; address_type: number | ''; address_id: Id }
  extraFeeText: { index: number; name: string; price: number; select: boolean }[]
}

export interface ErranderForm {
  pageId: Id
  /** Where the goods go */
  acceptAddressId?: Id
  /** Where they are bought or picked up */
  buyAddressId?: Id
  deliveryDayCn?: string
  deliveryIndex?: number
  note?: string
  images?: string[]
  weight?: number
  tips?: Amount
  redpacketId?: Id
  /** JSON text: the chosen options' positions by fee position */
  extraFee?: string
  current_pickup_time?: string
  /** Id of the chosen station, 0 for none */
  current_pickup_locations_index?: Id
  pickup_code_arr?: PickupParcel[]
  sex?: number
  mobile?: string
  options_index?: number
  packings_index?: number
}

export interface ErranderRedpacket {
  id: Id
  title: string
  remark: string
  discount: Amount
  condition: Amount
  day_cn: string
}
