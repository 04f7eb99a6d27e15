/*
 * Exercises the platform through its HTTP interface, from login to pictures, without opening a
 * port. Before each test a fresh platform is built whose clock stands at noon, so no state leaks
 * between tests and time passes only through clock.advance. The helper call sends a request and
 * unwraps the JSON answer, where code 1 means success and 0 a refusal with its reason in msg. SMS
 * codes are read from the platform's log, which the tests collect in messages.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import type { AddressInfo } from '@/api/address'
import type { DiyPage } from '@/api/home'
import type { SeckillActivity } from '@/api/seckill'
import type { StoreCart, StoreMenu, StoreRow } from '@/api/store'
import type { MineUserRecord } from '@/api/user'
import type { Id } from '@/api/wire'
import { createPlatform } from './app'
import { hasIcon } from './pictures/icons'

interface Answer<T> {
  code: number
  msg: string
  data: T
}

/**
 * The offset is written out, so the tests start at noon in Kuala Lumpur whatever zone the machine
 * is in.
 */
const NOON = new Date('2026-03-04T12:00:00+08:00')
const KLCC = { lat: '3.1573', lng: '101.7127' }

let platform: ReturnType<typeof createPlatform>
let messages: string[]

beforeEach(() => {
  messages = []
  platform = createPlatform({ now: NOON, log: line => messages.push(line) })
})

/**
 * A body makes the request a POST. The other keys, such as token, are sent as headers after the
 * KLCC position, so a test that passes its own lat and lng replaces it.
 */
async function call<T>(path: string, { body, ...headers }: Record<string, unknown> = {}): Promise<Answer<T>> {
  const answer = await platform.app.request(`/api/${path}`, {
    method: body ? 'POST' : 'GET',
    headers: {
      ...KLCC,
      ...Object.fromEntries(Object.entries(headers).map(([key, value]) => [key, String(value)])),
    },
    ...(body ? { body: JSON.stringify(body) } : {}),
  })
  return answer.json()
}

/**
 * The defaults are those of an account that the starting state already has; the test registers
 * nobody first.
 */
const signIn = async (mobile = '0123456789', password = 'velnora123') =>
  (
    await call<{ token: string }>('user.member.account/accountLogin', {
      body: { mobile, password, phone_area: '+86' },
    })
  ).data.token

/**
 * Requests a code but doesn't log in: the caller gets the login fields and the code and decides
 * how to use them. The code is taken from the newest log line, which must end in a colon, a space
 * and six digits; otherwise it is undefined.
 */
async function register(mobile: string) {
  await call('user.system.code/getCode', { body: { mobile: `60${mobile}`, countryCodeText: '+60' } })
  const code = /: (\d{6})$/.exec(messages.at(-1) ?? '')?.[1]
  const login = { mobile, phone_area: '+60', invite_code: '' }
  return { login, code }
}

describe('login', () => {
  it.each([
    ['without a token', {}, '请求参数缺token'],
    ['with an unknown token', { token: 'gone' }, '登录超时，请重新登录'],
  ])('refuses the user record %s', async (_, headers, msg) => {
    expect(await call('user.member.mine/index', headers)).toEqual({ code: 0, msg })
  })

  // These pages must open before anyone has signed in, so no token is sent.
  it.each([
    'user.home.home/getMallConfig',
    'user.system.diypageMenu/defaultMenu',
    'user.config.HomepageCustomization/getDefaultDiypage',
    'user.store.store/index?sid=7',
    'user.store.goods/goods?sid=7',
    'user.store.goods/cartIndex?sid=7',
    'user.member.favorite/list',
    'user.cart.cart/count',
  ])('answers a guest at %s', async path => {
    expect((await call(path)).code).toBe(1)
  })

  // The order of the attempts matters. A wrong code and a wrong number come first and must not use
  // up the real code, which then works once and is refused the second time.
  it('accepts each SMS code once, for the number it was sent to', async () => {
    const { login, code } = await register('0191112222')
    const path = 'user.member.account/mobileLoginAutoRegister'
    expect((await call(path, { body: { ...login, code: '000000' } })).code).toBe(0)
    expect((await call(path, { body: { ...login, mobile: '0170000000', code } })).code).toBe(0)

    const { data } = await call<{ token: string; uid: number }>(path, { body: { ...login, code } })
    const { userInfo } = (
      await call<{ userInfo: MineUserRecord }>('user.member.mine/index', { token: data.token })
    ).data
    expect(userInfo).toMatchObject({ uid: data.uid, mobile: '0191112222' })
    expect((await call(path, { body: { ...login, code } })).code).toBe(0)
  })
})

