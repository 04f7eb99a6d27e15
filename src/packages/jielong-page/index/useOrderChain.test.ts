import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { getOrderJielongDetailApi } from '@/api/jielong'
import { addGoodToCartApi } from '@/api/store/shopping-cart'
import { httpRequest } from '@/platform/http'
import { closePage } from '@/platform/pages'
import { showModal } from '@/utils/toast'
import { startTestPlatform } from '../../../../server/testing'
import { useOrderChain } from './useOrderChain'

const page = vi.hoisted(() => ({}))
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/pages', () => ({ currentPage: () => page, closePage: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({
  usePage: () => page,
  useView: () => ({ refreshing: {} }),
  onReconnect: () => {},
  onPullDownRefresh: () => {},
  onHide: () => {},
  onShow: (hook: (reason: string) => void) => hook('open'),
}))
vi.mock('@/utils/toast')

const CHAIN = '1'
const OTHER = 100001

it.each([
  ['keeps other dishes when the user wants them', true, false, { asked: 1, closed: 1, left: 1 }],
  ['takes other dishes out once the user agrees', true, true, { asked: 1, closed: 0, left: 0 }],
  ['asks nothing about its own goods', false, false, { asked: 0, closed: 0, left: 1 }],
])('%s', async (_, isOther, agrees, { asked, closed, left }) => {
  vi.clearAllMocks()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.mocked(httpRequest).mockImplementation(startTestPlatform().answer)
  vi.mocked(showModal).mockResolvedValue(agrees)
  const { data } = await getOrderJielongDetailApi({ id: CHAIN })
  const goodsId = isOther ? OTHER : (data.goods[0]?.id ?? 0)
  await addGoodToCartApi({ sid: data.sid, goodsId, sign: '+', num: 1 })

  const scope = effectScope()
  const order = scope.run(() => useOrderChain(CHAIN))
  await vi.waitFor(() => expect(order?.chain.pending.value).toBe(false))
  await vi.waitFor(() =>
    expect([order?.isCartReady.value, vi.mocked(closePage).mock.calls.length]).toEqual([!closed, closed]),
  )
  await order?.reloadCart()
  expect(vi.mocked(showModal)).toHaveBeenCalledTimes(asked)
  expect(vi.mocked(closePage)).toHaveBeenCalledTimes(closed)
  expect(order?.lines.value).toHaveLength(left)
  scope.stop()
})

it('shows the goods without the cart, and holds orders back until a further try brings it', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const platform = startTestPlatform()
  let isRefused = true
  vi.mocked(httpRequest).mockImplementation(async request =>
    isRefused && request.url.includes('cart')
      ? { status: 200, body: { code: 0, msg: '系统繁忙', data: null } }
      : platform.answer(request),
  )
  const scope = effectScope()
  const order = scope.run(() => useOrderChain(CHAIN))
  await vi.waitFor(() => expect(order?.chain.data.value?.goods.length).toBeGreaterThan(0))
  await vi.waitFor(() =>
    expect(console.error).toHaveBeenCalledWith('[jielong]准备购物车失败', expect.anything()),
  )
  isRefused = false
  expect(order?.holdsBack()).toBe(true)
  await vi.waitFor(() => expect(order?.holdsBack()).toBe(false))
  scope.stop()
})
