import type { Id } from '@/api/wire'
import { isId, isNumber, isText, listOf, maybe, recordOf } from '@/platform/shape'
import { getCache, setCache } from '@/utils/cache'
import { ApiError, isLoginExpired, type Outgoing } from '@/utils/request'

// What the user has sent that costs money, books, binds or publishes stays on the device until its outcome is
// known, or for a day: a lost answer, a page that was left or an app that the phone has ended make nobody
// order or pay twice. Whoever sends, pays, cancels or offers another try asks here what comes next.

/** An order in the payment counter's words */
export interface SentOrder {
  id: Id
  orderType: string
}

/**
 * Who may have taken money for an order that isn't known to be paid, from the weakest doubt to the strongest.
 * provider: it was opened, and said no. server: it never answered. wallet: the user is there, or the money is
 * on its way, and the server may hear of it late.
 */
const DOUBTS = ['', 'provider', 'server', 'wallet'] as const
type Doubt = (typeof DOUBTS)[number]

interface Sent {
  /** What it was: "recharge", "withdrawal". Empty once only the order's payment is left to tell. */
  what: string
  /** What the user saw in it: other contents are another order. */
  contents: string
  at: number
  /** It exists, and is to be paid. Until then nothing is known of it. */
  order?: SentOrder
  doubt: Doubt
  /** Since when there is that doubt */
  since: number
  /** How often the counter has refused the order */
  refusals: number
  /** What its sender needs to go on with it */
  details?: unknown
}

const KEY = 'sent_things'
const DAY = 24 * 60 * 60 * 1000
/** A server that is behind may still take the money that it was asked for so long ago. */
const SLOW_CHARGE = 60 * 1000
const REFUSALS = 2

const isDoubt = (value: unknown): value is Doubt => DOUBTS.some(doubt => doubt === value)
const isSent = recordOf<Sent>({
  what: isText,
  contents: isText,
  at: isNumber,
  order: maybe(recordOf<SentOrder>({ id: isId, orderType: isText })),
  doubt: isDoubt,
  since: isNumber,
  refusals: isNumber,
})

/** What is being sent right now; the rest of what has no answer will never get one. */
const underWay = new Map<string, symbol>()

const read = () =>
  (getCache(KEY, listOf(isSent)) ?? []).filter(({ at }) => at > Date.now() - DAY && at <= Date.now() + DAY)

const isOrder = (order: SentOrder) => (one: Sent) =>
  one.order?.orderType === order.orderType && String(one.order.id) === String(order.id)

type Charged = Sent & { doubt: 'server' | 'wallet' }
const isCharged = (one: Sent): one is Charged => one.doubt === 'server' || one.doubt === 'wallet'

/** An order that something else takes the place of can still be paid from its own page. */
const withoutName = (one: Sent): Sent[] =>
  one.order && one.doubt ? [{ ...one, what: '', details: undefined }] : []

const isUnanswered = (what: string) => (one: Sent) => one.what === what && !one.order

/** It has been found out what became of the one without an answer. */
export const clearUp = (what: string) =>
  setCache(
    KEY,
    read().filter(one => !isUnanswered(what)(one)),
  )

/** Takes the place of the same thing, and of one without an answer. */
function put(fields: Partial<Sent> & Pick<Sent, 'what'>) {
  const at = Date.now()
  const sent: Sent = { contents: '', at, doubt: '', since: at, refusals: 0, ...fields }
  const { what, contents, order } = sent
  const others = read().flatMap(one => {
    if (isUnanswered(what)(one) || (order && isOrder(order)(one))) return []
    return what && one.what === what && one.contents === contents ? withoutName(one) : [one]
  })
  setCache(KEY, [...others, sent])
}

/** Whether the server may have done what it was sent: nothing came back, or nothing that can be read. */
export const mayBeDone = (error: unknown) =>
  !isLoginExpired(error) && !(error instanceof ApiError && error.answered)

/**
 * send: nothing is in the way. wait: it is on its way. ask: the last one was never answered. pay: this very order
 * exists. reorder: it does, but the counter keeps refusing it. doubt: another one of the kind may be paid.
 */
export type Step =
  | { do: 'send' | 'wait' }
  | { do: 'ask'; details: unknown }
  | { do: 'pay' | 'reorder' | 'doubt'; order: SentOrder; details: unknown }

