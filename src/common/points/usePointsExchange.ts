import { type PointsGoods, postEexchange } from '@/api/creditshop'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { centreUrl, POINTS_MALL } from '@/common/order/centre/order-kinds'
import { useBillPayment } from '@/common/pay/useBillPayment'
import { showModal, showToast } from '@/utils/toast'
import { goodsPriceText } from './prices'

/** What has no specs to choose from */
export const NO_SPEC = -1

type Exchangeable = Pick<PointsGoods, 'id' | 'use_credit1' | 'use_credit2'>

/**
 * Exchanges points for a goods once the user has agreed to its price. Whatever it costs in cash is paid
 * in the payment modal; `reload` brings the page up to date after an exchange.
 */
export function usePointsExchange(reload: () => unknown) {
  const payment = useBillPayment({
    orderType: 'creditshop',
    reserves: true,
    unanswered: {
      maybe: '积分可能已经兑换',
      again: '再次兑换将再次扣除积分',
      records: centreUrl(POINTS_MALL),
      reload,
    },
    create: (order: { goods_id: Id; options_index: number }) =>
      postEexchange(order).map(({ data, msg }) => {
        if (data?.order_id) return data.order_id
        showToast({ title: msg || '兑换成功！' })
        return null
      }),
    paid(orderId) {
      if (orderId) showToast({ title: '兑换成功！' })
      reload()
    },
  })

  const { run: exchange } = useGuardedAction(async (goods: Exchangeable, spec: number) => {
    const content = `确认消耗${goodsPriceText(goods)}兑换吗？`
    if (!(await showModal({ title: '提示', content, showCancel: true }))) return
    await payment.pay({ goods_id: goods.id, options_index: spec })
  })

  return { exchange, payment }
}
