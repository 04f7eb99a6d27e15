/*
 * Mounts the order details while money for the order is still expected, then compares the text on
 * the page with the doubt that is remembered. The notice and the doubt must stand or fall
 * together.
 */
import { expect, it, vi } from 'vitest'
import { createApp, h, type SetupContext } from 'vue'
import { doubtOf, expectMoney } from '@/base/sent'
import { useLoad } from '@/base/usePageData'
import { asServiceOrder } from '@/common/pay/order-doubts'
import { setTokenToCache } from '@/utils/user-cache'
import OrderDetails from './OrderDetails.vue'

// Renders the default slot alone, so the text of the whole root can be compared.
vi.mock('@/components/page/CustomPage.vue', () => ({
  default: (_: object, { slots }: SetupContext) => h('main', slots.default?.()),
}))

const AWAITED = '支付结果正在确认，请稍后刷新'

it.each([
  ['of a service line whose money is on its way', { order_sn: 'S1', order_status: 10 }, undefined, AWAITED],
  ['of a service line whose money has arrived', { order_sn: 'S1', order_status: 15 }, undefined, ''],
  ['of the counter whose money is on its way', {}, { id: 7, orderType: 'svip' }, AWAITED],
])('tells of an order %s', async (_, answer, bill, told) => {
  setTokenToCache('token')
  const paying = bill ?? asServiceOrder('S1')
  expectMoney(paying, 'wallet')
  const order = useLoad(async () => answer, '')
  const root = document.createElement('div')
  const app = createApp(() => h(OrderDetails, { order, bill }, { default: () => [] }))
  app.mount(root)
  await order.load()
  // Where nothing is told, `told && 'wallet'` is '' as well: status 15 must clear the doubt,
  // status 10 must keep it.
  await vi.waitFor(() => expect([root.textContent, doubtOf(paying)]).toEqual([told, told && 'wallet']))
  app.unmount()
})
