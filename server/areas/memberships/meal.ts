/*
 * Sells a membership that consists of red packets, along with add-on packs for those who are
 * already members. Both kinds of order go through openOrder, which only opens a bill; the packets
 * are given when it is paid. Whether someone is a member is asked of membershipEnd each time, so
 * an order still unpaid changes nothing.
 */
import type * as client from '@/api/meal-redpacket'
import type { cancelTcOrderApi } from '@/api/order/operation'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import { toCents } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { ADD_ONS, givePackets, membershipEnd, PACKAGE, packetsOf } from '../benefits/meal-packs'
import { UPGRADE } from '../benefits/start'
import { settings } from '../dev/settings'
import { findBills, isPaid, openBill, PAYMENT_TIME } from '../payments/bills'
import { stores } from '../stores/catalog'
import { storeRow } from '../stores/records'

/**
 * Bills are opened and looked up under this type, so both places must use the same one.
 */
const BILL_TYPE = 'mealRedpacket'
const PACKAGE_ID = 1

/** The membership with monthly red packets, bought by itself; the checkout sells it too. */
export function mealCalls({ open, post }: Api, platform: Platform) {
  const { clock } = platform
  const ORDERS = 'api/user.mealRedpacket.meal_redpacket_order'
  // An end of 0 stands for no membership. The uid may be undefined, as the open calls also answer
  // visitors who are not signed in.
  const isMember = (uid?: number) => membershipEnd(platform, uid) > 0

  open.get<typeof client.getMealRedpacket>('api/user.mealRedpacket.meal_redpacket/index', call => ({
    status: settings(platform).mealMembership ? 1 : 2,
    mealRedpacket: {
      id: PACKAGE_ID,
      data: {
        redpackets: packetsOf(PACKAGE),
        params: { new_person_price: PACKAGE.price, price: PACKAGE.regular },
      },
    },
    dosages: ADD_ONS.map(({ name, discount, number, price, regular }) => ({
      name,
      discount,
      number,
      price,
      origin_price: regular,
    })),
    can_buy_meal_redpacket: !isMember(call.user?.uid),
    exchanges: {
      stores: stores(platform)
        .filter(({ id }) => id === UPGRADE.sid)
        .map(store => storeRow(store, call, clock)),
    },
  }))
  open.get<typeof client.checkSvipApi>(`${ORDERS}/checkSvip`, ({ user }) => {
    // No membership gives an empty text instead of a date; otherwise the first ten characters of
    // the time are sent.
    const end = membershipEnd(platform, user?.uid)
    return { data: end ? clock.text(end).slice(0, 10) : '' }
  })

  // Takes undefined as a pack so that callers can pass a failed lookup straight in and have it
  // refused here. Add-on orders must name the package's id as well.
  function openOrder({ user, input }: UserCall, pack: typeof PACKAGE | undefined) {
    if (!pack || input.number('mealRedpacket_id') !== PACKAGE_ID) throw new Refusal('套餐不存在或已下架')
    const { id } = openBill(platform, {
      type: BILL_TYPE,
      uid: user.uid,
      title: pack.name,
      fee: toCents(pack.price),
      deadline: clock.now() + PAYMENT_TIME,
      // The pack chosen at the time of the order is the one given on payment.
      onPaid: () => givePackets(platform, user.uid, pack),
    })
    return { data: { id } }
  }
  post<typeof client.createOrderTcRedpacket>(`${ORDERS}/createOrder`, call => {
    if (isMember(call.user.uid)) throw new Refusal('本月次数已用完')
    return openOrder(call, PACKAGE)
  })
  post<typeof client.createOrderJlRedpacket>(`${ORDERS}/createAddOrder`, call => {
    if (!isMember(call.user.uid)) throw new Refusal('需先开通会员才可购买加量红包')
    // The index is a position in the dosages list sent by the index call, so both must follow the
    // order of ADD_ONS. A missing index becomes -1, which finds nothing and is refused.
    return openOrder(call, ADD_ONS[call.input.number('dosages_index', -1)])
  })
  post<typeof cancelTcOrderApi>(`${ORDERS}/cancelOrder`, ({ user, input }) => {
    // Bills of other users are dropped first, so a foreign order is refused as not existing.
    const bills = findBills(platform, BILL_TYPE, input.number('order_id')).filter(
      ({ uid }) => uid === user.uid,
    )
    if (!bills.length) throw new Refusal('订单不存在')
    if (isPaid(bills)) throw new Refusal('订单已支付，无法取消')
    // ??= keeps the first closing time when an order is cancelled twice.
    for (const bill of bills) bill.closedAt ??= clock.now()
  })
}
