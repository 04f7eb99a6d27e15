/*
 * Runs useGoods and useGoodsCart together against the test platform and compares what its cart
 * really holds afterwards. Only the transport, the page functions and the toasts are mocked, so
 * specs, prices and cart changes pass through the client's own code. `open` finds a fitting goods,
 * waits for its data and empties the cart; the cases then tap and read the amounts per cart line.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import type { Id } from '@/api/wire'
import { clearAccount } from '@/common/account/logout'
import { clearCart, noteSeenCart } from '@/common/cart/changes'
import { appEvents } from '@/common/events'
import { chooseLabel, chooseOption, hasSpecs } from '@/common/goods/spec-choice'
import { TOKEN_KEY } from '@/config/storage-keys'
import { httpRequest } from '@/platform/http'
import { TEST_USER } from '../../../../server/areas/accounts/test-user'
import { cartLines, dropLines, putIntoCart } from '../../../../server/areas/stores/cart'
import { type Goods, outsideBranches, stores } from '../../../../server/areas/stores/catalog'
import { flashSaleOf } from '../../../../server/areas/stores/flash-sale'
import { goodsRow } from '../../../../server/areas/stores/records'
import type { Platform } from '../../../../server/kit/platform'
import { startTestPlatform } from '../../../../server/testing'
import { useGoods } from './useGoods'
import { useGoodsCart } from './useGoodsCart'

/**
 * Hoisted, because the mock factories are lifted above the imports and may not reach ordinary
 * constants.
 */
const page = vi.hoisted(() => ({ query: {} }))
const replacePage = vi.hoisted(() => vi.fn(async () => {}))
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/pages', () => ({ currentPage: () => page, replacePage }))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => page,
  usePageQuery: () => page.query,
  useView: () => ({ refreshing: {} }),
  onReconnect: () => {},
  onPullDownRefresh: () => {},
  // The hook runs in a microtask, so the composables have finished setting up before the page
  // counts as shown.
  onShow: (hook: (reason: string) => void) => queueMicrotask(() => hook('open')),
}))
vi.mock('@/utils/toast', () => ({ showLoading: () => () => {}, showToast: vi.fn(), showModal: vi.fn() }))

const hasOptionsOnly = (item: Goods) => {
  const { is_options, is_attrs, is_materials, is_api } = goodsRow(item, '', 0)
  return is_options === 1 && !is_attrs && !is_materials && !is_api
}
const isOnSale = (item: Goods, platform: Platform) =>
  flashSaleOf(platform, item) !== undefined && !hasSpecs(goodsRow(item, '', 0))
const isBrandDish = (item: Goods) => item.outside && !hasSpecs(goodsRow(item, '', 0)) && item.stock !== 0

/** The detail page of the first such goods */
async function open(isWanted: (item: Goods, platform: Platform) => boolean = hasOptionsOnly, type = '') {
  // The mock is shared by the cases; cleared here, it counts only the moves of this page.
  replacePage.mockClear()
  const platform = startTestPlatform()
  vi.mocked(httpRequest).mockReset().mockImplementation(platform.answer)
  const goods = [...stores(platform), ...outsideBranches(platform, 'mcdonalds')]
    .flatMap(store => store.goods)
    .find(goods => isWanted(goods, platform))
  if (!goods) throw new Error('no such goods')
  const query = { sid: String(goods.sid), id: String(goods.id), type }
  // The scope owns the watchers and computed values, which have no component here.
  const opened = effectScope().run(() => {
    const detail = useGoods(query)
    return { detail, cart: useGoodsCart(query, detail) }
  })
  if (!opened) throw new Error('no page')
  // Goods and specs come from separate requests, so both have to be there before a case starts.
  await vi.waitFor(() => expect(opened.detail.choice.value && opened.detail.goods.value).toBeTruthy())
  const lines = () => cartLines(platform, String(TEST_USER.user.uid))
  const held = () => lines().map(({ num }) => num)
  const empty = () => dropLines(platform, lines())
  // Each case starts from an empty cart, whatever the test platform had put there.
  empty()
  const addElsewhere = (num: number) => putIntoCart(platform, TEST_USER.user.uid, goods, num)
  return { ...opened, held, empty, addElsewhere }
}

