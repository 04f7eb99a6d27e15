import type { ShowPriceRow, ShowRecord } from '@/api/movie'
import { toDate } from '@/utils/util'

const MINUTE = 60_000

/** The film that a cinema's page is opened with when none was chosen: it shows its first. */
export const ANY_FILM = '888'

/** Undefined without its beginning or its length */
export function showEnd({ showTime, duration }: Pick<ShowRecord, 'showTime' | 'duration'>) {
  if (!showTime || !duration) return undefined
  return new Date(toDate(showTime).getTime() + duration * MINUTE)
}

/** A cinema's shows by film, from the lowest film id. */
export function showsByFilm(shows: readonly ShowRecord[]): ShowRecord[][] {
  // A record keeps whole numbers in ascending order and all other keys behind them.
  const films: Record<string, ShowRecord[]> = {}
  for (const show of shows) {
    films[show.filmId] ??= []
    films[show.filmId]?.push(show)
  }
  return Object.values(films)
}

type PricedRow = ShowPriceRow & { fastPrice: number }

/** The first of the cheapest rows that have a price. */
export const cheapestRow = (rows: readonly ShowPriceRow[] = []) =>
  rows
    .filter((row): row is PricedRow => row.fastPrice !== null)
    .reduce<PricedRow | undefined>(
      (best, row) => (best && best.fastPrice <= row.fastPrice ? best : row),
      undefined,
    )
