import type { Amount, Id } from '@/api/wire'
import request from '@/utils/request'

export interface SeckillGoods {
  sid: Id
  goods_id: Id
  activity_id: Id
  image: string
  title: string
  sold_num: number
  seckill_price: Amount
  original_price: Amount
  stock: number
}

export interface SeckillSlot {
  /** 1 selling, 3 not started yet; anything else is closed */
  status: number
  /** To the start when not started, else to the end */
  remaining_seconds: number
  goods_list: SeckillGoods[]
}

export interface SeckillActivity {
  /** Empty when no flash sale runs; the slots may be missing then. */
  status: boolean
  current_time_slot?: SeckillSlot
  time_slots?: { day: string; start: string; status: number; status_str: string }[]
}

/** An empty list asks for every store. */
export const getActiveInfo = (stores: { sids: Id[] }) =>
  request.post<SeckillActivity>('api/user.seckill.seckill/getActiveInfo', stores)
