import type { Amount, Id } from '@/api/wire'
import request from '@/utils/request'

export interface JielongGoods {
  id: number
  thumb: string
  title: string
  introduction: string
  /** Who joined with it */
  member_headimg: string[]
  price?: Amount
  old_price?: Amount
  /** Any of the three at 1: a choice has to be made. */
  is_attrs: number
  is_options: number
  is_materials: number
}

export interface JielongBuyer {
  avatar: string
  nickname: string
  pay_time: string
  good_name: string
}

/** A store's goods that are on sale for a while, with everybody who has joined. */
export interface JielongActivity {
  sid: Id
  name: string
  desc: string
  /** HTML */
  content: string
  start_images: string[]
  buttons: { title: string; url: string; bgcolor: string; color: string }[]
  buy_record: JielongBuyer[]
  goods: JielongGoods[]
  /** 1: the first goods goes into the cart as the page opens. */
  is_auto_cart: number
  /** The server's time; all three in seconds */
  timestamp?: number
  start_time?: number
  end_time?: number
  /** 0 closed, 1 running, 2 not started, 3 ended */
  activity_status: number
}

export const getOrderJielongDetailApi = (query: { id: Id }) =>
  request.get<{ data: JielongActivity }>('api/user.jielong.activity/detail', query)
