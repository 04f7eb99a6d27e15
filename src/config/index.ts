import { addressesOf } from './addresses'

// What differs between deployments. Every value comes from the environment of the build;
// the defaults fit the development server, which serves the app and its API on one origin.
const env = import.meta.env
const addresses = addressesOf(env, globalThis.location ?? { origin: 'http://localhost', pathname: '/' })

export const BASE_URL = addresses.server
export const staticUrl = addresses.pictures
/** Links for other people lead here. */
export const WEB_URL = addresses.web
/** Signs the Apple sign-in request; without a value that sign-in is not offered. */
export const MD5key = env.VITE_MD5_KEY || ''
export const UNIACID = Number(env.VITE_UNIACID || 1)
export const LOCK_WEBSOCKET_URL = addresses.storeLockers
/** The lockers in which couriers leave food for anyone */
export const THIRD_LOCK_WEBSOCKET_URL = addresses.courierLockers
export const WSS_URL = addresses.tableCarts
/** The two cashier mini programs; without an id a cashier cannot be opened. */
export const SORVIK_APP_ID = env.VITE_SORVIK_APP_ID || ''
export const GUOTONG_APP_ID = env.VITE_GUOTONG_APP_ID || ''

/** The outside coffee brand whose orders the platform's agents place. */
export const COFFEE_BRAND = env.VITE_COFFEE_BRAND || ''

/** What the branch finder is opened for without a brand, and the city it looks in while no place is known. */
export const FINDER_BRAND = env.VITE_FINDER_BRAND || 'mcdonalds'
export const FINDER_CITY = env.VITE_FINDER_CITY || '青岛'
/** Whose branches a chain's member home lists while no place is known */
export const CHAIN_CITY = env.VITE_CHAIN_CITY || '佛山'

/** The store whose red packets the category tab offers to upgrade */
export const CATEGORY_TAB_SID = env.VITE_CATEGORY_TAB_SID || '6'

/** The shop category whose stores are the same wherever the user is */
export const PLACELESS_CID = env.VITE_PLACELESS_CID || '740220'

/** The store that sells the tickets to sights */
export const TICKET_SID = Number(env.VITE_TICKET_SID || 6)

/** The cinema city of who lives in none of the listed ones */
export const DEFAULT_CINEMA_CITY = env.VITE_CINEMA_CITY || '2'
export const CINEMA_BANNER = env.VITE_CINEMA_BANNER || `${staticUrl}banners/cinema.svg`
/** Beside a cinema's name in the orders: of tickets at a special price, and of those that come at once */
export const CINEMA_ICON = env.VITE_CINEMA_ICON || `${staticUrl}icons/ticket.svg`
export const FAST_CINEMA_ICON = env.VITE_FAST_CINEMA_ICON || `${staticUrl}icons/high-voltage.svg`

/** The city whose airports the transfers serve, and the picture above their booking */
export const AIRPORT_CITY = env.VITE_AIRPORT_CITY || '吉隆坡'
export const AIRPORT_BANNER = env.VITE_AIRPORT_BANNER || `${staticUrl}banners/airport.svg`

/** The store whose own app begins with the list of rental cars: nothing lies behind that page there. */
export const RENTAL_SID = env.VITE_RENTAL_SID || '1810597'

/** What plays while a group chain is open */
export const CHAIN_MUSIC = env.VITE_CHAIN_MUSIC || `${staticUrl}music/chain.wav`

/** Heard when a stamp has landed on the screen */
export const STAMP_SOUND = env.VITE_STAMP_SOUND || `${staticUrl}sounds/stamp.wav`

/** Heard when a parcel's code has been read */
export const SCAN_SOUND = `${staticUrl}upload/scan-video.mp3`

/** The web map of the address pages; without a key they work without a map. */
export const MAP_KEY = env.VITE_MAP_KEY || ''
export const MAP_SCRIPT = env.VITE_MAP_SCRIPT || 'https://maps.googleapis.com/maps/api/js'

/** Where merchants get the app that is theirs */
export const MERCHANT_APP_URL = env.VITE_MERCHANT_APP_URL || `${BASE_URL}api/merchant-app`

export * from './storage-keys'
