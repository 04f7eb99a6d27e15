import { onScopeDispose, type Reactive, ref } from 'vue'
import { cancelOrderApi } from '@/api/order/operation'
import type { Id } from '@/api/wire'
import { mayBeDone, settleOrder } from '@/base/sent'
import { useGuardedAction } from '@/base/useGuardedAction'
import { forgetEntries } from '@/base/useKeptEntries'
import { useOwnPage } from '@/base/useOwnPage'
import { appEvents } from '@/common/events'
import { changeOrder } from '@/common/order/orderOperation'
import { lookAtOrder } from '@/common/pay/is-order-paid'
import { takeTngOrder } from '@/common/pay/tng-return'
import { usePage } from '@/platform/page-hooks'
import { replaceAddress } from '@/platform/pages'
import { isLoginExpired, toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'
import type { OrderKind } from './order-kinds'
import { tellOrderFailure, useOrderCreation } from './useOrderCreation'

/** Between the order and its payment sheet, in ms */
const HAND_OFF_TIME = 150

/** From the tap that orders to the order's own page. */
export function useOrderSubmit<Order>({
  kind,
  sids,
  dishes,
  homes = () => [],
  prepare,
  onRefusal,
  buysPack = () => false,
  paidUrl = () => '',
  progress,
}: {
  kind: OrderKind<Order>
  /** The stores that are ordered from */
  sids: () => Id[]
  /** What tells this order from another one there */
  dishes: () => unknown
  /** Where checkout pages keep the forms that the order ends */
  homes?: () => string[]
  /** The order as the user has just seen it; undefined when it needs another look. */
  prepare: () => Promise<Order | undefined>
  /** The server has said no to the order; the user has been told why. */
  onRefusal: (reason: string) => void
  buysPack?: () => boolean
  /** The page after the payment, in place of the order's own */
  paidUrl?: () => string
  /** Follows a submit that may outlive the checkout; `end` names the order that nobody waited for. */
  progress?: { start: (sid: Id) => void; end: (sid: Id, orderId?: Id) => void }
}) {
  const page = usePage()
  const own = useOwnPage()
  const orderId = ref<Id>(0)
  const showSelectPayWayModal = ref(false)
  let hasBoughtPack = false
  let isClosed = false
  /** The address of the page before it led to the order */
  let ownAddress = ''
  onScopeDispose(() => {
    isClosed = true
    // A checkout in a sheet leaves the page below as it was.
    if (ownAddress && !page.isGone) replaceAddress(page, ownAddress)
  })

  const creation = useOrderCreation(kind, { sids, dishes, forms: () => [page.url, ...homes()] })

  /** The order exists from here on: a further tap leads to it. */
  const { run: _submitOrder, pending: isShowSub } = useGuardedAction(async () => {
    /** Where an order is paid that was found again */
    let foundUrl: string | undefined
    let isToSee = false
    if (!orderId.value) {
      const [first = 0] = sids()
      progress?.start(first)
      try {
        const created = await creation.createOrder(prepare)
        orderId.value = created?.id ?? 0
        foundUrl = created?.url
        isToSee = Boolean(created?.isToSee)
      } catch (error) {
        console.error('[submit-order]提交订单失败', error)
        tellOrderFailure(error, own)
        if (!mayBeDone(error) && !isLoginExpired(error)) onRefusal(toApiError(error).msg)
      } finally {
        // Whoever has left meanwhile finds the order at the store's cart.
        progress?.end(first, isClosed ? orderId.value : undefined)
      }
      if (!orderId.value) return
      hasBoughtPack = buysPack()
      if (!isClosed) leadReloadToOrder()
      await new Promise(resolve => setTimeout(resolve, HAND_OFF_TIME))
      appEvents.emit('refresh_store')
    } else if (!showSelectPayWayModal.value) {
      // Its payment didn't open, and the form may have been changed: the order's own page tells what is paid.
      return leave()
    }
    if (foundUrl) leave(foundUrl)
    if (isToSee) return
    if (foundUrl || isClosed) showToast({ title: '订单已提交，请到订单中支付' })
    else showSelectPayWayModal.value = true
  })

  /** The cart is empty now: loaded anew, the page opens the order. */
  function leadReloadToOrder() {
    forgetEntries(page.url)
    ownAddress = page.url
    replaceAddress(page, kind.detailUrl(orderId.value))
  }

  function leave(url = kind.detailUrl(orderId.value)) {
    showSelectPayWayModal.value = false
    own.replace(url)
  }
  const handlePaid = () => leave(paidUrl() || undefined)

  /** An unpaid order must not keep the pack that was to be paid with it. */
  async function cancellationOrder() {
    try {
      if (await changeOrder(() => cancelOrderApi(orderId.value))) own.replace('/pages/index/index')
      else leave()
    } catch (error) {
      console.error('[order-cancel]取消订单失败', error)
      showToast({ title: '取消订单失败, 请重试' })
    }
  }

  async function handleUnpaid(mayBePaid: boolean) {
    showSelectPayWayModal.value = false
    // Its own page tells how far the order is.
    if (!hasBoughtPack || mayBePaid) leave()
    else await cancellationOrder()
  }

  /** Some payments end on a page of their own; whoever comes back from there may have paid. */
  async function followOrder() {
    const isFromWallet = Boolean(takeTngOrder(kind.type))
    const order = { id: orderId.value, orderType: kind.type }
    const isPaid = await lookAtOrder(order)
    if (isClosed) return
    if (isPaid) handlePaid()
    else if (isFromWallet) leave()
    // Only the order's own page settles it by itself.
    if (isPaid && paidUrl()) settleOrder(order, true)
  }

  /** The cart is empty, for the answer to its order was lost on an earlier visit: true when that one opens. */
  async function openLostOrder() {
    const order = await creation.recover()
    if (order) leave(order.url)
    return Boolean(order)
  }

  /** A new visit, with a new cart. */
  function start() {
    orderId.value = 0
    creation.start()
  }

  return {
    type: kind.type,
    orderId,
    showSelectPayWayModal,
    isShowSub,
    _submitOrder,
    successPayEvent: handlePaid,
    failPayEvent: handleUnpaid,
    cancelPayEvent: handleUnpaid,
    /** The counter takes no payment any more: the time is up, or the order is cancelled. */
    refusedPayEvent: () => leave(),
    /** Money is about to be asked for; the list of orders may have been lost. */
    startPayEvent: () => void creation.findParts(),
    followOrder,
    openLostOrder,
    start,
    /** The cart may have become an order: there is nothing left to price. */
    mayExist: creation.mayExist,
  }
}

/** As the screen binds it: refs unwrapped */
export type OrderSubmit = Reactive<ReturnType<typeof useOrderSubmit>>
