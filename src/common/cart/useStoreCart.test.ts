/*
 * Drives the store cart through loads and stepper taps whose answers the test releases in an order
 * of its own. Each request parks an entry in `answers`, numbered in the order of asking, and `tap`
 * emits the events that the cart and its pending steps listen to. What is checked is mostly
 * `seen()`, the loaded cart plus the taps not yet in it, as items and whole currency units.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { getStoreShoppingCartDataApi } from '@/api/store'
import { appEvents } from '@/common/events'
import type { CartStep } from './types'
import { useStoreCart } from './useStoreCart'

vi.mock('@/api/store', () => ({ getStoreShoppingCartDataApi: vi.fn() }))

/** Cart queries wait here until the test answers them. */
let answers: { take: (num: number) => Promise<void>; fail: () => Promise<void> }[]
let scope = effectScope()

/**
 * With no activity id and no encrypted data, the total is summed from the line, not taken from
 * `price`: 2 items at 5 give 10.
 */
const cartOf = (num: number) => ({
  cart: {
    price: num * 5,
    box_price: 0,
    cart_price: num * 5,
    discount_by_num_id: 0,
    discount_by_num_price: 0,
    data: [
      [
        {
          goods_id: 1,
          option_id: '0',
          title: '',
          thumb: '',
          option_title: '',
          num,
          price: 5,
          total_discount_price: num * 5,
        },
      ],
    ],
  },
})
/**
 * A timer fires after the queued promise callbacks, so the cart has dealt with an answer by then.
 */
const settled = () => new Promise<void>(resolve => setTimeout(resolve))

beforeEach(() => {
  answers = []
  scope = effectScope()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.mocked(getStoreShoppingCartDataApi).mockImplementation(
    () =>
      new Promise((resolve, reject) => {
        answers.push({
          take: num => {
            resolve(cartOf(num))
            return settled()
          },
          fail: () => {
            reject({ code: 0, msg: '', data: [] })
            return settled()
          },
        })
      }),
  )
})
// Stopping the scope unsubscribes the cart; otherwise it would answer the next test's taps with
// requests of its own.
afterEach(() => scope.stop())

function open() {
  const cart = scope.run(() => useStoreCart({ sid: 7 }, () => {}))
  if (!cart) throw new Error('no cart')
  const seen = () => [cart.totals.value.num, cart.totals.value.total / 100]
  return { ...cart, seen }
}
const tap = (id: number, state: CartStep['state'], sign: CartStep['sign'] = '+') =>
  appEvents.emit('cartStep', { id, sid: '7', tableId: '', price: 5, sign, state })

it('keeps the last cart when a load fails, and the newest when answers cross', async () => {
  const { updateShoppingCartData, seen } = open()
  for (let load = 0; load < 3; load++) updateShoppingCartData()
  // The second load is taken first, so the first arrives with a lower number and is dropped; the
  // third fails and leaves the 2 items standing.
  await answers[1]?.take(2)
  await answers[0]?.take(1)
  await answers[2]?.fail()
  expect(seen()).toEqual([2, 10])
})

it('is empty when the server names neither lines nor a price', async () => {
  const { updateShoppingCartData, seen } = open()
  updateShoppingCartData()
  await answers[0]?.take(2)
  // A price above 0 without lines would keep the old lines; at 0 they are cleared.
  vi.mocked(getStoreShoppingCartDataApi).mockResolvedValueOnce({
    cart: { ...cartOf(0).cart, data: undefined },
  })
  await updateShoppingCartData()
  expect(seen()).toEqual([0, 0])
})

it('is no empty cart when it cannot be loaded, and lets nobody check out', async () => {
  const { updateShoppingCartData, is_loaded, obstacle, settle } = open()
  updateShoppingCartData()
  await answers[0]?.fail()
  expect([is_loaded.value, obstacle.value]).toEqual([false, 'failed'])

  const refused = settle()
  // settle asks only after awaiting untilSent, so answers[1] does not exist before this pause.
  await settled()
  await answers[1]?.fail()
  expect(await refused).toBe(false)

  const allowed = settle()
  await settled()
  await answers[2]?.take(8)
  expect([await allowed, is_loaded.value, obstacle.value]).toEqual([true, true, null])
})

it('counts a tap at once, and only once', async () => {
  const { updateShoppingCartData, seen } = open()
  updateShoppingCartData()
  await answers[0]?.take(1)
  tap(1, 'sending')
  expect(seen()).toEqual([2, 10])

  tap(1, 'sent')
  updateShoppingCartData()
  tap(2, 'sending')
  // The server has seen the second tap already, the answer to it is still on its way.
  await answers[1]?.take(3)
  // Tap 2 was not known as sent when this load was asked, so its answer is dropped: 1 loaded item
  // and 2 pending taps make 3. Taking it and still adding the taps would show 5.
  expect(seen()).toEqual([3, 15])

  tap(2, 'sent')
  updateShoppingCartData()
  // This load was also asked before tap 2 was sent, so it is dropped too and the count stays at 3.
  await answers[2]?.take(3)
  expect(seen()).toEqual([3, 15])
})

it('takes a refused tap back and asks what the cart holds', async () => {
  const { updateShoppingCartData, seen } = open()
  updateShoppingCartData()
  await answers[0]?.take(1)
  tap(1, 'sending')
  tap(1, 'refused')
  // The refused step leaves the sum at once, before the reload that it sets off is answered.
  expect(seen()).toEqual([1, 5])
  await answers[1]?.take(0)
  expect(seen()).toEqual([0, 0])
})

it('goes to checkout with every tap in the cart', async () => {
  const { settle, seen } = open()
  tap(1, 'sending')
  let isSettled = false
  settle().then(() => {
    isSettled = true
  })
  await settled()
  expect(answers).toHaveLength(0)
  tap(1, 'sent')
  await settled()
  expect(isSettled).toBe(false)
  // Two loads are open, one set off by the tap's answer and one by settle, which waits for its
  // own.
  for (const answer of answers) await answer.take(1)
  expect(isSettled).toBe(true)
  expect(seen()).toEqual([1, 5])
})
