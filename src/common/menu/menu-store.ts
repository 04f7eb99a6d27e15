import type { Id } from '@/api/wire'

/** The store, as the rows of its menu need it. */
export interface MenuStore {
  sid: Id
  tableId: Id
  isRest: boolean
  navType?: string
}

export interface GoodNumChange {
  type: '+' | '-' | ''
  cid: Id
  goodId: Id
}

/** A cart line whose amount the user wants to type. */
export interface AmountRequest {
  goodsId: Id
  options_id: Id
  value: number
  buy_limit: number
}
