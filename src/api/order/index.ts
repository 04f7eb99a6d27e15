import type { Amount, Id, Page } from '@/api/wire'
import request, { outgoing } from '@/utils/request'
import type { ErrandOrderDetail, ErrandOrderRow, OrderMap } from './errand-order'
import type { AirportTransferOrder, ServiceOrderQuery, VisaOrder } from './service-order'
import type {
  ExpressEvent,
  LockerChannel,
  OrderLogEntry,
  StoreOrderDetail,
  StoreOrderRow,
} from './store-order'

export type * from './errand-order'
export type * from './service-order'
export type * from './store-order'

export interface PaybillOrderRow {
  id: number
  logo: string
  title: string
  addtime: string
  is_pay: number
  total_fee: Amount
}

interface PaybillOrderDetail {
  detail: {
    is_pay: number
    final_fee: Amount
    pay_type_cn?: string
    addtime: string
    order_sn: string
    code_url?: string
  }
  store?: { title?: string }
}

export const getTakeoutOrderListApi = ({ page, psize, status_index }: Page & { status_index?: Id }) =>
  request.get<{ orders?: StoreOrderRow[] }>('api/user.order.order/list', { page, psize, status_index })

export const getAllOrderListApi = () => request.get<StoreOrderRow[]>('api/user.order.order/allOrderList')

/** `type`: "once", or "one_touch" for an order of the several-store checkout */
export const getTakeoutOrderDetailApi = ({ id, type }: { id: Id; type: string }) =>
  request.get<StoreOrderDetail>('api/user.order.order/detail', { id, type })

export const getErranderOrderListApi = ({ page, psize }: Page) =>
  request.get<{ orders?: ErrandOrderRow[] }>('api/user.order.errander.errander/viList', { page, psize })

export const getErranderOrderDetailApi = ({ id }: { id: Id }) =>
  request.get<ErrandOrderDetail>('api/user.order.errander.errander/detail', { id })

export const getVisaOrderListApi = (page: Page) =>
  request.post<{ list?: VisaOrder[] }>('api/user.visa.order/list', page)

export const getVisaOrderDetailApi = (order: ServiceOrderQuery) =>
  request.post<VisaOrder>('api/user.visa.order/detail', order)

export const getAirportPickupDetail = (order: ServiceOrderQuery) =>
  request.post<AirportTransferOrder>('api/user.airportTransfer.order/detail', order)

export const getPaybillOrderListApi = ({ page, psize }: Page) =>
  request.get<{ orders?: PaybillOrderRow[] }>('api/user.order.paybill/list', { page, psize })

export const getPaybillOrderDetailApi = ({ id }: { id: Id }) =>
  request.get<PaybillOrderDetail>('api/user.order.paybill/detail', { id })

/** A polyline is a list of longitude,latitude pairs joined by semicolons. */
export const getOrderMapPathApi = (map: OrderMap) =>
  request.post<{ paths: { steps: { polyline: string }[] }[] }>('api/user.order.order/mapPath', map)

/** `data` is the store's special delivery notice, empty when there is none. */
export const getSpecialDeliveryStatusApi = (store: { sid: Id }) =>
  request.post<{ data?: string }>('api/user.order.order/getSpecialDeliveryStatus', store)

/** `data` is the id of the order paid under that payment number. */
export const getOrderIdByOutTradeNoApi = (payment: { out_trade_no: string }) =>
  request.post<{ data?: Id }>('api/user.order.order/getOrderIdByOutTradeNo', payment)

export const getChannelApi = (id: Id) =>
  request.get<{ data: LockerChannel }>('api/user.order.order/getChannel', { id })

export const getRefundReasonApi = () =>
  request.get<{ title: string }[]>('api/user.order.order/getRefundReason')

export const applyRefundApi = (refund: { id: Id; type: string; reason: string }) =>
  outgoing(() => request.post('api/user.order.order/applyRefund', refund))

export const cancelOrderApi = (order: { id: Id }) => request.post('api/user.order.order/cancel', order)

export const orderNoticeApi = (order: { order_id: Id }) =>
  request.post('api/user.order.order/orderNotice', order)

export const orderStatusListApi = (id: Id) =>
  request.get<OrderLogEntry[]>('api/user.order.order/orderStatusList', { id })

export const searchExpressApi = (parcel: { order_id: Id; express_type?: string; waybillno?: string }) =>
  request.post<{ pickup?: ExpressEvent[]; delivery?: ExpressEvent[] }>(
    'api/user.order.order/searchExpress',
    parcel,
  )
