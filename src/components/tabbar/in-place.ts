/** The paths of the single-store tab; a query may follow them. */
const STORE_TABS = ['/store-page/product-showcase/template-1', '/pages/index/pages/template-1']

export const isStoreTab = (path = '') => STORE_TABS.some(tab => path.includes(tab))

const IN_PLACE = new Set([
  '',
  '/pages/order/order',
  '/user-info-page/becomeMember/becomeMember',
  '/pages/index/pages/circle',
  '/tray-page/tray/index',
  '/cart-page/cart/index',
  '/store-page/category/category',
  '/pages/mine/mine',
  '/pages/index/index',
])

/** Whether a tap shows the tab in the entry page; any other path opens on top of it. */
export const switchesInPlace = (path = '') =>
  !path.includes('miniProgram') && (IN_PLACE.has(path) || isStoreTab(path))
