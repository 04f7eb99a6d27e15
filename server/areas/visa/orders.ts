/*
 * Keeps the visa orders and turns them into the records that the app shows. An order holds no
 * status; stateOf derives it from the platform's clock, the payment and the arrival of the papers.
 * orderRecord feeds that state to serviceRecord and adds the visa fields. Moving the clock is
 * therefore enough to move an order along.
 */
import type { VisaOrder } from '@/api/order'
import { toRinggit } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { type Address, serviceAddress } from '../accounts/addresses'
import { type LineOrder, pastOrder, serviceRecord } from '../payments/line-orders'
import { OFFERS, pictureOf, type VisaOffer } from './products'

interface OrderOfVisa extends LineOrder {
  offer: VisaOffer
  /**
   * Set for offers of kind 1, while address belongs to kind 2; orderRecord copes with either one
   * missing.
   */
  applicant?: { name: string; passport: string }
  address?: Address
  /** The moment when the applicant's papers came in */
  papersAt?: number
}
export const visaOrders = owned((): OrderOfVisa[] => [])

const MINUTE = 60_000
const DAY = 86_400_000
export const AWAITS_PAPERS = 20

const minutesSince = (platform: Platform, moment: number) => (platform.clock.now() - moment) / MINUTE

/** Where a paid order stands by the clock. */
export function stateOf(platform: Platform, { offer, bill, papersAt }: OrderOfVisa) {
  // Passport orders wait without limit until papers arrive; the payment time plays no part in
  // their status.
  if (offer.kind === 1) {
    if (!papersAt) return { status: AWAITS_PAPERS, text: '待上传资料' }
    return minutesSince(platform, papersAt) < 10
      ? { status: 30, text: '使馆审核中' }
      : { status: 40, text: '已出签' }
  }
  // Deliveries count from the payment: 3 minutes after it gives 30, 7 gives 35, and 15 or more
  // gives 40. With no payment the count is 0.
  const minutes = minutesSince(platform, bill.paid?.at ?? platform.clock.now())
  if (minutes < 5) return { status: 30, text: '办理中' }
  return minutes < 15 ? { status: 35, text: '配送中' } : { status: 40, text: '已完成' }
}

export function orderRecord(platform: Platform, order: OrderOfVisa, origin: string): VisaOrder {
  const { offer, bill, applicant, address } = order
  const record = serviceRecord(platform, order, stateOf(platform, order))
  // Taken from the finished record, so the code and the driver appear exactly when the shown
  // status is 35.
  const isOnTheWay = record.order_status === 35
  return {
    ...record,
    order_status_desc: record.order_status_text,
    product: { id: offer.id, product_img: origin + pictureOf(offer) },
    order_amount: toRinggit(bill.fee),
    order_type: offer.kind,
    user_name: applicant?.name,
    passport_no: applicant?.passport,
    user_address: address && serviceAddress(address),
    delivery_code: isOnTheWay ? '6058' : undefined,
    driver: isOnTheWay ? { name: '林志明', phone: '0187654321', contact_url: 'kefu' } : undefined,
  }
}

/** The test user's orders, one in each state. */
export function seedVisaOrders(platform: Platform) {
  const now = platform.clock.now()
  OFFERS.filter(({ kind }) => kind === 1).forEach((offer, place) => {
    // Places 0 to 3 become: papers 40 days old (status 40), papers just in (30), paid without
    // papers (20), and unpaid. A further passport offer would fall back to 0 days for both
    // numbers.
    const [daysAgo = 0, papersDaysAgo = 0] = [[41, 40], [9], [2], [0.2]][place] ?? []
    const order = pastOrder(platform, {
      id: 701 + place,
      type: 'visa',
      title: `${offer.name} · ${offer.sort}`,
      fee: offer.price,
      daysAgo,
      unpaid: place === 3,
    })
    const applicant = { name: 'CHEN XIAOMAN', passport: 'E12345678' }
    // The second order's papers have just been handed in.
    const papersAt = place === 1 ? now : papersDaysAgo && now - papersDaysAgo * DAY
    // Place 2 computes 0 here, which becomes undefined so that the order counts as waiting for
    // papers.
    visaOrders(platform).push({ ...order, offer, applicant, papersAt: papersAt || undefined })
  })
}
