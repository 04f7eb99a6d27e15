/*
 * Makes sure that a change of the cart whose answer is lost neither doubles a dish nor drops it
 * when the user tries again, whichever way the dish goes in. `fate` decides what happens to the
 * next change on its way to the test platform. Each entry of `ways` opens one part of the app and
 * returns a function that acts as the user's tap. The tests then count what the platform's cart
 * really holds, after `settled` has waited for the requests.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, effectScope, onScopeDispose, ref } from 'vue'
import type { Id } from '@/api/wire'
import { splitComboGroups } from '@/common/goods/combo'
import { useBargain } from '@/components/diy/useBargain'
import { useCartSteps } from '@/components/product-spec-number-box/useCartSteps'
import SetMealSheet from '@/components/set-meal/SetMealSheet.vue'
import { useGoods } from '@/packages/store-page/goodsDetail/useGoods'
import { useGoodsCart } from '@/packages/store-page/goodsDetail/useGoodsCart'
import { type HttpRequest, httpRequest } from '@/platform/http'
import { TEST_USER } from '../../../server/areas/accounts/test-user'
import { cartLines, countGoods, dropLines } from '../../../server/areas/stores/cart'
import { type Goods, stores } from '../../../server/areas/stores/catalog'
import { flashSaleOf } from '../../../server/areas/stores/flash-sale'
import { comboGroups } from '../../../server/areas/stores/specs'
import { startTestPlatform } from '../../../server/testing'
import { changeCart, setCartAmount } from './changes'
import { useStoreCart } from './useStoreCart'

const page = vi.hoisted(() => ({ query: {}, isGone: false }))
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/device', () => ({ vibrate: async () => {} }))
vi.mock('@/platform/pages', async importOriginal => ({
  ...(await importOriginal<object>()),
  currentPage: () => page,
  replacePage: async () => {},
  navigateTo: async () => {},
}))
// `onShow` runs its hook once in a microtask, so after the synchronous setup around it is done, as
// a page that opens would.
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => Object.assign(page, { root: ref(document.body), modals: ref(0) }),
  usePageQuery: () => ({}),
  useView: () => ({ refreshing: {} }),
  onReconnect: () => {},
  onPullDownRefresh: () => {},
  onShow: (hook: (reason: string) => void) => queueMicrotask(() => hook('open')),
}))
// `showModal` gives undefined, which counts as a no: a step in doubt that has to ask would not add
// to dishes already there.
vi.mock('@/utils/toast', () => ({ showLoading: () => () => {}, showToast: vi.fn(), showModal: vi.fn() }))

const TABLE = 3
let platform = startTestPlatform()
let scope = effectScope()
/** What becomes of the next change of a cart */
let fate: 'answered' | 'refused' | 'answer lost' | 'never sent' = 'answered'
/**
 * Counts requests for the amounts by choice, which a step makes when its line is in doubt.
 */
let reads = 0
/**
 * Lowered in a `finally`, so that failed requests count as finished too and `settled` can end.
 */
let underWay = 0

beforeEach(() => {
  vi.spyOn(console, 'error').mockReturnValue()
  platform = startTestPlatform()
  scope = effectScope()
  fate = 'answered'
  reads = 0
  vi.mocked(httpRequest).mockImplementation(async request => {
    underWay++
    try {
      return await transfer(request)
    } finally {
      underWay--
    }
  })
})
afterEach(() => scope.stop())

async function transfer(request: HttpRequest) {
  // Only a POST to the cart itself meets the `fate`; readings go through, even between a lost
  // answer and the next try.
  const isChange = request.method === 'POST' && /\/cart$/.test(request.url)
  if (request.url.includes('/cartOption')) reads++
  if (!isChange) return platform.answer(request)
  const now = fate
  // Reset before anything else happens, so one change is hit and the next try goes through.
  fate = 'answered'
  // A refusal is still an answer, so it leaves no doubt about the line.
  if (now === 'refused') return { status: 200, body: { code: 0, msg: '商品库存不足' } }
  // A lost answer comes after the platform has made the change, an unsent request never gets
  // there. The app sees the same error for both and can't tell them apart.
  const answer = now === 'never sent' ? undefined : await platform.answer(request)
  if (!answer || now === 'answer lost') throw new TypeError('Failed to fetch')
  return answer
}

