import type { Keyed } from '@/api/wire'

/** A flat fee, or the start of a fee that grows with the distance. */
export type DeliveryPrice = number | string | { start_fee: number }

export interface DiscountCardRates {
  /** In tenths of the price: 10 is no discount. */
  takeout_discount: number | string
  in_store_discount: number | string
}

export interface ListedGoods {
  id: number
  thumb: string
  title: string
  price: number | string
  old_price: number | string
}

interface RecommendedGoods extends ListedGoods {
  bargain_price?: number | string
}

interface VoucherOnSale {
  title: string
  price: number | string
  old_price: number | string
}

/** A store as the store lists of the server carry it. */
export interface StoreRow {
  id: number
  title: string
  logo?: string
  thumb?: string
  content?: string
  score?: number | string
  sailed?: number
  is_rest?: number
  is_in_business?: number
  rest_reserve_cn?: string
  delivery_time?: number
  delivery_title?: string
  /** 2: pickup only. */
  delivery_type?: number
  delivery_fee_mode?: number
  delivery_price?: DeliveryPrice
  delivery_free_price?: number
  free_deliveryfee?: number
  send_price?: number
  /** Metres, or a text that already carries its unit. */
  distance?: number | string
  lat?: number
  lng?: number
  address?: string
  telephone?: string
  business_hours?: { s: string; e: string }[]
  address_type?: number
  activity?: { labels?: { title: string }[] }
  discountCardInfo?: DiscountCardRates
  vip_is_open?: number
  is_haodian?: number
  custom_links?: string
  store_diy_page_id?: number
  store_type?: number
  tie_num?: number
  show_store_info?: string
  pageShowType?: number
  isShowGoodsBanner?: number
  commend_goods?: RecommendedGoods[]
  tuangouquanInfo?: VoucherOnSale[]
  goods?: ListedGoods[]
}

/** A store as its card shows it; kept under the storage key `shop` while the store is open. */
export interface StoreSummary {
  id: number
  title: string
  logo: string
  label: string
  content?: string
  score: number
  sailed?: number
  isRest: number
  isInBusiness: number
  rest_reserve_cn: string
  deliveryTime: number
  delivery_title: string
  delivery_type?: number
  delivery_fee_mode?: number
  deliveryPrice: DeliveryPrice
  deliveryFreePrice: number
  freeDeliveryFee: number
  sendPrice: number
  distance: number | string
  address_type: number
  activityLabels: { title: string }[]
  discountCardInfo?: DiscountCardRates
  vip_is_open?: number
  is_haodian?: number
  custom_links?: string
  store_diy_page_id?: number
  store_type?: number | ''
  tie_num?: number
  show_store_info?: string
  pageShowType?: number
  isShowGoodsBanner: number
  commend_goods: RecommendedGoods[]
  tuangouquanInfo?: VoucherOnSale[]
  goods?: ListedGoods[]
}

export interface VipLevel {
  name: string
  price_sum?: number
  /** The price paid, in percent. */
  discount?: number
}

/** The full store, as its own pages read it. */
export interface StoreRecord {
  id: number
  title: string
  logo?: string
  score?: number | string
  brand?: string
  /** 0, or the id of the chain the store belongs to. */
  is_system_brand?: number
  is_favorite?: boolean

  address?: string
  telephone?: string
  /** Latitude. */
  location_x?: number
  /** Longitude. */
  location_y?: number
  distance?: number | string
  address_type?: number

  is_rest?: number
  is_in_business?: number
  business_hours_cn?: string
  business_hours?: { s: string; e: string }[]

  send_price?: number | string
  self_pickup_min_price?: number | string
  delivery_price?: DeliveryPrice
  delivery_free_price?: number
  delivery_time?: number
  delivery_title?: string
  delivery_fee_mode?: number
  /** 1 delivery, 2 pickup, 3 both. */
  delivery_type?: number
  /** 1 pack and collect, 2 dine in, anything else both. */
  selfpickup_type?: number
  top_option_takeout?: string
  top_option_selfPickUp?: string

  content?: string
  notice?: string
  is_notice?: number
  noticeThumb?: { image: string }[]
  notice1_title?: string
  notice1_description?: string
  notice2_title?: string
  notice2_description?: string

  class_type?: number
  pageShowType?: number
  data?: {
    default_display_selection?: number
    show_store_info?: string
    comment_titles?: {
      package_custom_title?: string
      taste_custom_title?: string
      final_custom_title?: string
    }
  }
  storeShow?: { content?: string; images?: string[]; video?: string }
  thumbs?: { image: string }[]
  qualification?: Keyed<{ thumb: string }>
  cart_icon?: string

  coupon?: { coupons?: unknown[]; price?: number | string } | false
  activity?: { labels?: { title: string }[] }
  discountCardInfo?: DiscountCardRates
  vip_is_open?: number
  vip_config?: VipLevel[]
  multiple_cart_is_open?: number
  multiple_cart_add_fee?: number | string

  table?: { title?: string }
  tangshi?: { person_num_status?: number; image_url?: string }
  /** After a scan: 1 plain back, 3 no back button, anything else the chain's home. */
  return_page?: number
}
