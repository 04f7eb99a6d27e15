import { ref } from 'vue'
import { type CityRecord, getCity1 } from '@/api/movie'
import { aside } from '@/base/aside'
import { cityAt, findCity } from '@/common/address/city'
import type { Point } from '@/common/address/place'
import { appEvents } from '@/common/events'
import { onUnload } from '@/platform/page-hooks'
import { keepCinemaCity } from './booking'

interface CityOptions {
  /** `isChosen`: by the user, not by their position */
  onChange: (isChosen: boolean) => void
}

/** The city whose films are shown: the user's own until another is chosen. */
export function useCinemaCity({ onChange }: CityOptions) {
  const label = ref('')
  const city = ref<CityRecord>()
  let isChosen = false

  function enter(found?: CityRecord) {
    city.value = found
    keepCinemaCity(found)
    onChange(isChosen)
  }

  async function showName(point: Point) {
    const name = await cityAt(point)
    // The user was quicker.
    if (!isChosen) label.value = name
    return name
  }

  async function find(point: Point) {
    const [name, cities] = await Promise.all([showName(point), getCity1()])
    const found = findCity(cities, name)
    if (found && !isChosen) enter(found)
  }

  /** There are films without a city too; one that is found late brings its own. */
  async function locate(point: Point) {
    await aside(find(point), undefined, '[cinema]定位城市失败')
    if (!isChosen && !city.value) enter()
  }

  onUnload(
    appEvents.on('city', ({ cityPinyin = '', ...record }) => {
      isChosen = true
      label.value = record.cityName
      enter({ ...record, cityPinyin })
    }),
  )

  return { label, city, locate }
}
