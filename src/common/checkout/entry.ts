import type { Id } from '@/api/wire'
import { readBrandChoice } from '@/common/store/brand-choice'
import { COFFEE_BRAND } from '@/config'

/** What a checkout is opened with: a page's query, where numbers are text, or the store cart's record. */
export interface CheckoutQuery {
  sid?: Id
  /** 1: starts in the second order mode; "poster_goods_mall": an order of mall goods */
  orderType?: Id
  /** 1: starts with taking the food away, where the store offers it */
  takesAway?: Id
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

interface BrandStore {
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
  /** Undefined where the store hasn't asked */
  takesAway?: boolean
  /** Group-chain and mall goods are only sent as parcels. */
  isExpressOnly: boolean
  /** The group chain that is joined, or 0 */
  jielong_id: number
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
function readBrandStore(brand: string, storeCode: string, namesAgents: boolean): BrandStore | null {
  const choice = readBrandChoice(brand, storeCode)
  if (!choice) return null
  const { storeName, storeImage: logo, address, lat, lng } = choice
  const title = namesAgents && COFFEE_BRAND ? storeName.replace(COFFEE_BRAND, 'Tavolin咖啡代购') : storeName
  return { title, logo, address, lat, lng }
}

/** Where the checkout page of a store's cart keeps its form */
export const cartHome = (sid: Id) => `checkout:${sid}`
/** A parcel is an order apart from it, and so is a group meal, for its host and for whoever joins. */
export function homeOf({ sid, isExpressOnly, jielong_id, spellrice, spellrice_oid }: CheckoutEntry) {
  if (isExpressOnly) return `${cartHome(sid)}/post/${jielong_id}`
  return spellrice ? `${cartHome(sid)}/group/${spellrice_oid}` : cartHome(sid)
}
/** The carts that are ordered together, in whatever order */
export const sharedHome = (sids: Id[]) => `checkout:shared/${[...sids].map(String).sort().join()}`

export function readEntry(query: CheckoutQuery, namesAgents = false): CheckoutEntry {
  const isBrand = Boolean(query.brand && query.storeCode)
  const brand = (isBrand && query.brand) || ''
  const storeCode = (isBrand && query.storeCode) || ''
  return {
    sid: query.sid || '',
    startsWithPickup: String(query.orderType) === '1',
    takesAway: query.takesAway === undefined ? undefined : String(query.takesAway) === '1',
    isExpressOnly: query.orderType === 'poster_goods_mall' || Number(query.jielong_id) > 0,
    jielong_id: Number(query.jielong_id) || 0,
    fromzhitong: query.fromzhitong || 0,
    spellrice: Number(query.spellrice) || 0,
    spellrice_oid: Number(query.spellrice_oid) || 0,
    spellrice_id: query.spellrice_id || 0,
    type: query.type || '',
    brand,
    storeCode,
    brandStore: readBrandStore(brand, storeCode, namesAgents),
    use_tuangouquan_place_order_at_once_id: Number(query.use_tuangouquan_place_order_at_once_id) || 0,
  }
}
