import { computed, onBeforeUnmount, type Ref, ref, shallowRef, watch } from 'vue'
import { type CheckoutCounter, type PayableOrder, zeroPayApi } from '@/api/pay'
import { tellFailure } from '@/base/failure'
import { charge, doubtOf, settleOrder } from '@/base/sent'
import { useCountdown } from '@/base/useCountdown'
import { useOwnPage } from '@/base/useOwnPage'
import { shieldLastTap } from '@/platform/second-tap'
import { isLoggedIn } from '@/utils/auth'
import { isLoginExpired, toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'
import { askCounter } from './counter'
import { isPaidAlready, lookAtOrder } from './is-order-paid'
import { isOnDevice, usablePayRows } from './methods'
import { doubtQuestion, moneyOf, withDoubt } from './order-doubts'
import { type PaymentRun, payAsAlipayGuest, payOrder } from './pay-order'
import { type PayResult, payFailureText } from './providers'
import { untilTold } from './until-told'
import { useWaitGuard } from './useWaitGuard'

/**
 * start: money is about to be asked for. linked: paid too, and the counter's own page is open on top. refused: the
 * counter takes no payment for it.
 */
export type Outcome = 'start' | 'success' | 'linked' | 'fail' | 'cancel' | 'refused' | 'close'

interface PaySelectOptions {
  /** The opener's flag */
  open: Ref<boolean>
  order: () => PayableOrder
  nativeAlipay: () => boolean
  /** `mayBePaid`: money was asked for, and nobody has said no. */
  report: (event: Outcome, mayBePaid: boolean) => void
}

/**
 * choosing: a tap pays; starting: the server takes the payment; away: the user is with the provider;
 * reporting: the outcome is on the screen.
 */
type Stage = 'choosing' | 'starting' | 'away' | 'reporting'

const NO_ROW = -1

/** Bills of tables and trays: others, or another helping, may add to them while the sheet stands open. */
const GROWING = ['takeout', 'tray']

export function usePaySelect({ open, order, nativeAlipay, ...options }: PaySelectOptions) {
  const own = useOwnPage()
  const counter = shallowRef<CheckoutCounter | null>(null)
  const loadingShow = ref(false)
  const showSelectModal = ref(false)
  const stage = ref<Stage>('choosing')
  const paydingIndex = ref(NO_ROW)
  // The counter says whether it still takes the money.
  const countdown = useCountdown(() => {
    if (stage.value === 'choosing') getCheckoutCounterData()
  })
  const guarded = useWaitGuard(stage, showSelectModal)

  /** One opening for one order: what arrives after its end concerns nobody any more. */
  let visit = new AbortController()
  let current: PayableOrder = { id: '', orderType: '' }
  const report = (event: Outcome) => options.report(event, doubtOf(current) !== '')

  const orderFee = computed(() => Number.parseFloat(String(counter.value?.order.fee)))
  const accountBalance = computed(() => Number(counter.value?.member?.credit2) || 0)
  const accountBrandBalance = computed(() => Number(counter.value?.member?.brand_credit) || 0)
  const payment = computed(() => usablePayRows(counter.value?.payment ?? [], isLoggedIn()))
  /** Minutes and seconds, however many; empty without a deadline to come */
  const payRemainingTime = computed(() => {
    if (!countdown.running.value) return ''
    const { hours, minutes, seconds } = countdown.parts.value
    return [60 * hours + minutes, seconds].map(part => String(part).padStart(2, '0')).join(':')
  })

  function endVisit() {
    visit.abort()
    loadingShow.value = false
    showSelectModal.value = false
    stage.value = 'choosing'
    paydingIndex.value = NO_ROW
    countdown.stop()
  }

  /** Without `showSheet` an order with one pay method is paid by it at once. */
  async function getCheckoutCounterData(showSheet = true) {
    endVisit()
    visit = new AbortController()
    const { signal } = visit
    current = order()
    if (!current.id || !current.orderType) return refuse('支付缺少参数')
    loadingShow.value = true
    try {
      // Money that was on its way may have arrived.
      const answer = (await moneyOf(current)) === 'paid' ? null : await askCounter(current)
      if (signal.aborted) return
      counter.value = answer
      // Without an amount there is nothing to show and nothing to pay; an empty one is no zero.
      if (answer && Number.isNaN(orderFee.value)) throw new Error('counter without a fee')
      loadingShow.value = false
      await (answer ? offerPayment(answer, showSheet) : succeed(current, signal))
    } catch (error) {
      if (signal.aborted) return
      console.error('[pay-select-modal]获取收银台信息', error)
      const { msg, answered } = toApiError(error)
      refuse(withDoubt(msg, current))
      if (answered && !isLoginExpired(error)) report('refused')
    }
  }

  async function offerPayment(answer: CheckoutCounter, showSheet: boolean) {
    const rows = answer.payment ?? []
    if (!isLoggedIn() && nativeAlipay() && !showSheet) {
      if (rows.some(({ value }) => value === 'alipay' && isOnDevice(value))) return pay(payAsAlipayGuest)
      return void showToast({ title: '无支付宝支付' })
    }
    if (orderFee.value === 0) return pay(({ order }) => charge(order, zeroPayApi(order)).then(() => 'paid'))
    const [only] = rows
    if (!showSheet && only && rows.length === 1 && isOnDevice(only.value)) return handlePayEvent(only.value)
    if (!payment.value.length) return refuse('无收款方式')
    countdown.start((answer.order.pay_endtime ?? 0) * 1000)
    showSelectModal.value = true
  }

  function refuse(title: string) {
    endVisit()
    open.value = false
    showToast({ title })
  }

  async function handlePayEvent(method: string, index = NO_ROW) {
    // A closed sheet still fades out under the finger.
    if (stage.value !== 'choosing' || visit.signal.aborted) return
    if (method === 'credit' && accountBalance.value < orderFee.value)
      return void showToast({ title: '余额不足' })
    await pay(
      async run => (await earlierPayment(run)) ?? (await changedBill(run)) ?? payOrder(method, run),
      index,
    )
  }

  /** Nobody pays what they haven't seen. Undefined: the bill is what the sheet shows. */
  async function changedBill({ order, signal }: PaymentRun): Promise<PayResult | undefined> {
    if (!GROWING.includes(order.orderType)) return undefined
    const seen = orderFee.value
    let answer: CheckoutCounter
    try {
      answer = await askCounter(order)
    } catch (error) {
      // What the counter refuses may be paid by now: the order is asked.
      if (signal.aborted || toApiError(error).answered) throw error
      tellFailure(error, '[pay-select-modal]核对账单失败')
      return 'elsewhere'
    }
    if (signal.aborted) return 'elsewhere'
    if (Number(answer.order.fee) === seen) return undefined
    counter.value = answer
    // An impatient second tap was meant for the price that stood there before.
    shieldLastTap()
    showToast({ title: '价格已更新，请确认后再支付' })
    return 'elsewhere'
  }

  /** Nobody pays twice unawares. Undefined: no earlier payment is in the way of this one. */
  async function earlierPayment({ order, signal }: PaymentRun): Promise<PayResult | undefined> {
    const money = await moneyOf(order)
    if (money === 'paid') return money
    const isWanted = !money || (await own.ask(doubtQuestion(money)))
    return isWanted && !signal.aborted ? undefined : 'elsewhere'
  }

  async function pay(start: (run: PaymentRun) => Promise<PayResult>, index = NO_ROW) {
    if (!counter.value) return
    const { signal } = visit
    const paying = current
    stage.value = 'starting'
    paydingIndex.value = index
    report('start')
    try {
      let isHandedOff = false
      const onHandOff = () => {
        isHandedOff = true
        stage.value = 'away'
      }
      const result = await start({ order: paying, counter: counter.value, signal, onHandOff })
      if (result === 'paid') return await succeed(paying, signal, isHandedOff)
      if (signal.aborted) return
      if (result === 'unavailable') showToast({ title: '此设备不支持该支付方式' })
      chooseAgain()
    } catch (error) {
      if (signal.aborted) return
      console.error('[pay-select-modal]支付失败', error)
      if (!isLoginExpired(error)) return await failPay(error)
      // The login opens on top, and afterwards the sheet still stands: nothing has failed.
      showToast({ title: payFailureText(error) })
      chooseAgain()
    }
  }

  /** The purchase is over once the user has heard of it: when the phone ends the app before, buying it again asks. */
  async function succeed(paying: PayableOrder, signal: AbortSignal, isHandedOff = false) {
    let isKnown: boolean | undefined = !isHandedOff
    if (!isKnown && !signal.aborted) {
      stage.value = 'starting'
      await untilTold(async () => {
        isKnown = await lookAtOrder(paying)
        return isKnown
      })
    }
    // Another order may be on the screen by now.
    if (signal.aborted) await showToast({ title: '上一笔订单支付成功' })
    else await leadOn()
    settleOrder(paying, isKnown)
  }

  function chooseAgain() {
    stage.value = 'choosing'
    paydingIndex.value = NO_ROW
  }

  async function leadOn() {
    const link = counter.value?.pay_direct_url
    if (!link) return announce('success', '支付成功')
    endVisit()
    open.value = false
    own.open(link)
    report('linked')
  }

  /** A payment can go through although its answer was lost or its provider says otherwise. */
  async function failPay(error: unknown) {
    const { signal } = visit
    stage.value = 'reporting'
    const isPaid = await lookAtOrder(current)
    if (signal.aborted) return
    if (isPaid ?? isPaidAlready(error)) return succeed(current, signal)
    await announce('fail', withDoubt(payFailureText(error), current, isPaid === false))
  }

  async function announce(outcome: 'success' | 'fail', title: string) {
    const told = visit
    stage.value = 'reporting'
    paydingIndex.value = NO_ROW
    await showToast({ title })
    if (told !== visit) return
    // For another try the opener keeps the modal on. One that never turned it on has no flag to turn off.
    if (outcome === 'fail' && open.value) chooseAgain()
    else endVisit()
    report(outcome)
  }

  async function handleModalClose() {
    endVisit()
    open.value = false
    report('close')
    const left = visit
    await showToast({ title: doubtOf(current) ? '支付结果尚未确认' : '取消支付' })
    if (left === visit) report('cancel')
  }

  watch(open, isOpen => (isOpen ? getCheckoutCounterData() : endVisit()), { immediate: true })
  onBeforeUnmount(endVisit)

  return {
    loadingShow,
    showSelectModal,
    guarded,
    orderFee,
    accountBalance,
    accountBrandBalance,
    payment,
    paydingIndex,
    payRemainingTime,
    getCheckoutCounterData,
    handlePayEvent,
    handleModalClose,
  }
}
