import type { ServerPosition } from '@/api/address'
import type { Amount, Id, Page } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

export interface PointsGoods {
  id: Id
  title: string
  thumb: string
  description: string
  /** Points part of the price */
  use_credit1: number
  /** Cash part of the price */
  use_credit2: Amount
  /** Spec names; only a list means that the goods has specs. */
  options?: string[] | string
}

interface PointsGoodsDetail extends PointsGoods {
  sale: number
  old_price: Amount
  /** How many a user may exchange */
  chance: number
  purchase_notes?: string
}

export interface PointsRedpacket {
  id: Id
  title: string
  redpacket: { discount: Amount }
  use_credit1: number
  use_credit2: Amount
  category_id: Id
}

export interface PointsRecord {
  /** The user's points */
  credit1: Amount
  /** Points of today's sign-in */
  today_credit1: number
  /** Days signed in a row */
  continuous_sign: number
  /** Truthy while today's sign-in is still open */
  is_sign: boolean | number
  signs: { day: number; credit: number }[]
  redpackets: PointsRedpacket[]
  slides: { thumb: string; wxapp_link?: string }[]
  categorys: { id: Id; title: string }[]
}

export interface PointsOrder {
  id: Id
  order_sn: string
  /** 0 while unpaid */
  is_pay: number
  status: number
  status_cn: string
  good_thumb: string
  goods_name: string
  use_credit1: number
  use_credit2: Amount
  addtime_cn: string
}

interface PointsOrderDetail extends PointsOrder {
  store?: ServerPosition & { telephone: string }
  username?: string
  mobile?: string
}

export const getUserIntegral = () =>
  request.get<PointsRecord>('api/user.creditshop.creditshop/getUserCreditShop')

export const signInApi = () =>
  request.post<{ msg?: string }>('api/user.creditshop.creditshop/CreditShopSign', {})

export const getClass = ({ page, cid }: { page: number; cid: Id }) =>
  request.get<PointsGoods[]>('api/user.creditshop.creditshop/getGoodsByCid', { page, cid })

export const getCommodityDetail = ({ goods_id }: { goods_id: Id }) =>
  request.get<PointsGoodsDetail>('api/user.creditshop.creditshop/getGoodsDetail', { goods_id })

/** `options_index` -1: no spec. An order comes back only when cash is due. */
export const postEexchange = ({ goods_id, options_index }: { goods_id: Id; options_index: number }) =>
  outgoing(() =>
    request.post<{ msg?: string; data?: { order_id?: Id } }>(
      'api/user.creditshop.creditshop_order/creditExchange',
      {
        goods_id,
        options_index,
      },
    ),
  )

export const getCreditshopOrderList = ({ page, psize, status_index }: Page & { status_index?: Id }) =>
  request.get<PointsOrder[]>('api/user.creditshop.CreditshopOrder/getOrderList', {
    page,
    psize,
    status_index,
  })

export const getCreditshopOrderDetail = ({ id }: { id: Id }) =>
  request.get<PointsOrderDetail>('api/user.creditshop.CreditshopOrder/getOrderDetail', { id })
