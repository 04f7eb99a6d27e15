/*
 * Ties each kind of tab to its content: which of the content's methods stands for showing,
 * reaching the bottom, scrolling and refreshing, and which component draws it. A kind leads to
 * method names through the table, and those names are looked up on a content whose methods are all
 * optional. The home's component is imported with this module, while the others are reached
 * through loaders that fetch their code when called.
 */
import type { Component } from 'vue'
import HomeTab from './components/home/HomeTab.vue'
import type { StoreTabParameters } from './store-tab'
import type { TabKind } from './tabs'

interface ScrollPosition {
  scrollTop: number
}

/** What the contents offer to the entry page; each has some of it. */
export interface TabContent {
  _handlePageShowEvent?: () => unknown
  refreshPageData?: () => unknown
  loadMoreStoreData?: () => unknown
  _handleScrollEvent?: (position: ScrollPosition) => unknown
  reLoadOrderData?: () => unknown
  loadMoreOrder?: () => unknown
  handleRefreshDataEvent?: () => unknown
  reloadMealRedPacket?: () => unknown
  diyOnShow?: () => unknown
  loadMoreCircle?: () => unknown
  pageScrollCircle?: (position: ScrollPosition) => unknown
  onShowEvent?: (store?: StoreTabParameters) => unknown
  handleUnShow?: () => unknown
  loadMoreCart?: () => unknown
  loadMoreTemplate1?: () => unknown
  onPageScrollEvent?: (position: ScrollPosition) => unknown
}

interface Operations {
  show: '_handlePageShowEvent' | 'reLoadOrderData' | 'reloadMealRedPacket' | 'diyOnShow' | 'onShowEvent'
  bottom?: 'loadMoreStoreData' | 'loadMoreOrder' | 'loadMoreCircle' | 'loadMoreCart' | 'loadMoreTemplate1'
  scroll?: '_handleScrollEvent' | 'pageScrollCircle' | 'onPageScrollEvent'
  /** A pull from the top loads the content anew. */
  refresh?: 'refreshPageData' | 'reLoadOrderData'
}

/**
 * The Record type makes a new kind fail to compile until it has an entry. An operation left out
 * means the kind has none: "meal" has only a show method. For "order", showing and refreshing are
 * the same reload.
 */
export const OPERATIONS: Record<TabKind, Operations> = {
  home: {
    show: '_handlePageShowEvent',
    bottom: 'loadMoreStoreData',
    scroll: '_handleScrollEvent',
    refresh: 'refreshPageData',
  },
  order: { show: 'reLoadOrderData', bottom: 'loadMoreOrder', refresh: 'reLoadOrderData' },
  meal: { show: 'reloadMealRedPacket' },
  circle: { show: 'diyOnShow', bottom: 'loadMoreCircle', scroll: 'pageScrollCircle' },
  tray: { show: 'onShowEvent' },
  cart: { show: 'onShowEvent', bottom: 'loadMoreCart' },
  category: { show: 'onShowEvent' },
  store: { show: 'onShowEvent', bottom: 'loadMoreTemplate1', scroll: 'onPageScrollEvent' },
  mine: { show: 'onShowEvent' },
}

// components/order/OrderTab.vue is the content of the kind "order", and so on; the home comes with the page.
const loaders = import.meta.glob<Component>(['./components/*/*Tab.vue', '!./components/home/HomeTab.vue'], {
  import: 'default',
})
/**
 * "order" gives ./components/order/OrderTab.vue. The result must equal a key of the glob exactly,
 * capital letter included, or no loader is found.
 */
const fileOf = (kind: TabKind) =>
  `./components/${kind}/${kind.charAt(0).toUpperCase()}${kind.slice(1)}Tab.vue`

export const contentAtHand = (kind: TabKind | null): Component | null => (kind === 'home' ? HomeTab : null)
/**
 * Gives the loader itself, uncalled. The result is undefined for null and also for "home", whose
 * file the glob leaves out, so the home has to come from contentAtHand.
 */
export const contentLoader = (kind: TabKind | null) => (kind ? loaders[fileOf(kind)] : undefined)
