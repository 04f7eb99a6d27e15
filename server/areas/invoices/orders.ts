/*
 * Brings takeouts and errands into one shape, so that the invoice calls can filter, add up and
 * list them alike. The type picks the source, each source keeps the user's finished orders, and
 * billedOrders then drops what is unpaid, refunded or free. Rows carry functions instead of
 * finished records, because the picture addresses of takeouts depend on the origin of the call.
 */
import type { InvoicedOrder, InvoiceOrder, InvoiceOrderType } from '@/api/invoice'
import type { GuestCall, UserCall } from '../../kit/api'
import { writtenCents } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { DONE, errands, statusOf } from '../errands/orders'
import { orders, stageOf } from '../orders/orders'
import type { Bill } from '../payments/bills'
import { findStore } from '../stores/catalog'

const COMPLETED = 5

/** An order as an invoice lists it */
interface Billed {
  /**
   * Kept whole: the payment filter, the sorting and the invoice amount all read it.
   */
  bill: Bill
  day: string
  /** As it stands among the orders to choose from, and on the invoice */
  toChoose: (call: GuestCall) => InvoiceOrder
  onInvoice: (call: GuestCall) => InvoicedOrder
}

/**
 * Any value other than 'errander' counts as takeout.
 */
export const orderTypeOf = ({ input }: GuestCall): InvoiceOrderType =>
  input.text('order_type') === 'errander' ? 'errander' : 'takeout'

/** What the user has had and paid for, from the newest */
export function billedOrders(platform: Platform, type: InvoiceOrderType, { user }: UserCall): Billed[] {
  const rows = type === 'takeout' ? takeouts(platform, user.uid) : doneErrands(platform, user.uid)
  // Sorted by when the bill was opened, although the day shown with an order is that of its
  // payment.
  return rows
    .filter(({ bill }) => bill.paid && !bill.refundedAt && bill.fee > 0)
    .toSorted((a, b) => b.bill.openedAt - a.bill.openedAt)
}

function record(platform: Platform, bill: Bill, id: number) {
  // Rows are built before unpaid bills are filtered out, so a bill without a payment gets here too
  // and needs the opening time as a fallback.
  const time = platform.clock.text(bill.paid?.at ?? bill.openedAt)
  // The first ten characters are the date, such as 2026-03-09.
  const day = time.slice(0, 10)
  return {
    day,
    chosen: { id, final_fee: writtenCents(bill.fee), stat_day_cn: day },
    invoiced: { id, paytime: time },
  }
}

const takeouts = (platform: Platform, uid: number): Billed[] =>
  orders(platform)
    .filter(order => order.uid === uid && stageOf(platform, order).status === COMPLETED)
    .map(({ id, bill, sid, lines }) => {
      const { day, chosen, invoiced } = record(platform, bill, id)
      // Looked up when the row is asked for, not when it is built, since the origin is known from
      // the call.
      const store = ({ origin }: GuestCall) => {
        const { logo, title } = findStore(platform, sid)
        return { logo: origin + logo, title }
      }
      const itemList = ({ origin }: GuestCall) =>
        lines.map(({ title, picture }) => ({ goods_title: title, goods_thumb: origin + picture }))
      return {
        bill,
        day,
        toChoose: call => ({ ...chosen, storeInfo: store(call), itemList: itemList(call) }),
        onInvoice: call => ({ ...invoiced, storeList: store(call), itemList: itemList(call) }),
      }
    })

const doneErrands = (platform: Platform, uid: number): Billed[] =>
  errands(platform)
    .filter(errand => errand.uid === uid && statusOf(platform, errand) === DONE)
    .map(({ bill }) => {
      // An errand goes by its bill's id here, so the ids stored in an errand invoice are bill ids.
      // Changing this would break the match with existing invoices.
      const { day, chosen, invoiced } = record(platform, bill, bill.id)
      const facts = { ordersn: bill.sn, info: { name: bill.title } }
      return {
        bill,
        day,
        toChoose: () => ({ ...chosen, ...facts }),
        onInvoice: () => ({ ...invoiced, ...facts }),
      }
    })
