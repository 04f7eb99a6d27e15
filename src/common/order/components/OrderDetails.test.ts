import { expect, it, vi } from 'vitest'
import { createApp, h, nextTick, type SetupContext } from 'vue'
import { doubtOf, expectMoney } from '@/base/sent'
import { useLoad } from '@/base/usePageData'
import { asServiceOrder } from '@/common/pay/order-doubts'
import OrderDetails from './OrderDetails.vue'

vi.mock('@/components/page/CustomPage.vue', () => ({
  default: (_: object, { slots }: SetupContext) => h('main', slots.default?.()),
}))

it.each([
  ['is on its way', 10, '支付结果正在确认，请稍后刷新', 'wallet'],
  ['has arrived', 15, '', ''],
])('tells of a service order whose money %s', async (_, order_status, told, doubt) => {
  const paying = asServiceOrder('S1')
  expectMoney(paying, 'wallet')
  const order = useLoad(async () => ({ order_sn: 'S1', order_status }), '')
  const root = document.createElement('div')
  const app = createApp(() => h(OrderDetails, { order }, { default: () => [] }))
  app.mount(root)
  await order.load()
  await nextTick()
  await nextTick()
  expect([root.textContent, doubtOf(paying)]).toEqual([told, doubt])
  app.unmount()
})
