/*
 * Registers the calls about films, cinemas, schedules and seats, and joins them with the order
 * calls into one area that also brings its seed. The handlers hold little logic: they read the
 * input, ask the catalogue, schedule or order modules, and shape the answer. The type argument of
 * each registration ties its answer to the client function that reads it. Whatever cannot be found
 * ends in a Refusal.
 */
import type * as client from '@/api/movie'
import type { Api } from '../../kit/api'
import { Refusal } from '../../kit/api'
import type { Area } from '../../kit/area'
import { toRinggit } from '../../kit/money'
import { visitorPosition } from '../../kit/places'
import type { Platform } from '../../kit/platform'
import { cinemaRecord } from './cinemas'
import { CITIES } from './cities'
import { FILMS, filmById, filmRecord, isRunning } from './films'
import { areasOf } from './halls'
import { INCREASE, orderCalls, seatMap, seedOrders } from './orders'
import { cinemasIn, findShow, lowestPrice, showDates, showRecord, showsOf } from './shows'

const path = (name: string) => `api/user.vurer.vurer_movie/${name}`

function filmCalls({ open }: Api, platform: Platform) {
  open.get<typeof client.getCity1>(path('getCity'), () => CITIES)
  open.get<typeof client.getMovieOnInfoList>(path('getMovieOnInfoList'), ({ origin }) =>
    FILMS.filter(isRunning).map(film => filmRecord(film, platform, origin)),
  )
  open.get<typeof client.getComingList>(path('getComingList'), ({ origin }) =>
    FILMS.filter(film => !isRunning(film)).map(film => filmRecord(film, platform, origin)),
  )
  open.get<typeof client.getMovieDetail>(path('getMovieDetail'), ({ input, origin }) => {
    const film = filmById(input.number('filmId'))
    if (!film) throw new Refusal('影片不存在或已下映')
    return filmRecord(film, platform, origin)
  })
}

function cinemaCalls({ open }: Api, platform: Platform) {
  // An unknown id counts as not running, so callers get an empty list rather than a refusal.
  const runs = (filmId: number) => FILMS.some(film => film.id === filmId && isRunning(film))
  open.get<typeof client.getMovieShowDate>(path('getMovieShowDate'), ({ input }) =>
    runs(input.number('filmId')) ? showDates(platform) : [],
  )
  // The Set drops repeated regions and keeps the order of the cinema list; the entry for all of
  // them comes first.
  open.get<typeof client.getRegion>(path('getRegion'), ({ input }) =>
    ['全部', ...new Set(cinemasIn(input.number('ci')).map(({ region }) => region))].map(regionName => ({
      regionName,
    })),
  )
  open.post<typeof client.getCinemaList>(path('getCinemaList'), ({ input }) => {
    const from = visitorPosition(input.number('cinema_lat'), input.number('cinema_lng'))
    const region = input.text('regionName')
    // Looks at the text first because a missing film id means any film; read as a number alone it
    // would look like a film that isn't running.
    if (input.text('filmId') && !runs(input.number('filmId'))) return []
    // Sorting uses the rounded kilometres, and the sort is stable, so cinemas with the same shown
    // distance keep the order of the list.
    return cinemasIn(input.number('ci'))
      .filter(place => !region || place.region === region)
      .map(place => cinemaRecord(place, from, lowestPrice(place.id)))
      .toSorted((a, b) => Number(a.distancekm) - Number(b.distancekm))
  })
  open.get<typeof client.getSchedule>(path('getSchedule'), ({ input, origin }) =>
    showsOf(platform, input.number('cinemaId')).map(show => showRecord(show, platform, origin)),
  )
  // Anything but an array counts as an empty list. A single id that findShow refuses fails the
  // whole call, so no partial answer is sent.
  open.post<typeof client.getScheduleDetailByList>(path('getScheduleDetailByList'), ({ input }) => {
    const ids = input.fields.showIdList
    const shows = (Array.isArray(ids) ? ids : []).map(id => findShow(String(id)))
    return Object.fromEntries(
      shows.map(({ id, hall }) => {
        // One row per price area of the hall, so a show in the first hall gets two rows besides
        // the fixed one.
        const rows = Object.values(hall.areas).map(({ price, fast }) => ({
          price: toRinggit(price),
          fastPrice: toRinggit(fast),
        }))
        // The supplier has rows without a price of its own.
        return [id, { seatData: [{ price: 99, fastPrice: null }, ...rows] }]
      }),
    )
  })
  open.get<typeof client.getSeats>(path('getSeats'), call => {
    // Passes the whole call on, since seatMap reads the show id from it itself; booking goes
    // through the same function and so sees the same seats.
    const { show, seats, restrictions } = seatMap(platform, call)
    return { movieFilmSeatData: seats, movieFilmSeatPrices: areasOf(show.hall), restrictions }
  })
  open.get<typeof client.getIncrease>(path('getIncrease'), () => INCREASE)
}

function calls(api: Api, platform: Platform) {
  filmCalls(api, platform)
  cinemaCalls(api, platform)
  orderCalls(api, platform)
}

/** Cinema tickets: films, cinemas with their halls, and the orders. */
export const cinemaArea: Area = { calls, seed: seedOrders }