export function nextStep(what: string, contents = ''): Step {
  if (underWay.has(what)) return { do: 'wait' }
  const all = read().filter(one => one.what === what)
  const unanswered = all.find(({ order }) => !order)
  if (unanswered) return { do: 'ask', details: unanswered.details }
  const same = all.find(one => one.contents === contents)
  const { order, details, refusals = 0 } = same ?? all.find(isCharged) ?? {}
  if (!order) return { do: 'send' }
  if (!same) return { do: 'doubt', order, details }
  return { do: refusals < REFUSALS ? 'pay' : 'reorder', order, details }
}

export interface Thing<T> {
  what: string
  contents?: string
  details?: unknown
  /** The order that its answer names, when it is to be paid */
  placed?: (answer: T) => { order: SentOrder; details?: unknown } | undefined
}

/** Sends it. Refused, it leaves things as they were; unanswered, it stays in doubt. */
export async function send<T>(
  { what, contents = '', details, placed }: Thing<T>,
  call: Outgoing<T>,
): Promise<T> {
  const earlier = read().find(isUnanswered(what))
  const mark = Symbol(what)
  const isOurs = () => underWay.get(what) === mark
  underWay.set(what, mark)
  // Written first: the phone may end the app before the answer comes.
  put({ what, contents, details })
  try {
    const answer = await call.transmit()
    const order = placed?.(answer)
    if (isOurs()) {
      if (order) put({ what, contents, ...order })
      else clearUp(what)
    }
    return answer
  } catch (error) {
    if (isOurs() && !mayBeDone(error)) {
      clearUp(what)
      if (earlier) put(earlier)
    }
    throw error
  } finally {
    if (isOurs()) underWay.delete(what)
  }
}

export const doubtOf = (order: SentOrder): Doubt => read().find(isOrder(order))?.doubt ?? ''

export function setDoubt(order: SentOrder, doubt: Doubt) {
  const known = read().find(isOrder(order))
  if (!known && !doubt) return
  const now = Date.now()
  const sent = { what: '', at: now, ...known, order, doubt, since: now }
  if (sent.what || doubt) put(sent)
  else
    setCache(
      KEY,
      read().filter(one => !isOrder(order)(one)),
    )
}

/** What one provider refuses says nothing about an earlier payment. */
export function addDoubt(order: SentOrder, doubt: Doubt) {
  if (DOUBTS.indexOf(doubt) > DOUBTS.indexOf(doubtOf(order))) setDoubt(order, doubt)
}

/** Asks for the money of an order. Without an answer it may have been taken. */
export async function charge<T>(order: SentOrder, call: Outgoing<T>): Promise<T> {
  const before = doubtOf(order)
  addDoubt(order, 'server')
  try {
    const answer = await call.transmit()
    setDoubt(order, before)
    return answer
  } catch (error) {
    if (mayBeDone(error)) addDoubt(order, 'server')
    else setDoubt(order, before)
    throw error
  }
}

/** An order of several stores is paid as one, or in its parts. */
const sharesMoney = (order: SentOrder) => (one: Sent) =>
  isOrder(order)(one) || (order.orderType === 'takeout' && one.order?.orderType === 'one_touch')

/** What must be asked before an order that doesn't say "paid" is paid again or given up; empty: nothing */
export function openDoubt(order: SentOrder, saysUnpaid: boolean): '' | 'server' | 'wallet' {
  const sent = read().filter(isCharged).find(sharesMoney(order))
  if (!sent) return ''
  if (sent.doubt === 'server' && saysUnpaid && Date.now() - sent.since > SLOW_CHARGE) return ''
  return sent.doubt
}

/** The order itself says that it is paid: there is no doubt left. */
export const forgetOrder = (order: SentOrder) =>
  setCache(
    KEY,
    read().filter(one => !isOrder(order)(one)),
  )

/** The counter takes no payment for it now; it may be busy, and take one at the next try. */
export function noteRefusal(order: SentOrder) {
  const sent = read().find(isOrder(order))
  if (sent?.what) put({ ...sent, refusals: sent.refusals + 1 })
}

/** Paid, closed or cancelled: the next one is a new one. A wallet's money may still be on its way. */
export function settleOrder(order: SentOrder) {
  setCache(
    KEY,
    read().flatMap(one => (isOrder(order)(one) ? withoutName(one) : [one])),
  )
}

/** Answers that come after the logout belong to nobody. */
export const forgetUnderWay = () => underWay.clear()
