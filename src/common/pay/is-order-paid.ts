import { getCreditshopOrderDetail } from '@/api/creditshop'
import { keepRecordsApi } from '@/api/locker'
import { getMarkeGoodsDetailApi } from '@/api/market'
import { getMoverOrderList } from '@/api/movie'
import { getErranderOrderDetailApi, getPaybillOrderDetailApi, getTakeoutOrderDetailApi } from '@/api/order'
import { getOrderDetailApi as getMallOrderApi } from '@/api/order/mall'
import type { PayableOrder } from '@/api/pay'
import { getTicketGoodsOrderDetails } from '@/api/ticket'
import { HotelUserHomeOrderDetail } from '@/api/tour'
import { getOrderListApi as getTrayOrdersApi } from '@/api/tray'
import type { Id } from '@/api/wire'
import { withinTime } from '@/platform/time-limit'
import { isLoggedIn } from '@/utils/auth'
import { toApiError } from '@/utils/request'

/** Whether an order is paid, in its own words; undefined: it doesn't say. */
export type ReadOrder = (id: Id) => Promise<boolean | undefined>

/** How long (ms) anybody waits for what an order says of itself */
const PATIENCE = 2000
export const inTime = <T>(answer: Promise<T>) => withinTime(PATIENCE, () => answer)

const hasId = (id: Id) => (row: { id: Id }) => String(row.id) === String(id)
/** Statuses of what is paid, and neither refunded nor cancelled since */
const PAID_TICKET = [1, 2]
const PAID_DEPOSIT = [1, 2]

/** The kinds of orders that tell whether they are paid, by the counter's word for them */
const READERS: Record<string, ReadOrder> = {
  takeout: async id => (await getTakeoutOrderDetailApi({ id, type: 'once' })).order.is_pay > 0,
  one_touch: async id => (await getTakeoutOrderDetailApi({ id, type: 'one_touch' })).order.is_pay > 0,
  mall: async id => (await getMallOrderApi(id)).data.is_pay > 0,
  errander: async id => (await getErranderOrderDetailApi({ id })).order.is_pay > 0,
  paybill: async id => (await getPaybillOrderDetailApi({ id })).detail.is_pay > 0,
  creditshop: async id => (await getCreditshopOrderDetail({ id })).is_pay > 0,
  tour: async id => (await HotelUserHomeOrderDetail({ id })).data.is_pay > 0,
  ticket: async id => PAID_TICKET.includes((await getTicketGoodsOrderDetails({ order_id: id })).data.status),
  market: async id => (await getMarkeGoodsDetailApi({ id })).order.status > 0,
  // Their details don't say it, their lists do.
  movie: async id => isPaidRow((await getMoverOrderList({ page: 1 })).find(hasId(id))),
  tray: async id => isPaidRow((await getTrayOrdersApi(1, 15)).find(hasId(id))),
  async third_lock(id) {
    const order = (await keepRecordsApi({ page: 1, psize: 20 })).list.find(hasId(id))
    return order && PAID_DEPOSIT.includes(order.order_status)
  },
}

const isPaidRow = (row?: { is_pay: number }) => row && row.is_pay > 0

/** Whether orders of this kind say that they are paid. */
export const tellsPayment = (orderType: string) => orderType in READERS

/** Whether the order itself says that it is paid; undefined when it doesn't tell. */
export async function lookAtOrder({ id, orderType }: PayableOrder, read = READERS[orderType]) {
  // Only its owner sees an order.
  if (!read || !isLoggedIn()) return undefined
  try {
    return await inTime(read(id))
  } catch (error) {
    console.warn('[pay]查询订单支付状态失败', error)
    return undefined
  }
}

/** The server takes no money for what is paid, and says so also of orders that don't tell. */
export const isPaidAlready = (error: unknown) => toApiError(error).msg.startsWith('订单已支付')
