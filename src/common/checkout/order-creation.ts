import { getTakeoutOrderListApi, type StoreOrderRow } from '@/api/order'
import { type OrderSubmitRequest, submitOrderApi } from '@/api/order/create'
import type { Id } from '@/api/wire'
import { type ApiError, toApiError } from '@/utils/request'
import { showModal, showToast } from '@/utils/toast'

const NO_CONNECTION = '连接错误'
/** An answer that isn't the server's own, such as a proxy's page */
const NO_REASON = '未知错误'
const CANCELLED = 6

/** The order may have been created all the same: the answer was lost, not refused. */
const isUnanswered = ({ code, msg }: ApiError) =>
  msg === NO_CONNECTION || msg === NO_REASON || code === 408 || code >= 500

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
  let lastOrderId: Promise<number> | null = null
  /** An order was sent, and not refused. */
  let mayExist = false

  /** A new cart, whose order will be newer than all there are. */
  function start() {
    mayExist = false
    lastOrderId = latestOrders().then(orders => Math.max(0, ...orders.map(idOf)))
    lastOrderId.catch(error => {
      console.warn('[submit-order]获取订单列表失败', error)
      lastOrderId = null
    })
    return lastOrderId
  }

  async function findOrder(sid: Id, after: number) {
    onDoubt()
    try {
      const created = (await latestOrders()).find(
        order => idOf(order) > after && Number(order.sid) === Number(sid) && order.status !== CANCELLED,
      )
      return created && idOf(created)
    } catch (error) {
      console.error('[submit-order]查询订单失败', error)
      throw new LostAnswer(
        '网络中断，暂时无法确认订单是否已提交。网络恢复后请再次提交，系统会先查询，不会重复下单',
      )
    }
  }

  /** `prepare` has the last word on what is ordered; undefined: nothing, after all. */
  async function createOrder(
    sid: Id,
    prepare: () => Promise<OrderSubmitRequest | undefined>,
  ): Promise<Id | undefined> {
    const before = await (lastOrderId ?? start())
    const earlier = mayExist && (await findOrder(sid, before))
    if (earlier) return earlier
    const order = await prepare()
    if (!order) return undefined
    mayExist = true
    try {
      const { order_id } = await submitOrderApi(order)
      return order_id
    } catch (error) {
      mayExist = isUnanswered(toApiError(error))
      if (!mayExist) throw error
      const created = await findOrder(sid, before)
      if (created) return created
      throw new LostAnswer('网络中断，订单没有提交成功，请重试')
    }
  }

  return { start, createOrder, mayExist: () => mayExist }
}
