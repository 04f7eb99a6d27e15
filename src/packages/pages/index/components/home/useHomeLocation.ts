import { computed, onScopeDispose, ref, shallowRef, watch } from 'vue'
import { getDefaultAgentApi, getNearAddressPoisApi } from '@/api/address'
import { checkHasPositionInfo, hasUsablePosition } from '@/common/address/authorizationLocation'
import { isKnownPoint } from '@/common/address/place'
import { appEvents } from '@/common/events'
import {
  clearCacheLocationInfo,
  getLocationInfoFromCache,
  type LocationInfo,
  setLocationInfoToCache,
} from '@/utils/user-cache'

/** ms after which the check with its dialog joins a search that takes its time */
const PATIENCE = 1000

/**
 * Where the user is or wants to be served. `onMove` runs for every new position. For a user whom nobody finds the
 * platform has a default area, with stores of its own.
 */
export function useHomeLocation(onMove: () => Promise<unknown>) {
  /** Null until the first search has ended. */
  const position = shallowRef<LocationInfo | null>(null)
  const isFinding = ref(false)
  /** The check with its dialog is on; the dialog comes once, later looks are silent. */
  const needsHelp = ref(false)
  const areaTitle = ref('')
  const isNaming = ref(false)
  let hasAsked = false

  const isAt = ({ lat, lng }: LocationInfo) => position.value?.lat === lat && position.value.lng === lng

  async function findAddress(place: LocationInfo) {
    isNaming.value = true
    const answer = isKnownPoint(place)
      ? await getNearAddressPoisApi({ latitude: place.lat, longitude: place.lng }).catch(error => {
          console.warn('[home-page]获取地址失败', error)
          return null
        })
      : null
    if (isAt(place) && answer?.address) {
      position.value = { ...place, address: answer.address }
      setLocationInfoToCache(position.value)
    } else if (isAt(place)) {
      const area = await getDefaultAgentApi().catch(error => {
        console.warn('[home-page]获取默认区域失败', error)
        return null
      })
      areaTitle.value = area?.title ?? ''
    }
    isNaming.value = false
  }

  /** Takes the position from the device's cache; the answer is the load that a new one starts. */
  function takePosition() {
    const place = getLocationInfoFromCache()
    const moved = !isAt(place)
    position.value = place
    const loading = moved ? onMove() : undefined
    if (!place.address && (moved || !isNaming.value)) findAddress(place)
    return loading
  }

  /** Most phones just tell where they are; the check comes in when one doesn't, or takes its time. */
  async function findPosition() {
    isFinding.value = true
    const timer = setTimeout(() => {
      needsHelp.value = !hasAsked
    }, PATIENCE)
    try {
      await checkHasPositionInfo()
      takePosition()
    } catch {
      console.info('[home-page]没有位置')
      needsHelp.value = !hasAsked
    }
    clearTimeout(timer)
    hasAsked = true
    isFinding.value = false
  }

  function updateAddressInfo() {
    const { expireTime } = getLocationInfoFromCache()
    if (expireTime && expireTime < Date.now()) {
      clearCacheLocationInfo()
      position.value = null
      hasAsked = false
    }
    if (hasUsablePosition()) takePosition()
    else if (!isFinding.value && !needsHelp.value) findPosition()
  }

  // However the check has ended, the home goes on.
  watch(needsHelp, isOn => isOn || takePosition())
  onScopeDispose(appEvents.on('located', takePosition))

  return {
    position,
    needsHelp,
    address: computed(() => position.value?.address || areaTitle.value),
    isSearching: computed(() => isFinding.value || needsHelp.value || isNaming.value),
    takePosition,
    updateAddressInfo,
  }
}
