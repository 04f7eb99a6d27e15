/*
 * Lets a mocked httpRequest give uneven server data to the real api functions and checks that
 * roomState and pointOf can still read what comes out.
 */
import { expect, it, vi } from 'vitest'
import { HotelRoomReserveList, UserStoreList } from '@/api/tour'
import { httpRequest } from '@/platform/http'
import { pointOf } from './position'
import { roomState } from './stay'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

const answer = (data: unknown) =>
  vi.mocked(httpRequest).mockResolvedValue({ status: 200, body: { code: 1, msg: '', data } })
const day = (price: number) => ({ status: 0, title: '', price })

// In each row day(2) belongs to month 1 at index 1. For 2 January 2027 seen from 31 December 2026,
// roomState works out 12 + 0 - 11 = 1 and 2 - 1 = 1, so price 2 proves that no gap has moved the
// places.
it.each([
  ['a month', [null, { date_list: [day(1), day(2)] }]],
  ['a month that the server leaves out', { 1: { date_list: [day(1), day(2)] } }],
  ['a day', [{ date_list: [] }, { date_list: [null, day(2)] }]],
  ['a day that the server leaves out', [{ date_list: [] }, { date_list: { 1: day(2) } }]],
])('without %s the prices of the others keep their days', async (_, months) => {
  answer(months)
  const states = await HotelRoomReserveList({ id: 11 })
  expect(roomState(states, new Date(2027, 0, 2), new Date(2026, 11, 31))).toMatchObject({ price: 2 })
})

// A lone value gives pointOf no lng, hence no point, though the store keeps what it was sent.
it.each([
  [['3.15', '101.71'], { lat: 3.15, lng: 101.71 }],
  ['3.15,101.71', { lat: 3.15, lng: 101.71 }],
  ['101.71', undefined],
  [101.71, undefined],
  [['101.71'], undefined],
])('a store at %j has a position, and maybe a place on the map', async (longitude, place) => {
  answer([{ id: 1, name: 'A', distance: 500, longitude }])
  const [store] = await UserStoreList({ keyword: '', sort: 0, page: 1, is_collection: 0 })
  expect(store?.longitude).toBeTruthy()
  expect(pointOf(store?.longitude)).toEqual(place)
})
