import type { DepositOrder, LockerDoor, WaitingOrder } from '@/api/locker'
import type { Amount, Id } from '@/api/wire'
import { tellFailure } from '@/base/failure'
import { LOCK_WEBSOCKET_URL, THIRD_LOCK_WEBSOCKET_URL } from '@/config'
import { writeClipboard } from '@/platform/clipboard'
import { getStorageSync, removeStorageSync, setStorageSync } from '@/platform/storage'
import { pageUrl } from '@/utils/route'
import { showToast } from '@/utils/toast'

const LOCK_TYPE = 'lock_type'
const STORE_LOCKER = 2

/** The user stands at a locker of the stores: orders are picked up there, nobody leaves any. */
export const isAtStoreLocker = () => Number(getStorageSync(LOCK_TYPE)) === STORE_LOCKER

export const lockerSocket = () => (isAtStoreLocker() ? LOCK_WEBSOCKET_URL : THIRD_LOCK_WEBSOCKET_URL)

/** Reads the code on a locker: answers its id, and keeps in mind of which kind it is. */
export function readLockerCode(text: string) {
  const read = (name: string) => new RegExp(`\\b${name}=([^&#]*)`).exec(text)?.[1] ?? ''
  const id = read('lock_id')
  if (!id) return ''
  if (Number(read(LOCK_TYPE)) === STORE_LOCKER) setStorageSync(LOCK_TYPE, String(STORE_LOCKER))
  else removeStorageSync(LOCK_TYPE)
  return id
}

/** The order still lies behind its door. */
export const isWaiting = ({ order_status }: Pick<WaitingOrder, 'order_status'>) => order_status === 1

/** What a courier leaves in a locker, as the pages of a deposit hand it on */
export interface DepositItem {
  lock_id: Id
  cabInfo: Pick<LockerDoor, 'id' | 'lock_id' | 'channel'> & Partial<LockerDoor>
  address: string
  code: string
  price?: Amount
  orderInfo?: DepositOrder
}

const page = (name: string) => `/take-outCabinets-page/${name}/${name}`
const itemUrl = (name: string) => (item: DepositItem) => pageUrl(page(name), { item: JSON.stringify(item) })

export const entryUrl = (lock_id: Id) => pageUrl(page('take-out-cabinets'), { lock_id })
export const depositUrl = (lock_id: Id) => pageUrl(page('deposits'), { lock_id })
export const pickupUrl = (lock_id: Id) => pageUrl(page('pickup'), { lock_id })
export const depositedUrl = itemUrl('successOpenDoor')
export const feeUrl = itemUrl('payOrder')
export const RECORDS_URL = page('locker-records')

interface DoorStatus {
  /** 1 after a deposit, 2 after a pickup */
  statu: 1 | 2
  channel: Id
  lock_id: Id
  /** The message that opened the door, to open it again */
  sendData?: string
}
export const doorStatusUrl = (status: DoorStatus) => pageUrl(page('cabinetStatus'), { ...status })

export const pickupText = (address: string, door: Id, code: string) =>
  `您的外卖已送至  ${address}  取餐柜，柜门号：${door}，取件码：${code}。`

export async function copyPickupText(...about: Parameters<typeof pickupText>) {
  try {
    await writeClipboard(pickupText(...about))
    showToast({ title: '复制成功!', icon: 'success' })
  } catch (error) {
    tellFailure(error, '[locker]复制取件信息失败', '复制失败')
  }
}
