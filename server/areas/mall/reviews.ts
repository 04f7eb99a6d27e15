/*
 * Prepares the review page for an order by post and stores the answer on that order. The stored
 * review is what moves the order to its reviewed state.
 */
import type { CommentPageInfo } from '@/api/order/operation'
import { Refusal, type UserCall } from '../../kit/api'
import type { Platform } from '../../kit/platform'
import { findOrder } from '../payments/line-orders'
import { findStore } from '../stores/catalog'
import { mallPurchases } from './orders'

/** What is asked about goods that came by post. */
export function mallReviewPage(platform: Platform, call: UserCall): CommentPageInfo {
  const order = findOrder(mallPurchases(platform), call)
  const store = findStore(platform, order.sid)
  return {
    goods_list: order.lines.map(({ title, picture }, place) => ({
      goods_id: place + 1,
      goods_title: title,
      thumb: call.origin + picture,
    })),
    order: { endtime: platform.clock.text(order.receivedAt) },
    storeInfo: { id: store.id, title: store.title, logo: call.origin + store.logo },
  }
}

export function reviewMallOrder(platform: Platform, call: UserCall) {
  const order = findOrder(mallPurchases(platform), call)
  if (!order.receivedAt) throw new Refusal('订单完成后才能评价')
  // One review covers the whole order and can't be replaced. An order that was only marked as
  // completed can still get one.
  if (order.review) throw new Refusal('您已评价过该订单')
  order.review = { quality: call.input.number('goods_quality'), note: call.input.text('note') }
}
