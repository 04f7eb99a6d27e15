/// <reference types="vite/client" />
/// <reference types="vant" />

interface ImportMetaEnv {
  /**
   * When empty, the page's own origin serves as the server; pictures and sockets without a setting
   * follow it.
   */
  readonly VITE_BASE_URL?: string
  readonly VITE_STATIC_URL?: string
  readonly VITE_WEB_URL?: string
  /**
   * Settings arrive as text; the config turns this one into a number, 1 when empty.
   */
  readonly VITE_UNIACID?: string
  readonly VITE_MD5_KEY?: string
  readonly VITE_LOCK_WEBSOCKET_URL?: string
  readonly VITE_THIRD_LOCK_WEBSOCKET_URL?: string
  readonly VITE_WSS_URL?: string
  readonly VITE_MAP_KEY?: string
  readonly VITE_MERCHANT_APP_URL?: string
  readonly VITE_MAP_SCRIPT?: string
  readonly VITE_SORVIK_APP_ID?: string
  readonly VITE_GUOTONG_APP_ID?: string
  readonly VITE_COFFEE_BRAND?: string
  readonly VITE_FINDER_BRAND?: string
  readonly VITE_FINDER_CITY?: string
  readonly VITE_CHAIN_CITY?: string
  readonly VITE_RENTAL_SID?: string
  readonly VITE_CHAIN_MUSIC?: string
  readonly VITE_CATEGORY_TAB_SID?: string
  readonly VITE_PLACELESS_CID?: string
  readonly VITE_TICKET_SID?: string
  readonly VITE_CINEMA_CITY?: string
  readonly VITE_CINEMA_BANNER?: string
  readonly VITE_CINEMA_ICON?: string
  readonly VITE_FAST_CINEMA_ICON?: string
  readonly VITE_AIRPORT_CITY?: string
  readonly VITE_AIRPORT_BANNER?: string
  readonly VITE_STAMP_SOUND?: string
}
