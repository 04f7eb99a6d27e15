import { computed } from 'vue'
import { getTakeoutOrderDetailApi, getTakeoutOrderListApi } from '@/api/order'
import type { TableSettings } from '@/api/order/create'
import { type Id, isSameId } from '@/api/wire'
import { useTableWord } from '@/common/cart/useTableWord'
import { isPayable } from '@/common/order/order-texts'
import { DINE_IN } from '@/common/order/order-view'
import { isId, isNumber, isText, recordOf } from '@/platform/shape'
import { EAT_IN, readNote, TAKE_AWAY, type ZitiTypeIndex } from './table-bill'

interface Words {
  mode: ZitiTypeIndex
  note: string
  custom_value: string
  mobile: string
}
const isMode = (value: unknown): value is ZitiTypeIndex => value === TAKE_AWAY || value === EAT_IN
const wordGuards = { mode: isMode, note: isText, custom_value: isText, mobile: isText }
const isWords = recordOf<Words>(wordGuards)
const isOrderWords = recordOf<Words & { id: Id }>({ ...wordGuards, id: isId })
const UNTOLD: Words = { mode: TAKE_AWAY, note: '', custom_value: '', mobile: '' }

/** By the order's `ziti_type`; undefined where the order doesn't say it */
const MODES = [undefined, TAKE_AWAY, EAT_IN] as const

/** What the guests tell the store with their dishes. The newest word counts, whichever phone it came from. */
export function useTableWords(table: { sid: Id; table_id: Id }) {
  const words = useTableWord(table, 'words', isWords, () => UNTOLD)
  /** As the newest order that this phone knows has them: what differs was typed here since. */
  const ordered = useTableWord(table, 'ordered', isOrderWords, () => ({ id: 0, ...UNTOLD }))
  const diners = useTableWord(table, 'diners', isNumber, () => 0)

  const wordOf = <Name extends keyof Words>(name: Name) =>
    computed<Words[Name]>({
      get: () => words.value[name],
      set(word) {
        words.value = { ...words.value, [name]: word }
      },
    })
  const typed = (name: 'note' | 'custom_value' | 'mobile') =>
    words.value[name] === ordered.value[name] ? '' : words.value[name]
  /** Of two phones' allergies none may get lost. */
  function beside(said: string, own: string) {
    if (said.includes(own)) return said
    return own.includes(said) ? own : `${said}，${own}`
  }

  /** Dishes that are not paid join the next order, which closes their own. */
  async function findUnpaidOrder() {
    const { orders = [] } = await getTakeoutOrderListApi({ page: 1, psize: 10 })
    const unpaid = orders.find(
      ({ sid, order_type, status, is_pay = 0 }) =>
        isSameId(sid, table.sid) && order_type === DINE_IN && isPayable({ status, is_pay }),
    )
    return unpaid?.id || unpaid?.aid
  }

  /** `openId`: the order that grows through the meal; any guest may have opened it. True when there is one. */
  async function readUnpaidOrder(settings?: TableSettings, openId?: Id) {
    const id = openId ?? (await findUnpaidOrder())
    const isKnown = () => isSameId(id, ordered.value.id)
    if (!id || isKnown()) return Boolean(id)
    const { order } = await getTakeoutOrderDetailApi({ id, type: 'once' })
    if (order.table && !isSameId(order.table.id, table.table_id)) return false
    // Another load may have read it meanwhile.
    if (isKnown()) return true
    const { note, custom_value } = readNote(order.note, settings)
    const mode = MODES[order.ziti_type ?? 0] ?? words.value.mode
    const mobile = order.mobile ?? ''
    words.value = {
      mode,
      note: beside(note, typed('note')),
      custom_value: beside(custom_value, typed('custom_value')),
      mobile: typed('mobile') || mobile,
    }
    ordered.value = { id, mode, note, custom_value, mobile }
    // The menu below asks with this number.
    if (!diners.value && order.person_num) diners.value = order.person_num
    return true
  }

  return {
    words,
    mode: wordOf('mode'),
    note: wordOf('note'),
    custom_value: wordOf('custom_value'),
    mobile: wordOf('mobile'),
    diners,
    readUnpaidOrder,
    /** This phone's own order has them as they stand. */
    noteOrder(id: Id) {
      ordered.value = { id, ...words.value }
    },
  }
}
