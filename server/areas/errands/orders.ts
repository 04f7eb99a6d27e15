/*
 * Holds the errands and turns each into the row or detail that the client shows. An errand joins a
 * bill, the facts fixed when it was ordered and the times of later events. statusOf compares these
 * with the clock at every read, so an errand moves on without a timer or a stored status.
 */
import type { ErrandOrder, ErrandOrderDetail, ErrandOrderRow } from '@/api/order'
import { writtenCents } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import type { LineOrder } from '../payments/line-orders'
import { payTypeText } from '../payments/service-pay'
import { isCanAppeal } from './appeals'

const MINUTE = 60_000
/** What a rider on the way is paid for an errand that the user gives up, in cents */
export const CANCEL_FEE = 300

/**
 * The client receives these numbers as the status, so they must keep their values.
 */
export const [WAITING, UNDER_WAY, DONE, CANCELLED] = [1, 2, 3, 4]

export interface Errand extends LineOrder {
  /** What it is and where it goes, in the words of the order */
  facts: Omit<ErrandOrder, 'order_sn' | 'is_pay' | 'status'>
  /** When a rider takes it over */
  riderAt?: number
  /**
   * Set when the user confirms; the period for appeals counts from here.
   */
  doneAt?: number
  appealed?: { amount: string; reason: string; side: string; pictures: string[] }
}
export const errands = owned((): Errand[] => [])

const RIDER = { id: 7, avatar: '/static/avatars/fox-24.svg', title: '阿豪', mobile: '0173348821' }

/**
 * Without a time of its own, the rider takes over one minute after payment: paid at 12:00, under
 * way from 12:01. An unpaid errand gets no rider.
 */
export function statusOf(
  { clock }: Platform,
  { bill, riderAt = bill.paid && bill.paid.at + MINUTE, doneAt }: Errand,
) {
  // An unpaid bill lapses at the very moment of its deadline; without a deadline it stays open.
  const isExpired = !bill.paid && (bill.deadline ?? Infinity) <= clock.now()
  // Closing outranks everything else, so an errand that has a `doneAt` and a closed bill still
  // counts as cancelled.
  if (bill.closedAt || isExpired) return CANCELLED
  if (doneAt) return DONE
  return riderAt && riderAt <= clock.now() ? UNDER_WAY : WAITING
}

export function errandRow(platform: Platform, errand: Errand): ErrandOrderRow {
  // The facts are spread first, so values from the bill win where names coincide.
  const { bill, facts } = errand
  return {
    ...facts,
    id: bill.id,
    title: bill.title,
    is_pay: bill.paid ? 1 : 0,
    status: statusOf(platform, errand),
    addtime: platform.clock.text(bill.openedAt),
    final_fee: writtenCents(bill.fee),
  }
}

export function errandDetail(platform: Platform, errand: Errand, origin: string): ErrandOrderDetail {
  const { bill, facts } = errand
  const status = statusOf(platform, errand)
  // The rider's details appear only once one has taken over, and stay after the errand is done.
  // The negative reasons of isCanAppeal shrink to false here, as does a limit of 0.
  const hasRider = status === UNDER_WAY || status === DONE
  return {
    order: {
      ...facts,
      order_sn: bill.sn,
      is_pay: bill.paid ? 1 : 0,
      status,
      pay_type_cn: payTypeText(bill),
      addtime_cn: platform.clock.text(bill.openedAt),
      img_list: facts.img_list?.map(path => origin + path),
      isCanAppeal: isCanAppeal(platform, errand) > 0,
    },
    deliveryer: hasRider ? { ...RIDER, avatar: origin + RIDER.avatar } : undefined,
    cancel_fee_info:
      status === UNDER_WAY ? { cancel_fee: 1, final_cancel_fee: writtenCents(CANCEL_FEE) } : undefined,
  }
}
