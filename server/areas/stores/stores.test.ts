/*
 * Checks the store list, chain pages, menu and cart through the same paths the app calls, against
 * a platform that is built in memory. Every test gets a new platform set to noon, and time moves
 * only when a test advances its clock. Signed-in tests fetch a token first and hand it to each
 * cart call. The expected counts, ids and prices come from the seeded catalog, so a change there
 * has to be followed here.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import type { SeckillActivity } from '@/api/seckill'
import type { StoreCart, StoreMenu, StoreRow } from '@/api/store'
import type { ChainBranch } from '@/api/store/member'
import type { Id } from '@/api/wire'
import { createPlatform } from '../../app'
import { ask, NOON } from '../../testing'

let platform: ReturnType<typeof createPlatform>

// Carts, sessions and the moved clock live in the platform; a shared one would let one test's
// goods or hours leak into the next.
beforeEach(() => {
  platform = createPlatform({ now: NOON })
})

/**
 * Reads the platform variable when it is called, not when it is defined, so it reaches the one
 * made for the current test.
 */
const call = <T>(path: string, options = {}) => ask<T>(platform, path, options)
const signIn = async (mobile = '0123456789', password = 'velnora123') =>
  (
    await call<{ token: string }>('user.member.account/accountLogin', {
      body: { mobile, password, phone_area: '+86' },
    })
  ).data.token

describe('store list', () => {
  const list = async (query: string, headers = {}) =>
    (await call<{ stores: Required<StoreRow>[] }>(`user.home.Home/storeList?${query}`, headers)).data.stores

  it('pages through every store once, the nearest open ones first', async () => {
    // 41 stores at 15 a page make 15, 15 and 11. The set of ids below would shrink if a store
    // appeared on two pages.
    const pages = await Promise.all([1, 2, 3].map(page => list(`page=${page}&psize=15`)))
    const rows = pages.flat()
    expect(pages.map(page => page.length)).toEqual([15, 15, 11])
    expect(new Set(rows.map(({ id }) => id)).size).toBe(41)
    // Only open stores are compared, since closed or resting ones come later in the list and start
    // their own order.
    const distances = rows
      .filter(({ is_rest, is_in_business }) => !is_rest && is_in_business)
      .map(row => row.distance)
    expect(distances).toEqual(distances.toSorted((a, b) => Number(a) - Number(b)))
  })

  it('measures from where the user stands', async () => {
    const [here] = await list('psize=1&keyword=孟沙店')
    // The same store is asked for twice, so only the position sent along can explain the change
    // from over 4000 metres to under 100.
    const [there] = await list('psize=1&keyword=孟沙店', { lat: '3.1307', lng: '101.6719' })
    expect(here?.distance).toBeGreaterThan(4000)
    expect(there?.distance).toBeLessThan(100)
  })

  it('closes stores by the clock, past midnight too', async () => {
    const isOpen = async () => (await list('keyword=秋杰印度煎饼'))[0]?.is_in_business
    expect(await isOpen()).toBe(0)
    // Fourteen hours after noon is two at night on the next day: a store that opens late must
    // still count the hours after midnight as its own.
    platform.clock.advance(14 * 3_600_000)
    expect(await isOpen()).toBe(1)
  })
})

it("offers on a chain's member home the branches of that chain alone", async () => {
  const branches = async (sid: number) => {
    // The city list is asked without a store, so this call has to come first: the server takes the
    // chain from the member home opened last.
    await call(`user.store.store/memberStoreInfo?sid=${sid}`)
    const path = `user.store.store/getStoreListByCity?city=${encodeURIComponent('吉隆坡')}`
    return (await call<ChainBranch[]>(path)).data.map(({ id }) => id)
  }
  expect(await branches(1)).toEqual([1, 19])
  expect(await branches(18)).toEqual([2, 18])
  expect(await branches(5)).toEqual([])
})

