/*
 * Derives what the page shows from one loaded schedule: the film picks its shows, these give the
 * dates, and the date picks the shows of the day. The first of these decides which price is asked
 * for, and a watcher loads that price whenever another show comes first.
 */
import { computed, ref, watch } from 'vue'
import { getIncrease, getSchedule, getScheduleDetailByList } from '@/api/movie'
import type { Id } from '@/api/wire'
import { useLoad, usePageData } from '@/base/usePageData'
import { markedUp } from './prices'
import { ANY_FILM, cheapestRow, showsByFilm } from './schedule'

/** What a cinema shows: film by film, day by day, with the price of the day. */
export function useSchedule(cinema: { cinemaId: Id; standardId: Id }, wantedFilm: string, wantedDate = '') {
  const schedule = usePageData(() => getSchedule(cinema), { log: '[cinema]获取排片失败' })
  const increase = usePageData(getIncrease, { log: '[cinema]获取加价失败', onlyOnce: true })

  const films = computed(() => showsByFilm(schedule.data.value ?? []))
  const filmId = ref(wantedFilm)
  const chosenDate = ref(wantedDate)
  const filmShows = computed(() =>
    filmId.value === ANY_FILM
      ? (films.value[0] ?? [])
      : (films.value.find(([show]) => String(show?.filmId) === filmId.value) ?? []),
  )
  const dates = computed(() => [...new Set(filmShows.value.map(({ showDate }) => showDate))])
  // A chosen date without shows of this film gives way to its first date, so an old link or a
  // reloaded schedule still shows something.
  const date = computed(() => (dates.value.includes(chosenDate.value) ? chosenDate.value : dates.value[0]))
  const shows = computed(() => filmShows.value.filter(({ showDate }) => showDate === date.value))

  function chooseFilm(id: Id) {
    filmId.value = String(id)
    // Starts the new film on its first date, even if it also runs on the day chosen before.
    chosenDate.value = ''
  }

  // The first show of a day tells the price of all.
  const firstShow = computed(() => shows.value[0]?.showId)
  const dayPrice = useLoad(async () => {
    // Read before the request and returned with the price, so that priceOf can tell which show the
    // answer is for.
    const showId = firstShow.value
    if (showId === undefined) return undefined
    const answer = await getScheduleDetailByList({ showIdList: [showId] })
    return { showId, fastPrice: cheapestRow(answer[showId]?.seatData)?.fastPrice }
  }, '[cinema]获取场次价格失败')
  watch(firstShow, dayPrice.load)

  /** Undefined while it isn't known. */
  function priceOf(show: { fastPrice: number }) {
    if (dayPrice.pending.value) return undefined
    const known = dayPrice.data.value
    // A price that was asked for another first show doesn't count; the show's own price takes its
    // place, as it does when the answer has none.
    const isOfDay = known?.showId === firstShow.value
    return markedUp((isOfDay ? known?.fastPrice : undefined) ?? show.fastPrice, increase.data.value)
  }

  return {
    schedule,
    films,
    film: computed(() => filmShows.value[0]),
    dates,
    date,
    shows,
    chooseFilm,
    chooseDate: (day: string) => {
      chosenDate.value = day
    },
    priceOf,
  }
}
