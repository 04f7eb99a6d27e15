import type { Id } from '@/api/wire'
import { isId, isNumber, isText, listOf, maybe, recordOf } from '@/platform/shape'
import { getCache, setCache } from '@/utils/cache'
import { ApiError, isLoginExpired, type Outgoing } from '@/utils/request'

// What the user has sent that costs money, books, binds or publishes stays on the device until they know what became
// of it, or for a day: after a lost answer, a page that was left or an app that the phone has ended nobody orders
// or pays twice unawares. Only what is in doubt counts: an order that is known to be unpaid is in nobody's way.

/** An order in the payment counter's words */
export interface SentOrder {
  id: Id
  orderType: string
}

/**
 * Who was asked for money and may have taken it. server: it never answered. wallet: the user is there, or the money
 * is on its way, and the server may hear of it late.
 */
export type Taker = 'server' | 'wallet'

interface Charge {
  by: Taker
  at: number
}

interface Sent {
  /** What it was: "recharge", "withdrawal" */
  what: string
  /** Which one of its kind, such as a product's id: another one is another purchase. */
  item: string
  /** When it was sent, or its money was last asked for */
  at: number
  /** It exists. Until then nothing is known of it. */
  order?: SentOrder
  /** The user knows what became of it, until its money is asked for again. */
  isSettled?: boolean
  /** The orders that it consists of, each of which can be paid by itself */
  parts?: string[]
  /** Each request for its money, until somebody has said no to it */
  charges: Charge[]
  /** What its sender needs to find out what became of it */
  details?: unknown
}

const KEY = 'sent_things'
const DAY = 24 * 60 * 60 * 1000
/** A server that is behind may still take the money for so long after nobody waits for its answer any more. */
const SLOW_CHARGE = 60 * 1000

const isTaker = (value: unknown): value is Taker => value === 'server' || value === 'wallet'
const isSent = recordOf<Sent>({
  what: isText,
  item: isText,
  at: isNumber,
  order: maybe(recordOf<SentOrder>({ id: isId, orderType: isText })),
  parts: maybe(listOf(isText)),
  charges: listOf(recordOf<Charge>({ by: isTaker, at: isNumber })),
})

/** What is being sent right now; the rest of what has no answer will never get one. */
const underWay = new Set<string>()

const read = () => (getCache(KEY, listOf(isSent)) ?? []).filter(({ at }) => at > Date.now() - DAY)

const isOrder = (order: SentOrder) => (one: Sent) =>
  one.order?.orderType === order.orderType && String(one.order.id) === String(order.id)
const isUnanswered = (what: string) => (one: Sent) => one.what === what && !one.order

const sentOf = (order: SentOrder): Sent =>
  read().find(isOrder(order)) ?? { what: '', item: '', at: Date.now(), order, charges: [] }

/** Takes the place of the entries that match. */
function replace(matches: (one: Sent) => boolean, ...sent: Sent[]) {
  setCache(KEY, [...read().filter(one => !matches(one)), ...sent])
}

const note = (order: SentOrder, fields: Partial<Sent>) =>
  replace(isOrder(order), { ...sentOf(order), ...fields })

/** The one without an answer is in doubt no more: it has become this order, or nothing that is to be paid. */
export function clearUp(what: string, order?: SentOrder | null) {
  const sent = read().find(isUnanswered(what))
  replace(isUnanswered(what))
  if (sent && order) note(order, { what, item: sent.item })
}

/** Whether the server may have done what it was sent: nothing came back, or nothing that can be read. */
export const mayBeDone = (error: unknown) =>
  !isLoginExpired(error) && !(error instanceof ApiError && error.answered)

/** send: nothing is in the way. wait: it is on its way. ask: the last one was never answered. */
export type Step = { do: 'send' | 'wait' } | { do: 'ask'; details: unknown }

export function nextStep(what: string): Step {
  if (underWay.has(what)) return { do: 'wait' }
  const unanswered = read().find(isUnanswered(what))
  return unanswered ? { do: 'ask', details: unanswered.details } : { do: 'send' }
}

/** The orders of a kind that nobody has settled, the newest last */
export const placedOrders = (what: string) =>
  read().flatMap(one =>
    one.what === what && one.order && !one.isSettled ? [{ item: one.item, order: one.order }] : [],
  )

export interface Thing<T> {
  what: string
  item?: string
  details?: unknown
  /** The order that its answer names, when it is to be paid */
  placed?: (answer: T) => SentOrder | undefined
}

/** Sends it. Without an answer it stays in doubt. */
export async function send<T>({ what, item = '', details, placed }: Thing<T>, call: Outgoing<T>): Promise<T> {
  underWay.add(what)
  // Written first: the phone may end the app before the answer comes.
  replace(isUnanswered(what), { what, item, details, at: Date.now(), charges: [] })
  try {
    const answer = await call.transmit()
    clearUp(what, placed?.(answer))
    return answer
  } catch (error) {
    if (!mayBeDone(error)) clearUp(what)
    throw error
  } finally {
    underWay.delete(what)
  }
}

/**
 * Money is asked for, and may be taken. Answers what undoes that, and only that, once somebody has said no; `later`
 * takes its place.
 */
export function expectMoney(order: SentOrder, by: Taker) {
  const at = Date.now()
  note(order, { at, isSettled: false, charges: [...sentOf(order).charges, { by, at }] })
  const isOwn = (one: Charge) => one.by === by && one.at === at
  return (...later: Charge[]) =>
    note(order, { charges: sentOf(order).charges.flatMap(one => (isOwn(one) ? later : one)) })
}

/** Asks for the money of an order. Without an answer it may have been taken. */
export async function charge<T>(order: SentOrder, call: Outgoing<T>): Promise<T> {
  const undo = expectMoney(order, 'server')
  try {
    const answer = await call.transmit()
    undo()
    return answer
  } catch (error) {
    // It counts from now on: a phone may have waited for a minute.
    if (mayBeDone(error)) undo({ by: 'server', at: Date.now() })
    else undo()
    throw error
  }
}

/** An order of several stores is paid as one, or in these parts. */
export const noteParts = (order: SentOrder, parts: Id[]) => note(order, { parts: parts.map(String) })

/** While the parts aren't known, each order of a store may be one. */
const hasPart = ({ order, parts }: Sent, part: SentOrder | undefined) =>
  part?.orderType === 'takeout' &&
  (parts ? parts.includes(String(part.id)) : order?.orderType === 'one_touch')

function sharesMoney(order: SentOrder) {
  const own = sentOf(order)
  return (one: Sent) => isOrder(order)(one) || hasPart(one, order) || hasPart(own, one.order)
}

/** Who may have taken money for an order, unless it says "paid" */
export function doubtOf(order: SentOrder, saysUnpaid = false): Taker | '' {
  const charges = read()
    .filter(sharesMoney(order))
    .flatMap(one => one.charges)
  // What a wallet may have taken is told by no server that hasn't heard of it.
  if (charges.some(({ by }) => by === 'wallet')) return 'wallet'
  return charges.some(({ at }) => !saysUnpaid || Date.now() - at < SLOW_CHARGE) ? 'server' : ''
}

/**
 * The user knows what became of it: the same is sold anew unasked. Until the order itself says that it is paid, its
 * own page still asks about the money.
 */
export const settleOrder = (order: SentOrder, saysPaid = false) =>
  saysPaid ? replace(isOrder(order)) : note(order, { isSettled: true })

/** The user has read "paid", or has ordered anew. */
export const isSettled = (order: SentOrder) => Boolean(sentOf(order).isSettled)

/** Whoever logs in next has nothing on its way. */
export const forgetUnderWay = () => underWay.clear()
