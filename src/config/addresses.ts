type AddressSettings = Pick<
  ImportMetaEnv,
  | 'VITE_BASE_URL'
  | 'VITE_STATIC_URL'
  | 'VITE_WEB_URL'
  | 'VITE_LOCK_WEBSOCKET_URL'
  | 'VITE_THIRD_LOCK_WEBSOCKET_URL'
  | 'VITE_WSS_URL'
>

/** From where the phone shells show the app: nobody else can open these. */
const SHELLS = ['https://localhost', 'capacitor://localhost']

const withSlash = (address: string) => (address.endsWith('/') ? address : `${address}/`)

/** Every address of the platform. Those without a setting of their own follow the server's. */
export function addressesOf(settings: AddressSettings, page: Pick<Location, 'origin' | 'pathname'>) {
  const server = withSlash(settings.VITE_BASE_URL || page.origin)
  const sockets = `${server.replace(/^http/, 'ws')}ws`
  return {
    server,
    pictures: withSlash(settings.VITE_STATIC_URL || `${server}static`),
    /** Where anybody can open the app's pages */
    web: settings.VITE_WEB_URL || (SHELLS.includes(page.origin) ? server : `${page.origin}${page.pathname}`),
    storeLockers: settings.VITE_LOCK_WEBSOCKET_URL || `${sockets}/lock`,
    courierLockers: settings.VITE_THIRD_LOCK_WEBSOCKET_URL || `${sockets}/third-lock`,
    tableCarts: settings.VITE_WSS_URL || `${sockets}/table-cart`,
  }
}
