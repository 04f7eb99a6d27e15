import type { Amount, Id } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

export interface MallOrderPreview {
  store: { title: string }
  goods_list: {
    goods_image: string
    goods_title: string
    goods_sku_text: string
    goods_price: Amount
    goods_num: number
    /** Above 0 when the line holds goods at a special price */
    bragin_num?: number
  }[]
  extra_fee?: Amount
  price: Amount
  total_delivery_price: Amount
  total_price: Amount
  discount_fee: Amount
  note?: string
}

/** Settings of a group-order chain. */
export interface JieLongConfig {
  /** 0: the order needs no address */
  is_address?: number
  /** 1: a buyer message is required */
  is_buyer_message?: number
  buyer_message_text?: string
  /** Page to open after the payment instead of the order detail */
  url?: string
}

export type MallOrderButton = 'pay' | 'cancel' | 'confirm' | 'comment' | 'buy_again' | 'aftersale' | 'express'

interface MallOrderLine {
  goods_image: string
  goods_title: string
  goods_sku_text: string
  goods_price: Amount
  goods_num: number
}

interface MallOrderBase {
  sid: Id
  status_code: string
  status_name: string
  /** The actions that the server allows now */
  btns: MallOrderButton[]
  is_pay: number
  mallOrderItem: MallOrderLine[]
  total_fee: Amount
}

export interface MallOrder extends MallOrderBase {
  id: Id
  store: { logo: string; title: string }
  storeInfo?: { business: boolean }
  orderType?: number
  zitiType?: number
  total_goods_num: number
  createtime: string
}

export interface MallOrderDetail extends MallOrderBase {
  store: { logo: string; title: string; telephone: string }
  goods_amount: Amount
  dispatch_amount: Amount
  total_amount: Amount
  discount_fee: Amount
  order_sn: string
  pay_type: string
  express_name?: string
  express_no?: string
  remark?: string
}

export interface Logistics {
  list: { AcceptStation: string; AcceptTime: string }[]
  order: { express_name?: string; express_no?: string }
}

export const getOrderPreInfoApi = (order: { sid: Id; address_id?: Id; jielong_id?: Id }) =>
  request.post<MallOrderPreview[]>('api/user.order.mall_order_create/indexBefore', order)

export const submitOrderApi = (order: { address_id: Id; jielong_id?: Id; sid: Id; remark?: string }) =>
  outgoing(() =>
    request.post<{ data: { id: number } }>('api/user.order.mall_order_create/createOrder', order),
  )

export const getOrderListApi = ({ page }: { page: number }) =>
  request.get<MallOrder[]>('api/user.order.mall_order/index', { page, limit: 10, status: 0 })

export const getOrderDetailApi = (id: Id) =>
  request.get<{ data: MallOrderDetail }>('api/user.order.mall_order/orderDetail', { id })

export const getLogisticsApi = (id: Id) =>
  request.get<Logistics>('api/user.order.mall_order/logistics', { id })

export const cancelOrderApi = (id: Id) => request.post('api/user.order.mall_order/cancelOrder', { id })

export const confirmOrderApi = (id: Id) => request.post('api/user.order.mall_order/confirmOrder', { id })

export const commentOrderApi = (order: { id: Id }) =>
  request.post('api/user.order.mall_order/commentOrder', order)

export const applyAfterSaleApi = (order: { id: Id }) =>
  outgoing(() => request.post('api/user.order.mall_order/applyAfterSale', order))

export const getJieLongConfigApi = (id: Id) =>
  request.get<JieLongConfig>('api/user.order.mall_order/jielongConfig', { id })
