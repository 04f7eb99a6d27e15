import { onScopeDispose, ref, watch } from 'vue'
import { getNearAddressPoisApi } from '@/api/address'
import { getDIYStoreListDataApi } from '@/api/home'
import type { Id } from '@/api/wire'
import { usePagedList } from '@/base/usePagedList'
import { hasUsablePosition } from '@/common/address/authorizationLocation'
import { isKnownPoint } from '@/common/address/place'
import { appEvents } from '@/common/events'
import { toStoreSummary } from '@/common/store/summary'
import type { KnownPosition } from '@/components/judge-location/useLocationCheck'
import { PLACELESS_CID } from '@/config'
import { onShow } from '@/platform/page-hooks'
import { isLoginExpired } from '@/utils/request'
import { showToast } from '@/utils/toast'
import { getLocationInfoFromCache, setLocationInfoToCache } from '@/utils/user-cache'

const DEFAULT_ORDER = { type: 'default', order: '' }

/** Gives the device's new position its address, unless the user has moved on to another place. */
async function nameThePlace({ lat, lng, address }: KnownPosition) {
  if (address || !isKnownPoint({ lat, lng })) return
  try {
    const found = await getNearAddressPoisApi({ latitude: lat, longitude: lng })
    const now = getLocationInfoFromCache()
    if (now.lat === lat && now.lng === lng) setLocationInfoToCache({ lat, lng, address: found.address })
  } catch (error) {
    console.warn('[store-list]获取地址失败', error)
  }
}

/** The stores of a category around the user, who is looked for first. */
export function useCategoryStores(
  first: Id,
  /** What stands above the stores and would push them away */
  above?: Promise<unknown>,
) {
  const cid = ref(first)
  const keyword = ref('')
  let searched = ''

  const list = usePagedList({
    load: async (page, psize) => {
      const query = { cid: cid.value, page, psize, sortExtra: DEFAULT_ORDER, keyword: searched }
      const [{ stores }] = await Promise.all([getDIYStoreListDataApi(query), above])
      // By category every store tells its fees and its distance.
      return stores?.map(row => ({ ...toStoreSummary(row), show_store_info: '' }))
    },
    key: ({ id }) => id,
  })
  watch(list.error, error => {
    if (error && !error.told && !isLoginExpired(error)) showToast({ title: '获取商家列表失败' })
  })

  // Three decimals are a hundred metres: a shorter way changes no list.
  let lookedFrom = ''
  function lookAround() {
    const { lat, lng } = getLocationInfoFromCache()
    const here = [lat, lng].map(degrees => degrees.toFixed(3)).join()
    if (here === lookedFrom) return
    lookedFrom = here
    list.refresh()
  }

  const isLocating = ref(String(first) !== PLACELESS_CID)
  watch(isLocating, isOn => isOn || lookAround())
  onShow(reason => {
    if (reason === 'return' && !isLocating.value) lookAround()
  })
  onScopeDispose(appEvents.on('located', lookAround))
  if (!isLocating.value || hasUsablePosition()) lookAround()

  /** What stands in the field counts for the whole list from here on. */
  function search() {
    searched = keyword.value.trim()
    list.restart()
  }

  return {
    cid,
    keyword,
    list,
    isLocating,
    lookAround,
    nameThePlace,
    search,
    choose(id: Id) {
      cid.value = id
      search()
    },
  }
}
