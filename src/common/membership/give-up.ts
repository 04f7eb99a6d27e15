import { cancelTcOrderApi } from '@/api/order/operation'
import type { Id } from '@/api/wire'
import { tellFailure } from '@/base/failure'
import { askCounter, isPaid } from '@/common/pay/counter'

export const ORDER_TYPE = 'mealRedpacket'

/** Whoever leaves the payment gives the order up, unless the payment went through after all. */
export async function giveUp(id: Id, paid: () => void) {
  try {
    if (isPaid(await askCounter({ id, orderType: ORDER_TYPE }))) paid()
    else await cancelTcOrderApi(id)
  } catch (error) {
    tellFailure(error, '[meal-membership]取消订单失败', '取消订单失败, 请重试')
  }
}
