import { computed, ref, shallowRef } from 'vue'
import { getDefaultAgentApi, getNearAddressPoisApi } from '@/api/address'
import { checkHasPositionInfo, hasUsablePosition } from '@/base/authorizationLocation'
import { isLocationAllowed } from '@/platform/location'
import {
  clearCacheLocationInfo,
  getLocationInfoFromCache,
  type LocationInfo,
  setLocationInfoToCache,
} from '@/utils/user-cache'

/** Where the user is or wants to be served. `onMove` runs for every new position. */
export function useHomeLocation(onMove: () => void) {
  const position = shallowRef<LocationInfo | null>(null)
  /** The check with its dialog runs; the dialog comes once, later looks are silent. */
  const isLocating = ref(false)
  const areaTitle = ref('')
  const isNaming = ref(false)
  let hasAsked = false

  const isAt = ({ lat, lng }: LocationInfo) => position.value?.lat === lat && position.value.lng === lng

  async function findAddress(place: LocationInfo) {
    isNaming.value = true
    const answer = await getNearAddressPoisApi({ latitude: place.lat, longitude: place.lng }).catch(error => {
      console.warn('[home-page]获取地址失败', error)
      return null
    })
    if (isAt(place) && answer?.address) {
      position.value = { ...place, address: answer.address }
      setLocationInfoToCache(position.value)
    } else if (isAt(place)) {
      const area = await getDefaultAgentApi().catch(() => null)
      areaTitle.value = area?.title ?? ''
    }
    isNaming.value = false
  }

  /** Takes the position from the device's cache; without a usable one there is none. */
  function takePosition() {
    if (!hasUsablePosition()) {
      position.value = null
      return
    }
    const place = getLocationInfoFromCache()
    const moved = !isAt(place)
    position.value = place
    if (moved) onMove()
    if (!place.address && (moved || !isNaming.value)) findAddress(place)
  }

  function updateAddressInfo() {
    const { expireTime } = getLocationInfoFromCache()
    if (expireTime && expireTime < Date.now()) {
      clearCacheLocationInfo()
      position.value = null
      hasAsked = false
    }
    if (hasUsablePosition()) takePosition()
    else if (isLocating.value) return
    else if (hasAsked) checkHasPositionInfo().then(takePosition, () => console.info('[home-page]仍没有位置'))
    else {
      hasAsked = true
      isLocating.value = true
    }
  }

  // The first start waits for nothing longer than for its position: the device's part is fetched ahead.
  if (!hasUsablePosition()) isLocationAllowed()

  return {
    position,
    isLocating,
    address: computed(() => position.value?.address || areaTitle.value),
    isSearching: computed(() => isLocating.value || isNaming.value),
    takePosition,
    updateAddressInfo,
  }
}
