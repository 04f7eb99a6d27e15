/*
 * Keeps the parcels users have announced and, apart from them, those that lie in the warehouse
 * without an owner. A tracking number is in one of the two lists at most: reporting or claiming
 * moves it out of the ownerless list, and the warehouse scan adds to that list only numbers nobody
 * announced. Whether a parcel is on the shelf is not stored but read from the clock, and packing a
 * shipment later hides the parcel from both views of parcelsOf.
 */
import type { ParcelAddress, ParcelRecord } from '@/api/logistics'
import { Refusal, type UserCall } from '../../kit/api'
import { type Platform, part, remove } from '../../kit/platform'
import { owned, type User } from '../../kit/users'
import { TEST_USER } from '../accounts/test-user'
import { categoryNames } from './tariff'

const MINUTE = 60_000
const HOUR = 60 * MINUTE
/** From the announcement to the shelf */
const ON_THE_WAY = 10 * MINUTE

interface Parcel {
  uid: number
  trackingNo: string
  itemIds: number[]
  remark: string
  reportedAt: number
  /** When the warehouse scans it in */
  stockedAt: number
  /**
   * Set when the parcel goes into a shipment. The entry stays in the list, so its number still
   * counts as reported and cannot be announced again.
   */
  isPacked?: boolean
}

export const parcels = owned((): Parcel[] => [])
/** What lies in the warehouse and nobody has announced */
export const unclaimed = part((): { trackingNo: string; arrivedAt: number }[] => [])

const isStocked = ({ clock }: Platform, parcel: Parcel) => parcel.stockedAt <= clock.now()

/** On the way, or in stock and not yet packed; the newest first. */
export const parcelsOf = (platform: Platform, { uid }: User, stocked: boolean) =>
  parcels(platform)
    .filter(parcel => parcel.uid === uid && !parcel.isPacked && isStocked(platform, parcel) === stocked)
    .toSorted((a, b) => b.reportedAt - a.reportedAt)

/** The same parcel weighs the same each time: 0.3 to 3.2 kg. */
export const weightOf = (trackingNo: string) =>
  (3 + (Number(trackingNo.replace(/\D/g, '').slice(-4)) % 30)) / 10

export const SENDER: ParcelAddress = {
  sender_name: '东莞集运仓',
  sender_phone: '0769-82306618',
  sender_city: '东莞',
  sender_country: '中国',
}

/**
 * The weight stays empty until the warehouse has the parcel. For ZTO78310046295 the last four
 * digits give 6295 % 30 = 25, and (3 + 25) / 10 shows as 2.8KG.
 */
export const parcelRecord = (platform: Platform, parcel: Parcel, { nickname }: User): ParcelRecord => ({
  tracking_no: parcel.trackingNo,
  package_weight: isStocked(platform, parcel) ? `${weightOf(parcel.trackingNo)}KG` : '',
  item_names: categoryNames(parcel.itemIds),
  report_remark: parcel.remark,
  create_time: platform.clock.text(parcel.reportedAt),
  address: { ...SENDER, receiver_name: nickname, receiver_city: '吉隆坡', receiver_country: '马来西亚' },
})

/**
 * Anything but an array becomes an empty list, which the callers then refuse.
 */
export function textsOf({ input }: UserCall, name: string): string[] {
  const value = input.fields[name]
  return Array.isArray(value) ? value.map(String) : []
}

export function report(platform: Platform, call: UserCall) {
  const numbers = textsOf(call, 'tracking_no_list')
  if (!numbers.length) throw new Refusal('请输入快递单号')
  // Looks through the parcels of all users, since a number may belong to one person only. It runs
  // before the loop, so one known number refuses the whole list and nothing is half saved.
  const known = numbers.find(number => parcels(platform).some(({ trackingNo }) => trackingNo === number))
  if (known) throw new Refusal(`快递单号 ${known} 已报备`)
  const now = platform.clock.now()
  for (const trackingNo of new Set(numbers)) {
    // Must be read before the removal below, which would make it false. A parcel that already lies
    // in the warehouse is on the shelf at once; others get there ten minutes after the report.
    const isHere = unclaimed(platform).some(parcel => parcel.trackingNo === trackingNo)
    remove(unclaimed(platform), parcel => parcel.trackingNo === trackingNo)
    parcels(platform).push({
      uid: call.user.uid,
      trackingNo,
      itemIds: call.input.ids('item_ids'),
      remark: call.input.text('remark'),
      reportedAt: now,
      stockedAt: isHere ? now : now + ON_THE_WAY,
    })
  }
}

