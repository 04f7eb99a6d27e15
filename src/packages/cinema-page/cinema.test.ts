/*
 * Checks the cinema rules that need neither network nor storage: prices with markup, the order and
 * end of shows, and the seat plan. The seat tests write a hall as rows of characters, which hallOf
 * turns into records for readHall. The halls that come out are then tapped with tapSeat or
 * compared with a newer one by keepFree.
 */
import { expect, it } from 'vitest'
import type { SeatMap, SeatRecord, ShowRecord } from '@/api/movie'
import { markedUp, priceText } from './prices'
import { cheapestRow, showEnd, showsByFilm } from './schedule'
import { isFree, keepFree, readHall, type Seat, tapSeat } from './seats'

const INCREASE = { cinema_show_discount: 1, slow_put_ticket_increase: 0.1, fast_put_ticket_increase: 0.2 }

// 19.05 × 1.1 is 20.955 and 32.25 × 1.1 is 35.475: both end on half a cent, which has to be
// rounded up.
it.each([
  { price: 90, mode: 0, text: 'RM99.00' },
  { price: 90, mode: 1, text: 'RM108.00' },
  { price: 19.05, mode: 0, text: 'RM20.96' },
  { price: 32.25, mode: 0, text: 'RM35.48' },
  { price: undefined, mode: 0, text: '-' },
  { price: null, mode: 1, text: '-' },
] as const)('sells $price in mode $mode for $text', ({ price, mode, text }) => {
  expect(priceText(markedUp(price, INCREASE, mode))).toBe(text)
  expect(priceText(markedUp(price, undefined, mode))).toBe('-')
})

it('knows no price without its markup', () => {
  const increase = { ...INCREASE, slow_put_ticket_increase: undefined }
  // Only the rate of the mode asked for counts, so the missing slow rate leaves the fast price at
  // 90 × 1.2 = 108.
  expect(markedUp(90, increase, 0)).toBeUndefined()
  expect(markedUp(90, increase, 1)).toBe(108)
})

it('takes the first of the cheapest rows that have a price', () => {
  // Here price is just the row's index, which tells the two rows at 25 apart: index 2 is the
  // earlier one.
  const rows = [null, 30, 25, 25].map((fastPrice, price) => ({ fastPrice, price }))
  expect(cheapestRow(rows)).toEqual({ fastPrice: 25, price: 2 })
  expect(cheapestRow([{ fastPrice: null, price: 1 }])).toBeUndefined()
})

it('orders films by their number, others behind them, and ends a show after midnight', () => {
  const show = (filmId: string) => ({ filmId }) as ShowRecord
  // Whole-number keys come out of an object in ascending order whatever the order of insertion, so
  // x9 goes last although it is put in first.
  const films = showsByFilm(['x9', '12', '3', '12'].map(show))
  expect(films.map(shows => [shows[0]?.filmId, shows.length])).toEqual([
    ['3', 1],
    ['12', 2],
    ['x9', 1],
  ])
  const end = showEnd({ showTime: '2026-03-04 23:10:00', duration: 104 })
  expect([end?.getDate(), end?.getHours(), end?.getMinutes()]).toEqual([5, 0, 54])
})

/** "N" a free seat, "S" a sold one, "<>" a pair, "<S" a pair whose right seat is sold, "." the floor */
function hallOf(rows: Record<string, string>, prices?: SeatMap['movieFilmSeatPrices'], own?: string[]) {
  // A floor cell yields no record but still uses up its column number, so the seats after it keep
  // their distance. The index in '<>' plus one gives 1 for a left seat, 2 for a right one and 0
  // for all other cells, including an S that stands in a pair's place.
  const seats = Object.entries(rows).flatMap(([rowNo, cells]) =>
    [...cells].flatMap((cell, place): SeatRecord[] =>
      cell === '.'
        ? []
        : [
            {
              seatId: `${rowNo}-${place + 1}`,
              seatNo: '',
              rowNo,
              columnNo: place + 1,
              status: cell === 'S' ? 'LK' : 'N',
              lovestatus: '<>'.indexOf(cell) + 1,
              sectionId: 'b',
              price: 35 + place,
              fastPrice: 30,
            },
          ],
    ),
  )
  // Reversed, so that the expected order has to come from readHall and not from the input.
  const map = { movieFilmSeatData: seats.toReversed(), movieFilmSeatPrices: prices, restrictions: 4 }
  return readHall(map, own)
}
const free = (hall: ReturnType<typeof hallOf>) => hall.rows.flat().filter(isFree)
const idsOf = (seats: Seat[] | string) =>
  typeof seats === 'string' ? seats : seats.map(({ seatId }) => seatId)

