import { reactive } from 'vue'
import type { Id } from '@/api/wire'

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

/** They are nobody's business but their user's. */
export const forgetOrders = () => orders.clear()
