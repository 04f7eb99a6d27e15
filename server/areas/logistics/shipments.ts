/*
 * Turns stocked parcels into shipments and tells how far each one has come. applyPack weighs and
 * prices the parcels, opens a bill and stores the shipment with it. From then on nothing updates a
 * status: statusOf derives it from the bill's opening and payment times and the shipment's course,
 * and both the order record and the tracking are built on that. Payment itself happens on the
 * bill, which the shipment shares.
 */
import type { PackRequest, ParcelAddress, ShipmentOrderDetail, WaybillTrack } from '@/api/logistics'
import { Refusal, type UserCall } from '../../kit/api'
import { formatCents, moneyOf, sum } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { openBill } from '../payments/bills'
import { type LineOrder, ordersOf, pastOrder } from '../payments/line-orders'
import { parcelsOf, SENDER, textsOf, weightOf } from './parcels'
import { chargedWeight, freightOf, LINES, type Line } from './tariff'

const SECOND = 1000
const HOUR = 3_600_000
/**
 * Counted from the opening of the bill, and payment is refused until it is over.
 */
const UNPACKING_TIME = 30 * SECOND
/** From the payment to the dispatch and to the door */
const COURSE = [60 * SECOND, 300 * SECOND]

export const STATUSES = [
  { status: 0, name: '全部' },
  { status: 5, name: '拆包中' },
  { status: 10, name: '未付款' },
  { status: 20, name: '待发货' },
  { status: 29, name: '已发货' },
  { status: 30, name: '已完成' },
]
const UNPACKING = 5
export const UNPAID = 10

interface Shipment extends LineOrder {
  waybill: string
  line: Line
  weight: number
  /** Length, width and height in cm */
  size: number[]
  itemName: string
  remark: string
  receiver: ParcelAddress
  /**
   * Milliseconds from the payment to the dispatch and to the delivery, both counted from the
   * payment and in rising order. Each shipment has its own so that seeded ones can take days while
   * new ones take minutes.
   */
  course: number[]
}
export const shipments = owned((): Shipment[] => [])

/**
 * The box grows in height with the weight: 2.8 kg gives 30 × 22 × 21 cm, or 2.31 kg by volume, so
 * the real weight is charged. At 0.3 kg the height is 11 cm and the volume wins with 1.21 kg.
 */
const sizeFor = (weight: number) => [30, 22, 10 + Math.round(weight * 4)]

export function statusOf({ clock }: Platform, { bill, course }: Shipment) {
  const { paid } = bill
  if (!paid) return clock.now() < bill.openedAt + UNPACKING_TIME ? UNPACKING : UNPAID
  // The number of course steps already reached picks the status. With COURSE, 59 seconds after the
  // payment gives 20, 60 seconds gives 29 and 300 seconds gives 30.
  return [20, 29, 30][course.filter(after => paid.at + after <= clock.now()).length] ?? 30
}

export function applyPack(platform: Platform, call: UserCall) {
  const { user, input } = call
  // The satisfies check makes a renamed request field fail to compile here instead of quietly
  // reading an empty list.
  const numbers = textsOf(call, 'tracking_no_list' satisfies keyof PackRequest)
  const stocked = parcelsOf(platform, user, true).filter(parcel => numbers.includes(parcel.trackingNo))
  // Comparing the counts refuses the request if even one number is not on the user's shelf. A
  // number sent twice is refused too, since it matches one parcel but counts as two.
  if (!numbers.length || stocked.length !== numbers.length) throw new Refusal('包裹不在库中或已申请打包')
  const line = LINES.find(({ id }) => id === input.number('line_id'))
  if (!line) throw new Refusal('请选择集运线路')

  // Added in tenths of a kilogram, because 1.1 + 2.2 as fractions gives 3.3000000000000003, and
  // such a trace can push the freight over into another half kilogram.
  const weight = sum(numbers.map(number => weightOf(number) * 10)) / 10
  const size = sizeFor(weight)
  const fee = freightOf(line, chargedWeight(weight, size))
  const bill = openBill(platform, { uid: user.uid, type: 'logistics', title: line.name, fee })
  // Marks the stored parcels, which takes them off the shelf so that a repeated request is
  // refused. It comes after all checks, so a refused request leaves them free to pack.
  for (const parcel of stocked) parcel.isPacked = true
  shipments(platform).push({
    uid: user.uid,
    bill,
    waybill: `VN${bill.id}MY`,
    line,
    weight,
    size,
    itemName: input.text('item_name'),
    remark: input.text('remark'),
    receiver: {
      receiver_name: input.text('receiver_name'),
      receiver_phone: input.text('receiver_phone'),
      receiver_city: input.text('receiver_city', '吉隆坡'),
      receiver_country: input.text('receiver_country'),
      receiver_email: input.text('sender_email'),
    },
    course: COURSE,
  })
}

export function findShipment(platform: Platform, call: UserCall) {
  const found = ordersOf(shipments(platform), call).find(({ bill }) => bill.sn === call.input.text('sn'))
  if (!found) throw new Refusal('订单不存在')
  return found
}

