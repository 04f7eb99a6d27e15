/*
 * Cancels an order on the server; a failed cancel is told to the user instead of being thrown to
 * the caller.
 */
import { cancelTcOrderApi } from '@/api/order/operation'
import type { Id } from '@/api/wire'
import { tellFailure } from '@/base/failure'

/** An order that surely wasn't paid. */
export async function giveUp(id: Id) {
  try {
    await cancelTcOrderApi(id)
  } catch (error) {
    tellFailure(error, '[meal-membership]取消订单失败', '取消订单失败, 请重试')
  }
}
