/*
 * Opens the combo sheet with two fixed items and varying groups to choose from, then taps its
 * buttons by name as a user would. The HTTP layer and the toasts are mocked, so each test reads
 * the outcome from the request bodies, the toast titles and the onAddCart callback. The tests
 * share these mocks, which are reset or cleared before each one.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, nextTick, ref } from 'vue'
import type { ComboGroup } from '@/api/store/good'
import { httpRequest } from '@/platform/http'
import { showToast } from '@/utils/toast'
import { setTokenToCache } from '@/utils/user-cache'
import SetMealSheet from './SetMealSheet.vue'

// Vitest lifts these mocks above the imports, so the sheet gets them although its import stands
// higher.
vi.mock('@/utils/toast', () => ({ showToast: vi.fn() }))
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => ({ root: ref(document.body), modals: ref(0) }),
}))

/**
 * Item 802 alone costs extra, and as text, while the others carry the number 0: the price has to
 * cope with both forms.
 */
const group = (title: string, type: number, min: number, max: number, ids: number[]): ComboGroup => ({
  type,
  title,
  min_quantity: min,
  max_quantity: max,
  comboProducts: ids.map(id => ({ id, name: `菜${id}`, image: '', diff_price: id === 802 ? '2.50' : 0 })),
})
const onAddCart = vi.fn()
/**
 * Replaced by open; the empty function keeps the clean-up working when a test fails before that.
 */
let unmount = () => {}

beforeEach(() => {
  setTokenToCache('t1')
  onAddCart.mockClear()
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.mocked(httpRequest)
    .mockReset()
    .mockResolvedValue({ status: 200, body: { code: 1, data: {} } })
})
afterEach(() => {
  unmount()
})

function open(...choosable: ComboGroup[]) {
  const app = createApp(SetMealSheet, {
    show: true,
    sid: 7,
    goodId: 9,
    goodPrice: '20.00',
    parent_not_need_choose_productList: [group('内含', 1, 1, 1, [701, 702])],
    parent_need_choose_productList: choosable,
    onAddCart,
  })
  app.mount(document.body.appendChild(document.createElement('div')))
  unmount = () => app.unmount()
}

/**
 * A tick before the search and after each click lets Vue redraw, so that a button such as 移除菜801,
 * which appears only after a pick, can be found.
 */
async function tap(...names: string[]) {
  await nextTick()
  for (const name of names) {
    const found = [...document.querySelectorAll('button')].find(
      item => item.getAttribute('aria-label') === name || item.textContent?.trim().startsWith(name),
    )
    if (!found) throw new Error(`There is no button ${name}`)
    found.click()
    await nextTick()
  }
}
const toast = () => vi.mocked(showToast).mock.lastCall?.[0].title
const sentBodies = () => vi.mocked(httpRequest).mock.calls.map(([{ body }]) => JSON.parse(String(body)))

// In the expected key the fixed items 701 and 702 come first, then one entry per portion. 901
// stands before 801 because the only item of its group is chosen without a tap. Removing 801 from
// the picks 801, 802, 801 takes the earliest, which leaves 802, 801.
it.each<[string, ComboGroup[], string[], string]>([
  [
    'every portion in the order of the picks',
    [group('小食', 2, 3, 3, [801, 802])],
    ['菜801', '菜802', '菜802'],
    '0_701m1n702m1n801m1n802m1n802m1n',
  ],
  [
    'the last pick of a single choice and the only item of a group',
    [group('饮料', 2, 1, 1, [801, 802]), group('酱', 2, 1, 1, [901])],
    ['菜802', '菜801', '菜801'],
    '0_701m1n702m1n901m1n801m1n',
  ],
  [
    'no removed portion',
    [group('小食', 2, 0, 3, [801, 802])],
    ['菜801', '菜802', '菜801', '移除菜801'],
    '0_701m1n702m1n802m1n801m1n',
  ],
])('adds a combo with %s', async (_, groups, taps, key) => {
  open(...groups)
  await tap(...taps, '加入购物车')
  expect(sentBodies()).toEqual([
    expect.objectContaining({
      goods_id: 9,
      option_id: key,
      sign: '+',
      num: 1,
      spellrice_id: '',
      table_id: '',
    }),
  ])
  // The request is already recorded when tap returns, but the callback follows the reply, hence
  // the wait.
  await vi.waitFor(() => expect(onAddCart).toHaveBeenCalledOnce())
  expect(toast()).toBe('加入购物车成功')
})

it('prices every portion and keeps to the limits of a group', async () => {
  open(group('小食', 2, 2, 2, [801, 802]))
  await tap('菜802', '加入购物车')
  expect(toast()).toBe('小食请选择2份小食')
  await tap('菜802', '菜801')
  expect(toast()).toBe('最多选择2份')
  // 20.00 plus twice 2.50 for 802; the refused third pick adds nothing.
  expect(document.querySelector('.combo__total')?.textContent).toBe('RM25.00')
  expect(httpRequest).not.toHaveBeenCalled()
})

it('says why a combo was refused and stays open', async () => {
  vi.mocked(httpRequest).mockResolvedValue({ status: 200, body: { code: 0, msg: '商品库存不足' } })
  open()
  await tap('加入购物车')
  await vi.waitFor(() => expect(toast()).toBe('商品库存不足'))
  expect(onAddCart).not.toHaveBeenCalled()
})
