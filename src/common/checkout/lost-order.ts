import type { CartLine } from '@/api/store'
import type { Id } from '@/api/wire'
import { nextStep } from '@/base/sent'
import { forgetEntries } from '@/base/useKeptEntries'
import { isText, listOf, maybe, recordOf } from '@/platform/shape'
import { clearSubmitOrderChooseAddressId } from '@/utils/user-cache'
import type { OrderKind, PlacedOrder } from './order-kinds'

type Findable = Pick<OrderKind<never>, 'type' | 'latest'>

/** The user's orders before a submit */
export interface EarlierOrders {
  ids: string[]
  /** When the newest of them was placed */
  time: string
}
/** What is remembered of a submit until its answer comes: those, and where the forms of its order are kept */
interface SubmitDetails extends EarlierOrders {
  forms?: string[]
}
const isSubmitDetails = recordOf<SubmitDetails>({
  ids: listOf(isText),
  time: isText,
  forms: maybe(listOf(isText)),
})

/** Their order has them now, and its address: the next one may go elsewhere. */
export function endForms(forms: string[] = []) {
  for (const form of forms) forgetEntries(form)
  clearSubmitOrderChooseAddressId()
}

export const earlierOrders = (orders: PlacedOrder[]): EarlierOrders => ({
  ids: orders.map(({ id }) => String(id)),
  time: orders.reduce((newest, { time = '' }) => (time > newest ? time : newest), ''),
})

/** What the device remembers an order from these carts by */
export const orderName = ({ type }: Pick<Findable, 'type'>, sids: Id[]) => `${type}:${sids.toSorted().join()}`

/** Tells the same dishes from others, in whatever order they came into the cart and whatever they cost by now */
export const dishesOf = (groups: CartLine[][] = []) =>
  groups
    .flat()
    .map(({ goods_id, option_id, num }) => [goods_id, option_id, num].join())
    .toSorted()

/**
 * What a submit without an answer has come to: the order that the user didn't have before. Undefined when there
 * is none, or nothing was lost; null when the orders can't tell.
 */
export async function findLostOrder(
  kind: Findable,
  sids: Id[],
): Promise<(PlacedOrder & Pick<SubmitDetails, 'forms'>) | undefined | null> {
  const step = nextStep(orderName(kind, sids))
  if (step.do !== 'ask') return undefined
  const { details: before } = step
  if (!isSubmitDetails(before)) return null
  const [order] = newOrders(await kind.latest(), before, sids)
  return order && { ...order, forms: before.forms }
}

/** What has come of an order since: one for each of its stores, or none. */
export function newOrders(latest: PlacedOrder[], before: EarlierOrders, sids: Id[]): PlacedOrder[] {
  const orders = sids.map(store =>
    latest.find(
      ({ id, sid, isCancelled, time }) =>
        !before.ids.includes(String(id)) &&
        // An older one may come into the list when another leaves it.
        (!time || time >= before.time) &&
        String(sid) === String(store) &&
        !isCancelled,
    ),
  )
  return orders.every(order => order !== undefined) ? orders : []
}
