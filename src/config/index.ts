// What differs between deployments. Every value comes from the environment of the build;
// the defaults fit the development server, which serves the app and its API on one origin.
const env = import.meta.env
const origin = globalThis.location?.origin ?? 'http://localhost'
const socketOrigin = origin.replace(/^http/, 'ws')

const withSlash = (address: string) => (address.endsWith('/') ? address : `${address}/`)

export const BASE_URL = withSlash(env.VITE_BASE_URL || origin)
export const staticUrl = withSlash(env.VITE_STATIC_URL || `${origin}/static`)
/** Signs the Apple sign-in request; without a value that sign-in is not offered. */
export const MD5key = env.VITE_MD5_KEY || ''
export const UNIACID = Number(env.VITE_UNIACID || 1)
export const LOCK_WEBSOCKET_URL = env.VITE_LOCK_WEBSOCKET_URL || `${socketOrigin}/ws/lock`
export const WSS_URL = env.VITE_WSS_URL || `${socketOrigin}/ws/table-cart`
/** The two cashier mini programs; without an id a cashier cannot be opened. */
export const SORVIK_APP_ID = env.VITE_SORVIK_APP_ID || ''
export const GUOTONG_APP_ID = env.VITE_GUOTONG_APP_ID || ''

/** The outside coffee brand whose orders the platform's agents place. */
export const COFFEE_BRAND = env.VITE_COFFEE_BRAND || ''

/** The web map of the address pages; without a key they work without a map. */
export const MAP_KEY = env.VITE_MAP_KEY || ''
export const MAP_SCRIPT = env.VITE_MAP_SCRIPT || 'https://maps.googleapis.com/maps/api/js'

export const getTicketAcid = () => UNIACID

export * from './storage-keys'
