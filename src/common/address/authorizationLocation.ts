import { locationByIpApi } from '@/api/address'
import { isKnownPoint, locateDevice } from '@/common/address/place'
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

async function findPosition() {
  const point = await locateDevice().catch(() => null)
  if (point) return point
  const place = await locationByIpApi()
  if (!place.lat || !place.lng) throw new Error('无法获取位置')
  return { lat: place.lat, lng: place.lng }
}

/** A place that the user chose while the fix was on its way stays. */
async function keepPosition() {
  const before = JSON.stringify(getLocationInfoFromCache())
  const position = await findPosition()
  if (JSON.stringify(getLocationInfoFromCache()) === before) setLocationInfoToCache(position)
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
