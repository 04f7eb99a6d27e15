import type { SeatMap, SeatRecord } from '@/api/movie'

export interface Seat extends SeatRecord {
  /** List price of its area */
  money: number
  /** Place of its area, from 1 for the cheapest; 0 for a seat without one */
  rank: number
  /** Held by the user's own unpaid order, which has all of its seats or none */
  isOwn: boolean
}
interface PriceArea {
  key: string
  value: number
}
export interface Hall {
  areas: PriceArea[]
  /** Every row has all columns; undefined is the floor. */
  rows: (Seat | undefined)[][]
  columns: number
  /** Most seats of one order */
  limit: number
}

function readAreas({ movieFilmSeatPrices: prices, movieFilmSeatData: seats }: SeatMap): PriceArea[] {
  const told = Object.entries(prices || {}).map(([key, { price }]) => ({ key, value: price }))
  const last = seats.findLast(({ price }) => price !== undefined)
  const areas = told.length ? told : [{ key: 'A0', value: last?.price ?? 0 }]
  return areas.toSorted((a, b) => Math.trunc(a.value) - Math.trunc(b.value))
}

/** One that the hall's plan can't place is not on offer. */
const hasPlace = (seat: SeatRecord): seat is SeatRecord & { columnNo: number } =>
  Boolean(seat.rowNo && seat.columnNo)

/** `own`: the ids of the seats that an unpaid order of the user's holds */
export function readHall(map: SeatMap, own: readonly string[] = []): Hall {
  const areas = readAreas(map)
  const isOneArea = areas.length === 1
  const placed = map.movieFilmSeatData.filter(hasPlace)
  const columns = Math.max(0, ...placed.map(({ columnNo }) => columnNo))
  const rows: Record<string, Hall['rows'][number]> = {}
  for (const seat of placed) {
    const place = isOneArea ? 0 : areas.findIndex(({ key }) => key === seat.sectionId)
    rows[seat.rowNo] ??= new Array<undefined>(columns).fill(undefined)
    const row = rows[seat.rowNo]
    const isOwn = seat.status !== 'N' && own.includes(seat.seatId)
    if (row) row[seat.columnNo - 1] = { ...seat, money: areas[place]?.value ?? 0, rank: place + 1, isOwn }
  }
  return { areas, rows: Object.values(rows), columns, limit: map.restrictions }
}

/** Whether this user can have it */
export const isFree = (seat?: Seat): seat is Seat => seat?.status === 'N' || seat?.isOwn === true

export const ownSeatsOf = ({ rows }: Hall) =>
  rows
    .flat()
    .filter(isFree)
    .filter(({ isOwn }) => isOwn)

/** A seat with those that go with it, from the left; undefined when one of them can't be had. */
function seatsWith(seat: Seat, hall: Hall): Seat[] | undefined {
  if (seat.isOwn) return ownSeatsOf(hall)
  if (!seat.lovestatus) return [seat]
  const row = hall.rows.find(cells => cells.includes(seat)) ?? []
  const left = row.indexOf(seat) - (seat.lovestatus === 2 ? 1 : 0)
  const pair = [row[left], row[left + 1]].filter(isFree)
  return pair.length === 2 ? pair : undefined
}

/** The choice after a tap on a seat, or why it stays as it is. */
export function tapSeat(chosen: readonly Seat[], seat: Seat, hall: Hall): Seat[] | string {
  const seats = seatsWith(seat, hall)
  if (!seats) return '情侣座需成对购买，另一座已售出'
  if (chosen.includes(seat)) return chosen.filter(other => !seats.includes(other))
  if (chosen.some(({ isOwn }) => isOwn !== seat.isOwn)) return '待付订单的座位不能与其他座位一起购买'
  if (chosen.length + seats.length > hall.limit) return `最多选择${hall.limit}张票`
  return [...chosen, ...seats]
}

/** The choice on a newer map of the hall: what was sold meanwhile is gone, a pair as a whole. */
export function keepFree(chosen: readonly Seat[], hall: Hall): Seat[] {
  const ids = new Set(chosen.map(({ seatId }) => seatId))
  return hall.rows
    .flat()
    .filter(isFree)
    .filter(seat => ids.has(seat.seatId) && seatsWith(seat, hall))
}
