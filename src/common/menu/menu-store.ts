import type { Id } from '@/api/wire'
import { navPage, pageUrl } from '@/utils/route'

/** The store, as the rows of its menu need it. */
export interface MenuStore {
  sid: Id
  tableId: Id
  /** How many eat at the table */
  personNum?: Id
  isRest: boolean
  navType?: string
}

/** A cart line whose amount the user wants to type. */
export interface AmountRequest {
  goodsId: Id
  options_id: Id
  value: number
  buy_limit: number
}

/** A goods of the menu in full; at a table it is ordered there as well. */
export function openGoods({ sid, tableId, personNum }: MenuStore, id: Id) {
  const table = tableId ? { table_id: tableId, personNum } : {}
  navPage(pageUrl('/store-page/goodsDetail/index', { sid, id, ...table }))
}
