import { beforeEach, expect, it, vi } from 'vitest'
import { ApiError, outgoing } from '@/utils/request'
import { addDoubt, charge, nextStep, noteRefusal, send, settleOrder, type Thing } from './sent'

const NOON = 1_750_000_000_000
const MINUTE = 60 * 1000
const HOUR = 60 * MINUTE

const lost = outgoing(() => Promise.reject(new ApiError({ code: 0, msg: '连接错误', answered: false })))
const refused = outgoing(() => Promise.reject(new ApiError({ code: 0, msg: '系统繁忙' })))
const expired = outgoing(() => Promise.reject(new ApiError({ code: 0, msg: '请重新登录' })))
const done = outgoing(async () => 7)
/** The phone ends the app while the request is away. */
const never = outgoing(() => new Promise<never>(() => {}))

const order = { id: 7, orderType: 'recharge' }
const RM50: Thing<unknown> = { what: 'recharge', contents: 'RM50' }
const placed = { ...RM50, placed: () => ({ order }) }
const quietly = (sending: Promise<unknown>) => sending.catch(() => {})

beforeEach(() => {
  vi.useFakeTimers({ now: NOON })
  localStorage.clear()
})

/** As after a start: only what the device has kept is known. */
async function afterRestart() {
  vi.resetModules()
  return import('./sent')
}

it.each<[string, () => Promise<unknown> | unknown, contents: string, step: string]>([
  ['nothing was sent', () => {}, 'RM50', 'send'],
  ['it was free, or is over', () => send(RM50, done), 'RM50', 'send'],
  ['it was refused', () => quietly(send(RM50, refused)), 'RM50', 'send'],
  ['the login had expired', () => quietly(send(RM50, expired)), 'RM50', 'send'],
  ['its answer was lost', () => quietly(send(RM50, lost)), 'RM50', 'ask'],
  ['the answer to another one was lost', () => quietly(send(RM50, lost)), 'RM100', 'ask'],
  ['the app ended before the answer', () => void send(RM50, never), 'RM50', 'ask'],
  ['it waits for its payment', () => send(placed, done), 'RM50', 'pay'],
  ['another one waits for its payment', () => send(placed, done), 'RM100', 'send'],
  ['its answer cannot be read', () => quietly(send({ ...RM50, placed: unreadable }, done)), 'RM50', 'ask'],
  ['its order is paid, or closed', () => send(placed, done).then(() => settleOrder(order)), 'RM50', 'send'],
  ['the counter was busy once', () => send(placed, done).then(() => noteRefusal(order)), 'RM50', 'pay'],
  ['the counter keeps refusing it', () => send(placed, done).then(refuseTwice), 'RM50', 'reorder'],
  [
    'a day has passed',
    () => send(placed, done).then(() => vi.setSystemTime(NOON + 25 * HOUR)),
    'RM50',
    'send',
  ],
])('the next step when %s', async (_, before, contents, step) => {
  await before()
  const { nextStep } = await afterRestart()
  expect(nextStep('recharge', contents).do).toBe(step)
})
function unreadable(): never {
  throw new TypeError('data.id')
}
function refuseTwice() {
  noteRefusal(order)
  noteRefusal(order)
}

it('sends nothing twice while it is on its way, and a refusal leaves an earlier doubt', async () => {
  await quietly(send(RM50, lost))
  const second = quietly(send(RM50, refused))
  expect(nextStep('recharge', 'RM50').do).toBe('wait')
  await second
  expect(nextStep('recharge', 'RM50').do).toBe('ask')
})

it.each<[string, () => Promise<unknown> | unknown, saysUnpaid: boolean, doubt: string]>([
  ['nobody was asked for money', () => {}, false, ''],
  ['the server refused', () => quietly(charge(order, refused)), false, ''],
  ['a provider said no', () => addDoubt(order, 'provider'), false, ''],
  ['the server never answered a moment ago', () => quietly(charge(order, lost)), true, 'server'],
  [
    'the server never answered, and the order is still unpaid much later',
    () => quietly(charge(order, lost)).then(() => vi.setSystemTime(NOON + 2 * MINUTE)),
    true,
    '',
  ],
  ['the app ended while the server took the money', () => void charge(order, never), false, 'server'],
  ['the user was in a wallet', () => addDoubt(order, 'wallet'), true, 'wallet'],
  [
    'the user was in a wallet, and a later payment was refused',
    async () => {
      addDoubt(order, 'wallet')
      await quietly(charge(order, refused))
    },
    true,
    'wallet',
  ],
  [
    'the purchase is over, but the wallet has yet to tell',
    async () => {
      await send(placed, done)
      addDoubt(order, 'wallet')
      settleOrder(order)
    },
    true,
    'wallet',
  ],
])('what is open about a payment when %s', async (_, before, saysUnpaid, doubt) => {
  await before()
  const { openDoubt } = await afterRestart()
  expect(openDoubt({ ...order, id: '7' }, saysUnpaid)).toBe(doubt)
  expect(openDoubt({ ...order, id: 8 }, saysUnpaid)).toBe('')
})
