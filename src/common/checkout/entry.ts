import type { Id } from '@/api/wire'
import { COFFEE_BRAND } from '@/config'
import { getStorageSync } from '@/platform/storage'

/** What a checkout is opened with: a page's query, where numbers are text, or the store cart's record. */
export interface CheckoutQuery {
  sid?: Id
  /** 1: starts in the second order mode; "poster_goods_mall": an order of mall goods */
  orderType?: Id
  brand?: string
  storeCode?: string
  fromzhitong?: Id
  spellrice?: Id
  spellrice_oid?: Id
  spellrice_id?: Id
  jielong_id?: Id
  /** "seckill" for a flash sale, "spellrice" for a group meal */
  type?: string
  use_tuangouquan_place_order_at_once_id?: Id
}

export interface BrandStore {
  title: string
  logo: string
  address: string
  lat: Id
  lng: Id
}

/** The same, settled: absent numbers are 0. */
export interface CheckoutEntry {
  sid: Id
  startsWithPickup: boolean
  /** Group-chain and mall goods are only sent as parcels. */
  isExpressOnly: boolean
  fromzhitong: Id
  spellrice: number
  /** The group meal that is joined; 0 when starting one */
  spellrice_oid: Id
  spellrice_id: Id
  type: string
  /** Both or neither */
  brand: string
  storeCode: string
  brandStore: BrandStore | null
  /** A group-buy voucher bought together with the order */
  use_tuangouquan_place_order_at_once_id: Id
}

/** The branch that the user picked in the brand's own store finder. */
function readBrandStore(brand: string, namesAgents: boolean): BrandStore {
  const stored = (name: string) => getStorageSync<string>(`${brand}_${name}`) || ''
  const title = stored('storeName')
  return {
    title: namesAgents && COFFEE_BRAND ? title.replace(COFFEE_BRAND, 'Tavolin咖啡代购') : title,
    logo: stored('storeImage'),
    address: stored('address'),
    lat: stored('lat'),
    lng: stored('lng'),
  }
}

export function readEntry(query: CheckoutQuery, namesAgents = false): CheckoutEntry {
  const isBrand = Boolean(query.brand && query.storeCode)
  const brand = (isBrand && query.brand) || ''
  return {
    sid: query.sid || '',
    startsWithPickup: String(query.orderType) === '1',
    isExpressOnly: query.orderType === 'poster_goods_mall' || Number(query.jielong_id) > 0,
    fromzhitong: query.fromzhitong || 0,
    spellrice: Number(query.spellrice) || 0,
    spellrice_oid: Number(query.spellrice_oid) || 0,
    spellrice_id: query.spellrice_id || 0,
    type: query.type || '',
    brand,
    storeCode: (isBrand && query.storeCode) || '',
    brandStore: isBrand ? readBrandStore(brand, namesAgents) : null,
    use_tuangouquan_place_order_at_once_id: Number(query.use_tuangouquan_place_order_at_once_id) || 0,
  }
}
