/*
 * Builds the view of a store for its own pages from one of two sources: the full server record, or
 * the card kept in storage under `shop`. The card bridges the time until the record arrives and is
 * used only if its id matches the store asked for. `emptyStore` supplies what a card doesn't know.
 * The card is to be forgotten when the store's page goes.
 */
import type { DeliveryPrice, DiscountCardRates, StoreRecord, StoreSummary } from '@/api/store'
import type { Id } from '@/api/wire'
import { isText, listOf, maybe, recordOf } from '@/platform/shape'
import { getStorageSync, removeStorageSync } from '@/platform/storage'

/** A store as its own pages show it. */
export interface StoreView {
  id: Id
  title: string
  logo: string
  score: number
  content: string
  notice: string
  /** Unknown until the store has told */
  activityLabels?: { title: string }[]
  discountCardInfo?: DiscountCardRates
  is_favorite: boolean
  /** The chain the store belongs to; 0 for none. */
  is_system_brand: number
  /**
   * This and `isInBusiness` are numeric flags: `emptyStore` starts with 0 and 1, so a store looks
   * open until told otherwise.
   */
  isRest: number
  isInBusiness: number
  business_hours_cn: string

  sendPrice: number
  selfPickupMinPrice: number
  /**
   * Not always a number: in fee mode 2 it can be an object with a `start_fee`.
   */
  deliveryPrice: DeliveryPrice
  /**
   * The order total from which delivery is free; 0 for no such offer.
   */
  deliveryFreePrice: number
  delivery_fee_mode: number
  /**
   * Minutes.
   */
  deliveryTime: number
  delivery_title: string
  /** 1 delivery, 2 pickup, 3 both; -1 not given. */
  delivery_type: number
  /** 1 take away only, 2 eat in only. */
  selfpickup_type: number
  /** "store_distance" hides the fees. */
  show_store_info: string

  mobile: string
  address: string
  /** Latitude and longitude. */
  location_x: number
  location_y: number
  /** Kilometres. */
  distance: number

  images: string[]
  qualification: string[]
  storeShow: { content?: string; images?: string[]; video?: string }
  table: { title?: string; area_name?: string; area2_name?: string }
  person_num_image: string
}

/** Nothing is shut or forbidden before the store says so. */
export const emptyStore: StoreView = {
  id: '',
  title: '',
  logo: '',
  score: 0,
  content: '',
  notice: '',
  activityLabels: [],
  is_favorite: false,
  is_system_brand: 0,
  isRest: 0,
  isInBusiness: 1,
  business_hours_cn: '',
  sendPrice: 0,
  selfPickupMinPrice: 0,
  deliveryPrice: 0,
  deliveryFreePrice: 0,
  delivery_fee_mode: 1,
  deliveryTime: 0,
  delivery_title: '',
  delivery_type: -1,
  selfpickup_type: -1,
  show_store_info: 'delivery_info',
  mobile: '',
  address: '',
  location_x: 0,
  location_y: 0,
  distance: 0,
  images: [],
  qualification: [],
  storeShow: {},
  table: {},
  person_num_image: '',
}

/**
 * Defaults here differ from `emptyStore` on purpose of the data: a record without `is_in_business`
 * counts as 0, not 1, and a missing or zero score becomes 5. With `||` a 0 counts as not given, so
 * a `delivery_type` of 0 turns into -1. Pictures without an address are dropped, and
 * qualifications without a `thumb` add nothing.
 */
export const toStoreView = (record: StoreRecord): StoreView => ({
  id: record.id,
  title: record.title,
  logo: record.logo || '',
  score: Number(record.score) || 5,
  content: record.content || '',
  notice: record.notice || '',
  activityLabels: record.activity?.labels ?? [],
  discountCardInfo: record.discountCardInfo,
  is_favorite: record.is_favorite ?? false,
  is_system_brand: record.is_system_brand || 0,
  isRest: record.is_rest ?? 0,
  isInBusiness: record.is_in_business ?? 0,
  business_hours_cn: record.business_hours_cn || '',
  sendPrice: Number(record.send_price) || 0,
  selfPickupMinPrice: Number(record.self_pickup_min_price) || 0,
  deliveryPrice: record.delivery_price || 0,
  deliveryFreePrice: record.delivery_free_price ?? 0,
  delivery_fee_mode: record.delivery_fee_mode || 1,
  deliveryTime: record.delivery_time || 0,
  delivery_title: record.delivery_title || '',
  delivery_type: record.delivery_type || -1,
  selfpickup_type: record.selfpickup_type || -1,
  show_store_info: record.data?.show_store_info || 'delivery_info',
  mobile: record.telephone || '',
  address: record.address || '',
  location_x: record.location_x ?? 0,
  location_y: record.location_y ?? 0,
  distance: Number(record.distance) || 0,
  images: (record.thumbs ?? []).map(({ image }) => image).filter(Boolean),
  qualification: Object.values(record.qualification ?? {}).flatMap(({ thumb }) => thumb || []),
  storeShow: record.storeShow ?? {},
  table: record.table ?? {},
  person_num_image: record.tangshi?.image_url || '',
})

const SHOP = 'shop'
/** The card of a promoted store knows little more than the name. */
type Card = Pick<StoreSummary, 'id' | 'title' | 'logo' | 'score' | 'content'> & Partial<StoreSummary>
/**
 * Checks just the title and, where present, the labels; the other fields of a stored card are
 * taken as they come.
 */
const isCard = recordOf<Card>({
  title: isText,
  activityLabels: maybe(listOf(recordOf<{ title: string }>({ title: isText }))),
})
const cardOf = (sid: Id) => {
  const card = getStorageSync(SHOP, isCard)
  // Compared as text, since an id from a page query is a string: 42 and "42" are the same store.
  return card && String(card.id) === String(sid) ? card : null
}
/**
 * The labels tell the two kinds of card apart. `toStoreSummary` sets a list even when there are
 * none, and an empty list is still truthy, so a full summary passes.
 */
const isSummary = (card: Card): card is StoreSummary => Boolean(card.activityLabels)

/** What the tapped card knew of this store; never of another one. */
export function storeFromCard(sid: Id): StoreView | null {
  const card = cardOf(sid)
  if (!card) return null
  const { id, title, logo, score, content = '' } = card
  // The labels are reset to undefined because the empty list of `emptyStore` would say that the
  // store has none, while here they are just not known yet.
  const named = { ...emptyStore, id, title, logo, score, content, activityLabels: undefined }
  // A card with little more than the name stops here and keeps the open, fee-free defaults;
  // reading further fields from it would put undefined in their place.
  if (!isSummary(card)) return named
  const { isRest, isInBusiness, sendPrice, deliveryPrice, deliveryFreePrice } = card
  return {
    ...named,
    ...{ isRest, isInBusiness, sendPrice, deliveryPrice, deliveryFreePrice },
    activityLabels: card.activityLabels,
    discountCardInfo: card.discountCardInfo,
    delivery_fee_mode: card.delivery_fee_mode ?? 1,
    deliveryTime: card.deliveryTime,
    delivery_title: card.delivery_title,
    show_store_info: card.show_store_info || 'delivery_info',
  }
}

/**
 * Undefined without a matching card, or when the card names no layout.
 */
export const menuLayoutFromCard = (sid: Id) => cardOf(sid)?.pageShowType

/**
 * Removes the card only if it belongs to this store: when store 42 is left after the card of store
 * 7 was saved, the card of 7 stays.
 */
export function forgetCard(sid: Id) {
  if (cardOf(sid)) removeStorageSync(SHOP)
}
