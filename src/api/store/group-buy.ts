import type { Amount, Id } from '@/api/wire'
import request from '@/utils/request'
import type { StoreRecord } from './records'

/** A voucher that a group-buy store sells. */
export interface VoucherPackage {
  /** What the voucher's own page takes */
  id: number
  goods_id: number
  title: string
  thumb: string
  price: Amount
  old_price: Amount
  /** How many were sold */
  sailed: number
}

export type GroupBuyStore = Pick<
  StoreRecord,
  | 'id'
  | 'title'
  | 'content'
  | 'thumbs'
  | 'is_rest'
  | 'business_hours_cn'
  | 'activity'
  | 'telephone'
  | 'address'
  | 'location_x'
  | 'location_y'
  | 'data'
>

export interface GroupBuyStorePage {
  storeInfo: { store: GroupBuyStore }
  comment?: { stat?: { score: Amount; all: number } }
  goods: VoucherPackage[]
  is_favorite: boolean
}

export const getDatas = (query: { sid: Id }) =>
  request.get<GroupBuyStorePage>('api/user.store.store/tuangouquan', query)
