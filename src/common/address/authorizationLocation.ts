import { locationByIpApi } from '@/api/address'
import { aside } from '@/base/aside'
import { devicePoint, isKnownPoint, type Point } from '@/common/address/place'
import { appEvents } from '@/common/events'
import { openAppSettings } from '@/platform/device'
import { isLocationAllowed } from '@/platform/location'
import { getLocationInfoFromCache, setLocationInfoToCache } from '@/utils/user-cache'

/** What stood in the way of a position. */
interface LocationFailure {
  /** The device's location is switched off or refused for the app. */
  closeSystemLocation?: true
  /** Neither the device nor the server could tell the position. */
  closeAppLocation?: true
}

export const hasUsablePosition = () => isKnownPoint(getLocationInfoFromCache())

/** A little more than the phone gives itself (ms): its question to the user may stay open. */
const PATIENCE = 10_000

/** Keeps where the phone is, or else where its network is; what the phone tells later is still taken. */
async function keepPosition() {
  // Its address may be found meanwhile.
  const cached = () => {
    const { lat, lng } = getLocationInfoFromCache()
    return `${lat},${lng}`
  }
  let before = cached()
  /** A place that the user chose meanwhile stays. */
  function keep({ lat, lng, address }: Point & { address?: string }) {
    if (cached() !== before) return false
    setLocationInfoToCache({ lat, lng, address })
    before = cached()
    return true
  }

  let isLate = false
  let isFixed = false
  const fix = devicePoint().then(point => {
    isFixed = true
    if (keep(point) && isLate) appEvents.emit('located')
  })
  await aside(fix, undefined, '[location]设备定位失败', PATIENCE)
  if (isFixed) return
  isLate = true
  const place = await aside(locationByIpApi(), null, '[location]网络定位失败', PATIENCE)
  if (isFixed) return
  if (!place?.lat || !place.lng) throw new Error('无法获取位置')
  keep({ lat: place.lat, lng: place.lng, address: place.address })
}

/** Whoever asks while a search is on its way joins it. */
let search: Promise<void> | null = null
function _getLocationInfo() {
  search ??= keepPosition().finally(() => {
    search = null
  })
  return search
}

/** Resolves with a usable position in the cache, old or new; rejects with a `LocationFailure`. */
export async function checkHasPositionInfo(force = false) {
  if (!force && hasUsablePosition()) return
  if (!(await isLocationAllowed())) throw { closeSystemLocation: true } satisfies LocationFailure
  await _getLocationInfo().catch(error => {
    console.error('[location]获取位置失败', error)
    throw { closeAppLocation: true } satisfies LocationFailure
  })
}

/** Resolves when the user comes back from the app's permission settings. */
export async function _openScopeSettingPage() {
  try {
    await openAppSettings()
  } catch (error) {
    console.error('设置定位权限失败', error)
    throw error
  }
}