export function shipmentRecord(platform: Platform, shipment: Shipment): ShipmentOrderDetail {
  const { bill, waybill, line, weight, size, itemName, remark, receiver } = shipment
  const status = statusOf(platform, shipment)
  const record = {
    order_sn: bill.sn,
    order_status: status,
    order_status_text: STATUSES.find(row => row.status === status)?.name,
    tracking_no: waybill,
    line_name: line.name,
    create_time: platform.clock.text(bill.openedAt),
    address: { ...SENDER, ...receiver },
    pack_item_name: itemName,
    pack_remark: remark,
  }
  // While unpacking goes on, the amount, weights and measures are left out, although the bill
  // already holds the fee.
  if (status === UNPACKING) return record
  // Rounded for display only; the fee was worked out from the exact value.
  const charged = Math.round(chargedWeight(weight, size) * 10) / 10
  const [length = 0, width = 0, height = 0] = size
  const centimetres = (value: number) => ({ value, unit: 'CM' })
  return {
    ...record,
    order_amount: moneyOf(bill.fee),
    cal_desc: `<p>首重 1KG ${formatCents(line.first)}，续重每 0.5KG ${formatCents(line.further)}；计费重量 ${charged}KG。</p>`,
    detail: {
      package_weight: { value: charged, unit: 'KG' },
      real_package_weight: { value: weight, unit: 'KG' },
      package_length: centimetres(length),
      package_width: centimetres(width),
      package_height: centimetres(height),
    },
  }
}

/** What is known of a shipment on its way, the newest first. */
export function trackOf(platform: Platform, shipment: Shipment): WaybillTrack {
  const { bill, waybill, line, receiver, course } = shipment
  const { paid } = bill
  const [dispatched = 0, delivered = 0] = course
  const events: [at: number, operate: string, address: string][] = [
    [bill.openedAt, '包裹已揽收，等待打包', '东莞集运仓'],
    ...(paid
      ? ([
          [paid.at, '打包完成，等待发出', '东莞集运仓'],
          [paid.at + dispatched, `已交${line.transport}承运`, '深圳口岸'],
          [paid.at + (dispatched + delivered) / 2, '已到达，清关中', '吉隆坡'],
          [paid.at + delivered, '已签收，感谢使用', receiver.receiver_city ?? ''],
        ] satisfies [number, string, string][])
      : []),
  ]
  // Future events are prepared above with their times and dropped here until the clock reaches
  // them. The list has to be written in order of time, as it is only reversed, not sorted. With
  // COURSE, customs comes at (60 + 300) / 2 = 180 seconds after the payment.
  const past = events.filter(([at]) => at <= platform.clock.now()).toReversed()
  const status = statusOf(platform, shipment)
  return {
    version: 2,
    tracking_no: waybill,
    ransport_type: line.transport,
    status_desc: STATUSES.find(row => row.status === status)?.name,
    delivery_time: paid && status > 20 ? platform.clock.text(paid.at + dispatched) : '',
    freight: status === UNPACKING ? '' : formatCents(bill.fee),
    address: {
      ...SENDER,
      ...receiver,
      detail_list: past.map(([at, operate, address]) => ({
        operate,
        address,
        time: platform.clock.text(at),
      })),
    },
  }
}

const PAST: [id: number, line: number, weight: number, daysAgo: number, course: number[] | 'unpaid'][] = [
  [881, 1, 2.4, 40, [24 * HOUR, 168 * HOUR]],
  [882, 3, 14.5, 6, [48 * HOUR, 480 * HOUR]],
  [883, 2, 1.8, 0.5, [36 * HOUR, 200 * HOUR]],
  [884, 1, 3.1, 0.2, 'unpaid'],
]

export function seedShipments(platform: Platform) {
  for (const [id, lineId, weight, daysAgo, course] of PAST) {
    const line = LINES.find(row => row.id === lineId)
    // A wrong id in PAST is a mistake in the table, not in a user's request, hence a plain Error
    // instead of a Refusal.
    if (!line) throw new Error(`No line ${lineId}`)
    const size = sizeFor(weight)
    const fee = freightOf(line, chargedWeight(weight, size))
    // An unpaid row has no course of its own and gets COURSE, so once paid it moves at the pace of
    // a new shipment.
    const unpaid = course === 'unpaid'
    shipments(platform).push({
      ...pastOrder(platform, { id, type: 'logistics', title: line.name, fee, daysAgo, unpaid }),
      waybill: `VN10${id}MY`,
      line,
      weight,
      size,
      itemName: '日用品',
      remark: '',
      receiver: {
        receiver_name: 'CHEN XIAOMAN',
        receiver_phone: '+60123456789',
        receiver_city: '吉隆坡',
        receiver_country: '马来西亚',
        receiver_email: 'xiaoman@example.com',
      },
      course: unpaid ? COURSE : course,
    })
  }
}
