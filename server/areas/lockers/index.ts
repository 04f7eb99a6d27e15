/*
 * Serves two kinds of locker: those where couriers leave parcels for a fee, and the store's own,
 * which holds takeout orders. For a parcel, the client asks for a free door, opens it over the
 * socket and then creates the order, which is accepted only if that opening was noted. Payment
 * makes the deposit ready for pick-up, and opening the door for it ends its stay. Takeout orders
 * belong to the orders area and are merely read here.
 */
import type * as client from '@/api/locker'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import { toRinggit } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { lockerChannel, lockerCode, lockerPlace, ordersInLocker } from '../orders/locker'
import type { Order } from '../orders/orders'
import { openBill } from '../payments/bills'
import { ordersOf, pastOrder } from '../payments/line-orders'
import {
  CANCELLED,
  channelId,
  type Deposit,
  deposits,
  doorSocket,
  openedDoors,
  statusOf,
  TAKEN,
  UNPAID,
  WAITING,
} from './doors'
import { LOCKERS, STORE_LOCKER } from './lockers'

function findLocker(id: number) {
  const locker = LOCKERS.find(row => row.id === id)
  if (!locker) throw new Refusal('外卖柜不存在')
  return locker
}
/**
 * For calls that name the locker in lock_id; an unknown one is refused before anything else
 * happens.
 */
const lockerOf = ({ input }: UserCall) => findLocker(input.number('lock_id'))

function depositRecord({ clock }: Platform, deposit: Deposit): client.DepositOrder {
  const { bill, locker, door, code, takenAt } = deposit
  return {
    id: bill.id,
    order_sn: bill.sn,
    lock_id: locker,
    channel_id: channelId(locker, door),
    channel_name: String(door),
    lock_address: findLocker(locker).name,
    code,
    total_fee: toRinggit(bill.fee),
    order_status: statusOf(deposit),
    create_time: clock.text(bill.openedAt),
    update_time: clock.text(takenAt ?? bill.paid?.at ?? bill.openedAt),
  }
}

function storeOrderRecord({ clock }: Platform, order: Order): client.StoreLockerOrder {
  // Splits the three identifiers from the description of the door, which the client gets as a
  // nested object.
  const { order_sn, channel_id, device_sn, ...channelInfo } = lockerChannel(order)
  return {
    ...{ order_sn, channel_id, device_sn, channelInfo },
    lock_id: channelInfo.lock_id,
    channel_name: String(channelInfo.channel),
    lock_address: lockerPlace(order),
    code: lockerCode(order),
    order_status: WAITING,
    update_time: clock.text(order.placedAt),
  }
}

function depositCalls({ open, get, post }: Api, platform: Platform) {
  const LOCKER = 'api/user.third_lock.third_lock'
  const DEPOSIT = 'api/user.third_lock.third_lock_order'
  // Paid and not yet taken; unpaid or cancelled deposits cannot be found for pick-up.
  const waitingIn = (locker: number) =>
    deposits(platform).filter(row => row.locker === locker && statusOf(row) === WAITING)

  open.get<typeof client.getLockInfoApi>(`${LOCKER}/getLockInfo`, ({ input }) => ({
    data: { name: findLocker(input.number('lock_id')).name },
  }))
  get<typeof client.getiPriceApi>(`${LOCKER}/getPrice`, call => {
    const { big, small } = lockerOf(call).price
    return { big: toRinggit(big), small: toRinggit(small) }
  })
  // Four digits are needed and 0000 is ruled out: 0420 passes, 123 does not.
  get<typeof client.getiPhoneApi>(`${DEPOSIT}/checkCode`, call => ({
    data: /^\d{4}$/.test(call.input.text('code')) && call.input.text('code') !== '0000',
  }))
  get<typeof client.getiCabinetApi>(`${LOCKER}/getEmptyChannel`, call => {
    const { id, name, doors } = lockerOf(call)
    // An unpaid deposit holds its door as well, since the parcel already lies there. In the seed,
    // doors 1, 5, 6 and 7 of locker 17 are held, while door 2 is free again after its
    // cancellation.
    const taken = deposits(platform).filter(
      row => row.locker === id && [UNPAID, WAITING].includes(statusOf(row)),
    )
    // Offers the first free door of the wanted size and reserves nothing; any size but 'big' means
    // small.
    const door = doors[call.input.text('size') === 'big' ? 'big' : 'small'].find(
      number => !taken.some(row => row.door === number),
    )
    // With every door of that size held, the answer has no data instead of a refusal.
    if (!door) return {}
    return {
      data: { id: channelId(id, door), lock_id: id, name: String(door), channel: door, lock_address: name },
    }
  })
  post<typeof client.craterOrderApi>(`${DEPOSIT}/createOrder`, call => {
    const { id, doors, price } = lockerOf(call)
    // Undoes channelId: for locker 17, 1705 - 1700 gives door 5.
    const door = call.input.number('channel_id') - channelId(id, 0)
    // Asked twice, because the answer got lost: what lies there already has its order.
    const known = ordersOf(deposits(platform), call).find(
      row => row.locker === id && row.door === door && statusOf(row) === UNPAID,
    )
    if (known) return { data: depositRecord(platform, known) }
    // delete tells whether the note was there and removes it in one step, so one opening makes at
    // most one new order.
    if (!openedDoors(platform).delete(channelId(id, door))) throw new Refusal('柜门未打开，请重新开柜')
    // The size follows from the door itself, not from what the client claims.
    const fee = doors.big.includes(door) ? price.big : price.small
    const { uid } = call.user
    const bill = openBill(platform, { type: 'third_lock', uid, title: '外卖柜存件', fee })
    const deposit = { uid, bill, locker: id, door, code: call.input.text('code') }
    deposits(platform).push(deposit)
    return { data: depositRecord(platform, deposit) }
  })
  get<typeof client.keepRecordsApi>(`${DEPOSIT}/myOrder`, call => ({
    list: call.input.page(ordersOf(deposits(platform), call)).map(row => depositRecord(platform, row)),
  }))
  // The user needs no code here: deposits are matched by the last four digits of the user's own
  // mobile number.
  get<typeof client.getOrderTreatApi>(`${DEPOSIT}/myWaitTakeoutOrder`, call =>
    waitingIn(lockerOf(call).id)
      .filter(({ code }) => code === call.user.mobile.slice(-4))
      .map(row => depositRecord(platform, row)),
  )
  // Answers with a list because codes are not unique; two of the seeded deposits share 6789.
  post<typeof client.getOrderInfoApi>(`${DEPOSIT}/checkTakeout`, call =>
    waitingIn(lockerOf(call).id)
      .filter(({ code }) => code === call.input.text('code'))
      .map(row => depositRecord(platform, row)),
  )
}

