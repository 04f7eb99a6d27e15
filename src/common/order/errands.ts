import { type ErrandOrder, type ErrandOrderDetail, getErranderOrderDetailApi } from '@/api/order'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { pageUrl } from '@/utils/route'
import { showModal } from '@/utils/toast'
import { cancelOrder, confitmErranderOrder } from './erranderOrderOperation'
import type { OrderStep } from './orderOperation'
import { useOrderPayment } from './useOrderPayment'

export const errandUrl = (id: Id) => pageUrl('/order-page/errander-order-detail/index', { id })

/** Several parcels are told by their notes. */
export function parcelNotes({ pickup_code_arr }: Pick<ErrandOrder, 'pickup_code_arr'>) {
  if (!pickup_code_arr) return undefined
  try {
    const parcels: { note?: string }[] = JSON.parse(pickup_code_arr)
    return parcels.map(({ note }) => note).join(' + ')
  } catch (error) {
    console.error('[order-detail]包裹信息无效', error)
    return undefined
  }
}

function cancelWarning({ cancel_fee_info: info }: ErrandOrderDetail) {
  const fee = Number(info?.final_cancel_fee)
  return Number(info?.cancel_fee) && fee > 0 ? `现在取消订单将扣除${fee}元，确定取消吗？` : ''
}

interface Errand {
  id: Id
  /** 1 waiting, 2 in progress, 3 done, 4 cancelled */
  status: number
  is_pay: number
}

/** What the user can do with an errand. `changed`: load it again; `paid`: the payment has ended, either way. */
export function useErrandSteps(changed: () => unknown, paid: (id: Id) => void) {
  const payment = useOrderPayment('errander', paid, paid)

  /** What a paid errand costs to give up is asked for anew: a rider may have set out since. */
  const { run: cancelPaid } = useGuardedAction(
    async (id: Id) => {
      const warning = cancelWarning(await getErranderOrderDetailApi({ id }))
      const agrees =
        !warning ||
        (await showModal({ title: '提示', content: warning, showCancel: true, confirmText: '确定' }))
      if (agrees) await cancelOrder(id, changed)
    },
    { log: '[order-cancel]取消订单失败', failure: '取消订单失败, 请重试' },
  )

  function stepsOf({ id, status, is_pay }: Errand): OrderStep[] {
    if (status === 2)
      return [
        ...(is_pay === 1 ? [{ text: '取消订单', run: () => cancelPaid(id) }] : []),
        { text: '确认收货', isMain: true, run: () => confitmErranderOrder(id, changed) },
      ]
    if (status !== 1) return []
    if (is_pay === 1) return [{ text: '取消订单', run: () => cancelPaid(id) }]
    return [
      { text: '取消支付', run: () => cancelOrder(id, changed) },
      { text: '立即支付', isMain: true, run: () => payment.pay({ id }) },
    ]
  }

  return { payment, stepsOf }
}
