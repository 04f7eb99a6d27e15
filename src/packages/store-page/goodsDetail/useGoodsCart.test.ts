import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { chooseOption } from '@/common/goods/spec-choice'
import { httpRequest } from '@/platform/http'
import { TEST_USER } from '../../../../server/areas/accounts/test-user'
import { cartLines, dropLines } from '../../../../server/areas/stores/cart'
import { type Goods, stores } from '../../../../server/areas/stores/catalog'
import { goodsRow } from '../../../../server/areas/stores/records'
import { startTestPlatform } from '../../../../server/testing'
import { useGoods } from './useGoods'
import { useGoodsCart } from './useGoodsCart'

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
  onShow: (hook: (reason: string) => void) => queueMicrotask(() => hook('open')),
}))
vi.mock('@/utils/toast', () => ({ showLoading: () => () => {}, showToast: vi.fn(), showModal: vi.fn() }))

/** The detail page of a goods whose only flag is `is_options`. */
async function open() {
  replacePage.mockClear()
  const platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  const hasOptionsOnly = (item: Goods) => {
    const { is_options, is_attrs, is_materials, is_api } = goodsRow(item, '', 0)
    return is_options === 1 && !is_attrs && !is_materials && !is_api
  }
  const goods = stores(platform)
    .flatMap(store => store.goods)
    .find(hasOptionsOnly)
  if (!goods) throw new Error('no goods with options alone')
  const query = { sid: String(goods.sid), id: String(goods.id) }
  const opened = effectScope().run(() => {
    const detail = useGoods(query)
    return { detail, cart: useGoodsCart(query, detail) }
  })
  if (!opened) throw new Error('no page')
  await vi.waitFor(() => expect(opened.detail.choice.value && opened.detail.goods.value).toBeTruthy())
  const lines = () => cartLines(platform, String(TEST_USER.user.uid))
  const held = () => lines().map(({ num }) => num)
  const empty = () => dropLines(platform, lines())
  empty()
  return { ...opened, held, empty }
}

type Opened = Awaited<ReturnType<typeof open>>

it('asks which option is meant before anything goes into the cart', async () => {
  const { cart, held } = await open()
  await cart.addGoodsList(true)
  expect([cart.isShowSkuSelectBox.value, held()]).toEqual([true, []])
})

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