describe('menu and cart', () => {
  it('slides from the chosen category through a menu of 500 goods', async () => {
    const menu = async (query: string) =>
      (await call<Required<StoreMenu>>(`user.store.goods/goods?sid=10&version=2&slide=1&psize=20&${query}`))
        .data.result
    const first = await menu('page=1')
    expect(first.category.reduce((sum, { goods_count = 0 }) => sum + goods_count, 0)).toBe(500)
    // 500 goods at 20 a page fill exactly 25 pages, so page 26 must be empty and not repeat the
    // last one.
    expect((await menu('page=25')).goods).toHaveLength(20)
    expect((await menu('page=26')).goods).toHaveLength(0)

    // The index counts from 0, so the third category has cindex 2, and the first good on the page
    // must already belong to it.
    const third = first.category[2]?.id
    const chosen = await menu(`page=1&cid=${third}`)
    expect(chosen).toMatchObject({ cid: third, cindex: 2 })
    expect(chosen.goods[0]?.cid).toBe(third)
  })

  const readCart = async (token: string, sid: Id) =>
    (await call<{ cart: StoreCart }>(`user.store.goods/cartIndex?sid=${sid}`, { token })).data.cart
  // Fields in line replace the defaults, so a test names only what differs from one piece of good
  // 57 in store 7.
  const add = (token: string, line: object) =>
    call('user.store.goods/cart', { token, body: { sid: 7, goods_id: 57, sign: '+', num: 1, ...line } })

  it.each([
    ['an order', 1, 108, [1, 1, 1]],
    ['a parcel', 10, 504, [1, 2]],
  ])('has the goods of %s that is repeated in the cart, once', async (_, sid, order, amounts) => {
    const token = await signIn()
    const look = (page: number) =>
      call(`user.store.goods/goods?sid=${sid}&order_id=${order}&page=${page}`, { token })
    // Opening the first page with an order id is what puts its goods into the cart.
    await look(1)
    const cart = await readCart(token, sid)
    expect(cart.data?.flat().map(({ num }) => num)).toEqual(amounts)

    await call(`user.store.goods/truncate?sid=${sid}`, { token })
    // After the cart is emptied, a further page with the same order id must not fill it again, or
    // scrolling would bring removed goods back.
    await look(2)
    expect((await readCart(token, sid)).data).toEqual([])
  })

  it('keeps one line for every way of writing a choice, at the price of the choice', async () => {
    const token = await signIn()
    // Added one after another, three spellings of one choice must meet in a single line: 3 × 15.90
    // is 47.70.
    for (const option_id of ['0_0s1_41m1', ' _0s1_41m1', '0_0s1_41m1n']) await add(token, { option_id })
    const cart = await readCart(token, 7)
    expect(cart.data).toHaveLength(1)
    expect(cart.data?.[0]?.[0]).toMatchObject({
      num: 3,
      option_title: '少饭、加煎蛋',
      price: '15.90',
      total_discount_price: '47.70',
    })
    expect(cart).toMatchObject({ price: '47.70', box_price: '1.50' })
    // This is another choice of the same good, so the refusal shows that the limit of three counts
    // across choices.
    expect((await add(token, { option_id: '0_0s0' })).msg).toBe('该商品限购3份')
  })

  it('sells at the flash price only while the sale runs', async () => {
    const token = await signIn()
    const { data } = await call<SeckillActivity>('user.seckill.seckill/getActiveInfo', { body: { sids: [] } })
    const { goods_list = [], remaining_seconds = 0 } = data.current_time_slot ?? {}
    const [goods] = goods_list
    if (!goods) throw new Error('No sale runs at noon')
    await add(token, { sid: goods.sid, goods_id: goods.goods_id, type: 'seckill' })
    const price = async () => Number((await readCart(token, goods.sid)).price)
    expect(await price()).toBe(goods.seckill_price)
    // Moves the clock just to the end of the sale. The cart is not touched, so its price has to be
    // worked out at reading time.
    platform.clock.advance(remaining_seconds * 1000)
    expect(await price()).toBe(goods.original_price)
  })
})
