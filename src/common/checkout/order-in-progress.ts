import { reactive } from 'vue'
import type { Id } from '@/api/wire'
import { clearUp } from '@/base/sent'
import { endForms, findLostOrder, orderName } from './lost-order'
import { STORE_ORDER } from './order-kinds'

/** An order on its way from a store's cart; with `orderId` once it exists. */
interface OrderInProgress {
  orderId?: Id
}

const orders = reactive(new Map<string, OrderInProgress>())

/**
 * What became of a store's cart while its checkout was closed in the middle of a submit: the store page
 * waits for that order, or leads to it.
 */
export const orderInProgress = (sid: Id) => orders.get(String(sid))

export const startOrder = (sid: Id) => orders.set(String(sid), {})

/** The submit is over: with the order that came of it, or without one. */
export function endOrder(sid: Id, orderId?: Id) {
  if (orderId) orders.set(String(sid), { orderId })
  else orders.delete(String(sid))
}

/** The app was opened anew after an order without an answer: the store page leads to what came of it. */
export async function recoverOrder(sid: Id) {
  try {
    const order = await findLostOrder(STORE_ORDER, [sid])
    if (!order) return
    endForms(order.forms)
    endOrder(sid, order.id)
    if (order.isPaid) forgetStoreOrder(sid)
  } catch (error) {
    console.warn('[submit-order]查询订单失败', error)
  }
}

/** The user has seen what came of it. Whether it is paid may still be in doubt. */
export function forgetStoreOrder(sid: Id) {
  const id = orderInProgress(sid)?.orderId
  if (!id) return
  endOrder(sid)
  clearUp(orderName(STORE_ORDER, [sid]), { id, orderType: STORE_ORDER.type })
}

/** They are nobody's business but their user's. */
export const forgetStoreOrders = () => orders.clear()