it('draws rows by their number with the floor between the seats, and areas by whole price', () => {
  const prices = { a: { price: 45.5 }, b: { price: 40 }, c: { price: 45 } }
  const hall = hallOf({ 10: 'NN..NN', 2: 'N' }, prices)
  expect(hall.rows.map(row => row.map(seat => seat?.columnNo ?? '.').join(''))).toEqual(['1.....', '12..56'])
  // Areas are sorted by truncated price: 45.5 and 45 both count as 45, and the stable sort leaves
  // them as they were given.
  expect(hall.areas.map(({ value }) => value)).toEqual([40, 45.5, 45])
  expect(hall.rows[0]?.[0]).toMatchObject({ money: 40, rank: 1 })
})

it('leaves out a seat without its column, and no other', () => {
  const seat = (columnNo?: number) => ({ rowNo: '1', columnNo }) as SeatRecord
  // The width is the highest column number. A seat without one must be dropped before that, or the
  // maximum would be NaN and no row could be made.
  const { rows } = readHall({ movieFilmSeatData: [seat(1), seat(), seat(3)], restrictions: 4 })
  expect(rows.map(row => row.map(cell => cell?.columnNo))).toEqual([[1, undefined, 3]])
})

it('takes the price of the last seat that has one where the areas have none', () => {
  const seat = (columnNo: number, price?: number) => ({ rowNo: '1', columnNo, price }) as SeatRecord
  const { areas } = readHall({ movieFilmSeatData: [seat(1, 30), seat(2, 35), seat(3)], restrictions: 4 })
  expect(areas.map(({ value }) => value)).toEqual([35])
})

it.each([
  { name: 'a single seat', chosen: [], tapped: '1-1', result: ['1-1'] },
  { name: 'the right seat of a pair', chosen: ['1-1'], tapped: '2-2', result: ['1-1', '2-1', '2-2'] },
  { name: 'a chosen pair', chosen: ['2-1', '2-2', '1-1'], tapped: '2-1', result: ['1-1'] },
  {
    name: 'a pair for the last place',
    chosen: ['1-1', '1-2', '1-3'],
    tapped: '2-1',
    result: '最多选择4张票',
  },
  { name: 'half a pair', chosen: [], tapped: '2-3', result: '情侣座需成对购买，另一座已售出' },
])('answers a tap on $name', ({ chosen, tapped, result }) => {
  // Row 2 holds a whole pair in columns 1 and 2, and in column 3 a left seat whose partner is
  // sold.
  const hall = hallOf({ 1: 'NNNN', 2: '<><S' })
  const seats = free(hall)
  const seat = seats.find(({ seatId }) => seatId === tapped)
  // tapSeat finds seats by identity, so the earlier choice must be made of the same objects as the
  // hall.
  const before = chosen.flatMap(id => seats.find(({ seatId }) => seatId === id) ?? [])
  expect(seat && idsOf(tapSeat(before, seat, hall))).toEqual(result)
})

it('gives a pair up when one of its seats was sold meanwhile', () => {
  const chosen = free(hallOf({ 1: 'NN', 2: '<>' }))
  // The two halls share no objects, so seats are matched by id. Seat 2-1 is still free by itself
  // and goes only because its partner is sold.
  expect(idsOf(keepFree(chosen, hallOf({ 1: 'NS', 2: '<S' })))).toEqual(['1-1'])
})

it('has the seats of an unpaid order chosen or left together, and bought alone', () => {
  // Seats 1-1 and 1-3 are marked as sold but count as free because the order holds them; 2-1 is
  // sold to someone else and is left out.
  const hall = hallOf({ 1: 'SNS', 2: 'SN' }, undefined, ['1-1', '1-3'])
  const [first, between, last] = free(hall)
  if (!first || !between || !last) throw new Error('a seat is missing')
  expect(idsOf(tapSeat([], last, hall))).toEqual(['1-1', '1-3'])
  expect(tapSeat([first, last], first, hall)).toEqual([])
  expect(tapSeat([first, last], between, hall)).toBe('待付订单的座位不能与其他座位一起购买')
  expect(tapSeat([between], first, hall)).toBe('待付订单的座位不能与其他座位一起购买')
})
