import type { StayPosition } from '@/api/tour'
import type { Point } from '@/common/address/place'

/** A place on the map takes both values: as a pair, or as one text. */
export function pointOf(position?: StayPosition): Point | undefined {
  const [lat, lng] = typeof position === 'string' ? position.split(',').map(Number) : [position].flat()
  return lat && lng ? { lat: Number(lat), lng: Number(lng) } : undefined
}
