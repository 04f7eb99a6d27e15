/*
 * Mounts one store card, taps a button by its text and checks the page that opens and the shop
 * that is remembered. Navigation is mocked, while the store goes through the real toStoreSummary,
 * so the card gets the shape it has in the app.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { type App, createApp, h } from 'vue'
import { toStoreSummary } from '@/common/store/summary'
import { isNumber, recordOf } from '@/platform/shape'
import { getStorageSync } from '@/platform/storage'
import { navPage } from '@/utils/route'
import StoreListItem from './StoreListItem.vue'

// The rest of the route module stays real.
vi.mock('@/utils/route', async load => ({ ...(await load<object>()), navPage: vi.fn() }))

let app: App
beforeEach(() => void vi.clearAllMocks())
afterEach(() => app.unmount())

const STORE_PAGE = '/store-page/product-showcase/template-1'
const goods = { id: 9, thumb: '', title: '叻沙', price: 15.9, old_price: 12 }
const store = toStoreSummary({
  id: 42,
  title: '陈记',
  store_type: 1,
  goods: [goods],
  commend_goods: [{ ...goods, id: 8, title: '椰浆饭' }],
  isShowGoodsBanner: 5,
})

let root: HTMLElement
function show(props: object) {
  root = document.createElement('div')
  app = createApp({ render: () => h(StoreListItem, { store, ...props }) })
  app.mount(root)
  // A text that no button contains clicks nothing; the check of navPage then fails.
  return (text: string) =>
    [...root.querySelectorAll('button')].find(it => it.textContent?.includes(text))?.click()
}

const isShop = recordOf<{ id: number }>({ id: isNumber })
// With showType 1 the tap leaves no remembered shop. When the card belongs to a found goods, even
// its title leads to that goods, 9, instead of to the store alone.
it.each([
  ['the title', {}, '陈记', `${STORE_PAGE}?sid=42&goods_id=`, 42],
  ['a recommended goods', {}, '椰浆饭', `${STORE_PAGE}?sid=42&goods_id=8`, 42],
  ['a goods of the store', { showType: 1 }, '叻沙', `${STORE_PAGE}?sid=42&goods_id=9`, undefined],
  [
    'the store below a found goods',
    { showType: 1, this_search_type: 1 },
    '陈记',
    `${STORE_PAGE}?sid=42&goods_id=9`,
    undefined,
  ],
])('opens one page for a tap on %s', (_, props, text, url, remembered) => {
  show(props)(text)
  expect(navPage).toHaveBeenCalledExactlyOnceWith(url)
  expect(getStorageSync('shop', isShop)?.id).toBe(remembered)
})

// A missing kind is treated like 1.
it.each([
  [undefined, '月销热度'],
  [1, '月销热度'],
  [0, '相关笔记'],
  [2, '相关笔记'],
])('shows what matters for a store of kind %s', (store_type, text) => {
  show({ store: toStoreSummary({ id: 42, title: '陈记', store_type }) })
  expect(root.textContent).toContain(text)
})
