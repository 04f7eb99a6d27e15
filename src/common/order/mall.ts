import {
  applyAfterSaleApi,
  cancelOrderApi,
  commentOrderApi,
  confirmOrderApi,
  type MallOrderButton,
} from '@/api/order/mall'
import type { Id } from '@/api/wire'
import { useOwnPage } from '@/base/useOwnPage'
import { pageUrl } from '@/utils/route'
import { appraiseUrl, confirmedChange, navAnotherOrder, type OrderStep } from './orderOperation'
import { useOrderPayment } from './useOrderPayment'

interface MallOrderState {
  id: Id
  sid: Id
  is_pay: number
  btns: readonly MallOrderButton[]
}

export const mallOrderUrl = (id: Id) => pageUrl('/order-page/express-order-detail/index', { id })

const asks = (question: string, call: (id: Id) => Promise<unknown>) =>
  confirmedChange({ question, call, log: '[mall-order]操作失败', confirmText: '确定' })

const complete = asks('确定完成订单吗？', id => commentOrderApi({ id }))
const cancel = asks('确定取消订单吗？', cancelOrderApi)
const confirm = asks('确定收货吗？', confirmOrderApi)
const askBack = asks('确定申请售后吗？', id => applyAfterSaleApi({ id }))

/** What the server lets the user do with an order of goods by post. `changed`: load it again. */
export function useMallSteps(changed: () => unknown, { completesFirst = false } = {}) {
  const own = useOwnPage()
  const payment = useOrderPayment('mall', changed)

  async function review(id: Id) {
    if (!completesFirst || (await complete(id, changed))) own.open(appraiseUrl(id, 'mall'))
  }

  function stepsOf({ id, sid, is_pay, btns }: MallOrderState): OrderStep[] {
    const steps: [MallOrderButton, OrderStep][] = [
      ['aftersale', { text: '申请售后', run: () => askBack(id, changed) }],
      ['cancel', { text: is_pay === 1 ? '取消订单' : '取消支付', run: () => cancel(id, changed) }],
      ['buy_again', { text: '再来一单', run: () => navAnotherOrder(sid, id) }],
      ['comment', { text: '去评价', run: () => review(id) }],
      ['confirm', { text: '确认收货', isMain: true, run: () => confirm(id, changed) }],
      ['pay', { text: '立即支付', isMain: true, run: () => payment.pay({ id }) }],
    ]
    return steps.filter(([key]) => btns.includes(key)).map(([, step]) => step)
  }

  return { payment, stepsOf }
}
