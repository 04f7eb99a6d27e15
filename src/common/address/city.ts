import { type CityRecord, regeoDetail } from '@/api/movie'
import type { Point } from './place'

/** The name of the city at a point, as the server writes it; an empty text where it knows none. */
export async function cityAt({ lat, lng }: Point): Promise<string> {
  const { regeocode } = await regeoDetail({ lat, lng })
  const { city, province } = regeocode?.addressComponent ?? {}
  // A city that is a province of its own has no city in it: the field is then an empty list.
  return city?.length ? city : (province ?? '').replace('市', '')
}

/** A located name may carry more than the city's own: "青岛市". */
export const findCity = (cities: readonly CityRecord[], name: string) =>
  cities.findLast(({ cityName }) => cityName && name.includes(cityName))
