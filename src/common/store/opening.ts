import type { StoreSummary } from '@/api/store'
import type { Id } from '@/api/wire'
import { navigateBack } from '@/platform/pages'
import { setStorageSync } from '@/platform/storage'
import { navPage, pageUrl } from '@/utils/route'

interface LinkedStore {
  id: Id
  /** 1: a group-buy store, 2: a store that opens its own link. */
  is_haodian?: number
  custom_links?: string
}

type OpenableStore = LinkedStore & Partial<Pick<StoreSummary, 'store_type' | 'store_diy_page_id'>>

export interface StoreVisit {
  goods_id?: Id
  store_type?: Id
  /** "special": the user comes for an offer. */
  navType?: string
  /** A voucher that the order redeems, and where it was bought */
  encrypted_data?: string
  write_off_type?: string
}

/** The page that a store's kind asks for; `goods_id` puts the store page at that goods. */
export function storePageLink(
  { id, is_haodian, custom_links }: LinkedStore,
  { store_type, ...visit }: StoreVisit = {},
) {
  if (is_haodian === 1) return pageUrl('/store-page/groupBuyingFood/groupBuyingFood', { sid: id, store_type })
  if (is_haodian === 2 && custom_links) return custom_links
  return pageUrl('/store-page/product-showcase/template-1', { sid: id, ...visit })
}

export const openStorePage = (store: LinkedStore, visit?: StoreVisit) => navPage(storePageLink(store, visit))

/** Opens a store from its card. The store page draws its header from `shop` until its own data arrive. */
export function openStore(store: OpenableStore, goodsId: Id = '') {
  setStorageSync('shop', store)
  const { store_type, store_diy_page_id = 0 } = store
  if (store_diy_page_id > 0) navPage(pageUrl('/diy-page/index', { id: store_diy_page_id }))
  else openStorePage(store, { goods_id: goodsId, store_type })
}

/** Hands a store back to the page that asked for one. */
export function pickStore({ id, title }: Pick<StoreSummary, 'id' | 'title'>) {
  setStorageSync('updataStoreCircle', { id, title })
  navigateBack()
}
