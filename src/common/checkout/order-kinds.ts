import { getTakeoutOrderListApi } from '@/api/order'
import {
  type OneTouchSubmitRequest,
  type OrderSubmitRequest,
  submitOneTouchOrderApi,
  submitOrderApi,
  submitTangshiOrderApi,
  type TableOrderRequest,
} from '@/api/order/create'
import * as mall from '@/api/order/mall'
import type { Id } from '@/api/wire'
import { noteMeal } from '@/common/cart/table-visit'
import { centreUrl, TAKEOUT } from '@/common/order/centre/order-kinds'
import { isPaid } from '@/common/order/order-texts'
import type { Outgoing } from '@/utils/request'
import { pageUrl } from '@/utils/route'

export interface PlacedOrder {
  id: Id
  sid: Id
  isCancelled: boolean
  isPaid: boolean
  /** When it was placed, as a text that sorts */
  time?: string
}

/** How an order is sent, found again when its answer was lost, paid, and looked at afterwards. */
export interface OrderKind<Order> {
  /** The payment counter's word for it */
  type: 'takeout' | 'one_touch' | 'mall'
  send: (order: Order) => Outgoing<Id>
  /** The user's newest orders */
  latest: () => Promise<PlacedOrder[]>
  detailUrl: (id: Id) => string
  /** Where an order is paid that was found again, if only its parts can be found */
  foundUrl?: () => string
  /** What is ordered later joins what the table has. */
  isShared?: boolean
}

const CANCELLED = 6

async function latestStoreOrders(): Promise<PlacedOrder[]> {
  const { orders } = await getTakeoutOrderListApi({ page: 1, psize: 10 })
  return (orders ?? []).map(({ id, aid, sid, status, is_pay, addtime }) => ({
    id: id || aid || 0,
    sid,
    isCancelled: status === CANCELLED,
    isPaid: isPaid({ is_pay }),
    time: addtime,
  }))
}

export const STORE_ORDER: OrderKind<OrderSubmitRequest> = {
  type: 'takeout',
  send: order => submitOrderApi(order).map(({ order_id }) => order_id),
  latest: latestStoreOrders,
  detailUrl: id => pageUrl('/order-page/takeout-order-detail/index', { id }),
}

/** What the guests of a table have put together */
export const TABLE_ORDER: OrderKind<TableOrderRequest> = {
  ...STORE_ORDER,
  isShared: true,
  send(order) {
    noteMeal(order.sid)
    return submitTangshiOrderApi(order).map(({ order_id }) => order_id)
  },
}

/** One order for the user, one for each store in the list of orders. */
export const SEVERAL_STORES_ORDER: OrderKind<OneTouchSubmitRequest> = {
  type: 'one_touch',
  send: order => submitOneTouchOrderApi(order).map(({ order_id }) => order_id),
  latest: latestStoreOrders,
  detailUrl: id => pageUrl('/order-page/takeout-order-detail/index', { id, type: 'one_touch' }),
  foundUrl: () => centreUrl(TAKEOUT),
}

type PostOrder = Parameters<typeof mall.submitOrderApi>[0]

export const POST_ORDER: OrderKind<PostOrder> = {
  type: 'mall',
  send: order => mall.submitOrderApi(order).map(({ data }) => data.id),
  latest: async () =>
    (await mall.getOrderListApi({ page: 1 })).map(({ id, sid, status_code, is_pay, createtime }) => ({
      id,
      sid,
      isCancelled: status_code === 'cancel',
      isPaid: isPaid({ is_pay }),
      time: createtime,
    })),
  detailUrl: id => pageUrl('/order-page/express-order-detail/index', { id }),
}