type Opened = Awaited<ReturnType<typeof open>>

it('asks which option is meant before anything goes into the cart', async () => {
  const { cart, held } = await open()
  await cart.addGoodsList(true)
  expect([cart.isShowSkuSelectBox.value, held()]).toEqual([true, []])
})

// The first add leaves one in the cart. Unchanged, checkout finds 1 of 1 and adds nothing; another
// option finds 0 and adds its own line; an emptied cart gets its one back; a count of 2 finds 1
// and adds the missing one.
it.each([
  ['nothing', () => {}, [1]],
  [
    'the option',
    ({ detail: { choice } }: Opened) => {
      choice.value = choice.value && chooseOption(choice.value, 1)
    },
    [1, 1],
  ],
  ['the cart, elsewhere,', ({ empty }: Opened) => empty(), [1]],
  ['the amount', ({ cart }: Opened) => cart.changeCount(1), [2]],
])('goes to checkout with what is shown when %s was changed after adding', async (_, change, lines) => {
  const opened = await open()
  await opened.cart.openSku()
  await opened.cart.addGoodsList(false)
  change(opened)
  await opened.cart.addGoodsList(true)
  expect(opened.held()).toEqual(lines)
  expect(replacePage).toHaveBeenCalledOnce()
})

it('buys at a tap what a brand serves without a choice, beside what the cart holds', async () => {
  const { cart, held, addElsewhere } = await open(isBrandDish)
  // These two were not added on this page, so the one shown goes on top of them: 2 + 1 = 3.
  addElsewhere(2)
  await cart.addGoodsList(true)
  expect([cart.showSetMealSheet.value, held()]).toEqual([false, [3]])
  const sent = vi
    .mocked(httpRequest)
    .mock.calls.flatMap(([{ body }]) => (body ? JSON.parse(String(body)) : []))
  // Exactly one request had a body, and goods without options send a blank as their option id.
  expect(sent).toMatchObject([{ option_id: ' ', sign: '+', num: 1 }])
})

it('buys at the sale as many as are shown, however many an earlier try has left in the cart', async () => {
  const { cart, held } = await open(isOnSale, 'seckill')
  const lines = []
  // The count goes 2, 3, 2, 1 and the cart line has to follow it, down as well as up. These goods
  // have no specs, so no sheet opens or closes to set the count back to 1.
  for (const step of [1, 1, -1, -1] as const) {
    cart.changeCount(step)
    await cart.addGoodsList(true)
    lines.push(held())
  }
  expect(lines).toEqual([[2], [3], [2], [1]])
})

it.each([
  ['ordered', () => appEvents.emit('refresh_store')],
  ['emptied', (sid: Id) => clearCart({ sid }, [])],
  ['emptied line by line', (sid: Id) => noteSeenCart({ sid }, [])],
  ["another user's", () => clearAccount([TOKEN_KEY])],
])(
  'buys at the sale what was chosen last, in place of an earlier choice, until the cart is %s',
  async (_, end) => {
    // Goods with attributes, so that two labels make two different choices of the same goods.
    const isChosenAtSale = (item: Goods, platform: Platform) =>
      flashSaleOf(platform, item) !== undefined && goodsRow(item, '', 0).is_attrs === 1
    const { cart, detail, held, empty } = await open(isChosenAtSale, 'seckill')
    async function add(label: number, buysNow = true) {
      // Goods with specs go into the cart only while the sheet is open; otherwise the tap would
      // just open it.
      await cart.openSku()
      detail.choice.value = detail.choice.value && chooseLabel(detail.choice.value, 0, label)
      await cart.addGoodsList(buysNow)
      return held()
    }
    // The second purchase takes the first label's line back, so one line remains rather than two.
    expect([await add(0), await add(1)]).toEqual([[1], [1]])
    await end(detail.storeId.value)
    // Emptied here as well, since an event on the client alone removes nothing from the platform's
    // cart.
    empty()
    // What lies there by now is nothing that was given up.
    expect([await add(1, false), await add(0)]).toEqual([[1], [1, 1]])
  },
)
