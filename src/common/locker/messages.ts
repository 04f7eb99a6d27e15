import type { DepositOrder, LockerDoor, StoreLockerOrder } from '@/api/locker'
import type { LockerChannel } from '@/api/order'

// The locker service reads these as they stand, order of the members included.

/** A courier opens a free door. */
export const depositMessage = ({ lock_id, id }: Pick<LockerDoor, 'lock_id' | 'id'>) =>
  JSON.stringify({ userClient: 'deposit', type: 'unlockChannel', lock_id, channel_id: id })

/** A customer opens the door behind which a courier left the food. */
export const takeoutMessage = ({
  lock_id,
  channel_id,
  id,
}: Pick<DepositOrder, 'lock_id' | 'channel_id' | 'id'>) =>
  JSON.stringify({ userClient: 'takeout', type: 'unlockChannel', lock_id, channel_id, order_id: id })

const USER = { userClient: 'user', type: 'unlockChannel', method: 'order_sn' }

/** A customer opens the door of a store's order, at the locker … */
export function storeOrderMessage({
  order_sn,
  channel_id,
  device_sn,
  channelInfo: { ccid, lock_id, channel, panelId },
}: Pick<StoreLockerOrder, 'order_sn' | 'channel_id' | 'device_sn' | 'channelInfo'>) {
  return JSON.stringify({ ...USER, order_sn, channel_id, device_sn, ccid, lock_id, channel, panelId })
}

/** … and from the order's own page. */
export function orderPageMessage({
  ccid,
  lock_id,
  channel,
  panelId,
  order_sn,
  channel_id,
  device_sn,
}: LockerChannel) {
  return JSON.stringify({ ...USER, ccid, lock_id, channel, panelId, order_sn, channel_id, device_sn })
}

export const isStoreDoorOpened = (text: string) => text.includes('open_lock_success')
export const isDoorOpened = (text: string) => text === 'open success!'
