import { computed, ref, shallowRef } from 'vue'
import { getAddressInfoWithKeyword } from '@/api/address'
import {
  isKnownPoint,
  locateOnMap,
  type Place,
  type Point,
  toDevicePoint,
  toPlace,
} from '@/common/address/place'
import { usePlaceSearch } from '@/common/address/usePlaceSearch'
import { findPlaceAt, hasWebMap, searchMapPlaces } from '@/common/address/web-map'
import { onLoad, usePage } from '@/platform/page-hooks'
import { closePage } from '@/platform/pages'
import { navPage, pageUrl } from '@/utils/route'
import { showToast } from '@/utils/toast'
import { getLocationInfoFromCache } from '@/utils/user-cache'

/** A place found on the web map: by a tap or by its name. Without the map the names alone do. */
export function useMapPlace() {
  const page = usePage()
  const isMapMissing = ref(!hasWebMap)
  const center = shallowRef<Point>()
  const point = shallowRef<Point>()
  /** What stands at the marker */
  const place = shallowRef<Place>()
  let newest = 0

  async function lookUp(at: Point) {
    try {
      return await findPlaceAt(at)
    } catch (error) {
      console.error('[add-address]地址查询失败', error)
      return null
    }
  }

  async function addMarker(at: Point, known?: Place) {
    const run = ++newest
    point.value = at
    place.value = undefined
    const found = (await lookUp(at)) ?? known
    if (run !== newest) return
    place.value = found
    if (!found) showToast({ title: '未找到该位置的地址，请换个位置' })
  }

  async function startPoint() {
    const { lat, lng } = page.query
    const asked = { lat: Number(lat), lng: Number(lng) }
    if (isKnownPoint(asked)) return asked
    const known = getLocationInfoFromCache()
    return isKnownPoint(known) ? toDevicePoint(known) : locateOnMap()
  }

  onLoad(async () => {
    if (isMapMissing.value) return
    try {
      const start = await startPoint()
      center.value = start
      addMarker(start)
    } catch (error) {
      console.warn('[add-address]获取定位失败', error)
    }
  })

  const search = usePlaceSearch(
    async (text): Promise<Place[]> =>
      isMapMissing.value ? (await getAddressInfoWithKeyword(text)).map(toPlace) : searchMapPlaces(text),
  )

  /** For the address that waits for it, or for a new one. */
  function confirmAddress(chosen: Place) {
    if (page.channel.emit('result', chosen)) return closePage(page)
    const addressString = JSON.stringify(chosen)
    navPage(pageUrl('/system-page/add-address/index', { addressString }), 'redirect')
  }

  function selectPlace(chosen: Place) {
    if (isMapMissing.value || !center.value) return confirmAddress(chosen)
    addMarker({ lat: chosen.lat, lng: chosen.lng }, chosen)
  }

  return {
    isMapMissing,
    center,
    markers: computed(() => (point.value ? [point.value] : [])),
    place,
    addMarker,
    ...search,
    selectPlace,
    confirmAddress,
  }
}
