import { computed, ref, shallowRef, watch } from 'vue'
import {
  addOrderApi,
  getIngOrderApi,
  getTableShoppingCardApi,
  getTangshiOrderPreInfoApi,
  type OpenTableOrder,
  type TableBatch,
  type TableOrderPreview,
} from '@/api/order/create'
import type { Id } from '@/api/wire'
import { aside } from '@/base/aside'
import { mayBeDone, send } from '@/base/sent'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageData } from '@/base/usePageData'
import { plainNumber } from '@/common/account/phone'
import { noteMeal } from '@/common/cart/table-visit'
import { useTableRecord } from '@/common/cart/useTableRecord'
import { useTableSocket } from '@/common/cart/useTableSocket'
import {
  EAT_IN_INDEX,
  ONLY_EAT_IN,
  ONLY_TAKE_AWAY,
  type PickupIndex,
  TAKE_AWAY_INDEX,
} from '@/common/checkout/modes'
import { TABLE_ORDER } from '@/common/checkout/order-kinds'
import { useMovedDishes } from '@/common/checkout/useMovedDishes'
import { useOrderSubmit } from '@/common/checkout/useOrderSubmit'
import { centreUrl, TAKEOUT } from '@/common/order/centre/order-kinds'
import { onShow, usePageQuery } from '@/platform/page-hooks'
import { ApiError, isLoginExpired, toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'
import { amountsOf, dishesOf, earlierLines, feeLines, noteFor, owesEarlier } from './table-bill'
import { useUnpaidWords } from './useUnpaidWords'

/** Its number may be missing; then it stands among the user's orders. */
const orderUrl = ({ id }: { id?: Id }) => (id ? TABLE_ORDER.detailUrl(id) : centreUrl(TAKEOUT))

/**
 * The order of a table: paid at once, or, where guests pay after the meal, one order that grows with what
 * they add.
 */
export function useTableCheckout() {
  const { sid = '', table_id = '', personNum = '' } = usePageQuery()
  const own = useOwnPage()
  const { record, tell, field } = useTableRecord(sid)
  const readUnpaidWords = useUnpaidWords({ sid, table_id }, { record, tell })

  const tableBatch = shallowRef<TableBatch[]>([])
  /** Paid after the meal; new dishes join it. */
  const openOrder = shallowRef<OpenTableOrder>()
  let openOrderAsked: Promise<OpenTableOrder | undefined> = Promise.resolve(undefined)
  /** The table has something to pay, whoever ordered it. */
  const owes = ref(false)
  let wordsAsked = Promise.resolve()

  // The price is all that the page can't do without.
  const table = usePageData(
    async () => {
      try {
        if (!sid || !table_id) throw new ApiError({ code: 0, msg: '缺少参数' })
        const batchesAsked = aside(
          getTableShoppingCard(),
          undefined,
          '[submit-tangshi-order]获取已下单菜品失败',
        )
        const preview = await getTangshiOrderPreInfoApi({ sid, tableId: table_id })
        await aside(findOpenOrder(preview), undefined, '[submit-tangshi-order]获取进行中的订单失败')
        await batchesAsked
        const isUnpaid = openOrder.value !== undefined || owesEarlier(tableBatch.value)
        wordsAsked = isUnpaid
          ? readUnpaidWords(preview.tangshi_setting, openOrder.value?.id)
          : Promise.resolve()
        await aside(wordsAsked, undefined, '[submit-tangshi-order]获取未支付的订单失败')
        return preview
      } catch (error) {
        const { msg, answered } = toApiError(error)
        // Without a connection the page waits for it, or for another try.
        if (!table.data.value && answered && !isLoginExpired(error)) leave(msg || '获取订单预信息失败')
        throw error
      }
    },
    { log: '[submit-tangshi-order]获取订单预信息失败' },
  )

  async function getTableShoppingCard() {
    const { batch, unpaid_amount } = await getTableShoppingCardApi({ sid, table_id })
    tableBatch.value = batch
    owes.value = Number(unpaid_amount) > 0
  }

  async function findOpenOrder({ is_finishMeal }: TableOrderPreview) {
    const asked = is_finishMeal ? getIngOrder() : Promise.resolve(undefined)
    openOrderAsked = asked
    const order = await asked
    if (openOrderAsked === asked) openOrder.value = order
  }

  async function getIngOrder(): Promise<OpenTableOrder | undefined> {
    try {
      const order = await getIngOrderApi({ sid, table_id })
      return order.data !== false && Object.keys(order).length ? order : undefined
    } catch (error) {
      // Unasked, the table may well have one: a second order beside it would be a mistake.
      if (!toApiError(error).answered) throw error
      console.warn('[submit-tangshi-order]获取进行中的订单失败', error)
      return openOrder.value
    }
  }

  async function leave(content: string) {
    await own.ask({ title: '提示', content })
    own.close()
  }

  const preview = table.data
  /** What joins an open order has no way, remark or phone of its own. */
  const takesWords = computed(() => openOrder.value === undefined)
  const zitiTypeIndex = computed<PickupIndex>(() => {
    const only = preview.value?.store.selfpickup_type
    if (only === ONLY_EAT_IN) return EAT_IN_INDEX
    if (only === ONLY_TAKE_AWAY) return TAKE_AWAY_INDEX
    return record.value.way === 2 ? EAT_IN_INDEX : TAKE_AWAY_INDEX
  })
  const bill = computed(
    () =>
      preview.value && {
        products: dishesOf(preview.value),
        fees: [
          ...feeLines(preview.value, zitiTypeIndex.value),
          ...earlierLines(preview.value, tableBatch.value),
        ],
        ...amountsOf(preview.value, zitiTypeIndex.value),
      },
  )
  /** There is something to order or to pay. */
  const isDue = computed(() => Boolean(bill.value?.products.length || Number(bill.value?.finalFee)))
  /** The price may leave out what the table had before. */
  const isUnpaid = computed(() => isDue.value || openOrder.value !== undefined || owes.value)

  function switchInStoreModeEvent(index: PickupIndex) {
    const only = preview.value?.store.selfpickup_type
    if (only === (index === EAT_IN_INDEX ? ONLY_TAKE_AWAY : ONLY_EAT_IN)) return
    tell({ way: index === EAT_IN_INDEX ? 2 : 1 })
  }

  const { run: addDishes } = useGuardedAction(
    async (joined: OpenTableOrder) => {
      noteMeal(sid)
      try {
        await send({ what: `dishes:${sid}:${table_id}` }, addOrderApi({ sid, table_id }))
      } catch (error) {
        if (!mayBeDone(error)) throw error
        console.error('[submit-tangshi-order]加菜没有得到答复', error)
        // The kitchen may have the dishes. The order tells; those that it lacks are still in the cart.
        await own.ask({ title: '提示', content: '网络中断，菜品可能已经下单，请在订单中核对' })
        return own.replace(orderUrl(joined))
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
    const standing = () => {
      const { order, ...words } = record.value
      return JSON.stringify([bill.value, isUnpaid.value, words])
    }
    const seen = standing()
    await table.load()
    if (table.error.value) return undefined
    const joined = await openOrderAsked
    // The order that this one closes may tell of an allergy: without an answer nobody knows.
    if (!joined)
      await wordsAsked.catch(error => {
        if (!toApiError(error).answered) throw error
      })
    if (own.isGone()) return undefined
    if (standing() !== seen) {
      showToast({ title: '菜品或价格已更新，请确认后再提交' })
      return undefined
    }
    if (joined) {
      if (bill.value?.products.length) await addDishes(joined)
      // Nothing to add: any guest may pay what the table has had.
      else own.replace(orderUrl(joined))
      return undefined
    }
    return {
      sid,
      tableId: table_id,
      personNum: record.value.diners || personNum,
      note: noteFor(record.value.note, record.value.custom_value, preview.value?.tangshi_setting),
      zitiType: zitiTypeIndex.value === TAKE_AWAY_INDEX ? 1 : 2,
      // Where none is asked for, it may be another guest's, from the order that they opened.
      mobile: preview.value?.tangshi_setting?.mobile_status ? plainNumber(record.value.mobile) : '',
    }
  }
  const submit = useOrderSubmit({
    kind: TABLE_ORDER,
    sids: () => [sid],
    // Unpaid dishes join whatever is ordered next.
    dishes: () => table_id,
    prepare,
    onRefusal: table.load,
  })
  submit.start()
  watch(submit.orderId, order => order && tell({ order }))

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
    batches: tableBatch,
    bill,
    isDue,
    isUnpaid,
    takesWords,
    zitiTypeIndex,
    note: field('note'),
    mobile: field('mobile'),
    custom_value: field('custom_value'),
    switchInStoreModeEvent,
    submit,
    handleUnpaid,
  }
}
