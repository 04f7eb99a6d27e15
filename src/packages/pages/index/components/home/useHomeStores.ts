import { computed, ref, shallowRef, watch } from 'vue'
import {
  type AdImage,
  getDIYStoreListAdStoreDataApi,
  getDIYStoreListDataApi,
  getStoreAdImageApi,
} from '@/api/home'
import { hasUsablePosition } from '@/base/authorizationLocation'
import { usePagedList } from '@/base/usePagedList'
import { toStoreSummary } from '@/common/store/summary'
import { type AdStoreRecord, toAdStore } from '@/components/ad-store-item/ad-store'
import type { StoreListConfig } from '@/components/diy/blocks'

const PAGE_SIZE = 15
/** What most designs ask for: on the very first start the list need not wait for the design. */
const USUAL_CONFIG: StoreListConfig = { type: 1, status: 1, isShowGoodsBanner: 5 }

const filtersOf = (config: StoreListConfig, tabIndex: number) =>
  Number(config.status) === 1
    ? {
        is_recommend: config.isRecommend ?? 0,
        is_stick: config.isStick ?? 0,
        isShowGoodsBanner: config.isShowGoodsBanner ?? 0,
        cids: Number(config.isChooseCid) === 1 ? (config.cids ?? []) : [],
        tabIndex,
      }
    : {}

export function shuffle<T>(list: readonly T[]): T[] {
  return list
    .map(item => ({ item, order: Math.random() }))
    .sort((a, b) => a.order - b.order)
    .map(({ item }) => item)
}

/** Ad pictures by the position of the store they follow. */
export function placeAdImages(list: readonly AdImage[], storeCount: number): Map<number, string> {
  return new Map(
    list.map(({ image, is_random, position_index }) => [
      Number(is_random) === 0 ? position_index - 1 : Math.floor(Math.random() * storeCount),
      image,
    ]),
  )
}

/** The stores around the user, with what the platform promotes among them. */
export function useHomeStores(design: () => StoreListConfig | undefined, isDesignKnown: () => boolean) {
  const tabIndex = ref(0)
  const adStores = shallowRef<AdStoreRecord[]>([])
  const adImages = shallowRef(new Map<number, string>())
  let isStarted = false

  const config = computed(() => (isDesignKnown() ? design() : USUAL_CONFIG))
  const filters = computed(() => config.value && filtersOf(config.value, tabIndex.value))

  const list = usePagedList({
    pageSize: PAGE_SIZE,
    load: async page => {
      // Without a position the server would take a point off Africa for the user's.
      if (!hasUsablePosition()) throw new Error('没有位置')
      const { stores } = await getDIYStoreListDataApi({
        page,
        psize: PAGE_SIZE,
        order_by: 'displayorder',
        from: 'home',
        ...filters.value,
      })
      return stores?.map(toStoreSummary)
    },
  })

  async function loadAdStores() {
    const { brandStores = [] } = await getDIYStoreListAdStoreDataApi()
    adStores.value = shuffle(brandStores.map(toAdStore).filter(({ id }) => id > 0))
  }
  async function loadAdImages() {
    const { list: images = [], storeListNum } = await getStoreAdImageApi()
    adImages.value = placeAdImages(images, storeListNum)
  }

  /** Loads the list around the position in the cache; what is shown stays until the new stores are here. */
  async function start() {
    isStarted = true
    for (const load of [loadAdStores, loadAdImages])
      load().catch(error => console.warn('[home-page]获取推广失败', error))
    if (config.value) await list.restart({ keep: true })
  }

  // Another tab or another design: another list.
  watch(
    () => JSON.stringify(filters.value),
    () => {
      if (isStarted && config.value) list.restart()
    },
  )

  // The order may change between two pages, and a store must not stand twice.
  const items = computed(() => [...new Map(list.items.value.map(store => [store.id, store])).values()])

  return { ...list, items, tabIndex, adStores, adImages, start }
}
