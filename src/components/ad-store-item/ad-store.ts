import type { AdStore } from '@/api/home'
import type { DeliveryPrice } from '@/api/store'
import { openStorePage } from '@/common/store/opening'
import { setStorageSync } from '@/platform/storage'

export interface AdGoods {
  id: number
  image: string
  title: string
  price: string
  oldPrice: string
  discount: number | string
}

/** A store that the platform promotes, as its card shows it. */
export interface AdStoreRecord {
  id: number
  title: string
  logo: string
  image: string
  content: string
  deliveryTime: number
  deliveryPrice: DeliveryPrice
  score: number
  sailed: number
  /** 0 and 1 are the two cards; any other value shows none. */
  adType: number
  delivery_type?: number
  is_haodian?: number
  custom_links?: string
  goods: AdGoods[]
}

export const toAdStore = (store: AdStore): AdStoreRecord => ({
  id: store.id,
  title: store.title,
  logo: store.logo,
  image: store.thumb,
  content: store.content,
  deliveryTime: store.delivery_time,
  deliveryPrice: store.delivery_price,
  score: Number(store.score) || 0,
  sailed: store.sailed,
  adType: store.showcsstype,
  delivery_type: store.delivery_type,
  is_haodian: store.is_haodian,
  custom_links: store.custom_links,
  goods: (store.goods ?? []).map(({ id, thumb, title, price, old_price, discount }) => ({
    id,
    image: thumb,
    title,
    price: Number(price).toFixed(2),
    oldPrice: Math.max(Number(old_price) || 0, Number(price)).toFixed(2),
    discount,
  })),
})

/** Only a price that has come down has a former one to strike through. */
export const isReduced = ({ price, oldPrice }: AdGoods) => Number(oldPrice) > Number(price)

/** The promoted store that stands before the store at a position of the list: one after every second store. */
export const adStoreAt = (ads: readonly AdStoreRecord[], position: number) =>
  position > 0 && position % 2 === 0 ? ads[position / 2 - 1] : undefined

/** The store page draws its header from `shop` until its own data arrive. */
export function openAdStore(store: AdStoreRecord) {
  setStorageSync('shop', store)
  openStorePage(store)
}
