import type { CircleRegion } from '@/api/circle'
import { checkHasPositionInfo } from '@/common/address/authorizationLocation'
import { isId } from '@/platform/shape'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { getLocationInfoFromCache } from '@/utils/user-cache'

/** The community page has a region of its own: the rest of the app stays where it is. */
export function keepCircleRegion({ lat, lng }: Pick<CircleRegion, 'lat' | 'lng'>) {
  setStorageSync('circle_lat', lat)
  setStorageSync('circle_lng', lng)
}

/** The region that the user chose for the circles, else where the whole app is. */
export async function circlePosition() {
  const lat = getStorageSync('circle_lat', isId)
  const lng = getStorageSync('circle_lng', isId)
  if (lat && lng) return { lat, lng }
  // A link may open the page before the app knows where it is.
  await checkHasPositionInfo().catch(() => console.info('[circle]没有位置'))
  return getLocationInfoFromCache()
}
