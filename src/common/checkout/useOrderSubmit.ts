import { onScopeDispose, ref } from 'vue'
import type { OrderSubmitRequest } from '@/api/order/create'
import { cancelOrderApi } from '@/api/order/operation'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { askCounter, isPaid } from '@/common/pay/counter'
import { REFRESH_STORE_EVENT } from '@/config/event'
import { appEvents } from '@/platform/event-bus'
import { usePage } from '@/platform/page-hooks'
import { currentPage } from '@/platform/pages'
import { navPage, pageUrl } from '@/utils/route'
import { closeLoading, showLoading, showToast } from '@/utils/toast'
import { clearSubmitOrderChooseAddressId } from '@/utils/user-cache'
import { tellFailure, useOrderCreation } from './order-creation'

/** Between the order and its payment sheet, in ms */
const HAND_OFF_TIME = 150

/** From the tap that orders to the order's own page. */
export function useOrderSubmit({
  sid,
  prepare,
  buysPack,
}: {
  sid: () => Id
  /** The order as the user has just seen it; undefined when it needs another look. */
  prepare: () => Promise<OrderSubmitRequest | undefined>
  buysPack: () => boolean
}) {
  const page = usePage()
  const orderId = ref<Id>(0)
  const showSelectPayWayModal = ref(false)
  let hasBoughtPack = false
  let isClosed = false
  onScopeDispose(() => {
    isClosed = true
  })

  const creation = useOrderCreation(() => showLoading({ title: '网络不稳定，正在确认订单', mask: true }))

  /** The order exists from here on: a further tap only opens its payment again. */
  const { run: _submitOrder, pending: isShowSub } = useGuardedAction(async () => {
    if (!orderId.value) {
      try {
        const created = await creation.createOrder(sid(), prepare)
        if (!created) return
        orderId.value = created
      } catch (error) {
        console.error('[submit-order]提交订单失败', error)
        return tellFailure(error)
      } finally {
        closeLoading()
      }
      hasBoughtPack = buysPack()
      clearSubmitOrderChooseAddressId()
      await new Promise(resolve => setTimeout(resolve, HAND_OFF_TIME))
      appEvents.emit(REFRESH_STORE_EVENT)
    }
    if (!isClosed) showSelectPayWayModal.value = true
    else if (currentPage() === page) _navOrderDetailPage()
    else showToast({ title: '订单已提交，请到订单中支付' })
  })

  function _navOrderDetailPage() {
    showSelectPayWayModal.value = false
    // The back key may have been faster than the end of a message.
    if (currentPage() !== page) return
    navPage(pageUrl('/order-page/takeout-order-detail/index', { id: orderId.value }), 'redirect')
  }

  /** An unpaid order must not keep the pack that was to be paid with it. */
  async function cancellationOrder() {
    try {
      await cancelOrderApi(orderId.value)
      navPage('/pages/index/index', 'reLaunch')
    } catch (error) {
      console.error('[order-cancel]取消订单失败', error)
      showToast({ title: '取消订单失败, 请重试' })
    }
  }

  function handleUnpaid() {
    showSelectPayWayModal.value = false
    if (hasBoughtPack) cancellationOrder()
    else _navOrderDetailPage()
  }

  /** Some payments end on a page of their own; whoever comes back from there may have paid. */
  async function followOrder() {
    const order = { id: orderId.value, orderType: 'takeout' }
    try {
      if (isPaid(await askCounter(order))) _navOrderDetailPage()
    } catch (error) {
      console.warn('[submit-order]查询支付结果失败', error)
    }
  }

  /** A new visit, with a new cart. */
  function start() {
    orderId.value = 0
    creation.start()
  }

  return {
    orderId,
    showSelectPayWayModal,
    isShowSub,
    _submitOrder,
    successPayEvent: _navOrderDetailPage,
    failPayEvent: handleUnpaid,
    cancelPayEvent: handleUnpaid,
    followOrder,
    start,
    /** The cart may have become an order: there is nothing left to price. */
    mayExist: creation.mayExist,
  }
}
