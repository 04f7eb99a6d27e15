/*
 * Answers what users can do with store orders that already exist, from looking them up to
 * cancelling, refunding and reviewing them. Orders are found through listOrders or findOrders,
 * which keep to the user's own; stageOf tells how far they are, and the handlers then write times,
 * reasons or reviews onto the shared order and bill objects. None of them sets a status itself. A
 * request that doesn't fit ends in a Refusal with a text for the user, and reviews of mall orders
 * are passed on.
 */
import type { CommentPageInfo } from '@/api/order/operation'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import type { Platform } from '../../kit/platform'
import { mallReviewPage, reviewMallOrder } from '../mall/reviews'
import { bills, concerns } from '../payments/bills'
import { storeById } from '../stores/catalog'
import { lockerChannel } from './locker'
import { awaitsRefund, canApplyRefund, isCancelled, type Order, orders, ordersOf, stageOf } from './orders'
import { orderDetail, orderLog, orderRow } from './records'

const REFUND_REASONS = [
  '不想要了',
  '点错商品或地址',
  '等待时间太长',
  '商家通知缺货',
  '忘记使用优惠',
  '其他原因',
]
/**
 * A cancelled order has a higher status, 6, so comparing with `<` leaves it out as well.
 */
const COMPLETED = 5

/** What the personal centre's order buttons filter by */
const FILTERS: Record<string, (platform: Platform, order: Order) => boolean> = {
  // A cancelled order may be unpaid as well, but there is nothing left to pay.
  0: (platform, order) => !order.bill.paid && !isCancelled(platform, order),
  1: (platform, order) => Boolean(order.bill.paid) && stageOf(platform, order).status < COMPLETED,
  2: (platform, order) => stageOf(platform, order).status === COMPLETED && !order.review,
  3: (_, order) => Boolean(order.refundAsked),
  // Gives an empty list; without an entry of its own the key would filter nothing.
  teamOrder: () => false,
}