/**
 * Needs no choice and has no buy limit, so a second dish can't be refused for that.
 */
const isPlain = ({ options, attributes, addOns, combo, stock, buyLimit }: Goods) =>
  !options && !attributes.length && !addOns && !combo && stock < 0 && !buyLimit
const isOnSale = (item: Goods) => Boolean(flashSaleOf(platform, item))

async function settled() {
  // The timer lets waiting promises go on first, so a request that follows from the last answer is
  // already counted when `underWay` is checked.
  do await new Promise(resolve => setTimeout(resolve))
  while (underWay)
}
const seeCart = (sid: Id, tableId?: Id) =>
  run(() => useStoreCart({ sid, tableId }, () => {})).updateShoppingCartData()

const run = <T>(setUp: () => T): T => {
  const made = scope.run(setUp)
  if (!made) throw new Error('no scope')
  return made
}

/**
 * `count` stays at the starting amount, like a screen that hasn't been refreshed since the tap.
 */
function stepper({ sid, id }: Goods, count: number, tableId?: Id) {
  const target = () => ({ sid, goodsId: id, tableId })
  const choosing = ref(false)
  const steps = run(() =>
    useCartSteps({ target, count: () => count, price: () => 1, choosing, onConfirmed: () => {} }),
  )
  return async (sign: '+' | '-' = '+') => steps.change(sign, '')
}

async function detail({ sid, id }: Goods, buysNow: boolean, type = '') {
  const query = { sid: String(sid), id: String(id), type }
  const { goods, cart } = run(() => {
    const goods = useGoods(query)
    return { goods, cart: useGoodsCart(query, goods) }
  })
  // Goods and choice load on their own, and a tap before both are there would have nothing to add.
  await vi.waitFor(() => expect(goods.choice.value && goods.goods.value).toBeTruthy())
  await cart.getNumber()
  return async () => {
    await cart.addGoodsList(buysNow)
    // As when the connection is back
    await cart.getNumber()
  }
}

function combo({ sid, id }: Goods) {
  const { fixed } = splitComboGroups(comboGroups(''))
  const props = { show: true, sid, goodId: id, parent_not_need_choose_productList: fixed }
  const app = createApp(SetMealSheet, props)
  app.mount(document.body.appendChild(document.createElement('div')))
  scope.run(() => onScopeDispose(() => app.unmount()))
  return async () => {
    const buttons = [...document.querySelectorAll('button')]
    buttons.find(({ textContent }) => textContent?.includes('加入购物车'))?.click()
    // The click returns before its request is done, so reading the cart right away could miss the
    // change.
    await settled()
    // The store below reads its cart when the app comes back.
    await seeCart(sid)
  }
}

type Way = (goods: Goods, count: number) => (() => Promise<unknown>) | Promise<() => Promise<unknown>>

/**
 * Name, way to open it, which goods suit it (plain ones by default) and the table, if any. The
 * typed amount swallows its error, because the test goes on to a second try after the first one
 * fails.
 */
const ways: [string, Way, suits?: (goods: Goods) => boolean, table?: number][] = [
  ['the stepper', (goods, count) => stepper(goods, count)],
  ['the stepper at a table', (goods, count) => stepper(goods, count, TABLE), isPlain, TABLE],
  [
    'an amount typed at a table',
    ({ sid, id }, value) =>
      () =>
        setCartAmount(
          { sid, tableId: TABLE },
          { goodsId: id, options_id: '', value, buy_limit: 0 },
          value + 1,
        ).catch(() => {}),
    isPlain,
    TABLE,
  ],
  ['the goods page', goods => detail(goods, false)],
  ['"buy now"', goods => detail(goods, true)],
  ['a flash sale', goods => detail(goods, true, 'seckill'), goods => isPlain(goods) && isOnSale(goods)],
  ['a set meal', combo, goods => Boolean(goods.combo)],
  [
    'a bargain',
    ({ sid, id, title, picture, price }) => {
      const { take } = run(() => useBargain())
      return () => take({ sid, goods_id: id, title, thumb: picture, price })
    },
  ],
]

