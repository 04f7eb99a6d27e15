import { computed, ref, shallowRef, watch } from 'vue'
import {
  type AdImage,
  getDIYStoreListAdStoreDataApi,
  getDIYStoreListDataApi,
  getStoreAdImageApi,
} from '@/api/home'
import { usePagedList } from '@/base/usePagedList'
import { toStoreSummary } from '@/common/store/summary'
import { type AdStoreRecord, toAdStore } from '@/components/ad-store-item/ad-store'
import { isOn, type StoreListConfig } from '@/components/diy/blocks'
import { getLocationInfoFromCache } from '@/utils/user-cache'

const PAGE_SIZE = 15
/** What most designs ask for: on the very first start the list need not wait for the design. */
const USUAL_CONFIG: StoreListConfig = { type: 1, status: 1, isShowGoodsBanner: 5 }

const filtersOf = (config: StoreListConfig, tabIndex: number) =>
  isOn(config.status)
    ? {
        is_recommend: config.isRecommend ?? 0,
        is_stick: config.isStick ?? 0,
        isShowGoodsBanner: config.isShowGoodsBanner ?? 0,
        cids: isOn(config.isChooseCid) ? (config.cids ?? []) : [],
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
      is_random === 0 ? position_index - 1 : Math.floor(Math.random() * storeCount),
      image,
    ]),
  )
}

/** The stores around the user, with what the platform promotes among them. */
export function useHomeStores(design: () => StoreListConfig | undefined, isDesignKnown: () => boolean) {
  const tabIndex = ref(0)
  const adStores = shallowRef<AdStoreRecord[]>([])
  const adImages = shallowRef(new Map<number, string>())
  /** Whose surroundings the list shows; empty before the first load. */
  let place = ''

  const config = computed(() => (isDesignKnown() ? design() : USUAL_CONFIG))
  const filters = computed(() => config.value && filtersOf(config.value, tabIndex.value))

  const list = usePagedList({
    pageSize: PAGE_SIZE,
    load: async page => {
      const { stores } = await getDIYStoreListDataApi({
        page,
        psize: PAGE_SIZE,
        order_by: 'displayorder',
        from: 'home',
        ...filters.value,
      })
      return stores?.map(toStoreSummary)
    },
    key: ({ id }) => id,
  })

  async function loadAdStores() {
    const { brandStores = [] } = await getDIYStoreListAdStoreDataApi()
    adStores.value = shuffle(brandStores.map(toAdStore).filter(({ id }) => id > 0))
  }
  async function loadAdImages() {
    const { list: images = [], storeListNum = 0 } = await getStoreAdImageApi()
    adImages.value = placeAdImages(images, storeListNum)
  }

  /** Loads the list around the position in the cache. Only at the same place do the shown stores stay meanwhile. */
  async function start() {
    const { lat, lng } = getLocationInfoFromCache()
    const here = `${lat},${lng}`
    const isSamePlace = here === place
    place = here
    if (!isSamePlace) adStores.value = []
    for (const load of [loadAdStores, loadAdImages])
      load().catch(error => console.warn('[home-page]获取推广失败', error))
    if (config.value) await (isSamePlace ? list.refresh() : list.restart())
  }

  // Another tab or another design: another list.
  watch(
    () => JSON.stringify(filters.value),
    () => {
      if (place && config.value) list.restart()
    },
  )

  return { ...list, tabIndex, adStores, adImages, start }
}
