import type { Id } from '@/api/wire'
import { nextStep } from '@/base/sent'
import { isText, listOf } from '@/platform/shape'
import type { OrderKind } from './order-kinds'

type Findable = Pick<OrderKind<never>, 'type' | 'latest'>
const isIdList = listOf(isText)

/** What the device remembers an order from these carts by */
export const orderName = ({ type }: Pick<Findable, 'type'>, sids: Id[]) => `${type}:${sids.join()}`

/**
 * What a submit without an answer has come to: the order that the user didn't have before. Undefined when there
 * is none, or nothing was lost; null when the orders can't tell.
 */
export async function findLostOrder(kind: Findable, sids: Id[]): Promise<Id | undefined | null> {
  const step = nextStep(orderName(kind, sids))
  if (step.do !== 'ask') return undefined
  const { details: before } = step
  if (!isIdList(before)) return null
  const stores = sids.map(String)
  return (await kind.latest()).find(
    ({ id, sid, isCancelled }) =>
      !before.includes(String(id)) && stores.includes(String(sid)) && !isCancelled,
  )?.id
}
