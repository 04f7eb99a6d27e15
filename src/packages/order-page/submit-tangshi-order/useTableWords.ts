import { shallowRef } from 'vue'
import { getTakeoutOrderDetailApi, getTakeoutOrderListApi } from '@/api/order'
import type { TableSettings } from '@/api/order/create'
import { type Id, isSameId } from '@/api/wire'
import { useTableWord } from '@/common/cart/useTableWord'
import { isPayable } from '@/common/order/order-texts'
import { DINE_IN } from '@/common/order/order-view'
import { isNumber, isText } from '@/platform/shape'
import { EAT_IN, readNote, TAKE_AWAY, type ZitiTypeIndex } from './table-bill'

const isMode = (value: unknown): value is ZitiTypeIndex => value === TAKE_AWAY || value === EAT_IN

/** By the order's `ziti_type` */
const MODES = [undefined, TAKE_AWAY, EAT_IN] as const

interface OrderWords {
  /** Unknown where the order doesn't say it */
  mode?: ZitiTypeIndex
  note: string
  custom_value: string
  mobile: string
}

/** What the guests tell the store with their dishes: until they do, what their unpaid order says of itself. */
export function useTableWords(table: { sid: Id; table_id: Id }) {
  const ordered = shallowRef<OrderWords>()
  const mode = useTableWord(table, 'mode', isMode, () => ordered.value?.mode ?? TAKE_AWAY)
  const note = useTableWord(table, 'note', isText, () => ordered.value?.note ?? '')
  const custom_value = useTableWord(table, 'answer', isText, () => ordered.value?.custom_value ?? '')
  const mobile = useTableWord(table, 'mobile', isText, () => ordered.value?.mobile ?? '')
  const diners = useTableWord(table, 'diners', isNumber, () => 0)

  /** Dishes that are not paid join the next order, which closes their own. */
  async function findUnpaidOrder() {
    const { orders = [] } = await getTakeoutOrderListApi({ page: 1, psize: 10 })
    const unpaid = orders.find(
      ({ sid, order_type, status, is_pay = 0 }) =>
        isSameId(sid, table.sid) && order_type === DINE_IN && isPayable({ status, is_pay }),
    )
    return unpaid?.id || unpaid?.aid
  }

  /** `openId`: the order that grows through the meal; any guest may have opened it. */
  async function readUnpaidOrder(settings?: TableSettings, openId?: Id) {
    if (ordered.value) return
    const id = openId ?? (await findUnpaidOrder())
    if (!id) return
    const { order } = await getTakeoutOrderDetailApi({ id, type: 'once' })
    if (order.table && !isSameId(order.table.id, table.table_id)) return
    ordered.value = {
      mode: MODES[order.ziti_type ?? 0],
      mobile: order.mobile ?? '',
      ...readNote(order.note, settings),
    }
    // The menu below asks with this number.
    if (!diners.value && order.person_num) diners.value = order.person_num
  }

  return { ordered, mode, note, custom_value, mobile, diners, readUnpaidOrder }
}
