import { getCurrentScope, ref, shallowRef, watch } from 'vue'
import { getPayType, type PayType, type ServicePayment, type ServicePayOrderType } from '@/api/pay-type'
import type { Id, Money, ServicePayChoice } from '@/api/wire'
import { doubtOf, settleOrder } from '@/base/sent'
import { useGuardedAction } from '@/base/useGuardedAction'
import type { OwnPage } from '@/base/useOwnPage'
import { useLoad } from '@/base/usePageData'
import { onShow } from '@/platform/page-hooks'
import { getEnvironmentCode } from '@/platform/system-info'
import { showToast } from '@/utils/toast'
import { isOnDevice } from './methods'
import { asServiceOrder, withDoubt } from './order-doubts'
import { payServiceOrder, SETTLED } from './pay-service-order'
import { atProvider, payFailureText } from './providers'
import { untilTold } from './until-told'
import { useBackHold } from './useWaitGuard'

export interface SheetOptions {
  /** The line's name in the pay-type dictionary, or its own call for its ways to pay. */
  payTypes: ServicePayOrderType | (() => Promise<PayType[]>)
  /** The order is paid, or (`isPaid` false) the order itself tells how far it is. */
  done: (orderSn: string, isPaid: boolean) => void
  /** Brings the page up to date when the server refuses. */
  reload?: () => unknown
}

interface Steps<Order extends object> extends SheetOptions {
  own: OwnPage
  /** Asks the server for the payment; undefined when there is none, and the user knows why. */
  start: (order: Order, choice: ServicePayChoice) => Promise<ServicePayment | undefined>
  /** Asks the order itself, in the lines whose orders can be looked at. */
  isPaid?: (orderSn: string) => Promise<boolean | undefined>
}

/** The payment sheet of the service lines, from the choice of a way to pay to the provider's answer. */
export function usePaySheet<Order extends object>({
  payTypes,
  own,
  start,
  isPaid,
  done,
  reload,
}: Steps<Order>) {
  const scope = getCurrentScope()
  const isOpen = ref(false)
  const money = shallowRef<Money>()
  const chosen = ref<Id>('')
  /** The provider has the payment. */
  const isAway = ref(false)

  const types = useLoad(async () => {
    const offered =
      typeof payTypes === 'function'
        ? await payTypes()
        : await getPayType({ order_type: payTypes, scene_id: getEnvironmentCode() })
    return offered.filter(({ id }) => isOnDevice(id))
  }, '[pay]支付类型获取失败')
  const loadTypes = () => void (types.data.value ?? types.load())

  let order: Order | undefined
  let orderInWallet = ''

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
    close()
    orderInWallet = ''
    done(orderSn, isPaid)
  }

  onShow(reason => {
    if (reason !== 'return') return
    if (orderInWallet) finish(orderInWallet)
    else if (isOpen.value) loadTypes()
  })

  const { run: pay, pending } = useGuardedAction(
    async () => {
      const payId = chosen.value
      if (!order || isAway.value) return
      if (!payId) return void showToast({ title: '请选择支付方式' })
      const payment = await start(order, { pay_id: payId, scene_id: getEnvironmentCode() })
      // A provider is asked only while the sheet stands. What the balance has paid is told in any case.
      const isToComplete = scope?.active || String(payId) === SETTLED
      // Not waited for: a provider that never answers must not lock the sheet.
      if (payment && isToComplete) complete(payId, payment)
    },
    { log: '[pay]支付失败', dialog: true, reload },
  )
  useBackHold(pending)

  async function complete(payId: Id, payment: ServicePayment) {
    isAway.value = true
    const { order_sn } = payment
    const paying = asServiceOrder(order_sn)
    try {
      const result = await atProvider(paying, () => payServiceOrder(payId, payment, own))
      if (result === 'paid') {
        await tellPaid(order_sn, String(payId) !== SETTLED)
      } else if (result === 'elsewhere') {
        orderInWallet = order_sn
        isOpen.value = false
      }
    } catch (error) {
      console.error('[com-pay]支付失败', error)
      await own.ask({ title: '提示', content: withDoubt(payFailureText(error), paying) })
      // Its own page tells how it stands.
      if (doubtOf(paying)) return finish(order_sn)
    }
    isAway.value = false
  }

  async function tellPaid(orderSn: string, isHeardLate: boolean) {
    const heard = isHeardLate && untilTold(async () => isPaid?.(orderSn))
    if (own.isInFront()) await own.ask({ title: '提示', content: '支付成功' })
    // Whoever has gone on reads it in passing: the order takes the form's place without them.
    if (!own.isInFront()) await showToast({ title: '支付成功' })
    // Only now: when the phone has ended the app before, the filled-in form is back, and paying it again must ask.
    settleOrder(asServiceOrder(orderSn))
    // Whoever closes the sheet meanwhile, or opens it again, has read that this is paid: nothing else is bought here.
    const isMoved = new Promise<void>(resolve => watch(isOpen, () => resolve(), { once: true }))
    await Promise.race([heard, isMoved])
    finish(orderSn, true)
  }

  return { isOpen, money, chosen, types, pending, isAway, open, close, finish, pay }
}

/** What `ComPay` shows of a payment. */
export type PaySheet = Omit<ReturnType<typeof usePaySheet>, 'open' | 'finish'>
