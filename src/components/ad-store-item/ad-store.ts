import type { AdStore, BrandStore } from '@/api/home'
import type { DeliveryPrice, ListedGoods } from '@/api/store'
import { twoDecimals } from '@/common/money'
import { openStorePage } from '@/common/store/opening'
import { higherPrice } from '@/components/price/former-price'
import { setStorageSync } from '@/platform/storage'

interface BrandGoods {
  id: number
  image: string
  title: string
  price: string
  oldPrice: string
}

export interface AdGoods extends BrandGoods {
  discount: number | string
}

/** A store that the platform promotes, as its card shows it. */
export interface BrandRecord {
  id: number
  title: string
  logo: string
  image: string
  content: string
  deliveryTime: number
  deliveryPrice: DeliveryPrice
  score: number
  sailed: number
  delivery_type?: number
  is_haodian?: number
  custom_links?: string
  /** The layout of its menu */
  pageShowType?: number
  goods: BrandGoods[]
}

export interface AdStoreRecord extends BrandRecord {
  /** 0 and 1 are the two cards; any other value shows none. */
  adType: number
  goods: AdGoods[]
}

const toGoods = ({ id, thumb, title, price, old_price }: ListedGoods): BrandGoods => ({
  id,
  image: thumb,
  title,
  price: twoDecimals(price),
  oldPrice: twoDecimals(Math.max(Number(old_price) || 0, Number(price))),
})

export const toBrandStore = (store: BrandStore): BrandRecord => ({
  id: store.id,
  title: store.title,
  logo: store.logo,
  image: store.logo,
  content: store.content,
  deliveryTime: store.delivery_time,
  deliveryPrice: store.delivery_price ?? 0,
  score: Number(store.score) || 0,
  sailed: store.sailed,
  delivery_type: store.delivery_type,
  is_haodian: store.is_haodian,
  custom_links: store.custom_links,
  pageShowType: store.pageShowType,
  goods: (store.goods ?? []).map(toGoods),
})

export const toAdStore = (store: AdStore): AdStoreRecord => ({
  ...toBrandStore(store),
  image: store.thumb,
  adType: store.showcsstype,
  goods: (store.goods ?? []).map(goods => ({ ...toGoods(goods), discount: goods.discount })),
})

/** Only a price that has come down has a former one to strike through. */
export const isReduced = ({ price, oldPrice }: BrandGoods) => Boolean(higherPrice(oldPrice, price))

/** The promoted store that stands before the store at a position of the list: one after every second store. */
export const adStoreAt = (ads: readonly AdStoreRecord[], position: number) =>
  position > 0 && position % 2 === 0 ? ads[position / 2 - 1] : undefined

/** The store page draws its header from `shop` until its own data arrive. */
export function openAdStore(store: BrandRecord) {
  setStorageSync('shop', store)
  openStorePage(store)
}
