import type { PayableOrder } from '@/api/pay'
import type { Id } from '@/api/wire'

/**
 * Who may have taken money for an order that isn't known to be paid, from the weakest doubt to the strongest.
 * provider: it was opened, and said no. server: it never answered. wallet: the money is on its way; the server
 * may hear of it late.
 */
const DOUBTS = ['', 'provider', 'server', 'wallet'] as const
type Doubt = (typeof DOUBTS)[number]

/** A doubt follows its order: from the checkout to the order's own page and the lists. */
const doubts = new Map<string, Doubt>()
const keyOf = ({ id, orderType }: PayableOrder) => `${orderType}:${id}`

/** The service lines know their orders by number. */
export const asServiceOrder = (sn: Id): PayableOrder => ({ id: sn, orderType: 'service' })

export const doubtOf = (order: PayableOrder): Doubt => doubts.get(keyOf(order)) ?? ''

export const setDoubt = (order: PayableOrder, doubt: Doubt) => void doubts.set(keyOf(order), doubt)

/** What one provider refuses says nothing about an earlier payment. */
export function addDoubt(order: PayableOrder, doubt: Doubt) {
  if (DOUBTS.indexOf(doubt) > DOUBTS.indexOf(doubtOf(order))) setDoubt(order, doubt)
}

export const WALLET_QUESTION = '上次支付的结果正在确认，可能已经扣款。是否继续支付？'

export const forgetDoubts = () => doubts.clear()