/** The user's store orders and everything done with them once they exist. */
export function orderCalls({ open, get, post }: Api, platform: Platform) {
  const { clock } = platform

  const listOrders = ({ input, user }: UserCall) => {
    const filter = FILTERS[input.text('status_index')]
    // Orders placed at the same moment are put in order by id, the higher first. toSorted leaves
    // the platform's own list as it is.
    return orders(platform)
      .filter(order => concerns(order.bill, user) && (!filter || filter(platform, order)))
      .toSorted((a, b) => b.placedAt - a.placedAt || b.id - a.id)
  }

  // One id can stand for several orders, so handlers either deal with the whole list or take the
  // first. The return type promises at least one, because an empty result is refused; an order of
  // somebody else gets the same answer as one that doesn't exist.
  function findOrders({ input, user }: UserCall, name = 'id'): [Order, ...Order[]] {
    const [first, ...others] = ordersOf(platform, user, input.number(name))
    if (!first) throw new Refusal('订单不存在')
    return [first, ...others]
  }

  get('api/user.order.order/list', call => ({
    orders: call.input.page(listOrders(call)).map(order => orderRow(platform, order, call)),
  }))
  get('api/user.order.order/allOrderList', call =>
    listOrders(call).map(order => orderRow(platform, order, call)),
  )
  get('api/user.order.order/detail', call => orderDetail(platform, findOrders(call), call))
  get('api/user.order.order/orderStatusList', call => orderLog(platform, findOrders(call)[0]))
  post('api/user.order.order/getOrderIdByOutTradeNo', ({ input, user }) => {
    const bill = bills(platform).find(row => row.sn === input.text('out_trade_no') && concerns(row, user))
    if (!bill) throw new Refusal('订单不存在')
    // A bill that belongs to a group leads to the id of the group.
    return { data: bill.group?.id ?? bill.id }
  })
  post('api/user.order.order/orderNotice', () => undefined)

  post('api/user.order.order/cancel', call => {
    const orders = findOrders(call)
    // findOrders may also find orders that somebody else placed, such as at a shared table; those
    // can't be cancelled here.
    if (orders.some(({ uid }) => uid !== call.user.uid)) throw new Refusal('请由下单的客人取消订单')
    if (orders.some(({ bill }) => bill.paid)) throw new Refusal('订单已支付，请申请退款')
    if (orders.some(order => isCancelled(platform, order))) throw new Refusal('订单已取消')
    // Reached only when no order was refused above, so several orders are closed together or not
    // at all.
    for (const { bill } of orders) bill.closedAt = clock.now()
  })
  post('api/user.order.order/end', call => {
    for (const order of findOrders(call)) {
      const { status } = stageOf(platform, order)
      if (status < 2 || status >= COMPLETED) throw new Refusal('订单当前状态无法确认完成')
      order.endedAt = clock.now()
    }
  })

  get('api/user.order.order/getRefundReason', () => REFUND_REASONS.map(title => ({ title })))
  post('api/user.order.order/applyRefund', call => {
    const orders = findOrders(call)
    const reason = call.input.text('reason')
    if (!reason) throw new Refusal('请选择退款原因')
    if (orders.some(order => awaitsRefund(platform, order))) throw new Refusal('退款申请中，请耐心等待')
    if (!orders.every(order => canApplyRefund(platform, order)))
      throw new Refusal('商家已开始配送，请电话联系商家处理')
    for (const order of orders) order.refundAsked = { at: clock.now(), reason }
  })

  post('api/user.order.order/reminderOrder', call => {
    const [order] = findOrders(call, 'order_id')
    const { status } = stageOf(platform, order)
    const isOpen = Boolean(order.bill.paid) && status < COMPLETED
    // A late reminder isn't refused; it is left out and answered with false.
    if (isOpen) order.reminders.push(clock.now())
    return { data: isOpen }
  })

  get('api/user.order.order/getChannel', call => {
    const [order] = findOrders(call)
    if (!stageOf(platform, order).inLocker) throw new Refusal('订单不在取餐柜中')
    return { data: lockerChannel(order) }
  })
  // No store of this platform sends its orders as parcels.
  post('api/user.order.order/searchExpress', () => ({ pickup: [], delivery: [] }))
  open.post('api/user.order.order/getSpecialDeliveryStatus', ({ input }) => ({
    data: storeById(platform, input.number('sid'))?.traits.locker
      ? '本店订单送至楼下智能外卖柜，凭取件码开柜。'
      : '',
  }))

  const isByPost = ({ input }: UserCall) => input.text('order_type') === 'mall'
  get('api/user.order.comment/getPageParams', (call): CommentPageInfo => {
    if (isByPost(call)) return mallReviewPage(platform, call)
    const [order] = findOrders(call)
    const store = storeById(platform, order.sid)
    if (!store) throw new Refusal('店铺不存在或已下线')
    return {
      goods_list: order.lines.map(({ goodsId, title, picture }) => ({
        goods_id: goodsId,
        goods_title: title,
        thumb: call.origin + picture,
      })),
      order: { endtime: clock.text(stageOf(platform, order).at), is_clothes: 0, order_type: order.type },
      storeInfo: { id: store.id, title: store.title, logo: call.origin + store.logo },
    }
  })
  post('api/user.order.comment/create', call => {
    // Has to come before findOrders, which would look for the mall order's id among the store
    // orders.
    if (isByPost(call)) return reviewMallOrder(platform, call)
    const [order] = findOrders(call)
    const { input } = call
    if (stageOf(platform, order).status !== COMPLETED) throw new Refusal('订单完成后才能评价')
    if (order.review) throw new Refusal('您已评价过该订单')
    // Taken from the raw fields because it is a list; a single value or none gives no pictures.
    const { thumbs } = input.fields
    order.review = {
      quality: input.number('goods_quality'),
      delivery: input.number('deliverScore'),
      note: input.text('note'),
      pictures: Array.isArray(thumbs) ? thumbs.map(String) : [],
      isAnonymous: input.number('is_anonymous') === 1,
      at: clock.now(),
    }
  })
}
