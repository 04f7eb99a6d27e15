/*
 * Turns the loaded order into what the user can do with it: pay, cancel, remind the store or add
 * dishes. Paying for the order and paying a price difference both go through `payment` and
 * `isPaying`; the table watcher shares that flag and may lower it when the order changes. The end
 * of a payment loads the order again and an accepted reminder loads the log, so the page shows the
 * server's state instead of one assumed here.
 */
import { ref, shallowRef } from 'vue'
import type { StoreOrderDetail } from '@/api/order'
import { reminderOrderEventApi } from '@/api/order/reminder'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import type { PriceDifference } from '@/common/order/order-view'
import { useOrderCancel } from '@/common/order/useOrderCancel'
import { takeTngOrder } from '@/common/pay/tng-return'
import { onShow } from '@/platform/page-hooks'
import { navPage, pageUrl } from '@/utils/route'
import { showToast } from '@/utils/toast'
import { reminderRefusal } from './reminder'
import type { useOrderDetail } from './useOrderDetail'
import { useTableOrder } from './useTableOrder'

const BUSY = '系统繁忙，请稍后重试'

/** What the user can do with the order. */
export function useOrderActions(found: ReturnType<typeof useOrderDetail>) {
  const { type, order, detail, statusLog, getOrderDetailData, getOrderStatusList } = found

  // What is paid is told to the payment alone: the order of the page stays the order.
  const payment = shallowRef<{ id: Id; orderType: string }>({ id: '', orderType: '' })
  const isPaying = ref(false)

  // `payment` is set before the flag, so whatever reacts to the flag finds the new id.
  function pay(id: Id, orderType: string) {
    payment.value = { id, orderType }
    isPaying.value = true
  }
  // Every type other than `one_touch` is paid as `takeout`, the default `once` included.
  const payOrderEvent = () =>
    pay(detail.value?.order.id ?? '', type === 'one_touch' ? 'one_touch' : 'takeout')
  const payPriceDiff = ({ id }: PriceDifference) => pay(id, 'priceDiff')

  /** Also after a failure: the order may be one that can't be paid any more. */
  function endPayment() {
    // Lowered before the load: with the flag still up, a new fee on a still unpaid order would
    // make `useTableOrder` announce a price change.
    isPaying.value = false
    getOrderDetailData()
  }

  // `order.load` instead of `getOrderDetailData`, which would also mark another order notice as
  // due.
  useTableOrder(detail, { isPaying, load: order.load })

  // Coming back from the wallet proves no payment: the order knows.
  onShow(() => {
    // These are the three order types that `pay` is called with above.
    if (takeTngOrder('takeout', 'one_touch', 'priceDiff')) endPayment()
  })

  const cancel = useOrderCancel({
    pending: '订单退款申请中，请耐心等候',
    question: '订单未支付，是否确认取消订单？',
    changed: getOrderDetailData,
  })
  async function cancelOrder() {
    if (detail.value && (await cancel(detail.value.order, type))) showToast({ title: '取消订单成功' })
  }

  const { run: reminderOrderEvent } = useGuardedAction(
    async ({ order }: StoreOrderDetail) => {
      const refusal = reminderRefusal(order.delivery_time, statusLog.value)
      if (refusal) return void showToast({ title: refusal })
      const { data: isTaken } = await reminderOrderEventApi({ order_id: order.id })
      showToast({ title: isTaken === true ? '已为您催促配送' : BUSY })
      // The refusal reads this log: without a fresh one, a reminder that the server has just
      // logged would not count against the next tap.
      if (isTaken === true) await getOrderStatusList()
    },
    { log: '[order-detail]催单失败', failure: BUSY, reload: order.load },
  )

  /** More dishes for the table. */
  function toStore({ store, order }: StoreOrderDetail) {
    if (store.is_haodian === 1)
      navPage(pageUrl('/store-page/groupBuyingFood/groupBuyingFood', { sid: store.id }))
    else
      navPage(
        pageUrl('/store-page/product-showcase/template-1', {
          sid: store.id,
          table_id: order.table?.id,
          is_scan: 1,
        }),
      )
  }

  return {
    payment,
    isPaying,
    payOrderEvent,
    payPriceDiff,
    endPayment,
    cancelOrder,
    reminderOrderEvent,
    toStore,
  }
}
