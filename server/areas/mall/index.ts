/*
 * Serves the orders that came out of the mall's checkout and joins the mall's parts into one area.
 * Reading calls turn a purchase into rows, details or a parcel's journey. Changing calls only set
 * a time or a flag on the stored order, and its state follows from these when next asked. A refund
 * that was asked for is carried out later by settleRefunds, which the area hands over as catchUp.
 */
import type * as client from '@/api/order/mall'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import type { Platform } from '../../kit/platform'
import { refund } from '../payments/bills'
import { findOrder, ordersOf } from '../payments/line-orders'
import { chainCalls } from './chains'
import { mallCheckoutCalls } from './checkout'
import { chainMusic } from './music'
import { journey, mallDetail, mallPurchases, mallRow, settleRefunds, stateOf } from './orders'
import { seedMall } from './seed'

/** Goods by post. */
function calls({ get, post }: Api, platform: Platform) {
  const { clock } = platform
  const find = (call: UserCall) => findOrder(mallPurchases(platform), call)

  get<typeof client.getOrderListApi>('api/user.order.mall_order/index', call =>
    call.input
      .page(ordersOf(mallPurchases(platform), call))
      .map(order => mallRow(platform, order, call.origin)),
  )
  get<typeof client.getOrderDetailApi>('api/user.order.mall_order/orderDetail', call => ({
    data: mallDetail(platform, find(call), call.origin),
  }))
  get<typeof client.getLogisticsApi>('api/user.order.mall_order/logistics', call =>
    journey(platform, find(call)),
  )

  /** An order that its state lets the user do this with */
  function findFor(call: UserCall, button: client.MallOrderButton) {
    const order = find(call)
    // The buttons a state offers are also the rule for what it permits, so a change to the list in
    // STATES changes what these calls accept.
    if (!stateOf(platform, order).btns.includes(button)) throw new Refusal('订单当前状态无法操作')
    return order
  }
  post('api/user.order.mall_order/cancelOrder', call => {
    const { bill } = findFor(call, 'cancel')
    // stateOf tests closedAt first, so the order reads as cancelled whether or not money was paid
    // back.
    bill.closedAt = clock.now()
    refund(platform, bill)
  })
  post('api/user.order.mall_order/confirmOrder', call => {
    findFor(call, 'confirm').receivedAt = clock.now()
  })
  post('api/user.order.mall_order/commentOrder', call => {
    findFor(call, 'comment').isCompleted = true
  })
  post('api/user.order.mall_order/applyAfterSale', call => {
    findFor(call, 'aftersale').refundAsked = clock.now()
  })
}

export const mallArea: Area = {
  calls(api, platform) {
    // This is the function above, not the method itself, because a method's short form doesn't
    // bind its own name inside.
    calls(api, platform)
    mallCheckoutCalls(api, platform)
    chainCalls(api, platform)
  },
  web(app) {
    app.get('/static/music/chain.wav', context =>
      context.body(new Uint8Array(chainMusic()), 200, { 'Content-Type': 'audio/wav' }),
    )
  },
  seed: seedMall,
  catchUp: settleRefunds,
}
