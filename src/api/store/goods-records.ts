import type { Id } from '@/api/wire'

export interface GoodsRow {
  /** Where it is missing the goods belongs to the category that was asked for, or that holds it. */
  cid?: Id
  id: number
  title: string
  thumb: string
  label?: string
  content?: string
  sailed?: number
  price?: number | string
  old_price?: number | string
  bargain_price?: number | string
  is_attrs?: number
  is_materials?: number
  is_options?: number
  /** How many of it the user's cart holds. */
  totalnum?: number
  /** Stock; -1 is unlimited. */
  total?: number
  buy_limit?: number
  is_tuangouquan?: number
  is_api?: number
  code?: string
  brand?: string
  storeCode?: string
}

/** A goods as the menus show it and the goods stepper takes it. */
export interface GoodsItem {
  cid?: Id
  id: number
  title: string
  image: string
  label: string
  content: string
  sailed: number
  price: number | string
  oldPrice: number | string
  bargain_price?: number | string
  /** 1: chosen through the specs chooser. */
  specOptions: number
  num: number
  min: number
  max: number
  buy_limit?: number
  is_tuangouquan: boolean
  is_api?: number
  brand?: string
  storeCode?: string
}

export interface CategoryRow {
  id: number
  title: string
  thumb?: string
  description?: string
  category_min_fee?: number | string
  is_mandatory?: number
  child?: CategoryRow[]
  /** 1: shown only on the days of `week`, between `start_time` and `end_time`. */
  is_showtime?: number
  /** Comma separated, 1 is Monday. */
  week?: string
  start_time?: string
  end_time?: string
  goods_count?: number
}

export interface GoodsCategory extends CategoryRow {
  goods: GoodsItem[]
}

/** A cart line; orders and their previews carry the same record. */
export interface CartLine {
  cid?: number
  sid?: Id
  /** 88888 marks a pseudo line that no screen shows. */
  goods_id: number
  option_id: string
  title: string
  thumb: string
  option_title: string
  num: number
  price: number | string
  old_price?: number | string
  discount_price?: number | string
  total_discount_price?: number | string
  caigou_discount_price?: number | string
  bargain_type?: string
  origin_discount_num?: number
  is_tuangouquan?: number
  tuangouquan_price?: number | string
  is_single_no_delivery?: number
  buy_limit?: number
}

export interface StoreCart {
  id?: number
  price: number | string
  /** Missing where the cart is only priced anew */
  box_price?: number | string
  cart_price: number | string
  discount_by_num_id?: number
  discount_by_num_price: number | string
  encrypted_data?: string
  data?: CartLine[][]
}

/** One store's share of a cart that spans several stores. */
export interface SharedStoreCart extends StoreCart {
  sid: Id
  store_title: string
  delivery_price: number | string
}
