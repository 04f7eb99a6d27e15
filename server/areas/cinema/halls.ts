/*
 * Describes the halls and draws their seat maps. A map is computed afresh from the hall and the
 * set of sold seat ids, so nothing about single seats is stored here. Prices stay in cents in the
 * hall data and are converted as records are built.
 */
import type { SeatMap, SeatRecord } from '@/api/movie'
import { toRinggit } from '../../kit/money'

interface Hall {
  name: string
  version: string
  rows: number
  columns: number
  /** Columns without seats */
  aisles: number[]
  /** The last row is for couples. */
  pairs: boolean
  /** Prices in cents by area; a hall with one area tells no areas. */
  areas: Record<string, { price: number; fast: number; fromRow: number }>
}

export const HALLS: Hall[] = [
  {
    name: '6 号激光厅',
    version: '2D',
    rows: 8,
    columns: 12,
    aisles: [3, 10],
    pairs: true,
    areas: {
      front: { price: 1800, fast: 1350, fromRow: 1 },
      middle: { price: 2400, fast: 1900, fromRow: 4 },
    },
  },
  {
    name: '2 号厅',
    version: '2D',
    rows: 7,
    columns: 10,
    aisles: [],
    pairs: true,
    areas: { all: { price: 2000, fast: 1500, fromRow: 1 } },
  },
  {
    name: '巨幕厅',
    version: 'IMAX',
    rows: 30,
    columns: 40,
    aisles: [10, 31],
    pairs: false,
    areas: { all: { price: 3200, fast: 2650, fromRow: 1 } },
  },
]

export const areasOf = ({ areas }: Hall): SeatMap['movieFilmSeatPrices'] =>
  Object.keys(areas).length > 1
    ? Object.fromEntries(Object.entries(areas).map(([key, { price }]) => [key, { price: toRinggit(price) }]))
    : undefined

/** Some seats are always gone, more in the middle of the hall. */
const isTaken = (row: number, column: number, { rows }: Hall) =>
  row > rows / 2 && (row * 7 + Math.ceil(column / 2) * 5) % 6 === 0

export function seatsOf(hall: Hall, sold: ReadonlySet<string>): SeatRecord[] {
  const columns = Array.from({ length: hall.columns }, (_, place) => place + 1)
  return Array.from({ length: hall.rows }, (_, place) => place + 1).flatMap(row => {
    // Takes the last area that begins at or before this row, so areas must be listed by rising
    // fromRow. In the first hall row 3 falls to front and row 4 to middle.
    const [sectionId = '', area] =
      Object.entries(hall.areas).findLast(([, { fromRow }]) => fromRow <= row) ?? []
    // The couples' row ignores the aisles, since a gap would tear a pair apart.
    const isForPairs = hall.pairs && row === hall.rows
    return columns
      .filter(column => isForPairs || !hall.aisles.includes(column))
      .map(column => {
        const seatId = `${row}_${column}`
        // A sold or taken seat is LK before anything else is considered. The taken pattern counts
        // columns in twos, so pairs go together: in row 8 of the first hall, columns 3 and 4 give
        // 56 + 10 = 66, divisible by 6. In the couples' row lovestatus is 1 for odd columns and 2
        // for even ones.
        return {
          seatId,
          seatNo: `${row}排${column}座`,
          rowNo: String(row),
          columnNo: column,
          status:
            sold.has(seatId) || isTaken(row, column, hall) ? 'LK' : row === 1 && column === 1 ? 'E' : 'N',
          lovestatus: isForPairs ? 2 - (column % 2) : 0,
          sectionId,
          price: toRinggit(area?.price ?? 0),
          fastPrice: toRinggit(area?.fast ?? 0),
        }
      })
  })
}
