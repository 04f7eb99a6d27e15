/*
 * Checks how a booking choice, kept as indexes into the store's settings, turns into the text,
 * price and party size of an order. The choice functions return new indexes, and `bookingOf`
 * resolves them against the same settings or gives null when one points nowhere.
 */
import { expect, it } from 'vitest'
import type { BookingSettings } from '@/api/booking'
import { bookingOf, chooseDate, chooseType, firstChoice } from './booking-choice'

const table = (name: string, min: number, max: number, price: string) => ({
  name,
  min,
  max,
  price,
  image: '',
})
/**
 * `changes` replaces whole top-level fields; nested lists are not merged.
 */
const settings = (changes: Partial<BookingSettings> = {}): BookingSettings => ({
  store: { logo: '', title: '' },
  startTime: '',
  endTime: '',
  content: '',
  bookingDate: [
    { date: '周五', price: '10', times: [{ start: '18:00', price: '5.5' }] },
    { date: '周六', price: '0.1', times: [{ start: '12:00', price: '0.2' }] },
    { date: '周日', price: 0, times: [] },
  ],
  orderTableType: [table('大厅', 0, 4, '20'), table('包间', 6, 12, '30')],
  ...changes,
})

// The first case adds 10 + 5.5 + 20 = 35.5, and its hall starts at one person although its `min`
// is 0.
it.each([
  ['the first of everything, and nobody books for no one', settings(), '周五 18:00 大厅 1人', 35.5],
  [
    'a first date without times',
    settings({ bookingDate: settings().bookingDate.toReversed() }),
    undefined,
    undefined,
  ],
  ['no tables', settings({ orderTableType: [] }), undefined, undefined],
])('opens with %s', (_, store, chooseData, basicPrice) => {
  const booking = bookingOf(store, firstChoice(store))
  expect([booking?.chooseData, booking?.basicPrice]).toEqual([chooseData, basicPrice])
})

it('keeps the party when the day changes, not when the table does, and adds prices without drift', () => {
  const store = settings()
  // The hall offers 1 to 4 people, so index 2 is a party of three.
  const three = { ...firstChoice(store), peopleOptionsIndex: 2 }
  const saturday = chooseDate(store, three, 1)
  // The index sent is 3, not 2: three people less the type's `min` of 0. The price is 0.1 + 0.2 +
  // 20, which plain floating-point sums may miss by a tiny fraction.
  expect(bookingOf(store, saturday)).toMatchObject({
    indexData: { peopleOptionsIndex: 3 },
    chooseData: '周六 12:00 大厅 3人',
    basicPrice: 20.3,
  })
  // Another table type starts again at its own smallest party, here 6.
  expect(bookingOf(store, chooseType(store, saturday, 1))).toMatchObject({
    chooseData: '周六 12:00 包间 6人',
    basicPrice: 30.3,
  })
  // Sunday has no times, so the time index becomes -1 and no booking results.
  expect(bookingOf(store, chooseDate(store, three, 2))).toBeNull()
})

it.each([
  ['stays where the other day has it', '18:00', '18:00'],
  ['gives way to the first one where it has not', '19:30', '11:30'],
  ['is the first one as long as it is only proposed', undefined, '11:30'],
])('the time of another day %s', (_, time, shown) => {
  const days = [
    ['18:00', '19:30'],
    ['11:30', '18:00'],
  ]
  const bookingDate = days.map((starts, place) => ({
    date: `3月${place + 5}日`,
    price: 0,
    times: starts.map(start => ({ start, price: 0 })),
  }))
  const store = settings({ bookingDate })
  // Only the time of day is compared with the new date: 18:00 moves from index 0 on the first day
  // to index 1 on the second.
  const next = chooseDate(store, firstChoice(store), 1, time ? { day: '3-5', time } : undefined)
  expect(bookingOf(store, next)?.chooseData).toContain(shown)
})
