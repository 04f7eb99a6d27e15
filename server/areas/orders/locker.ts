import type { WebSocket } from 'ws'
import type { Platform } from '../../kit/platform'
import { type Order, orders, stageOf } from './orders'

/** The locker door that an order waits behind. */
export function lockerChannel(order: Order) {
  const channel = 1 + (order.id % 24)
  return {
    order_sn: order.bill.sn,
    channel_id: 300 + channel,
    device_sn: 'KL-LOCKER-01',
    lock_id: 1,
    channel,
    ccid: 1,
    panelId: 1,
  }
}

/** Where that locker stands, and what opens it by hand */
export const lockerPlace = (order: Order) => `${order.address?.name ?? ''}大堂智能外卖柜`
export const lockerCode = (order: Order) => order.mobile.slice(-4)

export const ordersInLocker = (platform: Platform) =>
  orders(platform).filter(order => stageOf(platform, order).inLocker)

/** Whoever opens the door of an order has it; `message` names the order by its number. */
export function openLocker(platform: Platform, message: string) {
  const order = ordersInLocker(platform).find(({ bill }) => message.includes(`"${bill.sn}"`))
  if (order) order.endedAt = platform.clock.now()
}

/** Every door opens when it is told to. */
export function lockerSocket(client: WebSocket, platform: Platform) {
  client.on('message', frame => {
    const text = String(frame)
    if (!text.includes('unlockChannel')) return
    openLocker(platform, text)
    client.send('{"type":"open_lock_success"}')
  })
}
