import { computed, reactive, ref, watch } from 'vue'
import {
  addOrderApi,
  getIngOrderApi,
  getTableShoppingCardApi,
  getTangshiOrderPreInfoApi,
  type TableBatch,
  type TableOrderPreview,
} from '@/api/order/create'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useKeptEntries } from '@/base/useKeptEntries'
import { usePageData } from '@/base/usePageData'
import { isOthersChange, useTableSocket } from '@/common/cart/useTableSocket'
import { TABLE_ORDER } from '@/common/checkout/order-kinds'
import { useOrderSubmit } from '@/common/checkout/useOrderSubmit'
import { onShow, usePage, usePageQuery } from '@/platform/page-hooks'
import { closePage } from '@/platform/pages'
import { ApiError, isLoginExpired, toApiError } from '@/utils/request'
import { navPage } from '@/utils/route'
import { showModal, showToast } from '@/utils/toast'
import { amountsOf, dishesOf, EAT_IN, feeLines, noteFor, TAKE_AWAY, type ZitiTypeIndex } from './table-bill'

const TAKE_AWAY_ONLY = 1
const EAT_IN_ONLY = 2

interface TableState {
  preview: TableOrderPreview
  tableBatch: TableBatch[]
  /** An order is open that new dishes join. */
  is_add: boolean
}

/**
 * The order of a table: paid at once, or, where guests pay after the meal, one order that grows with what
 * they add.
 */
export function useTableCheckout() {
  const { sid = '', table_id = '', personNum = '' } = usePageQuery()
  const page = usePage()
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
        return { preview, tableBatch, is_add: Boolean(preview.is_finishMeal) && (await hasOpenOrder()) }
      } catch (error) {
        if (!table.data.value && !isLoginExpired(error)) leave(toApiError(error).msg || '获取订单预信息失败')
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
      return (await getTableShoppingCardApi({ sid, table_id })).batch ?? []
    } catch (error) {
      console.warn('[submit-tangshi-order]获取已下单菜品失败', error)
      return table.data.value?.tableBatch ?? []
    }
  }

  async function hasOpenOrder(): Promise<boolean> {
    try {
      const order = await getIngOrderApi({ sid, table_id })
      return order.data !== false
    } catch (error) {
      console.warn('[submit-tangshi-order]获取进行中的订单失败', error)
      return table.data.value?.is_add ?? false
    }
  }

  async function leave(content: string) {
    await showModal({ title: '提示', content }, page)
    closePage(page)
  }

  const preview = computed(() => table.data.value?.preview)
  const bill = computed(
    () =>
      preview.value && {
        products: dishesOf(preview.value),
        fees: feeLines(preview.value, zitiTypeIndex.value),
        ...amountsOf(preview.value, zitiTypeIndex.value),
      },
  )

  function switchInStoreModeEvent(index: ZitiTypeIndex) {
    const only = preview.value?.store.selfpickup_type
    if (only === (index === EAT_IN ? TAKE_AWAY_ONLY : EAT_IN_ONLY)) return
    zitiTypeIndex.value = index
  }

  /** Another guest may have changed the order since: nobody pays what they haven't seen. */
  async function prepare() {
    const seen = JSON.stringify(bill.value)
    await table.load()
    if (table.error.value) return undefined
    if (JSON.stringify(bill.value) !== seen) {
      showToast({ title: '菜品或价格已更新，请确认后再提交' })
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

  const { run: addOrder, pending: isAdding } = useGuardedAction(
    async () => {
      await addOrderApi({ sid, table_id })
      showToast({ title: '加菜成功' })
      await table.load()
    },
    { log: '[submit-tangshi-order]加菜失败' },
  )

  function submitOrder() {
    if (!table.data.value?.is_add) submit._submitOrder()
    else if (bill.value?.products.length) addOrder()
    // Nothing to add: what is left is to pay the order, which stands among the user's.
    else navPage('/pages/index/index?navType=order')
  }

  /** Paid after the meal: the order's own page offers that. */
  watch(submit.showSelectPayWayModal, async isOpen => {
    if (!isOpen || !preview.value?.is_finishMeal) return
    await showModal({ title: '提示', content: '下单成功' }, page)
    submit.successPayEvent()
  })

  onShow(() => {
    if (submit.orderId.value) submit.followOrder()
  })
  useTableSocket(text => {
    if (isOthersChange(text, { tableId: table_id, cartId: '' })) table.load()
  }).connect()

  return {
    table,
    preview,
    bill,
    zitiTypeIndex,
    note,
    mobile,
    custom_value,
    switchInStoreModeEvent,
    submit,
    isBusy: computed(() => submit.isShowSub.value || isAdding.value),
    submitOrder,
  }
}