describe('store list', () => {
  const list = async (query: string, headers = {}) =>
    (await call<{ stores: Required<StoreRow>[] }>(`user.home.Home/storeList?${query}`, headers)).data.stores

  // Fifteen to a page splits 40 stores into 15, 15 and 10. Counting distinct ids shows that no
  // store is repeated on another page, which would mean that one is missing.
  it('pages through every store once, the nearest open ones first', async () => {
    const pages = await Promise.all([1, 2, 3].map(page => list(`page=${page}&psize=15`)))
    const rows = pages.flat()
    expect(pages.map(page => page.length)).toEqual([15, 15, 10])
    expect(new Set(rows.map(({ id }) => id)).size).toBe(40)
    // Resting and closed stores are left out, so the distances compared are those of open stores.
    const distances = rows
      .filter(({ is_rest, is_in_business }) => !is_rest && is_in_business)
      .map(row => row.distance)
    expect(distances).toEqual(distances.toSorted((a, b) => Number(a) - Number(b)))
  })

  // The second position lies about 5.4 km from KLCC, so in metres the same store is more than 4000
  // away from the first and under 100 from the second.
  it('measures from where the user stands', async () => {
    const [here] = await list('psize=1&keyword=孟沙店')
    const [there] = await list('psize=1&keyword=孟沙店', { lat: 3.1307, lng: 101.6719 })
    expect(here?.distance).toBeGreaterThan(4000)
    expect(there?.distance).toBeLessThan(100)
  })

  // Noon plus 14 hours is two in the morning of the next day, when this store is open although it
  // was closed at noon.
  it('closes stores by the clock, past midnight too', async () => {
    const isOpen = async () => (await list('keyword=秋杰印度煎饼'))[0]?.is_in_business
    expect(await isOpen()).toBe(0)
    platform.clock.advance(14 * 3_600_000)
    expect(await isOpen()).toBe(1)
  })
})

describe('menu and cart', () => {
  // At 20 to a page, 500 goods fill exactly 25 pages: the last is full and page 26 is empty rather
  // than an error.
  it('slides from the chosen category through a menu of 500 goods', async () => {
    const menu = async (query: string) =>
      (await call<Required<StoreMenu>>(`user.store.goods/goods?sid=10&version=2&slide=1&psize=20&${query}`))
        .data.result
    const first = await menu('page=1')
    expect(first.category.reduce((sum, { goods_count = 0 }) => sum + goods_count, 0)).toBe(500)
    expect((await menu('page=25')).goods).toHaveLength(20)
    expect((await menu('page=26')).goods).toHaveLength(0)

    // cindex counts from 0, so the third category answers 2, and page 1 then begins with goods of
    // that category instead of the top of the menu.
    const third = first.category[2]?.id
    const chosen = await menu(`page=1&cid=${third}`)
    expect(chosen).toMatchObject({ cid: third, cindex: 2 })
    expect(chosen.goods[0]?.cid).toBe(third)
  })

  const readCart = async (token: string, sid: Id) =>
    (await call<{ cart: StoreCart }>(`user.store.goods/cartIndex?sid=${sid}`, { token })).data.cart
  const add = (token: string, line: object) =>
    call('user.store.goods/cart', { token, body: { sid: 7, goods_id: 57, sign: '+', num: 1, ...line } })

  // Three spellings of one choice must fall together into a single line of 3, at 3 × 15.9 = 47.7.
  // A different choice of the same goods is then refused, which shows that the limit of 3 counts
  // the goods over all choices.
  it('keeps one line for every way of writing a choice, at the price of the choice', async () => {
    const token = await signIn()
    for (const option_id of ['0_0s1_41m1', ' _0s1_41m1', '0_0s1_41m1n']) await add(token, { option_id })
    const cart = await readCart(token, 7)
    expect(cart.data).toHaveLength(1)
    expect(cart.data?.[0]?.[0]).toMatchObject({
      num: 3,
      option_title: '少饭、加煎蛋',
      price: 15.9,
      total_discount_price: 47.7,
    })
    expect(cart).toMatchObject({ price: 47.7, box_price: 1.5 })
    expect((await add(token, { option_id: '0_0s0' })).msg).toBe('该商品限购3份')
  })

  // The line stays in the cart while the clock moves, so its price must be worked out at each
  // reading and not kept from when it was added. The clock stops exactly at the end of the sale,
  // where the original price already holds.
  it('sells at the flash price only while the sale runs', async () => {
    const token = await signIn()
    const { data } = await call<SeckillActivity>('user.seckill.seckill/getActiveInfo', { body: { sids: [] } })
    const { goods_list = [], remaining_seconds = 0 } = data.current_time_slot ?? {}
    const [goods] = goods_list
    // Fails with a clear reason when the starting state has no sale, and tells the compiler that
    // goods exists below.
    if (!goods) throw new Error('No sale runs at noon')
    await add(token, { sid: goods.sid, goods_id: goods.goods_id, type: 'seckill' })
    const price = async () => (await readCart(token, goods.sid)).price
    expect(await price()).toBe(goods.seckill_price)
    platform.clock.advance(remaining_seconds * 1000)
    expect(await price()).toBe(goods.original_price)
  })
})

