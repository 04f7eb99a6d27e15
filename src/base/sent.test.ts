/*
 * Plays through what can become of a purchase and its payment, and checks what the device then
 * knows: whether the same may be sent again, which orders are open and who may have taken money.
 * The outcomes are ready-made requests (lost, refused, expired, done, never) that go through send
 * and charge. Most checks read the notes through a freshly loaded module, as after a restart of
 * the app, with the clock set by hand.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ApiError, outgoing } from '@/utils/request'
import { charge, clearUp, doubtOf, expectMoney, nextStep, noteParts, send, settleOrder } from './sent'

const NOON = 1_750_000_000_000
const MINUTE = 60 * 1000
/**
 * Exactly a day is already too old: a note is kept while its moment is later than now minus a day,
 * and NOON is not later than NOON.
 */
const DAY = 24 * 60 * MINUTE

/**
 * The function is wrapped, not called, so nothing is rejected before transmit and the rows can
 * share it.
 */
const lost = outgoing(() => Promise.reject(new ApiError({ code: 0, msg: '连接错误', answered: false })))
const refused = outgoing(() => Promise.reject(new ApiError({ code: 0, msg: '系统繁忙' })))
const expired = outgoing(() => Promise.reject(new ApiError({ code: 0, msg: '请重新登录' })))
const done = outgoing(async () => 7)
/** The phone ends the app while the request is away. */
const never = outgoing(() => new Promise<never>(() => {}))

const order = { id: 7, orderType: 'recharge' }
const RM50 = { what: 'recharge', item: 'RM50' }
/**
 * Thrown while the answer is read, and no ApiError, so send leaves the purchase in doubt although
 * the server did answer.
 */
const unreadable = (): never => {
  throw new TypeError('data.id')
}
/**
 * send and charge rethrow after taking their notes; a row is about the notes, so the error ends
 * here.
 */
const quietly = (sending: Promise<unknown>) => sending.catch(() => {})
/** It was ordered, and then came its payment. */
const ordered = (pay: () => unknown) => () => send({ ...RM50, placed: () => order }, done).then(pay)
/**
 * Answers the undo of expectMoney: calling the result is the user cancelling in the wallet.
 */
const leaveInWallet = () => expectMoney(order, 'wallet')

beforeEach(() => {
  vi.useFakeTimers({ now: NOON })
  // The clock starts at the same moment in each test, so old notes would not expire by themselves.
  localStorage.clear()
})

/** As after a start: only what the device has kept is known. */
async function afterRestart() {
  // A new module has nothing under way but finds the kept notes, so a request that was away reads
  // as "ask" and no longer as "wait".
  vi.resetModules()
  return import('./sent')
}

/** `isOpen`: before the same is sold again, its order is looked at. */
type Row = [last: string, before: () => unknown, next: string, isOpen: boolean, doubt: string]

