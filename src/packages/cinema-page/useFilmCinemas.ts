/*
 * Loads the cinemas that show one film in the user's cinema city. Each load first sees to it that
 * the show dates fit the city and the day, settles on one of them, and only then asks for the
 * list, which depends on that date. A new choice empties the list and loads again.
 */
import { ref, shallowRef } from 'vue'
import { getCinemaList, getMovieShowDate, getRegion } from '@/api/movie'
import type { Id } from '@/api/wire'
import { aside } from '@/base/aside'
import { useLoadOnShow } from '@/base/useLoadOnShow'
import { useLoad } from '@/base/usePageData'
import { getLocationInfoFromCache } from '@/utils/user-cache'
import { formatTime } from '@/utils/util'
import { cinemaCity } from './booking'

const ALL = '全部'

/** The cinemas that show a film, by day and by part of the city. */
export function useFilmCinemas(filmId: Id) {
  /** The cinema's home may find the city while the film is open. */
  const cityId = () => cinemaCity()?.cityId ?? ''
  const dates = shallowRef<string[]>([])
  let loadedFor = ''
  const date = ref('')
  const regions = shallowRef([ALL])
  const region = ref(ALL)

  async function loadRegions(ci: Id) {
    try {
      const found = await getRegion({ ci, filmId, date: date.value })
      regions.value = [...new Set([ALL, ...found.map(({ regionName }) => regionName)])]
    } catch (error) {
      console.warn('[cinema]获取区域失败', error)
    }
  }

  const cinemas = useLoad(async () => {
    const ci = cityId()
    // Changes with the city and at midnight, so a page left open overnight asks for new dates. An
    // empty list of dates is asked for again at the next load.
    const wanted = `${ci} ${formatTime(Date.now(), 'yyyy-MM-dd')}`
    if (!dates.value.length || loadedFor !== wanted) {
      loadedFor = wanted
      // The cinemas of any day are better than none.
      dates.value = await aside(getMovieShowDate({ ci, filmId }), [], '[cinema]获取放映日期失败')
      // The date in use stays if it is still offered; else the first one is taken, or '' without
      // dates.
      if (!dates.value.includes(date.value)) date.value = dates.value[0] ?? ''
      // Not awaited, since the cinemas don't depend on it; it reads the date that was just settled
      // and catches its own failure.
      loadRegions(ci)
    }
    const { lat, lng } = getLocationInfoFromCache()
    return getCinemaList({
      filmId,
      date: date.value,
      ci,
      regionName: region.value === ALL ? '' : region.value,
      cinema_lat: lat || 1,
      cinema_lng: lng || 1,
      keywords: '',
    })
  }, '[cinema]获取影院失败')
  useLoadOnShow(cinemas.load)

  function choose(choice: { date?: string; region?: string }) {
    date.value = choice.date ?? date.value
    region.value = choice.region ?? region.value
    cinemas.data.value = undefined
    cinemas.load()
  }

  return { cityId, dates, date, regions, region, cinemas, choose }
}
