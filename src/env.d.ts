/// <reference types="vite/client" />
/// <reference types="vant" />

interface ImportMetaEnv {
  readonly VITE_BASE_URL?: string
  readonly VITE_STATIC_URL?: string
  readonly VITE_UNIACID?: string
  readonly VITE_MD5_KEY?: string
  readonly VITE_LOCK_WEBSOCKET_URL?: string
  readonly VITE_WSS_URL?: string
  readonly VITE_MAP_KEY?: string
  readonly VITE_MAP_SCRIPT?: string
  readonly VITE_SORVIK_APP_ID?: string
  readonly VITE_GUOTONG_APP_ID?: string
  readonly VITE_COFFEE_BRAND?: string
}

declare module '*.vue' {
  import type { DefineComponent } from 'vue'

  const component: DefineComponent<object, object, unknown>
  export default component
}
