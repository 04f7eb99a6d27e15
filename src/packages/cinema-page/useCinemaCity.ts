import { ref } from 'vue'
import { type CityRecord, getCity1 } from '@/api/movie'
import { cityAt, findCity } from '@/common/address/city'
import type { Point } from '@/common/address/place'
import { appEvents } from '@/common/events'
import { onUnload } from '@/platform/page-hooks'
import { keepCinemaCity } from './booking'

/** The city whose films are shown: the user's own until another is chosen. */
export function useCinemaCity({ onChange }: { onChange: () => void }) {
  const label = ref('')
  const city = ref<CityRecord>()
  let isChosen = false

  function enter(found?: CityRecord) {
    city.value = found
    keepCinemaCity(found)
    onChange()
  }

  async function locate(point: Point) {
    try {
      const [name, cities] = await Promise.all([cityAt(point), getCity1()])
      // The user was quicker.
      if (isChosen) return
      label.value = name
      enter(findCity(cities, name) ?? city.value)
    } catch (error) {
      console.warn('[cinema]定位城市失败', error)
      if (!isChosen) enter(city.value)
    }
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
