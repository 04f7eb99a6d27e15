import type { CategoryRow } from '@/api/store'
import type { Id } from '@/api/wire'

/** The user's own at a store, or the one that a table shares */
export interface Cart {
  sid: Id
  tableId?: Id
}

/** A line of the store cart as the screens show it. Amounts are numbers. */
export interface StoreCartLine {
  /** The menu category of the goods. */
  cid?: Id
  goodId: Id
  /** The choice of spec; goods without one have "0". One goods has a line for each choice. */
  optionId: string
  title: string
  image: string
  spec: string
  min: number
  /** -1 is unlimited. */
  max: number
  num: number
  price: number
  oldPrice: number
  /** The total of the whole cart, the same on every line. */
  cart_price: number
  total_discount_price: number
  is_tuangouquan: boolean
  tuangouquan_price: number
  bargain_type: string
  caigou_discount_price: number
  /** Above 0 while the special price holds for some of the items. */
  discount_num: number
  origin_discount_num: number
  is_single_no_delivery: number
  /** 0 for none. */
  buy_limit: number
  /** Only in a cart that spans several stores. */
  store_title?: string
}

/** A category of the menu by which a cart is judged, with the goods that have arrived. */
export interface MenuSection extends CategoryRow {
  goods?: { id: Id }[]
  /** Goods still to come */
  missing?: number
}

/** How many items of a category the cart holds. */
export interface CategoryGoodsNum {
  cid: Id
  num: number
}

/** One tap on a stepper, from the tap to the server's answer. */
export interface CartStep extends Cart {
  id: number
  /** What the item costs where it was tapped. */
  price: number
  sign: '+' | '-'
  state: 'sending' | 'sent' | 'refused'
}
