import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { getOrderJielongDetailApi } from '@/api/jielong'
import { addGoodToCartApi } from '@/api/store/shopping-cart'
import { httpRequest } from '@/platform/http'
import { navPage } from '@/utils/route'
import { showModal } from '@/utils/toast'
import { startTestPlatform } from '../../../../server/testing'
import { useOrderChain } from './useOrderChain'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({ onHide: () => {} }))
vi.mock('@/base/useOwnPage')
vi.mock('@/base/useLoadOnShow', () => ({ useLoadOnShow: (load: () => void) => load() }))
vi.mock('@/utils/route', async original => ({ ...(await original<object>()), navPage: vi.fn() }))
vi.mock('@/utils/toast')

const CHAIN = '1'
const OTHER = 100001

let platform: ReturnType<typeof startTestPlatform>
beforeEach(() => {
  vi.clearAllMocks()
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

async function openChain() {
  const scope = effectScope()
  const order = scope.run(() => useOrderChain(CHAIN))
  if (!order) throw new Error('no chain')
  await vi.waitFor(() => expect(order.chain.data.value?.goods.length).toBeGreaterThan(0))
  return { ...order, stop: () => scope.stop() }
}

it.each([
  ['asks for nothing when the cart holds only its goods', false, true, { asked: 0, left: 1, opened: 1 }],
  ['takes other dishes out once the user agrees', true, true, { asked: 1, left: 1, opened: 1 }],
  ['keeps other dishes when the user wants them', true, false, { asked: 1, left: 2, opened: 0 }],
])('%s', async (_, hasOther, agrees, { asked, left, opened }) => {
  vi.mocked(showModal).mockResolvedValue(agrees)
  const { data } = await getOrderJielongDetailApi({ id: CHAIN })
  const { price = 0, id: goodsId = 0 } = data.goods[0] ?? {}
  await addGoodToCartApi({ sid: data.sid, goodsId, sign: '+', num: 1 })
  if (hasOther) await addGoodToCartApi({ sid: data.sid, goodsId: OTHER, sign: '+', num: 2 })

  const order = await openChain()
  await vi.waitFor(() => expect(order.lines.value).toHaveLength(hasOther ? 2 : 1))
  expect([order.num.value, order.price.value]).toEqual([1, Number(price)])
  expect(showModal).not.toHaveBeenCalled()

  await order.submit()
  expect(showModal).toHaveBeenCalledTimes(asked)
  expect(order.lines.value).toHaveLength(left)
  expect(navPage).toHaveBeenCalledTimes(opened)
  order.stop()
})

it('shows the goods without the cart', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.mocked(httpRequest).mockImplementation(async request =>
    request.url.includes('cart')
      ? { status: 200, body: { code: 0, msg: '系统繁忙', data: null } }
      : platform.answer(request),
  )
  const order = await openChain()
  await vi.waitFor(() => expect(console.error).toHaveBeenCalled())
  await order.submit()
  expect(navPage).not.toHaveBeenCalled()
  order.stop()
})
