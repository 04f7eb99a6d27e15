import { computed, onBeforeUnmount, type Ref, ref, shallowRef, watch } from 'vue'
import { type CheckoutCounter, type PayableOrder, zeroPayApi } from '@/api/pay'
import { charge, doubtOf, expectMoney, mayBeDone, openDoubt, settleOrder } from '@/base/sent'
import { clockText, useCountdown } from '@/base/useCountdown'
import { useOwnPage } from '@/base/useOwnPage'
import { UncertainPayment } from '@/common/pay/cashiers'
import { askCounter } from '@/common/pay/counter'
import { isOnDevice, usablePayRows } from '@/common/pay/methods'
import { doubtQuestion } from '@/common/pay/order-doubts'
import { askOrder } from '@/common/pay/order-word'
import { type PaymentRun, type PayResult, payAsAlipayGuest, payOrder } from '@/common/pay/pay-order'
import { payFailureText } from '@/common/pay/providers'
import { untilTold } from '@/common/pay/until-told'
import { useWaitGuard } from '@/common/pay/useWaitGuard'
import { isLoggedIn } from '@/utils/auth'
import { isLoginExpired, toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'

/** refused: the counter takes no payment for the order. */
type Outcome = 'success' | 'linked' | 'fail' | 'cancel' | 'refused' | 'close'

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
 * reporting: the outcome is on the screen; done: paid, and no tap counts until the next opening.
 */
type Stage = 'choosing' | 'starting' | 'away' | 'reporting' | 'done'

const NO_ROW = -1

export function usePaySelect({ open, order, nativeAlipay, ...options }: PaySelectOptions) {
  const own = useOwnPage()
  const counter = shallowRef<CheckoutCounter | null>(null)
  const loadingShow = ref(false)
  const showSelectModal = ref(false)
  const stage = ref<Stage>('choosing')
  const paydingIndex = ref(NO_ROW)
  const countdown = useCountdown()
  const { guarded } = useWaitGuard(stage, showSelectModal)

  /** One opening for one order: what arrives after its end concerns nobody any more. */
  let visit = new AbortController()
  let current: PayableOrder = { id: '', orderType: '' }
  /** A payment has failed on this visit. */
  let hasFailed = false
  /** The user has agreed to pay again, whatever an earlier payment may bring. */
  let hasAgreed = false
  const report = (event: Outcome) => options.report(event, doubtOf(current) !== '')

  const orderFee = computed(() => Number.parseFloat(String(counter.value?.order.fee)))
  const accountBalance = computed(() => Number(counter.value?.member?.credit2) || 0)
  const accountBrandBalance = computed(() => Number(counter.value?.member?.brand_credit) || 0)
  const payment = computed(() => usablePayRows(counter.value?.payment ?? [], isLoggedIn()))
  /** In its last hour without the hours; empty without a deadline */
  const payRemainingTime = computed(() =>
    counter.value?.order.pay_endtime ? clockText(countdown.parts.value).replace(/^00:/, '') : '',
  )

  function endVisit() {
    visit.abort()
    loadingShow.value = false
    showSelectModal.value = false
    stage.value = 'choosing'
    paydingIndex.value = NO_ROW
    hasFailed = false
    hasAgreed = false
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
      const isPaid = openDoubt(current, false) && (await askOrder(current)) === 'paid'
      const answer = isPaid ? null : await askCounter(current)
      if (signal.aborted) return
      counter.value = answer
      // Without an amount there is nothing to show and nothing to pay; an empty one is no zero.
      if (answer && Number.isNaN(orderFee.value)) throw new Error('counter without a fee')
      loadingShow.value = false
      await (answer ? offerPayment(answer, showSheet) : successPay())
    } catch (error) {
      if (!signal.aborted) refuseOrder(error)
    }
  }

  function refuseOrder(error: unknown) {
    console.error('[pay-select-modal]获取收银台信息', error)
    const { msg, answered } = toApiError(error)
    refuse(msg)
    if (answered && !isLoginExpired(error)) report('refused')
  }

  async function offerPayment(answer: CheckoutCounter, showSheet: boolean) {
    const rows = answer.payment ?? []
    if (!isLoggedIn() && nativeAlipay() && !showSheet) {
      if (rows.some(({ value }) => value === 'alipay' && isOnDevice(value))) return pay(payAsAlipayGuest)
      return void showToast({ title: '无支付宝支付' })
    }
    if (orderFee.value === 0) return zeroPay()
    const [only] = rows
    if (!showSheet && only && rows.length === 1 && isOnDevice(only.value)) return handlePayEvent(only.value)
    if (!payment.value.length) return refuse('无收款方式')
    startRemaining()
    showSelectModal.value = true
  }

  function refuse(title: string) {
    endVisit()
    open.value = false
    showToast({ title })
  }

  function startRemaining() {
    countdown.start((counter.value?.order.pay_endtime ?? 0) * 1000)
  }

  const zeroPay = () => pay(({ order }) => charge(order, zeroPayApi(order)).then(() => 'paid'))

  async function handlePayEvent(method: string, index = NO_ROW) {
    // A closed sheet still fades out under the finger.
    if (stage.value !== 'choosing' || visit.signal.aborted) return
    if (method === 'credit' && accountBalance.value < orderFee.value)
      return void showToast({ title: '余额不足' })
    if ((hasFailed || openDoubt(current, false)) && !(await mayPayAgain(index))) return
    await pay(run => payOrder(method, run), index)
  }

  /** An earlier payment may have gone through after all: nobody pays twice unawares. */
  async function mayPayAgain(index: number) {
    const { signal } = visit
    stage.value = 'starting'
    paydingIndex.value = index
    const word = await askOrder(current)
    if (signal.aborted) return false
    if (word === 'paid') {
      await successPay()
      return false
    }
    const doubt = openDoubt(current, word === 'unpaid')
    if (doubt) hasAgreed ||= await own.ask(doubtQuestion(doubt))
    if (signal.aborted) return false
    chooseAgain()
    return !doubt || hasAgreed
  }

  async function pay(start: (run: PaymentRun) => Promise<PayResult>, index = NO_ROW) {
    if (!counter.value) return
    const { signal } = visit
    const paying = current
    let isWithProvider = false
    let undo = () => {}
    stage.value = 'starting'
    paydingIndex.value = index
    try {
      const result = await start({
        order: paying,
        counter: counter.value,
        signal,
        onHandOff: () => {
          stage.value = 'away'
          isWithProvider = true
          // The phone may end the app while the user is with the provider.
          undo = expectMoney(paying, 'wallet')
        },
      })
      // The purchase is over, whether the page is still there or not.
      if (result === 'paid') settleOrder(paying)
      if (signal.aborted) return
      if (result === 'paid') {
        stage.value = 'starting'
        if (isWithProvider)
          await untilTold(async () => !signal.aborted && (await askOrder(paying)) === 'unpaid')
        return signal.aborted ? undefined : await successPay()
      }
      if (result === 'unavailable') {
        undo()
        showToast({ title: '此设备不支持该支付方式' })
      }
      chooseAgain()
    } catch (error) {
      const isUnanswered = !isWithProvider && mayBeDone(error)
      if (isUnanswered || error instanceof UncertainPayment) hasAgreed = false
      else undo()
      if (signal.aborted) return
      console.error('[pay-select-modal]支付失败', error)
      if (!isLoginExpired(error)) return await settleFailure(payFailureText(error), isUnanswered)
      // The login opens on top, and afterwards the sheet still stands: nothing has failed.
      showToast({ title: payFailureText(error) })
      chooseAgain()
    }
  }

  /** A payment can go through although its answer was lost or its provider says otherwise. */
  async function settleFailure(reason: string, isUnanswered: boolean) {
    const { signal } = visit
    stage.value = 'reporting'
    const word = await askOrder(current)
    if (signal.aborted) return
    if (word === 'paid') return successPay()
    hasFailed = true
    await failPay(isUnanswered && word !== 'unpaid' ? `${reason}，支付结果尚未确认` : reason)
  }

  function chooseAgain() {
    stage.value = 'choosing'
    paydingIndex.value = NO_ROW
  }

  async function successPay() {
    const link = counter.value?.pay_direct_url
    if (!link) return announce('success', '支付成功')
    endVisit()
    open.value = false
    report('linked')
    own.open(link)
  }

  const failPay = (title: string) => announce('fail', title)

  async function announce(outcome: 'success' | 'fail', title: string) {
    const told = visit
    stage.value = 'reporting'
    paydingIndex.value = NO_ROW
    await showToast({ title })
    if (told !== visit) return
    if (!told.signal.aborted) {
      if (outcome === 'success') stage.value = 'done'
      else chooseAgain()
    }
    report(outcome)
    // An opener that never turned the modal on has no flag to turn off.
    if (!open.value) showSelectModal.value = false
  }

  async function cancelPay() {
    const left = visit
    await showToast({ title: '取消支付' })
    if (left === visit) report('cancel')
  }

  function handleModalClose() {
    const paid = stage.value === 'done'
    endVisit()
    open.value = false
    report('close')
    if (!paid) cancelPay()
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
