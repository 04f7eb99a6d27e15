import type { LockerChannel } from '@/api/order'
import type { Amount, Id } from '@/api/wire'
import request, { outgoing } from '@/utils/request'
import type { AsSent } from '@/utils/request/shape'

// Lockers are of two kinds: couriers leave food for anyone in the first, the platform's stores in the second.
const LOCKER = 'api/user.third_lock.third_lock'
const DEPOSIT = 'api/user.third_lock.third_lock_order'
const STORE_LOCKER = 'api/user.lock.lock_order'

interface LockerQuery {
  lock_id: Id
}
interface CodeQuery extends LockerQuery {
  /** The last four digits of the customer's phone number */
  code: string
}

export interface LockerRecord {
  data: { name: string }
}

// The locker service opens no door for "3" when it was told of 3.

/** A free door */
export interface LockerDoor {
  id: AsSent<Id>
  lock_id: AsSent<Id>
  /** As it is written on the door */
  name: string
  channel: Id
  lock_address: string
}

/** What the pickup page shows of an order of either kind */
export interface WaitingOrder {
  lock_id: AsSent<Id>
  channel_id: AsSent<Id>
  channel_name: string
  lock_address: string
  code: string
  /** 0 unpaid, 1 in the locker, 2 picked up, 3 cancelled */
  order_status: number
  update_time: string
}

/** What a courier has left in a locker */
export interface DepositOrder extends WaitingOrder {
  id: AsSent<Id>
  order_sn: string
  total_fee?: Amount
  create_time: string
}

/** An order of a store that waits in a locker */
export interface StoreLockerOrder extends WaitingOrder {
  order_sn: AsSent<Id>
  device_sn: AsSent<Id>
  channelInfo: Pick<LockerChannel, 'ccid' | 'lock_id' | 'channel' | 'panelId'>
}

export const getLockInfoApi = ({ lock_id }: LockerQuery) =>
  request.get<LockerRecord>(`${LOCKER}/getLockInfo`, { lock_id })

export const getTakeoutLockInfoApi = ({ lock_id }: LockerQuery) =>
  request.get<LockerRecord>(`${STORE_LOCKER}/getLockInfo`, { lock_id })

export const getiPriceApi = ({ lock_id }: LockerQuery) =>
  request.get<Partial<Record<DoorSize, Amount>>>(`${LOCKER}/getPrice`, { lock_id })

export const getiPhoneApi = ({ code, lock_id }: CodeQuery) =>
  request.get<{ data?: boolean }>(`${DEPOSIT}/checkCode`, { code, lock_id })

export type DoorSize = 'big' | 'small'
export const getiCabinetApi = ({ lock_id, size }: LockerQuery & { size: DoorSize }) =>
  request.get<{ data?: LockerDoor | false }>(`${LOCKER}/getEmptyChannel`, { lock_id, size })

export const craterOrderApi = ({ lock_id, channel_id, code }: CodeQuery & { channel_id: Id }) =>
  outgoing(() =>
    request.post<{ data: DepositOrder }>(`${DEPOSIT}/createOrder`, { lock_id, channel_id, code }),
  )

export const keepRecordsApi = ({ page, psize }: { page: number; psize: number }) =>
  request.get<{ list: DepositOrder[] }>(`${DEPOSIT}/myOrder`, { page, psize })

export const getOrderTreatApi = ({ lock_id }: LockerQuery) =>
  request.get<DepositOrder[]>(`${DEPOSIT}/myWaitTakeoutOrder`, { lock_id })

export const getOrderInfoApi = ({ lock_id, code }: CodeQuery) =>
  request.post<DepositOrder[]>(`${DEPOSIT}/checkTakeout`, { lock_id, code })

export const getTakeoutOrderTreatApi = ({ lock_id }: LockerQuery) =>
  request.get<StoreLockerOrder[]>(`${STORE_LOCKER}/myWaitTakeoutOrder`, { lock_id })

export const getTakeoutOrderInfoApi = ({ lock_id, code }: CodeQuery) =>
  request.post<{ data?: StoreLockerOrder }>(`${STORE_LOCKER}/checkTakeout`, { lock_id, code })
