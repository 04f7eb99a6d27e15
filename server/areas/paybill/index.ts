/*
 * Takes payments to a store for an amount that the customer enters or the store has made out. A
 * table or device number leads to the store's id, then `submit` opens a bill or `bindOrder`
 * assigns a waiting one to the caller. Neither takes money: the payment counter settles the bill
 * later. The rows here hold that same bill object, so the list and the detail see the payment
 * without being told.
 */
import type { getPaybillOrderDetailApi, getPaybillOrderListApi } from '@/api/order'
import type {
  bindOrderApi,
  createPayBillOrderApi,
  getPayBillStoreInfoApi,
  getSidByCodeApi,
  getSidByImeiApi,
} from '@/api/paybill'
import { type Api, type GuestCall, Refusal } from '../../kit/api'
import type { Area } from '../../kit/area'
import { timesCents, toCents, toRinggit } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { openBill } from '../payments/bills'
import { findOrder, type LineOrder, ordersOf, pastOrder } from '../payments/line-orders'
import { payTypeText } from '../payments/service-pay'
import { findStore } from '../stores/catalog'
import { memberLevel } from '../stores/membership'

/**
 * The row's `uid` and that of its bill must agree: `ordersOf` lists by the first, while `concerns`
 * lets a user pay by the second.
 */
interface StoreBill extends LineOrder {
  sid: number
}
const storeBills = owned((): StoreBill[] => [])

/** The codes at the tables of store 3 say 9003, those of its device 869003. */
const [CODES, DEVICES] = [9000, 869_000]
/** A bill that a store has made out belongs to whoever scans it first. */
const NOBODY = 0

/** Bills paid at a store without an order of goods. */
function calls({ get, post, open }: Api, platform: Platform) {
  const { clock } = platform
  const storeFacts = (sid: number, { origin }: GuestCall) => {
    const { logo, title } = findStore(platform, sid)
    return { logo: origin + logo, title }
  }

  open.get<typeof getPayBillStoreInfoApi>('api/user.store.paybill/index', call => ({
    store: storeFacts(call.input.number('sid'), call),
  }))
  open.get<typeof getSidByCodeApi>('api/user.store.store/getSidByCode', ({ input }) => ({
    data: findStore(platform, input.number('code') - CODES).id,
  }))
  open.get<typeof getSidByImeiApi>('api/user.store.paybill/getSidByImei', ({ input }) => ({
    data: findStore(platform, input.number('imei') - DEVICES).id,
  }))
  post<typeof createPayBillOrderApi>('api/user.store.paybill/submit', ({ input, user }) => {
    const { uid } = user
    const store = findStore(platform, input.number('sid'))
    const price = input.number('price')
    const amount = toCents(price)
    if (amount <= 0) throw new Refusal('请输入金额')
    // A price with a third decimal, such as 12.345, doesn't come back the same from cents and is
    // refused rather than rounded.
    if (toRinggit(amount) !== price) throw new Refusal('金额最多保留两位小数')
    const level = store.traits.vip && memberLevel(platform, user, store)
    // `discount` is the percentage left to pay: at 90, a tenth comes off the amount. Without a
    // level the full amount is due.
    const fee = level ? amount - timesCents(amount, 1 - level.discount / 100) : amount
    // Without a `deadline` this bill never times out.
    const bill = openBill(platform, { type: 'paybill', uid, title: `当面付 ${store.title}`, fee })
    storeBills(platform).push({ uid, sid: store.id, bill })
    return { order_id: bill.id }
  })
  // A bill of another user gets the same answer as one that doesn't exist. Scanning again is fine
  // for the user who already has it.
  post<typeof bindOrderApi>('api/user.store.paybill/bindOrder', call => {
    const { uid } = call.user
    const order = storeBills(platform).find(
      row => row.bill.id === call.input.number('id') && [uid, NOBODY].includes(row.uid),
    )
    if (!order) throw new Refusal('订单不存在')
    // Both have to change: with only the row's, the bill would be listed but refused at the
    // counter.
    order.uid = uid
    order.bill.uid = uid
    const { sid, bill } = order
    return { data: { id: sid, ...storeFacts(sid, call), price: toRinggit(bill.fee) } }
  })

  get<typeof getPaybillOrderListApi>('api/user.order.paybill/list', call => ({
    orders: call.input.page(ordersOf(storeBills(platform), call)).map(({ bill, sid }) => {
      const store = findStore(platform, sid)
      return {
        id: bill.id,
        logo: call.origin + store.logo,
        title: store.title,
        addtime: clock.text(bill.openedAt),
        is_pay: bill.paid ? 1 : 0,
        total_fee: toRinggit(bill.fee),
      }
    }),
  }))
  get<typeof getPaybillOrderDetailApi>('api/user.order.paybill/detail', call => {
    const { bill, sid } = findOrder(storeBills(platform), call)
    return {
      detail: {
        is_pay: bill.paid ? 1 : 0,
        final_fee: toRinggit(bill.fee),
        pay_type_cn: payTypeText(bill),
        addtime: clock.text(bill.openedAt),
        order_sn: bill.sn,
        code_url: bill.paid && `${call.origin}/static/codes/${bill.sn}.svg`,
      },
      store: { title: findStore(platform, sid).title },
    }
  })
}

/**
 * Fees are in cents and ages in days, so 453 is RM23.80 from 36 hours ago. The test user's list
 * starts with it, as the newest.
 */
function seed(platform: Platform) {
  const add = (id: number, sid: number, fee: number, daysAgo: number, unpaid = false) =>
    storeBills(platform).push({
      ...pastOrder(platform, { id, type: 'paybill', title: '当面付', fee, daysAgo, unpaid }),
      sid,
    })
  add(451, 3, 4650, 19)
  add(452, 6, 1250, 7, true)
  add(453, 1, 2380, 1.5)
  // Waits at the counter of store 6.
  const bill = openBill(platform, { id: 454, type: 'paybill', uid: NOBODY, title: '当面付', fee: 3880 })
  // Stays out of the lists until `bindOrder` puts a user in place of `NOBODY`.
  storeBills(platform).push({ uid: NOBODY, sid: 6, bill })
}

export const paybillArea: Area = { calls, seed }
