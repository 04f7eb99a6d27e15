import { computed, onBeforeUnmount, type Ref, ref, shallowRef, watch } from 'vue'
import { type CheckoutCounter, type PayableOrder, zeroPayApi } from '@/api/pay'
import { clockText, useCountdown } from '@/base/useCountdown'
import { useOwnPage } from '@/base/useOwnPage'
import { askCounter, isPaid } from '@/common/pay/counter'
import { isOnDevice, usablePayRows } from '@/common/pay/methods'
import { type PaymentRun, type PayResult, payAsAlipayGuest, payOrder } from '@/common/pay/pay-order'
import { payFailureText } from '@/common/pay/providers'
import { useWaitGuard } from '@/common/pay/useWaitGuard'
import { isLoggedIn } from '@/utils/auth'
import { toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'

type Outcome = 'success' | 'linked' | 'fail' | 'cancel' | 'refused'

interface PaySelectOptions {
  /** The opener's flag */
  open: Ref<boolean>
  order: () => PayableOrder
  nativeAlipay: () => boolean
  report: (event: Outcome | 'close') => void
}

/**
 * choosing: a tap pays; starting: the server takes the payment; away: the user is with the provider;
 * reporting: the outcome is on the screen; done: paid, and no tap counts until the next opening.
 */
type Stage = 'choosing' | 'starting' | 'away' | 'reporting' | 'done'

const NO_ROW = -1

export function usePaySelect({ open, order, nativeAlipay, report }: PaySelectOptions) {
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

  const orderFee = computed(() => Number.parseFloat(String(counter.value?.order.fee)))
  const accountBalance = computed(() => Number(counter.value?.member?.credit2) || 0)
  const accountBrandBalance = computed(() => Number(counter.value?.member?.brand_credit) || 0)
  const payment = computed(() => usablePayRows(counter.value?.payment ?? [], isLoggedIn()))
  /** In its last hour without the hours; empty without a deadline */
  const payRemainingTime = computed(() =>
    Number(counter.value?.order.pay_endtime) ? clockText(countdown.parts.value).replace(/^00:/, '') : '',
  )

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
    if (!current.id || !current.orderType) return void showToast({ title: '支付缺少参数' })
    loadingShow.value = true
    try {
      const answer = await askCounter(current)
      if (signal.aborted) return
      counter.value = answer
      // Without an amount there is nothing to show and nothing to pay; an empty one is no zero.
      if (Number.isNaN(orderFee.value)) throw new Error('counter without a fee')
    } catch (error) {
      if (signal.aborted) return
      console.error('[pay-select-modal]获取收银台信息', error)
      const { msg, answered } = toApiError(error)
      refuse(msg)
      if (answered) report('refused')
      return
    } finally {
      if (!signal.aborted) loadingShow.value = false
    }
    await offerPayment(showSheet)
  }

  async function offerPayment(showSheet: boolean) {
    const answer = counter.value
    if (!answer) return
    if (isPaid(answer)) return successPay()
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
    countdown.start(Number(counter.value?.order.pay_endtime ?? 0) * 1000)
  }

  const zeroPay = () => pay(({ order }) => zeroPayApi(order).then(() => 'paid'))

  async function handlePayEvent(method: string, index = NO_ROW) {
    // A closed sheet still fades out under the finger.
    if (stage.value !== 'choosing' || visit.signal.aborted) return
    if (method === 'credit' && accountBalance.value < orderFee.value)
      return void showToast({ title: '余额不足' })
    await pay(run => payOrder(method, run), index)
  }

  async function pay(start: (run: PaymentRun) => Promise<PayResult>, index = NO_ROW) {
    if (!counter.value) return
    const { signal } = visit
    stage.value = 'starting'
    paydingIndex.value = index
    try {
      const result = await start({
        order: current,
        counter: counter.value,
        signal,
        onHandOff: () => {
          stage.value = 'away'
        },
      })
      if (signal.aborted) return
      if (result === 'paid') return await successPay()
      if (result === 'unavailable') showToast({ title: '此设备不支持该支付方式' })
      chooseAgain()
    } catch (error) {
      if (signal.aborted) return
      console.error('[pay-select-modal]支付失败', error)
      await failPay(payFailureText(error))
    }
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