/** A goods that nobody has in the cart */
function sell(suits: (goods: Goods) => boolean, tableId?: number) {
  const goods = stores(platform)
    .flatMap(store => store.goods)
    .find(suits)
  if (!goods) throw new Error('no such goods')
  const owner = tableId ? `table:${goods.sid}:${tableId}` : String(TEST_USER.user.uid)
  // Empties the cart of this owner, so the counts start at 0; a table has an owner key of its own,
  // apart from the user's.
  dropLines(platform, cartLines(platform, owner))
  const lines = () => cartLines(platform, owner)
  return { goods, lines, held: () => countGoods(lines()) }
}

// Every way runs with both losses, on an empty line and on one that holds a dish already. The
// first three values fill the title.
it.each(
  ways.flatMap(way =>
    ([0, 1] as const).flatMap(before =>
      (['answer lost', 'never sent'] as const).map(loss => [way[0], loss, before, way] as const),
    ),
  ),
)('puts one dish into the cart by %s and another try: %s, %i before', async (_, loss, before, way) => {
  const [, open, suits = isPlain, tableId] = way
  const { goods, held } = sell(suits, tableId)
  const { sid, id: goodsId } = goods
  const optionId = goods.combo ? '0_801m1n' : ''
  if (before) await changeCart({ sid, tableId, goodsId, optionId, sign: '+', num: before })
  await seeCart(sid, tableId)

  const tap = await open(goods, before)
  // Set only now, so that it hits the tap and not the dish put in beforehand.
  fate = loss
  await tap()
  await settled()
  expect(held()).toBe(before + (loss === 'answer lost' ? 1 : 0))
  await tap()
  await settled()
  // With one dish before and a lost answer, the cart holds 2 where the user saw 1, so the step of
  // 1 shrinks to 0 and nothing is sent. If the first try never arrived, it holds 1 and the whole
  // step goes out.
  expect(held()).toBe(before + 1)
})

// A first tap that was refused or never sent is gone, so the others count alone. One that was made
// without an answer does count: three taps leave 3, and plus then minus leave 0. Only a missing
// answer costs a reading, and one is enough for all the taps after it.
it.each([
  ['answered', '++', 2, 0],
  ['refused', '++', 1, 0],
  ['answer lost', '+++', 3, 1],
  ['never sent', '+++', 2, 1],
  ['answer lost', '+-', 0, 1],
] as const)(
  'takes fast taps, the first one %s: %s leaves %i after %i readings',
  async (first, taps, num, read) => {
    const { goods, held } = sell(isPlain)
    const tap = stepper(goods, 0)
    fate = first
    // The taps aren't awaited, so the later ones come while the first is still on its way.
    for (const sign of taps) tap(sign === '+' ? '+' : '-')
    await settled()
    expect([held(), reads]).toEqual([num, read])
  },
)

it('adds one dish at the price of a flash sale, however often that is opened', async () => {
  const { goods, lines } = sell(goods => isPlain(goods) && isOnSale(goods))
  await changeCart({ sid: goods.sid, goodsId: goods.id, sign: '+', num: 1 })
  // The dish bought at the usual price and the one from the sale share a line. The first visit
  // brings it to 2, and the second must leave it there.
  for (let visit = 0; visit < 2; visit++) {
    const buy = await detail(goods, true, 'seckill')
    await buy()
    expect(lines()).toEqual([expect.objectContaining({ num: 2, fromSale: true })])
  }
})

it.each([undefined, TABLE])('takes a typed amount after the taps before it, at table %s', async tableId => {
  const { goods, held } = sell(isPlain, tableId)
  const { sid, id: goodsId } = goods
  const tap = stepper(goods, 0, tableId)
  for (let taps = 0; taps < 4; taps++) tap()
  // The four taps may still be on their way, and `setCartAmount` waits for them. Otherwise they
  // could land on top of the 10, or a table's step could be worked out from too low an amount.
  await setCartAmount({ sid, tableId }, { goodsId, options_id: '', value: 4, buy_limit: 0 }, 10)
  await settled()
  expect(held()).toBe(10)
})
