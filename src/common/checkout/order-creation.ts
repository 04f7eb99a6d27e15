import { getTakeoutOrderListApi, type StoreOrderRow } from '@/api/order'
import { type OrderSubmitRequest, submitOrderApi } from '@/api/order/create'
import type { Id } from '@/api/wire'
import { type ApiError, toApiError } from '@/utils/request'
import { showModal, showToast } from '@/utils/toast'

const NO_CONNECTION = '连接错误'
const CANCELLED = 6

/** The order may have been created all the same: the answer was lost, not refused. */
const isUnanswered = ({ code, msg }: ApiError) => msg === NO_CONNECTION || code === 408 || code >= 500

const idOf = ({ id, aid }: StoreOrderRow) => id || aid || 0

async function latestOrders() {
  const { orders } = await getTakeoutOrderListApi({ page: 1, psize: 10 })
  return orders ?? []
}

/** No answer came; the message says what is known of the order. */
class LostAnswer extends Error {}

export function tellFailure(error: unknown) {
  if (error instanceof LostAnswer) showModal({ title: '提示', content: error.message })
  else showToast({ title: toApiError(error).msg })
}

/**
 * Creates one order, however often it is tried: after a lost answer the user's orders are looked through
 * before anything is sent again. `onDoubt` hears that this is going on.
 */
export function useOrderCreation(onDoubt: () => void) {
  /** The user's newest order before this one */
  let lastOrderId: number | null = null
  let isInDoubt = false

  async function lookBack() {
    lastOrderId = Math.max(0, ...(await latestOrders()).map(idOf))
  }

  async function findOrder(sid: Id) {
    onDoubt()
    try {
      const created = (await latestOrders()).find(
        order => idOf(order) > (lastOrderId ?? 0) && order.sid === Number(sid) && order.status !== CANCELLED,
      )
      return created && idOf(created)
    } catch (error) {
      console.error('[submit-order]查询订单失败', error)
      throw new LostAnswer(
        '网络中断，暂时无法确认订单是否已提交。网络恢复后请再次提交，系统会先查询，不会重复下单',
      )
    }
  }

  async function createOrder(order: OrderSubmitRequest): Promise<Id> {
    if (lastOrderId === null) await lookBack()
    const earlier = isInDoubt && (await findOrder(order.sid))
    if (earlier) return earlier
    try {
      const { order_id } = await submitOrderApi(order)
      return order_id
    } catch (error) {
      isInDoubt = isUnanswered(toApiError(error))
      if (!isInDoubt) throw error
      const created = await findOrder(order.sid)
      if (created) return created
      throw new LostAnswer('网络中断，订单没有提交成功，请重试')
    }
  }

  return { lookBack, createOrder }
}
