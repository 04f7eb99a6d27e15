/*
 * Turns the buttons that the server allows for a mall order into steps the page can run.
 * Cancelling, completing and confirming go through `confirmedChange`, paying through the shared
 * order payment, and an after-sale request through a guarded single submit. Each of these is given
 * `changed` to load the order again.
 */
import {
  applyAfterSaleApi,
  cancelOrderApi,
  commentOrderApi,
  confirmOrderApi,
  type MallOrderButton,
} from '@/api/order/mall'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { useSingleSubmit } from '@/base/useSingleSubmit'
import { useOrderPayment } from '@/common/pay/useBillPayment'
import { pageUrl } from '@/utils/route'
import { isPaid } from './order-texts'
import { appraiseUrl, confirmedChange, navAnotherOrder, type OrderStep } from './orderOperation'

interface MallOrderState {
  id: Id
  sid: Id
  is_pay: number
  btns: readonly MallOrderButton[]
}

export const mallOrderUrl = (id: Id) => pageUrl('/order-page/express-order-detail/index', { id })

const asks = (question: string, call: (id: Id) => Promise<unknown>, unpaid?: string) =>
  confirmedChange({ question, call, log: '[mall-order]操作失败', confirmText: '确定', unpaid })

const complete = asks('确定完成订单吗？', id => commentOrderApi({ id }))
const cancel = asks('确定取消订单吗？', cancelOrderApi)
const cancelUnpaid = asks('确定取消订单吗？', cancelOrderApi, 'mall')
const confirm = asks('确定收货吗？', confirmOrderApi)

/**
 * What the server lets the user do with an order of goods by post. `changed`: load it again. From the list an
 * order is only completed; its own page leads to the review.
 */
export function useMallSteps(changed: () => unknown, { isInList = false } = {}) {
  const own = useOwnPage()
  const payment = useOrderPayment({ orderType: 'mall', paid: changed, reload: changed })

  // `what` reads this when it is called, so the id has to be stored before `submit` runs: order 12
  // is submitted as 'after-sale:12'.
  let returned: Id = ''
  const submit = useSingleSubmit({
    what: () => `after-sale:${returned}`,
    maybe: '售后申请可能已经提交',
    again: '再次申请可能重复提交',
    reload: changed,
    loading: '',
  })
  const { run: askBack } = useGuardedAction(
    async (id: Id) => {
      const question = { title: '提示', content: '确定申请售后吗？', showCancel: true, confirmText: '确定' }
      if (!(await own.ask(question))) return
      returned = id
      if (await submit(applyAfterSaleApi({ id }))) changed()
    },
    { log: '[mall-order]申请售后失败' },
  )

  // In the list the comment button completes the order through the comment endpoint, with nothing
  // but its id.
  const review = (id: Id) => (isInList ? complete(id, changed) : own.open(appraiseUrl(id, 'mall')))

  function stepsOf(order: MallOrderState): OrderStep[] {
    const { id, sid, btns } = order
    // `is_pay` chooses only the kind of cancelling; whether the button appears is still up to
    // `btns`.
    const giveUp = isPaid(order)
      ? { text: '取消订单', run: () => cancel(id, changed) }
      : { text: '取消支付', run: () => cancelUnpaid(id, changed, own.ask) }
    // The sequence here is the one on the page, whatever the order in `btns`: an unpaid order with
    // ['pay', 'cancel'] shows '取消支付' before '立即支付'. A button without an entry here is left out.
    const steps: [MallOrderButton, OrderStep][] = [
      ['aftersale', { text: '申请售后', run: () => askBack(id) }],
      ['cancel', giveUp],
      ['buy_again', { text: '再来一单', run: () => navAnotherOrder(sid, id) }],
      ['comment', { text: '去评价', run: () => review(id) }],
      ['confirm', { text: '确认收货', isMain: true, run: () => confirm(id, changed) }],
      ['pay', { text: '立即支付', isMain: true, run: () => payment.payOrder(id) }],
    ]
    return steps.filter(([key]) => btns.includes(key)).map(([, step]) => step)
  }

  return { payment, stepsOf }
}
