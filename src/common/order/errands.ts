import { type Ref, shallowRef, watch } from 'vue'
import { type ErrandOrder, type ErrandOrderDetail, getErranderOrderDetailApi } from '@/api/order'
import type { Amount, Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { sumMoney, twoDecimals } from '@/common/money'
import { askCounter } from '@/common/pay/counter'
import { useOrderPayment } from '@/common/pay/useBillPayment'
import { pageUrl } from '@/utils/route'
import { cancelOrder, cancelUnpaidErrand, confitmErranderOrder } from './erranderOrderOperation'
import { isPaid } from './order-texts'
import type { OrderStep } from './orderOperation'

const CANCELLED = 4

export const errandUrl = (id: Id) => pageUrl('/order-page/errander-order-detail/index', { id })

/** The order's own answer lacks its amount: the counter names it to those who still have to pay. */
export async function amountDue(id: string, order: ErrandOrder): Promise<Amount | undefined> {
  if (isPaid(order) || order.status === CANCELLED) return undefined
  try {
    return (await askCounter({ id, orderType: 'errander' })).order.fee
  } catch (error) {
    console.warn('[order-detail]获取应付金额失败', error)
    return undefined
  }
}

/** The order's page doesn't wait for its counter. */
export function useAmountDue(id: string, errand: Ref<ErrandOrderDetail | undefined>) {
  const due = shallowRef<Amount>()
  watch(errand, async detail => {
    const amount = detail && (await amountDue(id, detail.order))
    if (detail === errand.value) due.value = amount
  })
  return due
}

function parcelsOf({ pickup_code_arr }: Pick<ErrandOrder, 'pickup_code_arr'>) {
  if (!pickup_code_arr) return undefined
  try {
    const parcels: { note?: string; tips?: Amount }[] = JSON.parse(pickup_code_arr)
    // Errands of one thing have an empty list.
    return parcels.length ? parcels : undefined
  } catch (error) {
    console.error('[order-detail]包裹信息无效', error)
    return undefined
  }
}

/** Several parcels are told by their notes. */
export const parcelNotes = (order: Pick<ErrandOrder, 'pickup_code_arr'>) =>
  parcelsOf(order)
    ?.map(({ note }) => note)
    .join(' + ')

/** Parcels have a tip each, which the order's own doesn't count. */
export const errandTip = (order: Pick<ErrandOrder, 'pickup_code_arr' | 'delivery_tips'>) =>
  sumMoney(...(parcelsOf(order) ?? []).map(({ tips }) => tips)) || order.delivery_tips || 0

function cancelWarning({ cancel_fee_info: info }: ErrandOrderDetail) {
  const fee = Number(info?.final_cancel_fee)
  return Number(info?.cancel_fee) && fee > 0 ? `现在取消订单将扣除${twoDecimals(fee)}元，确定取消吗？` : ''
}

interface Errand {
  id: Id
  /** 1 waiting, 2 in progress, 3 done, 4 cancelled */
  status: number
  is_pay: number
}

/** What the user can do with an errand. `changed`: load it again; `paid`: the payment has ended, either way. */
export function useErrandSteps(changed: () => unknown, paid: (id: Id) => void) {
  const own = useOwnPage()
  const payment = useOrderPayment({ orderType: 'errander', paid, left: paid })

  /** What a paid errand costs to give up is asked for anew: a rider may have set out since. */
  const { run: cancelPaid } = useGuardedAction(
    async (id: Id) => {
      const warning = cancelWarning(await getErranderOrderDetailApi({ id }))
      const agrees =
        !warning ||
        (await own.ask({ title: '提示', content: warning, showCancel: true, confirmText: '确定' }))
      if (agrees) await cancelOrder(id, changed, own.ask)
    },
    { log: '[order-cancel]取消订单失败', failure: '取消订单失败, 请重试' },
  )

  function stepsOf(errand: Errand): OrderStep[] {
    const { id, status } = errand
    const cancel = isPaid(errand)
      ? { text: '取消订单', run: () => cancelPaid(id) }
      : { text: '取消支付', run: () => cancelUnpaidErrand(id, changed, own.ask) }
    const confirm = { text: '确认收货', isMain: true, run: () => confitmErranderOrder(id, changed) }
    // A rider may set out, and even arrive, before the user has paid.
    const pay = isPaid(errand) ? [] : [{ text: '立即支付', isMain: true, run: () => payment.payOrder(id) }]
    if (status === 1) return [cancel, ...pay]
    if (status === 2) return [cancel, confirm, ...pay]
    return status === 3 ? pay : []
  }

  return { payment, stepsOf }
}
