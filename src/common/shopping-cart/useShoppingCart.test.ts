import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { appEvents } from '@/common/events'
import { currentPage, type OpenPage, replacePage } from '@/platform/pages'
import { ApiError } from '@/utils/request'
import { showLoading, showModal, showToast } from '@/utils/toast'
import { totalsOf } from './store-carts'
import { useShoppingCart } from './useShoppingCart'

const { get, post, page } = vi.hoisted(() => ({ get: vi.fn(), post: vi.fn(), page: {} }))
vi.mock('@/utils/request', async original => ({
  ...(await original<typeof import('@/utils/request')>()),
  default: { get, post },
}))
vi.mock('@/base/useLoadOnShow', () => ({ useLoadOnShow: (load: () => void) => load() }))
vi.mock('@/platform/page-hooks', () => ({ usePage: () => page }))
vi.mock('@/platform/pages')
vi.mock('@/utils/toast')

const storeOf = (sid: number, is_rest = 0) => ({
  sid,
  storeName: `店${sid}`,
  logo: '',
  is_rest,
  is_in_business: 1,
  final_fee: '10.10',
  cart: {
    box_price: 0,
    data: [
      [{ goods_id: 1, option_id: '0', title: '面', thumb: '', num: 3, price: 4, discount_price: '3.9' }],
      [{ goods_id: 88888, option_id: '0', title: '', thumb: '', num: 1, price: 9, discount_price: 1 }],
    ],
  },
})
const refusal = new ApiError({ code: 0, msg: '商品库存不足', answered: true })

async function open() {
  const cart = effectScope().run(() => useShoppingCart())
  if (!cart) throw new Error('no cart')
  await vi.waitFor(() => expect(cart.list.loaded.value).toBe(true))
  return cart
}
const idsOf = ({ cartData }: Awaited<ReturnType<typeof open>>) => cartData.value.map(({ id }) => id)

beforeEach(() => {
  vi.clearAllMocks()
  for (const level of ['error', 'log'] as const) vi.spyOn(console, level).mockReturnValue()
  vi.mocked(showModal).mockResolvedValue(true)
  get.mockResolvedValue({ cartsInfo: [storeOf(1), storeOf(2, 1), storeOf(3)], onetouch: { status: 1 } })
})

it('lists every store once, however many reloads overlap, and keeps what was chosen', async () => {
  const cart = await open()
  cart.selectAll()
  await Promise.all([cart.refresh(), cart.refresh(), cart.refresh()])
  expect(idsOf(cart)).toEqual([1, 2, 3])
  expect(cart.checkedGroups.value.map(({ id }) => id)).toEqual([1, 3])
  expect(cart.totals.value).toEqual({ totalPrice: '20.20', preferential: '0.60' })
  cart.selectAll()
  expect(cart.checkedGroups.value).toEqual([])
})

it('comes at once, and again with the taps that were still on their way', async () => {
  const step = { id: 1, sid: 1, price: 4, sign: '+' } as const
  appEvents.emit('cartStep', { ...step, state: 'sending' })
  const cart = await open()
  expect(idsOf(cart)).toEqual([1, 2, 3])
  get.mockResolvedValue({ cartsInfo: [{ ...storeOf(1), final_fee: '14.10' }] })
  appEvents.emit('cartStep', { ...step, state: 'sent' })
  await vi.waitFor(() => expect(cart.cartData.value.map(({ finalFee }) => finalFee)).toEqual(['14.10']))
})

it('keeps the carts when a reload fails, and says why', async () => {
  const cart = await open()
  get.mockRejectedValue(refusal)
  await cart.refresh()
  await nextTick()
  expect(idsOf(cart)).toEqual([1, 2, 3])
  expect(showToast).toHaveBeenCalledWith({ title: '商品库存不足' })
})

it('ends its wait and loads the carts anew when only a part could be added again', async () => {
  const cart = await open()
  const cartLoads = () => get.mock.calls.filter(([url]) => url.includes('cart/list')).length
  const loads = cartLoads()
  post.mockResolvedValueOnce({}).mockRejectedValueOnce(refusal)
  const options = [1, 2, 3].map(goods_id => ({ sid: 1, goods_id, num: 1 }))
  await cart.handleReBuy({ hours: 1, final_fee: 9, goods_title: '', options })
  expect(showLoading).toHaveBeenCalledExactlyOnceWith({ title: '加载中', mask: true })
  const endLoading = vi.mocked(showLoading).mock.results[0]?.value
  await vi.waitFor(() => expect(endLoading).toHaveBeenCalledOnce())
  expect(post).toHaveBeenCalledTimes(2)
  expect(showToast).toHaveBeenCalledExactlyOnceWith({ title: '商品库存不足' })
  expect(cartLoads()).toBe(loads + 1)
})

it.each([
  ['settles the carts once the last tap is in them', page, 1],
  ['leaves alone who has gone on meanwhile', {}, 0],
])('%s', async (_, front, times) => {
  vi.mocked(currentPage).mockReturnValue(page as OpenPage)
  vi.mocked(replacePage).mockResolvedValue()
  const cart = await open()
  const step = { id: 1, sid: 1, price: 4, sign: '+' } as const
  appEvents.emit('cartStep', { ...step, state: 'sending' })
  cart.selectAll()
  cart.handleAllSettlement()
  await nextTick()
  expect(replacePage).not.toHaveBeenCalled()

  vi.mocked(currentPage).mockReturnValue(front as OpenPage)
  appEvents.emit('cartStep', { ...step, state: 'sent' })
  await new Promise(resolve => setTimeout(resolve))
  expect(vi.mocked(replacePage).mock.calls).toEqual(
    Array(times).fill([page, '/order-page/one-touch-submit-order/index?sids=1%2C3']),
  )
})

it('shows two decimals without a choice too', () => {
  expect(totalsOf([])).toEqual({ totalPrice: '0.00', preferential: '0.00' })
})
