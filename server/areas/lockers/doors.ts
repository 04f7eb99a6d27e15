/*
 * Models the doors of parcel lockers: which deposits lie behind them, what state these are in and
 * how a socket message opens one. A courier's opening is noted until an order is made for it,
 * while a recipient's opening marks the paid deposit as taken.
 */
import type { WebSocket } from 'ws'
import { type Platform, part } from '../../kit/platform'
import { owned } from '../../kit/users'
import type { LineOrder } from '../payments/line-orders'
import { LOCKERS } from './lockers'

export const UNPAID = 0
export const WAITING = 1
export const TAKEN = 2
export const CANCELLED = 3

export interface Deposit extends LineOrder {
  locker: number
  door: number
  code: string
  /**
   * Missing until the door is opened for the recipient.
   */
  takenAt?: number
}
export const deposits = owned((): Deposit[] => [])
/** Doors that a courier has opened and not yet made an order for, by their channel ids */
export const openedDoors = part(() => new Set<number>())

/**
 * Locker 17 and door 5 give 1705. Door numbers must stay below 100, or they would run into the
 * next locker's.
 */
export const channelId = (locker: number, door: number) => locker * 100 + door

/**
 * The order decides: a closed bill is cancelled whatever else is set, and a taken deposit was paid
 * as well, so taken is checked before paid.
 */
export function statusOf({ bill, takenAt }: Deposit) {
  if (bill.closedAt) return CANCELLED
  if (takenAt) return TAKEN
  return bill.paid ? WAITING : UNPAID
}

/** Opens the door that a message names; no answer when it stays shut. */
export function hearDoor(platform: Platform, text: string) {
  // Checked before parsing, so that other messages are passed over even if they are not JSON.
  if (!text.includes('"unlockChannel"')) return
  const { userClient, lock_id, channel_id, order_id }: Record<string, unknown> = JSON.parse(text)
  // Ids are converted because a message may carry them as text.
  const locker = LOCKERS.find(({ id }) => id === Number(lock_id))
  if (!locker || locker.isSilent) return
  // No deposit exists yet at this point; createOrder later looks for this note and uses it up.
  if (userClient === 'deposit') openedDoors(platform).add(Number(channel_id))
  else {
    const deposit = deposits(platform).find(({ bill }) => bill.id === Number(order_id))
    if (!deposit?.bill.paid) return
    // Opening again keeps the first time of pick-up and still gets an answer.
    deposit.takenAt ??= platform.clock.now()
  }
  return 'open success!'
}

export function doorSocket(client: WebSocket, platform: Platform) {
  client.on('message', frame => {
    const answer = hearDoor(platform, String(frame))
    if (answer) client.send(answer)
  })
}
