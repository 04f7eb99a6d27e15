import { getTakeoutOrderDetailApi, getTakeoutOrderListApi } from '@/api/order'
import type { TableSettings } from '@/api/order/create'
import { type Id, isSameId } from '@/api/wire'
import type { useTableRecord } from '@/common/cart/useTableRecord'
import { isPayable } from '@/common/order/order-texts'
import { DINE_IN } from '@/common/order/order-view'
import { readNote } from './table-bill'

/**
 * Dishes that are not paid join the next order, which closes their own. One that another phone has placed fills what
 * this one wasn't told; it is asked once.
 */
export function useUnpaidWords(
  table: { sid: Id; table_id: Id },
  { record, tell }: Pick<ReturnType<typeof useTableRecord>, 'record' | 'tell'>,
) {
  let reading: Promise<void> | undefined

  async function findUnpaidOrder() {
    const { orders = [] } = await getTakeoutOrderListApi({ page: 1, psize: 10 })
    const unpaid = orders.find(
      ({ sid, order_type, status, is_pay = 0 }) =>
        isSameId(sid, table.sid) && order_type === DINE_IN && isPayable({ status, is_pay }),
    )
    return unpaid?.id || unpaid?.aid
  }

  async function read(settings?: TableSettings, openId?: Id) {
    const id = openId ?? (await findUnpaidOrder())
    if (!id || isSameId(id, record.value.order)) return
    const { order } = await getTakeoutOrderDetailApi({ id, type: 'once' })
    if (order.table && !isSameId(order.table.id, table.table_id)) return
    const { note, custom_value } = readNote(order.note, settings)
    const told = record.value
    tell({
      way: told.way || order.ziti_type || 0,
      note: told.note || note,
      custom_value: told.custom_value || custom_value,
      mobile: told.mobile || order.mobile || '',
      diners: told.diners || order.person_num || 0,
      order: id,
    })
  }

  /** `openId`: the order that grows through the meal; any guest may have opened it. */
  return function readUnpaidWords(settings?: TableSettings, openId?: Id) {
    reading ??= read(settings, openId).catch(error => {
      reading = undefined
      throw error
    })
    return reading
  }
}
