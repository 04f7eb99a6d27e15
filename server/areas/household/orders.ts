/*
 * Keeps the cleaning orders and works out how far each has come. No status is stored: reached()
 * adds the order's course to the time of payment and keeps the moments that have passed, and their
 * number picks the step. cleaningRecord builds the client's view from the same moments, so status
 * and times agree. seedCleaning fills the list with past orders for the test user.
 */
import type { HouseholdOrder } from '@/api/household'
import { moneyOf } from '../../kit/money'
import { goodsPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { type Address, addressesOf, serviceAddress } from '../accounts/addresses'
import { TEST_USER } from '../accounts/test-user'
import { type Bill, openBill } from '../payments/bills'
import { payTypeText } from '../payments/service-pay'
import { type CleaningService, SERVICES } from './services'

const SECOND = 1000
const HOUR = 3_600_000

/** When each step is reached, counted from the payment */
const COURSE = [30 * SECOND, 150 * SECOND, 420 * SECOND]
/**
 * Indexed by the number of moments reached, so it needs one entry more than a course has: with 150
 * seconds gone, two moments have passed and the status is 20.
 */
const STEPS = [
  { status: 15, text: '待确认' },
  { status: 16, text: '已确认' },
  { status: 20, text: '进行中' },
  { status: 30, text: '已完成' },
]
const UNPAID = { status: 10, text: '待付款' }
/**
 * Must equal the status of the last step, since extra time and reviews are decided by it.
 */
export const COMPLETED = 30

export interface CleaningOrder {
  uid: number
  bill: Bill
  service: CleaningService
  address?: Address
  /** Its own pace, for the orders of the start */
  course?: number[]
  /**
   * Each has a bill of its own, paid apart from the order's.
   */
  extras: { name: string; bill: Bill }[]
  review?: { star: number; remark: string }
}

export const cleaningOrders = owned((): CleaningOrder[] => [])

/** When the order was confirmed, begun and ended, as far as that has happened. */
function reached({ clock }: Platform, { bill, course = COURSE }: CleaningOrder) {
  const { paid } = bill
  // A moment counts from the very millisecond it falls on. The moments must ascend, because
  // callers read the result by position.
  return paid ? course.map(after => paid.at + after).filter(at => at <= clock.now()) : []
}

/**
 * Without a payment no step applies, and the order falls back to waiting for it.
 */
export const stepOf = (platform: Platform, order: CleaningOrder) =>
  (order.bill.paid && STEPS[reached(platform, order).length]) || UNPAID

export const pictureOf = ({ icon, name }: CleaningService) => goodsPath(icon, name)
export const attributesOf = ({ kind, area, people }: CleaningService) => ({ type: kind, area, people })

export function cleaningRecord(platform: Platform, order: CleaningOrder, origin: string): HouseholdOrder {
  const { bill, service, address, extras, review } = order
  const { status, text } = stepOf(platform, order)
  // Moments not yet reached come out as undefined, so their times are missing from the record.
  const [confirmed, started, ended] = reached(platform, order).map(at => platform.clock.text(at))
  return {
    order_sn: bill.sn,
    order_status: status,
    order_status_text: text,
    create_time: platform.clock.text(bill.openedAt),
    product_name: service.name,
    product_img: origin + pictureOf(service),
    product_attrs: attributesOf(service),
    order_amount: moneyOf(service.price),
    tax: moneyOf(service.tax),
    pay_id_text: payTypeText(bill),
    service_time: { value: service.hours, unit: '小时' },
    appendList: extras
      .filter(extra => extra.bill.paid)
      .map(({ name, bill: { fee } }) => ({
        product_name: name,
        order_status_text: '已支付',
        order_amount: moneyOf(fee),
      })),
    confirm_time: confirmed,
    service_start_time: started,
    service_end_time: ended,
    is_evaluate: review ? 1 : 0,
    evaluate_star: review?.star,
    evaluate_remark: review?.remark,
    address: address && serviceAddress(address),
  }
}

/** An order in every state; those under way take hours, so that they can be looked at. */
const PAST: [id: number, service: number, hoursAgo: number, course?: number[] | 'unpaid', review?: string][] =
  [
    [201, 1, 400, COURSE, '准时上门,打扫仔细'],
    [202, 3, 170, COURSE],
    [203, 6, 20, [HOUR, 19 * HOUR, 30 * HOUR]],
    [204, 2, 5, [HOUR, 30 * HOUR, 34 * HOUR]],
    [205, 5, 1, [12 * HOUR, 40 * HOUR, 43 * HOUR]],
    [206, 7, 0.5, 'unpaid'],
  ]

export function seedCleaning(platform: Platform) {
  const { user } = TEST_USER
  const [address] = addressesOf(platform, user)
  // The ages are chosen to fit the courses: order 203 was paid 20 hours ago, past its marks at 1
  // and 19 hours but not 30, so it shows status 20.
  for (const [id, serviceId, hoursAgo, course, remark] of PAST) {
    const service = SERVICES.find(row => row.id === serviceId)
    // Stops the seeding when an id in PAST has no service any more.
    if (!service) throw new Error(`No cleaning service ${serviceId}`)
    // Opening and payment share this moment, so the course of a paid order counts from here.
    const openedAt = platform.clock.now() - hoursAgo * HOUR
    const bill = openBill(platform, {
      id,
      uid: user.uid,
      type: 'household_clean',
      title: service.name,
      openedAt,
      fee: service.price + service.tax,
      paid: course === 'unpaid' ? undefined : { at: openedAt, method: 'alipay' },
    })
    // The unpaid order gets no course, so once paid it moves at the default pace of seconds.
    cleaningOrders(platform).push({
      uid: user.uid,
      bill,
      service,
      address,
      course: course === 'unpaid' ? undefined : course,
      extras: [],
      review: remark ? { star: 5, remark } : undefined,
    })
  }
}
