/*
 * Runs the offers of two stores through the choices made at each, then adds up in cents what is
 * taken off. A red packet leaves the other stores' lists once one store holds it, while a voucher
 * may count at each store. The last table pins the ways of delivery that a store's settings lead
 * to.
 */
import { expect, it } from 'vitest'
import type { OneTouchStore } from '@/api/order/create'
import { sharedModes } from './modes'
import { couponOffers, redPacketOffers, takenOff } from './store-benefits'

const packet = (id: number, discount: number) => ({
  id,
  title: '红包',
  remark: '',
  discount,
  condition: 0,
  day_cn: '',
})
const storeOf = (id: number, ...redPackets: ReturnType<typeof packet>[]): OneTouchStore => ({
  id,
  title: '',
  address: '',
  delivery_type: 3,
  delivery_mode: 2,
  cart: { data: [] },
  redPackets,
})
const [A, B] = [storeOf(1, packet(5, 3), packet(6, 2.1)), storeOf(2, packet(5, 3))]

// Stores 1 and 2 both have packet 5. Chosen at store 1, it leaves store 2 with an empty list; a
// choice of 6 at store 2, which has no such packet, hides nothing and takes off 0.
it.each([
  ['nothing', {}, [[5, 6], [5]], 0],
  ['one that both have', { 1: 5 }, [[5, 6], []], 300],
  ['one that only the first has', { 1: 6 }, [[5, 6], [5]], 210],
  ['one for each', { 1: 6, 2: 5 }, [[6], [5]], 510],
  ['one that is no longer offered', { 2: 6 }, [[5, 6], [5]], 0],
])('offers each red packet to one store: %s is chosen', (_, choices, ids, cents) => {
  const offered = redPacketOffers([A, B], choices)
  expect(offered.map(options => options.map(({ id }) => id))).toEqual(ids)
  expect(takenOff(offered)).toBe(cents)
})

it('takes the same voucher off at several stores', () => {
  const stores = [A, B].map(store => ({
    ...store,
    coupons: [{ id: 8, title: '券', discount: '2.00', condition: 0 }],
  }))
  const offered = couponOffers(stores, { 1: 8, 2: 8 })
  expect(takenOff(offered)).toBe(400)
  // The discount keeps the server's string; only the sum turns it into cents, here 200 + 200.
  expect(offered[0]?.[0]?.discount).toBe('2.00')
})

it.each([
  [{ delivery_type: 1, delivery_mode: 1 }, ['商家自送']],
  [{ delivery_type: 3, delivery_mode: 2 }, ['骑手配送', '到店自取']],
  [{ delivery_type: 2, delivery_mode: 2 }, ['到店自取']],
  [{ delivery_type: 2, delivery_mode: 2, goods_type: 4 }, ['到店消费']],
])('goes by the first store: %j', (store, modes) => expect(sharedModes(store)).toEqual(modes))
