import type { AddressPlace } from '@/api/address'
import { getLocation } from '@/platform/location'
import { withinTime } from '@/platform/time-limit'
import { toGcj02, toWgs84 } from '@/utils/geo'

export interface Point {
  lat: number
  lng: number
}

export interface Place extends Point {
  address: string
  /** A point of interest; many places have none. */
  name?: string
}

const isKnownDegree = (degree: number) => Number.isFinite(degree) && degree !== 0 && degree !== 1

/** The app's records say 0 or 1 where no position was found. */
export const isKnownPoint = ({ lat, lng }: Point) => isKnownDegree(lat) && isKnownDegree(lng)

export const toPlace = ({ location_x, location_y, address, name }: AddressPlace & { name?: string }) => ({
  lat: location_x,
  lng: location_y,
  address,
  name,
})

/** Where the phone is, once the user has answered its question: that may take any time. */
export async function devicePoint(): Promise<Point> {
  const { latitude, longitude } = await getLocation()
  const [lng, lat] = toGcj02(longitude, latitude)
  return { lat, lng }
}

/** ms: a little more than the phone gives itself */
const FIX_TIME = 10_000

/** Where the phone is now. The place that stores are listed for stays as the user chose it. */
export const locateDevice = () => withinTime(FIX_TIME, devicePoint)

/** The same in the degrees of devices and the web map */
export async function locateOnMap(): Promise<Point> {
  const { latitude, longitude } = await withinTime(FIX_TIME, getLocation)
  return { lat: latitude, lng: longitude }
}

/** A point of the platform as devices and the web map speak of it. */
export function toDevicePoint({ lat: platformLat, lng: platformLng }: Point): Point {
  const [lng, lat] = toWgs84(platformLng, platformLat)
  return { lat, lng }
}

/** A place that another page hands over in its link; null when the link holds none. */
export function placeOfQuery(query: Partial<Record<string, string>>): Place | null {
  if (query.addressString) {
    try {
      const { lat, lng, address, name } = JSON.parse(query.addressString)
      return { lat: Number(lat), lng: Number(lng), address: String(address ?? ''), name: String(name ?? '') }
    } catch (error) {
      console.error('[address]地点数据无效', error)
    }
  }
  if (!query.formatted_address) return null
  return {
    lat: Number(query.formatted_address_lat) || 0,
    lng: Number(query.formatted_address_lng) || 0,
    address: query.formatted_address,
  }
}
