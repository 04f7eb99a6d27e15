import type { Id } from '@/api/wire'
import { orEmpty, orZero } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

export interface CommentPageInfo {
  goods_list: { goods_id: Id; goods_title: string; thumb: string }[]
  order: { endtime: string; is_clothes?: number; order_type?: number }
  storeInfo: {
    /** Missing once the store is gone: its orders can still be reviewed. */
    id?: Id
    title: string
    logo: string
    data?: { comment_titles?: { taste_custom_title?: string; package_custom_title?: string } }
  }
}

interface OrderComment {
  id: Id
  deliverScore?: number
  goodsQuality?: number
  note?: string
  thumbs?: string[]
  /** 1: others don't see who wrote it. No platform server has confirmed this field. */
  is_anonymous?: number
  order_type?: string
}

/** A cut-off batch: orders placed before `cut_time` arrive together at `send_time`. */
export interface CutTime {
  id: Id
  /** Clock time, hours and minutes joined by a colon */
  cut_time: string
  /** Days after today on which the cut-off falls */
  pre_day: number
  send_time: string
  /** Text naming the day, or 0 */
  date: string | 0
  /** 1: the batch is offered */
  time_status: number
  /** 1: show the countdown, 0: show `remark` */
  is_countdown: number
  remark: string
}

export const getOrderCommentPageInfoApi = ({ id, order_type }: { id: Id; order_type: string }) =>
  request.get<CommentPageInfo>('api/user.order.comment/getPageParams', { id, order_type })

export const addOrderCommentApi = (comment: OrderComment) =>
  outgoing(() =>
    request.post('api/user.order.comment/create', {
      id: comment.id,
      deliverScore: orZero(comment.deliverScore),
      goods_quality: orZero(comment.goodsQuality),
      note: orEmpty(comment.note),
      thumbs: comment.thumbs || [],
      is_anonymous: comment.is_anonymous,
      order_type: comment.order_type || 'takeout',
    }),
  )

export const cancelTcOrderApi = (order_id: Id) =>
  request.post('api/user.mealRedpacket.meal_redpacket_order/cancelOrder', { order_id })

export const cancelOrderApi = (id: Id) => request.post('api/user.order.order/cancel', { id })

export const confirmOrderApi = (id: Id) => request.post('api/user.order.order/end', { id })

export const cancelErranderOrderApi = (id: Id) =>
  request.post('api/user.order.errander.errander/cancel', { id })

export const confirmErranderOrderApi = (id: Id) =>
  request.post('api/user.order.errander.errander/confirm', { id })

/** Whether the store takes orders by cut-off batch (`data` 1). */
export const cutOffSwit = (sid?: Id) =>
  request.get<{ data?: number }>('api/user.order.cut_time/getOpen', { sid: orEmpty(sid) })

export const getCutTImeData = () => request.get<CutTime[]>('api/user.order.cut_time/list')
