/*
 * Derives the whole schedule from show ids and stores no shows. An id holds cinema, film, day and
 * slot, and findShow works out hall and times from them, so every module that has the id arrives
 * at the same show. The listing goes the other way and composes ids for the running films and the
 * coming days.
 */
import type { ShowRecord } from '@/api/movie'
import { Refusal } from '../../kit/api'
import { timeOf } from '../../kit/clock'
import { toRinggit } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { CINEMAS, cinemaById } from './cinemas'
import { FILMS, filmById, filmRecord, isRunning } from './films'
import { HALLS } from './halls'

const DAY = 86_400_000
const DAYS_AHEAD = 4
/** Minutes of the day at which the first film begins; every other one a little later */
const BEGINNINGS = [620, 790, 965, 1150, 1300]
const NOT_THERE = '场次不存在'

/** An id names its show: "73-1-20260304-2". */
export function findShow(id: string) {
  const [cinemaId, filmId, day = '', slot] = id.split('-')
  const cinema = cinemaById(Number(cinemaId))
  const film = filmById(Number(filmId))
  const beginning = BEGINNINGS[Number(slot)]
  // Hall and film are bound together per cinema: 73 + 1 = 74 leaves 2 when divided by 3, the third
  // hall.
  const hall = HALLS[(Number(cinemaId) + Number(filmId)) % HALLS.length]
  // Also catches ids with too few parts, where the missing number becomes NaN and finds nothing.
  if (!cinema || !film || !hall || beginning === undefined || !/^\d{8}$/.test(day))
    throw new Refusal(NOT_THERE)
  const date = `${day.slice(0, 4)}-${day.slice(4, 6)}-${day.slice(6)}`
  const minutes = beginning + film.id * 15
  // The end wraps at midnight: film 4 in the last slot starts at minute 1360 and ends at 1485,
  // which becomes 45.
  return { id, cinema, film, hall, date, time: timeOf(minutes), end: timeOf((minutes + film.minutes) % 1440) }
}
export type Show = ReturnType<typeof findShow>

export const showDates = ({ clock }: Platform) =>
  Array.from({ length: DAYS_AHEAD }, (_, day) => clock.text(clock.now() + day * DAY).slice(0, 10))

/**
 * Ordered by film, then date, then slot. Shows of today that have already ended are listed too;
 * booking refuses them.
 */
export const showsOf = (platform: Platform, cinemaId: number): Show[] =>
  FILMS.filter(isRunning).flatMap(({ id }) =>
    showDates(platform).flatMap(date =>
      BEGINNINGS.map((_, slot) => findShow(`${cinemaId}-${id}-${date.replaceAll('-', '')}-${slot}`)),
    ),
  )

/**
 * Ranks areas by their fast price, yet lowestPrice reads the normal price of the winner. For
 * cinema 73 the running films give 3200, 1800, 2000 and 3200, so 1800. The day and slot in its ids
 * don't matter, as the hall depends on cinema and film alone.
 */
const cheapest = ({ hall }: Show) => Object.values(hall.areas).toSorted((a, b) => a.fast - b.fast)[0]

/** The lowest price at a cinema, in cents */
export const lowestPrice = (cinemaId: number) =>
  Math.min(
    ...FILMS.filter(isRunning).map(
      ({ id }) => cheapest(findShow(`${cinemaId}-${id}-20260101-0`))?.price ?? 0,
    ),
  )

/** Without a city they are all. */
export const cinemasIn = (city: number) => CINEMAS.filter(place => !city || place.city === city)

export function showRecord(show: Show, platform: Platform, origin: string): ShowRecord {
  const film = filmRecord(show.film, platform, origin)
  const price = cheapest(show)
  return {
    showId: show.id,
    cinemaId: show.cinema.id,
    filmId: film.id,
    filmName: film.name,
    pic: film.pic,
    grade: film.grade,
    duration: film.duration,
    filmTypes: film.filmTypes,
    showTime: `${show.date} ${show.time}:00`,
    showDate: show.date,
    showVersionType: `${film.language} ${show.hall.version}`,
    hallName: show.hall.name,
    price: toRinggit(price?.price ?? 0),
    fastPrice: toRinggit(price?.fast ?? 0),
  }
}