export function withdraw(platform: Platform, { user, input }: UserCall) {
  const trackingNo = input.text('tracking_no')
  // Only the user's own parcels on the way pass. Stocked, packed, foreign and unknown numbers all
  // get this one refusal, and the removal by number alone relies on this check.
  if (!parcelsOf(platform, user, false).some(parcel => parcel.trackingNo === trackingNo))
    throw new Refusal('包裹已入库，无法取消')
  remove(parcels(platform), parcel => parcel.trackingNo === trackingNo)
}

export function claim(platform: Platform, { user, input }: UserCall) {
  const trackingNo = input.text('tracking_no').trim()
  const found = unclaimed(platform).find(parcel => parcel.trackingNo === trackingNo)
  if (!found) throw new Refusal('包裹单号不正确')
  remove(unclaimed(platform), parcel => parcel === found)
  const itemIds = input.ids('item_ids')
  // The arrival time is kept, so the parcel is in stock immediately, with a stocking time earlier
  // than its report.
  const times = { reportedAt: platform.clock.now(), stockedAt: found.arrivedAt }
  parcels(platform).push({ uid: user.uid, trackingNo, itemIds, remark: '', ...times })
}

/** The warehouse scans parcels in: announced ones reach their owner's shelf, others wait to be claimed. */
export function putInStorage(platform: Platform, call: UserCall) {
  const numbers = textsOf(call, 'tracking_no_list')
  if (!numbers.length) throw new Refusal('请输入包裹单号')
  const find = (number: string) => parcels(platform).find(({ trackingNo }) => trackingNo === number)
  // An announced parcel counts as here once its stocking time has come, an unannounced one as soon
  // as it is in the ownerless list.
  const isHere = (number: string) => {
    const parcel = find(number)
    return parcel
      ? isStocked(platform, parcel)
      : unclaimed(platform).some(({ trackingNo }) => trackingNo === number)
  }
  // The whole list is checked before anything changes, so a refusal leaves every parcel as it was.
  const twice = numbers.find(isHere)
  if (twice) throw new Refusal(`包裹 ${twice} 已入库`)
  const now = platform.clock.now()
  for (const trackingNo of new Set(numbers)) {
    const parcel = find(trackingNo)
    // Changes the stored parcel itself, bringing its future stocking time forward to now. Numbers
    // nobody announced go to the front, which keeps the newest arrival first.
    if (parcel) parcel.stockedAt = now
    else unclaimed(platform).unshift({ trackingNo, arrivedAt: now })
  }
}

const PAST: [trackingNo: string, itemIds: number[], hoursAgo: number, remark: string, stocked: boolean][] = [
  ['SF1583302764418', [11, 12], 5, '3', false],
  ['YT7390126654820', [32], 20, '', false],
  ['ZTO78310046295', [22, 23], 52, '2', true],
  ['JDVC2290176435', [33], 70, '', true],
  ['SF1580047731256', [41, 42], 96, '1', true],
]
const NOBODYS = ['YT7390998120347', 'ZTO78315520981', 'STO77301882604', 'SF1583990021475']

export function seedParcels(platform: Platform) {
  const now = platform.clock.now()
  for (const [trackingNo, itemIds, hoursAgo, remark, stocked] of PAST) {
    const reportedAt = now - hoursAgo * HOUR
    // Stocked rows arrived a day after their report, so they need an hoursAgo of at least 24: the
    // one from 52 hours ago has lain there for 28. The others stay on the way for two more days of
    // the platform's clock.
    const stockedAt = stocked ? reportedAt + 24 * HOUR : now + 48 * HOUR
    parcels(platform).push({ uid: TEST_USER.user.uid, trackingNo, itemIds, remark, reportedAt, stockedAt })
  }
  // Arrivals lie 7, 14, 21 and 28 hours back, newest first.
  for (const [place, trackingNo] of NOBODYS.entries())
    unclaimed(platform).push({ trackingNo, arrivedAt: now - (place + 1) * 7 * HOUR })
}