function storeOrderCalls({ open, get, post }: Api, platform: Platform) {
  const STORE_ORDER = 'api/user.lock.lock_order'

  open.get<typeof client.getTakeoutLockInfoApi>(`${STORE_ORDER}/getLockInfo`, ({ input }) => {
    // The store has a single locker, so any other id is refused.
    if (input.number('lock_id') !== STORE_LOCKER.id) throw new Refusal('外卖柜不存在')
    return { data: { name: STORE_LOCKER.name } }
  })
  get<typeof client.getTakeoutOrderTreatApi>(`${STORE_ORDER}/myWaitTakeoutOrder`, ({ user }) =>
    ordersInLocker(platform)
      .filter(({ uid }) => uid === user.uid)
      .map(order => storeOrderRecord(platform, order)),
  )
  post<typeof client.getTakeoutOrderInfoApi>(`${STORE_ORDER}/checkTakeout`, ({ input }) => {
    const order = ordersInLocker(platform).find(row => lockerCode(row) === input.text('code'))
    // An unknown code gives an answer without data, not a refusal.
    return { data: order ? storeOrderRecord(platform, order) : undefined }
  })
}

/** Id, days ago, door, code and what became of it */
const PAST: [id: number, daysAgo: number, door: number, code: string, state: number][] = [
  [7701, 0.02, 5, '6789', WAITING],
  [7702, 0.04, 1, '6789', WAITING],
  [7703, 0.05, 6, '2468', WAITING],
  [7704, 0.06, 7, '1357', UNPAID],
  [7705, 1, 2, '8021', CANCELLED],
  ...Array.from({ length: 9 }, (_, index): [number, number, number, string, number] => [
    7706 + index,
    2 + index,
    8 + (index % 4),
    String(3141 + 59 * index),
    TAKEN,
  ]),
]

/**
 * Registers both groups of calls and the door socket, and fills locker 17 with past deposits in
 * every state.
 */
export const lockersArea: Area = {
  calls(api, platform) {
    depositCalls(api, platform)
    storeOrderCalls(api, platform)
  },
  seed(platform) {
    // The nine generated rows run from id 7706, two days old with code 3141, to 7714, ten days old
    // with code 3613. Their doors go round from 8 to 11.
    for (const [id, daysAgo, door, code, state] of PAST) {
      // In cents: door 1 costs 120 and door 5 costs 80.
      const fee = door < 5 ? 120 : 80
      // A cancelled deposit was not paid either, so both states start from an unpaid bill.
      const unpaid = state === UNPAID || state === CANCELLED
      const order = pastOrder(platform, { id, type: 'third_lock', title: '外卖柜存件', fee, daysAgo, unpaid })
      // States are derived and not stored, so a cancelled one is made by closing its bill.
      if (state === CANCELLED) order.bill.closedAt = order.bill.openedAt
      // Taken half an hour after the bill was opened; in the other states it stays undefined,
      // which statusOf reads as not taken.
      const takenAt = state === TAKEN ? order.bill.openedAt + 1_800_000 : undefined
      deposits(platform).push({ ...order, locker: 17, door, code, takenAt })
    }
  },
  sockets: { '/ws/third-lock': doorSocket },
}
