import { type ErrandOrder, type ErrandOrderDetail, getErranderOrderDetailApi } from '@/api/order'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { useOrderPayment } from '@/common/pay/useBillPayment'
import { pageUrl } from '@/utils/route'
import { cancelOrder, cancelUnpaidErrand, confitmErranderOrder } from './erranderOrderOperation'
import { isPaid } from './order-texts'
import type { OrderStep } from './orderOperation'

export const errandUrl = (id: Id) => pageUrl('/order-page/errander-order-detail/index', { id })

/** Several parcels are told by their notes. */
export function parcelNotes({ pickup_code_arr }: Pick<ErrandOrder, 'pickup_code_arr'>) {
  if (!pickup_code_arr) return undefined
  try {
    const parcels: { note?: string }[] = JSON.parse(pickup_code_arr)
    // Errands of one thing have an empty list.
    return parcels.length ? parcels.map(({ note }) => note).join(' + ') : undefined
  } catch (error) {
    console.error('[order-detail]包裹信息无效', error)
    return undefined
  }
}

function cancelWarning({ cancel_fee_info: info }: ErrandOrderDetail) {
  const fee = Number(info?.final_cancel_fee)
  return Number(info?.cancel_fee) && fee > 0 ? `现在取消订单将扣除${fee}元，确定取消吗？` : ''
}

const [WAITING, UNDER_WAY, DONE, CANCELLED] = [1, 2, 3, 4]

interface Errand {
  id: Id
  status: number
  is_pay: number
}

/**
 * What the user can do with an errand. `changed`: load it again; `paid`: the payment has ended, either way. In
 * the list it is given up only before a rider is on the way.
 */
export function useErrandSteps(changed: () => unknown, paid: (id: Id) => void, { isInList = false } = {}) {
  const own = useOwnPage()
  const payment = useOrderPayment({ orderType: 'errander', paid, left: paid, reload: changed })

  /** What a paid errand costs to give up is asked for anew: a rider may have set out since. */
  const { run: cancelWarned } = useGuardedAction(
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
    if (status === CANCELLED) return []
    const mayCancel = isInList ? status === WAITING : status !== DONE || !isPaid(errand)
    const cancel = isPaid(errand)
      ? { text: '取消订单', run: () => cancelWarned(id) }
      : { text: '取消支付', run: () => cancelUnpaidErrand(id, changed, own.ask) }
    const confirm = { text: '确认收货', isMain: true, run: () => confitmErranderOrder(id, changed) }
    // A rider may set out, and even arrive, before the user has paid.
    const pay = isPaid(errand) ? [] : [{ text: '立即支付', isMain: true, run: () => payment.payOrder(id) }]
    return [...(mayCancel ? [cancel] : []), ...(status === UNDER_WAY ? [confirm] : []), ...pay]
  }

  return { payment, stepsOf }
}
