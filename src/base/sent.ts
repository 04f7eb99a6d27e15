import type { Id } from '@/api/wire'
import { isId, isNumber, isText, listOf, maybe, recordOf } from '@/platform/shape'
import { getCache, setCache } from '@/utils/cache'
import { ApiError, isLoginExpired, type Outgoing } from '@/utils/request'

// What the user has sent that costs money, books, binds or publishes stays on the device until its outcome is
// known, or for a day: after a lost answer, a page that was left or an app that the phone has ended nobody orders
// or pays twice unawares. Only what is in doubt counts: an order that is known to be unpaid is in nobody's way.

/** An order in the payment counter's words */
export interface SentOrder {
  id: Id
  orderType: string
}

/**
 * Who may have taken money for an order that isn't known to be paid. server: it never answered. wallet: the user
 * is there, or the money is on its way, and the server may hear of it late.
 */
type Doubt = '' | 'server' | 'wallet'

interface Sent {
  /** What it was: "recharge", "withdrawal". Empty once only the order's payment is left to tell. */
  what: string
  /** Which one of its kind, such as a product's id: another one is another purchase. */
  item: string
  /** When it was sent, or its money was last asked for */
  at: number
  /** It exists. Until then nothing is known of it. */
  order?: SentOrder
  /** The orders that it consists of, each of which can be paid by itself */
  parts?: string[]
  doubt: Doubt
  /** What its sender needs to find out what became of it */
  details?: unknown
}

const KEY = 'sent_things'
const DAY = 24 * 60 * 60 * 1000
/** A server that is behind may still take the money that it was asked for so long ago. */
const SLOW_CHARGE = 60 * 1000

const isDoubt = (value: unknown): value is Doubt => value === '' || value === 'server' || value === 'wallet'
const isSent = recordOf<Sent>({
  what: isText,
  item: isText,
  at: isNumber,
  order: maybe(recordOf<SentOrder>({ id: isId, orderType: isText })),
  parts: maybe(listOf(isText)),
  doubt: isDoubt,
})

/** What is being sent right now; the rest of what has no answer will never get one. */
const underWay = new Set<string>()

const read = () => (getCache(KEY, listOf(isSent)) ?? []).filter(({ at }) => at > Date.now() - DAY)

const isOrder = (order: SentOrder) => (one: Sent) =>
  one.order?.orderType === order.orderType && String(one.order.id) === String(order.id)

/** Takes the place of the entries that match. */
function replace(matches: (one: Sent) => boolean, ...sent: Sent[]) {
  setCache(KEY, [...read().filter(one => !matches(one)), ...sent])
}

function note(order: SentOrder, fields: Partial<Sent>) {
  const known = read().find(isOrder(order)) ?? { what: '', item: '', at: Date.now(), doubt: '' }
  replace(isOrder(order), { ...known, order, ...fields })
}

/** It is known what became of the one without an answer, or the user has decided. */
export const clearUp = (what: string) => replace(one => one.what === what && !one.order)

/** Whether the server may have done what it was sent: nothing came back, or nothing that can be read. */
export const mayBeDone = (error: unknown) =>
  !isLoginExpired(error) && !(error instanceof ApiError && error.answered)

/**
 * send: nothing is in the way. wait: it is on its way. ask: the last one was never answered. look: money may have
 * been taken for the same thing.
 */
export type Step =
  { do: 'send' | 'wait' } | { do: 'ask'; details: unknown } | { do: 'look'; order: SentOrder }

export function nextStep(what: string, item = ''): Step {
  if (underWay.has(what)) return { do: 'wait' }
  const all = read().filter(one => one.what === what)
  const unanswered = all.find(({ order }) => !order)
  if (unanswered) return { do: 'ask', details: unanswered.details }
  const order = all.find(one => one.item === item && one.doubt)?.order
  return order ? { do: 'look', order } : { do: 'send' }
}

/** The orders of a kind that nobody has settled, the newest last */
export const placedOrders = (what: string) =>
  read().flatMap(one => (one.what === what && one.order ? [{ item: one.item, order: one.order }] : []))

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
  clearUp(what)
  // Written first: the phone may end the app before the answer comes.
  replace(() => false, { what, item, details, at: Date.now(), doubt: '' })
  try {
    const answer = await call.transmit()
    const order = placed?.(answer)
    clearUp(what)
    if (order) note(order, { what, item })
    return answer
  } catch (error) {
    if (!mayBeDone(error)) clearUp(what)
    throw error
  } finally {
    underWay.delete(what)
  }
}

/** Money is asked for, and may be taken. Answers what undoes that once somebody has said no. */
export function expectMoney(order: SentOrder, doubt: 'server' | 'wallet') {
  const earlier = read().find(isOrder(order))?.doubt ?? ''
  // What a wallet may have taken is told by no server that hasn't heard of it.
  if (earlier !== 'wallet') note(order, { doubt, at: Date.now() })
  return () => note(order, { doubt: earlier })
}

/** Asks for the money of an order. Without an answer it may have been taken. */
export async function charge<T>(order: SentOrder, call: Outgoing<T>): Promise<T> {
  const undo = expectMoney(order, 'server')
  try {
    const answer = await call.transmit()
    undo()
    return answer
  } catch (error) {
    if (!mayBeDone(error)) undo()
    throw error
  }
}

/** An order of several stores is paid as one, or in these parts. */
export const noteParts = (order: SentOrder, parts: Id[]) => note(order, { parts: parts.map(String) })

const hasPart = (whole: Sent | undefined, part: SentOrder | undefined) =>
  part?.orderType === 'takeout' && whole?.parts?.includes(String(part.id))

function sharesMoney(order: SentOrder) {
  const own = read().find(isOrder(order))
  return (one: Sent) => isOrder(order)(one) || hasPart(one, order) || hasPart(own, one.order)
}

/** Who may have taken money for an order, unless it says "paid" */
export function doubtOf(order: SentOrder, saysUnpaid = false): Doubt {
  const isConcerned = sharesMoney(order)
  const stands = ({ doubt, at }: Sent) => doubt === 'wallet' || !saysUnpaid || Date.now() - at < SLOW_CHARGE
  return read().find(one => one.doubt && isConcerned(one) && stands(one))?.doubt ?? ''
}

/** The order itself says that it is paid, or gone: there is no doubt left. */
export const forgetOrder = (order: SentOrder) => replace(isOrder(order))

/**
 * The user knows what became of it: the next one is a new one. The server may have yet to hear of the money, so its
 * own page still asks.
 */
export const settleOrder = (order: SentOrder) => note(order, { what: '' })

/** Whoever logs in next has nothing on its way. */
export const forgetUnderWay = () => underWay.clear()