describe('addresses', () => {
  const home = {
    location_x: 3.15,
    location_y: 101.71,
    number: '8-1',
    realname: '林明',
    mobile: '0181234567',
    is_default: 1,
  }

  it('belong to their user and have one default', async () => {
    const token = await signIn()
    const { login, code } = await register('0185556666')
    const other = (
      await call<{ token: string }>('user.member.account/mobileLoginAutoRegister', {
        body: { ...login, code },
      })
    ).data.token

    const { id } = (await call<{ id: number }>('user.member.address/addressModify', { token, body: home }))
      .data
    const { addresses } = (await call<{ addresses: AddressInfo[] }>('user.member.address/list', { token }))
      .data
    // The array must match in length too, so this proves that the new address is the sole default.
    expect(addresses.filter(address => address.is_default)).toMatchObject([{ id }])

    // A stranger gets the answer that the address doesn't exist, for reading as well as deleting.
    for (const path of [`detail?id=${id}`, `del?id=${id}`])
      expect(await call(`user.member.address/${path}`, { token: other })).toEqual({
        code: 0,
        msg: '地址不存在',
      })
    expect(
      (await call('user.member.address/addressModify', { token: other, body: { ...home, id } })).code,
    ).toBe(0)

    // With an id the same route edits instead of adding. That the owner can still do so also shows
    // that the stranger's deletion had no effect.
    await call('user.member.address/addressModify', { token, body: { ...home, id, number: '9-2' } })
    expect(
      (await call<{ data: AddressInfo }>(`user.member.address/detail?id=${id}`, { token })).data.data.number,
    ).toBe('9-2')
    await call(`user.member.address/del?id=${id}`, { token })
    expect((await call(`user.member.address/detail?id=${id}`, { token })).code).toBe(0)
  })
})

describe('uploads', () => {
  // Goes around call, which would turn the form into JSON; the request sets the multipart header
  // from the FormData itself.
  const upload = (file: File) => {
    const body = new FormData()
    body.append('file', file)
    return platform.app.request('/api/upload/image', { method: 'POST', body })
  }

  it('serves a picture under the address it answers', async () => {
    const { data } = await (
      await upload(new File([new Uint8Array([1, 2, 3])], 'a.png', { type: 'image/png' }))
    ).json()
    const served = await platform.app.request(data.uri)
    expect(served.headers.get('content-type')).toBe('image/png')
    expect(new Uint8Array(await served.arrayBuffer())).toEqual(new Uint8Array([1, 2, 3]))
  })

  it('refuses what a browser would run', async () => {
    const answer = await upload(new File(['<script></script>'], 'a.html', { type: 'text/html' }))
    expect((await answer.json()).code).toBe(0)
  })
})

// Collects the picture paths from the raw JSON of four answers, so pictures in new fields are
// checked without changing the test.
it('draws every picture that the home, the stores and the personal centre name', async () => {
  const answers = await Promise.all([
    call<DiyPage>('user.config.HomepageCustomization/getDefaultDiypage'),
    call('user.home.Home/storeList?psize=40&isShowGoodsBanner=5'),
    call('user.home.Home/shopCategoryList'),
    call('user.member.mine/home'),
  ])
  const paths = [...new Set(JSON.stringify(answers).match(/\/static\/[\w/.-]+/g))]
  const isDrawn = async (path: string) => {
    // The icon name sits between the folder and the size: /static/avatars/otter-36.svg gives
    // otter. A good status isn't enough for these, the icon must be known as well.
    const icon = /(?:goods|stores|storefronts|icons|avatars)\/(.+)-\d+\.svg$/.exec(path)?.[1]
    return (await platform.app.request(path)).ok && (!icon || hasIcon(icon))
  }
  const drawn = await Promise.all(paths.map(isDrawn))
  // Guards the next check, which would pass on an empty list if the pattern stopped matching.
  expect(paths.length).toBeGreaterThan(100)
  expect(paths.filter((_, place) => !drawn[place])).toEqual([])
})
