import type { Amount, Id } from '@/api/wire'
import type { MenuSection, StoreCartLine } from './types'
export interface StoreCartProps {
  sid?: Id
  /** Set while the user sits at a table. */
  tableId?: Id
  table_name?: string
  personNum?: Id
  sendPrice?: Amount
  selfPickupMinPrice?: Amount
  deliveryPrice?: Amount | { start_fee?: Amount }
  isRest?: boolean
  /** The store's terms are still on their way. */
  loading?: boolean
  /** The categories that the menu shows now. */
  goodsData?: MenuSection[]
  /** 1 delivery, 2 pickup, 3 both. */
  deliveryType?: number
  /** The user comes for the order. */
  isZiti?: boolean
  /** And takes it away. */
  takesAway?: boolean
  brand?: string
  storeCode?: string
  encrypted_data?: string
  /** The store's cart goes to checkout together with those of other stores. */
  multiple_cart?: boolean
  pageShowType?: number
  /** 1 takeout, 0 in the store, -1 not chosen. */
  is_takeout?: number
  cart_icon?: string
  /** It stands above the tab bar; its checkout is a page of its own. */
  inTab?: boolean
}

/** One store of a cart that spans several. */
export interface StoreCartGroup {
  sid: Id
  store_title: string
  boxPrice: Amount
  /** Goes to checkout. */
  checked: boolean
  data: StoreCartLine[]
}
