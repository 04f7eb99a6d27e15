import { computed, reactive, ref, watch } from 'vue'
import {
  addOrderApi,
  getIngOrderApi,
  getTableShoppingCardApi,
  getTangshiOrderPreInfoApi,
  type OpenTableOrder,
  type TableBatch,
  type TableOrderPreview,
} from '@/api/order/create'
import { mayBeDone, send } from '@/base/sent'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useKeptEntries } from '@/base/useKeptEntries'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import { useTableSocket } from '@/common/cart/useTableSocket'
import { TABLE_ORDER } from '@/common/checkout/order-kinds'
import { useMovedDishes } from '@/common/checkout/useMovedDishes'
import { useOrderSubmit } from '@/common/checkout/useOrderSubmit'
import { onShow, usePageQuery } from '@/platform/page-hooks'
import { ApiError, isEmptyAnswer, isLoginExpired, toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'
import {
  amountsOf,
  dishesOf,
  EAT_IN,
  earlierLines,
  feeLines,
  noteFor,
  TAKE_AWAY,
  type ZitiTypeIndex,
} from './table-bill'

const TAKE_AWAY_ONLY = 1
const EAT_IN_ONLY = 2

interface TableState {
  preview: TableOrderPreview
  tableBatch: TableBatch[]
  /** Paid after the meal; new dishes join it. */
  openOrder?: OpenTableOrder
}

/**
 * The order of a table: paid at once, or, where guests pay after the meal, one order that grows with what
 * they add.
 */
export function useTableCheckout() {
  const { sid = '', table_id = '', personNum = '' } = usePageQuery()
  const own = useOwnPage()
  const zitiTypeIndex = ref<ZitiTypeIndex>(TAKE_AWAY)
  const note = ref('')
  const mobile = ref('')
  const custom_value = ref('')
  useKeptEntries(reactive({ zitiTypeIndex, note, mobile, custom_value }))

  const table = usePageData(
    async (): Promise<TableState> => {
      try {
        if (!sid || !table_id) throw new ApiError({ code: 0, msg: '缺少参数' })
        const [preview, tableBatch] = await Promise.all([getPreview(), getTableShoppingCard()])
        return { preview, tableBatch, openOrder: preview.is_finishMeal ? await getIngOrder() : undefined }
      } catch (error) {
        const { msg, answered } = toApiError(error)
        // Without a connection the page waits for it, or for another try.
        if (!table.data.value && answered && !isLoginExpired(error)) leave(msg || '获取订单预信息失败')
        throw error
      }
    },
    { log: '[submit-tangshi-order]获取订单预信息失败' },
  )

  async function getPreview() {
    const preview = await getTangshiOrderPreInfoApi({ sid, tableId: table_id })
    if (preview.store.selfpickup_type === EAT_IN_ONLY) zitiTypeIndex.value = EAT_IN
    if (preview.store.selfpickup_type === TAKE_AWAY_ONLY) zitiTypeIndex.value = TAKE_AWAY
    return preview
  }

  /** What was ordered before is only told: the new dishes can be paid without it. */
  async function getTableShoppingCard(): Promise<TableBatch[]> {
    try {
      return (await getTableShoppingCardApi({ sid, table_id })).batch
    } catch (error) {
      console.warn('[submit-tangshi-order]获取已下单菜品失败', error)
      return table.data.value?.tableBatch ?? []
    }
  }

  async function getIngOrder(): Promise<OpenTableOrder | undefined> {
    try {
      const order = await getIngOrderApi({ sid, table_id })
      return order.data === false ? undefined : order
    } catch (error) {
      // Unasked, the table may well have one: a second order beside it would be a mistake.
      if (!toApiError(error).answered && !isEmptyAnswer(error)) throw error
      console.warn('[submit-tangshi-order]获取进行中的订单失败', error)
      return table.data.value?.openOrder
    }
  }

  async function leave(content: string) {
    await own.ask({ title: '提示', content })
    own.close()
  }

  const preview = computed(() => table.data.value?.preview)
  const bill = computed(() => {
    if (!table.data.value) return undefined
    const { preview, tableBatch } = table.data.value
    return {
      products: dishesOf(preview),
      fees: [...feeLines(preview, zitiTypeIndex.value), ...earlierLines(preview, tableBatch)],
      ...amountsOf(preview, zitiTypeIndex.value),
    }
  })
  /** There is something to order or to pay. */
  const isDue = computed(() => Boolean(bill.value?.products.length || Number(bill.value?.finalFee)))

  function switchInStoreModeEvent(index: ZitiTypeIndex) {
    const only = preview.value?.store.selfpickup_type
    if (only === (index === EAT_IN ? TAKE_AWAY_ONLY : EAT_IN_ONLY)) return
    zitiTypeIndex.value = index
  }

  const { run: addDishes } = useGuardedAction(
    async (openOrder: OpenTableOrder) => {
      try {
        await send({ what: `dishes:${sid}:${table_id}` }, addOrderApi({ sid, table_id }))
      } catch (error) {
        if (!mayBeDone(error)) throw error
        console.error('[submit-tangshi-order]加菜没有得到答复', error)
        // The kitchen may have the dishes. The order tells; those that it lacks are still in the cart.
        await own.ask({ title: '提示', content: '网络中断，菜品可能已经下单，请在订单中核对' })
        return own.replace(TABLE_ORDER.detailUrl(openOrder.id))
      }
      showToast({ title: '加菜成功' })
      await table.load()
    },
    { log: '[submit-tangshi-order]加菜失败' },
  )

  /**
   * Another guest may have changed the order since: nobody pays what they haven't seen. Where one has opened the
   * table's order, the dishes join it.
   */
  async function prepare() {
    const seen = JSON.stringify(bill.value)
    await table.load()
    if (table.error.value) return undefined
    if (JSON.stringify(bill.value) !== seen) {
      showToast({ title: '菜品或价格已更新，请确认后再提交' })
      return undefined
    }
    const openOrder = table.data.value?.openOrder
    if (openOrder) {
      if (bill.value?.products.length) await addDishes(openOrder)
      // Nothing to add: any guest may pay what the table has had.
      else own.replace(TABLE_ORDER.detailUrl(openOrder.id))
      return undefined
    }
    return {
      sid,
      tableId: table_id,
      personNum,
      note: noteFor(note.value, custom_value.value, preview.value?.tangshi_setting),
      zitiType: zitiTypeIndex.value === TAKE_AWAY ? 1 : 2,
      mobile: mobile.value,
    }
  }
  const submit = useOrderSubmit({ kind: TABLE_ORDER, sids: () => [sid], prepare, onRefusal: table.load })
  submit.start()

  /** Paid after the meal: the order's own page offers that. */
  watch(submit.showSelectPayWayModal, async isOpen => {
    if (!isOpen || !preview.value?.is_finishMeal) return
    await own.ask({ title: '提示', content: '下单成功' })
    submit.successPayEvent()
  })

  onShow(() => {
    if (submit.orderId.value) submit.followOrder()
  })

  const { followDishes } = useMovedDishes()
  const followMovedDishes = () =>
    followDishes(submit.orderId.value, () => {
      submit.showSelectPayWayModal.value = false
    })
  async function handleUnpaid(mayBePaid: boolean) {
    if (!(await followMovedDishes())) submit.failPayEvent(mayBePaid)
  }
  useTableSocket({
    tableId: () => table_id,
    load() {
      table.load()
      if (submit.showSelectPayWayModal.value) followMovedDishes()
    },
  })

  return {
    table,
    preview,
    bill,
    isDue,
    zitiTypeIndex,
    note,
    mobile,
    custom_value,
    switchInStoreModeEvent,
    submit,
    handleUnpaid,
  }
}
