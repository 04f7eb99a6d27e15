import { onScopeDispose, ref, shallowRef } from 'vue'
import type { ServiceOrderQuery } from '@/api/order'
import { getPayType, type PayType, type ServicePayment, type ServicePayOrderType } from '@/api/pay-type'
import type { Id, Money, ServicePayChoice } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useLoad } from '@/base/usePageData'
import { onShow } from '@/platform/page-hooks'
import { getEnvironmentCode } from '@/platform/system-info'
import { isLoginExpired, toApiError } from '@/utils/request'
import { showModal, showToast } from '@/utils/toast'
import { payServiceOrder } from './pay-service-order'
import { useBackHold } from './useWaitGuard'

interface PurchaseOptions<Order extends object> {
  /** The line's name in the pay-type dictionary, or its own call for its ways to pay. */
  payTypes: ServicePayOrderType | (() => Promise<PayType[]>)
  /** Creates and pays the order in one call. */
  submit: (purchase: Order & ServicePayChoice) => Promise<ServicePayment>
  /** Pays an order that exists, in the lines that can. */
  goPay?: (payment: ServiceOrderQuery & ServicePayChoice) => Promise<ServicePayment>
  /** The order keeps its way to pay: whoever wants another one is led back to it, and no second is placed. */
  keepsPayType?: boolean
  /** The order is paid, or (`isPaid` false) the user is back from a wallet that may have paid it. */
  done: (orderSn: string, isPaid: boolean) => void
}

interface PlacedOrder {
  /** What was ordered, as text */
  contents: string
  payId: Id
  payment: ServicePayment
}

/**
 * A purchase in a service line, whose server creates and pays an order in one call. `ComPay` is its sheet.
 * An order whose payment was given up is paid by the next try; only another order is created anew.
 */
export function useServicePurchase<Order extends object>(options: PurchaseOptions<Order>) {
  const { payTypes, submit, goPay, keepsPayType, done } = options
  const isOpen = ref(false)
  const money = shallowRef<Money>()
  const chosen = ref<Id>('')
  /** The provider has the payment. */
  const isAway = ref(false)

  const types = useLoad(async () => {
    if (typeof payTypes === 'function') return payTypes()
    return (await getPayType({ order_type: payTypes, scene_id: getEnvironmentCode() })) ?? []
  }, '[pay]支付类型获取失败')
  const loadTypes = () => void (types.data.value ?? types.load())

  let order: Order | undefined
  let placed: PlacedOrder | undefined
  let orderInWallet = ''
  let isGone = false
  onScopeDispose(() => {
    isGone = true
  })

  /** `money` is all that the user pays: taxes and fees included. */
  function open(purchase: { order: Order; money: Money }) {
    order = purchase.order
    money.value = purchase.money
    isOpen.value = true
    loadTypes()
  }

  function close() {
    isOpen.value = false
    isAway.value = false
  }

  function finish(orderSn: string, isPaid = false) {
    if (isGone) return
    close()
    placed = undefined
    orderInWallet = ''
    done(orderSn, isPaid)
  }

  onShow(reason => {
    if (reason !== 'return') return
    if (orderInWallet) finish(orderInWallet)
    else if (isOpen.value) loadTypes()
  })

  const placedOrder = () => (placed?.contents === JSON.stringify(order) ? placed : undefined)

  async function place(wanted: Order, payId: Id): Promise<ServicePayment> {
    const choice = { pay_id: payId, scene_id: getEnvironmentCode() }
    const unpaid = placedOrder()
    if (unpaid && goPay) return goPay({ sn: unpaid.payment.order_sn, ...choice })
    if (unpaid?.payId === payId) return unpaid.payment
    const payment = await submit({ ...wanted, ...choice })
    placed = { contents: JSON.stringify(wanted), payId, payment }
    return payment
  }

  /** Without `goPay`, another way to pay takes another order: never without the user's word. */
  const confirmAnew = () =>
    showModal({
      title: '提示',
      content: '更换支付方式将重新下单，未支付的原订单请勿再付款。是否继续？',
      showCancel: true,
    })

  const { run: pay, pending } = useGuardedAction(
    async () => {
      const payId = chosen.value
      if (!order || isAway.value) return
      if (!payId) return void showToast({ title: '请选择支付方式' })
      const unpaid = placedOrder()
      if (keepsPayType && unpaid && unpaid.payId !== payId) {
        await showModal({ title: '提示', content: '订单已提交，无法更换支付方式' })
        chosen.value = unpaid.payId
        return
      }
      if (!goPay && unpaid && unpaid.payId !== payId && !(await confirmAnew())) return
      try {
        const payment = await place(order, payId)
        // Not waited for: a provider that never answers must not lock the sheet.
        if (!isGone) complete(payId, payment)
      } catch (error) {
        if (isLoginExpired(error)) throw error
        await tellRefusal(error)
      }
    },
    { log: '[pay]支付失败' },
  )
  useBackHold(pending)

  async function tellRefusal(error: unknown) {
    console.error('[pay]支付失败', error)
    const { answered, told, msg } = toApiError(error)
    // Without an answer the order may exist, and a balance may have paid it.
    const content = answered ? msg : `${msg}，请先查看订单，以免重复支付`
    if (!told) await showModal({ title: '提示', content })
    // Closed or paid meanwhile: the order's own page says so, and offers what is left.
    const unpaid = goPay && placedOrder()
    if (answered && unpaid) finish(unpaid.payment.order_sn)
  }

  async function complete(payId: Id, payment: ServicePayment) {
    isAway.value = true
    const result = await payServiceOrder(payId, payment)
    if (result === 'paid') return finish(payment.order_sn, true)
    isAway.value = false
    if (result === 'unpaid') return
    orderInWallet = payment.order_sn
    isOpen.value = false
  }

  return { isOpen, money, chosen, types, pending, isAway, open, close, pay }
}

/** What the sheet shows of a purchase. */
export type PurchaseSheet = Omit<ReturnType<typeof useServicePurchase>, 'open'>