it.each<Row>([
  ['was free', () => send(RM50, done), 'send', false, ''],
  ['was refused', () => quietly(send(RM50, refused)), 'send', false, ''],
  ['met an expired login', () => quietly(send(RM50, expired)), 'send', false, ''],
  ['was given up unpaid', ordered(() => {}), 'send', true, ''],
  ['was refused its payment', ordered(() => quietly(charge(order, refused))), 'send', true, ''],
  ['was cancelled in the wallet', ordered(() => leaveInWallet()()), 'send', true, ''],
  ['says that it is paid', ordered(() => [leaveInWallet(), settleOrder(order, true)]), 'send', false, ''],

  ['was never answered', () => quietly(send(RM50, lost)), 'ask', false, ''],
  ['was under way as the app ended', () => void send(RM50, never), 'ask', false, ''],
  ['has an unreadable answer', () => quietly(send({ ...RM50, placed: unreadable }, done)), 'ask', false, ''],
  [
    'was never answered, and found again',
    () => quietly(send(RM50, lost)).then(() => clearUp('recharge', order)),
    'send',
    true,
    '',
  ],

  ['was charged without an answer', ordered(() => quietly(charge(order, lost))), 'send', true, 'server'],
  ['was being charged as the app ended', ordered(() => void charge(order, never)), 'send', true, 'server'],
  ['was left in a wallet', ordered(leaveInWallet), 'send', true, 'wallet'],
  [
    'was left in a wallet, and a later payment was refused, another lost',
    ordered(async () => {
      leaveInWallet()
      // The refused charge removes only itself and the lost one stays as the server's. With both
      // takers in doubt, the wallet is named.
      for (const answer of [refused, lost]) await quietly(charge(order, answer))
    }),
    'send',
    true,
    'wallet',
  ],
  [
    'was left in a wallet, and then cancelled in an earlier one',
    ordered(() => {
      const cancel = leaveInWallet()
      // An undo finds its charge by taker and moment; at the same moment, cancel would remove
      // both.
      vi.setSystemTime(NOON + 1000)
      leaveInWallet()
      cancel()
    }),
    'send',
    true,
    'wallet',
  ],
  // The wallet has yet to tell the server: the order's own page still asks.
  ['is settled for the user', ordered(() => [leaveInWallet(), settleOrder(order)]), 'send', false, 'wallet'],
  [
    'was left in a wallet a day ago',
    ordered(() => [leaveInWallet(), vi.setSystemTime(NOON + DAY)]),
    'send',
    false,
    '',
  ],
])('the next step when the last one %s', async (_, before, next, isOpen, doubt) => {
  await before()
  const { nextStep, placedOrders, doubtOf } = await afterRestart()
  expect(nextStep('recharge').do).toBe(next)
  expect(placedOrders('recharge')).toEqual(isOpen ? [{ item: 'RM50', order }] : [])
  // The id is text here and was noted as a number; both have to mean the same order.
  expect(doubtOf({ ...order, id: '7' }, true)).toBe(doubt)
  expect(doubtOf({ ...order, id: 8 }, true)).toBe('')
})

it('sends nothing while another one is on its way', async () => {
  // Not awaited: send marks the thing as under way before its first await, so the next line
  // already sees it.
  const sending = send(RM50, done)
  expect(nextStep('recharge').do).toBe('wait')
  await sending
  expect(nextStep('recharge').do).toBe('send')
})

it.each([
  ['server', true, ''],
  ['server', false, 'server'],
  ['wallet', true, 'wallet'],
] as const)(
  'minutes later, money asked for by a %s, of an order that says "unpaid": %s',
  async (by, says, doubt) => {
    const several = { id: 1, orderType: 'merge' }
    noteParts(several, [7, 8])
    expectMoney(several, by)
    // Past the 60 s for which a server's charge outweighs an order that says "unpaid"; a wallet's
    // charge knows no such limit.
    vi.setSystemTime(NOON + 2 * MINUTE)
    const { doubtOf } = await afterRestart()
    // Its parts can be paid by themselves.
    const part = { id: '8', orderType: 'takeout' }
    // Part 8 has no charge of its own and is in doubt only through the order that lists it.
    for (const one of [several, part]) expect(doubtOf(one, says)).toBe(doubt)
    // Now the other way round: money asked for a part puts the whole in doubt too.
    expectMoney(part, 'wallet')
    for (const one of [several, part]) expect(doubtOf(one, true)).toBe('wallet')
  },
)

it('doubts each order of a store while nobody knows the parts of what several were paid for', () => {
  const several = { id: 1, orderType: 'one_touch' }
  const doubts = () => [8, 9].map(id => doubtOf({ id, orderType: 'takeout' }))
  expectMoney(several, 'wallet')
  expect(doubts()).toEqual(['wallet', 'wallet'])
  // Noting the parts keeps the charge. Order 8 is one of them and stays in doubt, while 9 is free.
  noteParts(several, [7, 8])
  expect(doubts()).toEqual(['wallet', ''])
})

it('a payment that the phone has just given up after its longest wait may still be taken', async () => {
  const givenUp = outgoing(async () => {
    // The minute passes inside the request. Counted from NOON the charge would be 60 s old and no
    // longer in doubt, so charge notes it anew at the moment of the failure.
    vi.setSystemTime(NOON + MINUTE)
    return lost.transmit()
  })
  await quietly(charge(order, givenUp))
  expect(doubtOf(order, true)).toBe('server')
})
