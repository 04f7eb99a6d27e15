// Store orders as they travel to the app.
import type { OrderLogEntry, StoreOrder, StoreOrderDetail, StoreOrderRow } from '@/api/order'
import type { GuestCall } from '../../kit/api'
import { sum, writtenCents } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { addressLine } from '../accounts/addresses'
import { mealRecord } from '../group-meals/meals'
import { METHOD_NAMES } from '../payments/bills'
import { type Store, storeById } from '../stores/catalog'
import { kindOf, takesOrders } from '../stores/records'
import { lockerChannel, lockerCode, lockerPlace } from './locker'
import { awaitsRefund, canApplyRefund, DELIVERY, type Order, stageOf, stagesOf } from './orders'

/**
 * An order picks its entry by id modulo the list length, so the same order keeps the same rider on
 * each request without anything being stored. Adding, removing or reordering entries gives
 * existing orders another rider.
 */
const RIDERS: [name: string, mobile: string][] = [
  ['黄志强', '0162837465'],
  ['Muhammad Faiz', '0173928475'],
  ['李俊杰', '0125849302'],
  ['Siva Kumar', '0149283746'],
  ['吴家豪', '0118374652'],
]
/**
 * Takes objects as well as booleans: a bill's payment or an order's review counts as 1 by merely
 * existing, while undefined, 0 and an empty string give 0.
 */
const flag = (value: unknown) => (value ? 1 : 0)

/** What the row of a list and the order itself share. */
function sharedFields(platform: Platform, order: Order) {
  // The stage is worked out from the clock at this moment and never stored, so two requests for
  // one unchanged order can report different statuses.
  const { status, text } = stageOf(platform, order)
  // Both callers spread this first and then overwrite total_fee, which here is the amount before
  // discounts for one order. A ziti_type of 0 marks delivery; the other types give 1 when the food
  // is taken away and 2 when it is eaten there.
  return {
    id: order.id,
    is_pay: flag(order.bill.paid),
    is_comment: flag(order.review),
    order_type: order.type,
    ziti_type: order.type === DELIVERY ? 0 : order.takesAway ? 1 : 2,
    status,
    total_fee: writtenCents(order.price.total),
    consumer_is_can_applyrefund: flag(canApplyRefund(platform, order)),
    refund_status: flag(awaitsRefund(platform, order)),
    custom_status_text: text ?? '',
  }
}

/**
 * An order whose store can't be found still gets a row, with title, logo and store left undefined,
 * whereas orderDetail answers undefined for the whole order.
 */
export function orderRow(platform: Platform, order: Order, { origin }: GuestCall): StoreOrderRow {
  const store = storeById(platform, order.sid)
  // The shared fields have to come first so that the later total_fee wins: with a total of 2400
  // cents and 300 off, the row shows 2100. Under goods, the options key is the line's position in
  // the order, so the second line sits under 1.
  return {
    ...sharedFields(platform, order),
    // A list shows the one amount that the user pays.
    total_fee: writtenCents(order.price.final),
    sid: order.sid,
    title: store?.title,
    logo: store && origin + store.logo,
    store: store && {
      is_rest: flag(!takesOrders(store, platform.clock)),
      is_in_business: flag(takesOrders(store, platform.clock)),
      custom_links: store.traits.link ?? '',
      is_haodian: kindOf(store),
    },
    addtime: platform.clock.text(order.placedAt),
    goods: order.lines.map(({ goodsId, title, picture, num }, place) => ({
      goods_id: goodsId,
      options: { [place]: { title, thumb: origin + picture, num } },
    })),
    is_clothes: 0,
    clothes: { delivery_status_cn: '' },
  }
}

/** Where the order's rider is: on the way between store and user, as far as the time tells. */
function riderOf(platform: Platform, order: Order, store: Store): StoreOrderDetail['deliveryer'] {
  // Searching backwards finds the latest stage that names a rider, so a delivered order still
  // shows one although its last stage has none. Nothing is found until 105 seconds after
  // preparation begins, when the first such stage is reached.
  const picked = stagesOf(platform, order).findLast(({ rider }) => rider)
  const rider = RIDERS[order.id % RIDERS.length]
  // Stores with their own riders pass through the same stages, but no rider from the list is
  // reported for them.
  if (!picked || !rider || store.traits.ownRiders) return undefined
  const [title, mobile] = rider
  // Ids start at 1, one above the list index: order 113 gives 113 % 5 = 3, so it gets the fourth
  // entry and id 4.
  return { id: 1 + (order.id % RIDERS.length), title, mobile }
}

/**
 * Spread into the detail only while the current stage is inLocker; otherwise orderDetail sends
 * lock_status 0 alone. A refund request copies the last stage, so these fields stay until the
 * refund is done.
 */
function lockerFields(order: Order, origin: string): Partial<StoreOrder> {
  return {
    lock_status: 1,
    lock_result: {
      ...lockerChannel(order),
      channel_name: String(lockerChannel(order).channel),
      areaInfo: { title: lockerPlace(order) },
      mobile_tail: lockerCode(order),
    },
    qrcode: `${origin}/static/codes/${order.bill.sn}.svg`,
  }
}

/** An order, or several that were ordered together and are shown as one. */
export function orderDetail(
  platform: Platform,
  orders: [Order, ...Order[]],
  { input, origin }: GuestCall,
): StoreOrderDetail | undefined {
  // The first order speaks for the group: status, refund flags, address, bill, note, table and
  // rider come from it alone. Only amounts, lines and discounts are gathered from all the orders.
  const [order] = orders
  const store = storeById(platform, order.sid)
  if (!store) return undefined
  const stage = stageOf(platform, order)
  const { address, bill } = order
  // Adds up one price field over the orders while still in whole cents and turns it into text
  // last, so 1250 and 830 are summed as 2080 rather than as formatted strings. For a single order
  // it is simply that order's own amount.
  const total = (
    name: 'total' | 'discount' | 'final' | 'goods' | 'delivery' | 'box' | 'pack' | 'extras' | 'service',
  ) => writtenCents(sum(orders.map(row => row.price[name])))
  // The cart and the goods list below are both built from this array, so they hold the same lines
  // in the same sequence.
  const lines = orders.flatMap(row => row.lines)
  // Order matters within this object: id and total_fee must follow the shared fields to replace
  // them, and the id echoes the requested one, which may be a group's. The meal record is spread
  // last, so its keys win over top-level ones of the same name.
  return {
    order: {
      ...sharedFields(platform, order),
      // Whoever asks for one store's part pays and cancels it alone.
      id: input.number('id'),
      ordersn: bill.sn,
      serial_sn: String(order.serial),
      ...(order.groupMeal && { is_spellrice: 1, spellrice_serial_sn: String(order.serial) }),
      delivery_status: stage.rider ?? 0,
      pay_type_cn: bill.paid ? (METHOD_NAMES[bill.paid.method] ?? '在线支付') : '未支付',
      total_fee: total('total'),
      discount_fee: total('discount'),
      final_fee: total('final'),
      price: total('goods'),
      delivery_fee: total('delivery'),
      box_price: total('box'),
      packing_price: '0.00',
      pack_fee: total('pack'),
      extra_fee: total('extras'),
      store_extra_fee: total('service'),
      is_room_service: order.isVisit ? 1 : 0,
      delivery_day: order.day,
      delivery_time: order.time,
      username: address?.realname ?? '',
      sex: address?.sex ?? '',
      mobile: address?.mobile ?? order.mobile,
      address: address ? addressLine(address) : '',
      note: order.note,
      person_num: order.people,
      ...(order.table ? { table: { id: order.table, title: `A${order.table}` } } : {}),
      ...(stage.inLocker ? lockerFields(order, origin) : { lock_status: 0 }),
      data: {
        cart: lines.map(line => ({
          options: [
            {
              goods_id: line.goodsId,
              title: line.title,
              thumb: origin + line.picture,
              option_title: line.spec,
              price: writtenCents(line.price),
              num: line.num,
            },
          ],
        })),
      },
    },
    store: {
      id: store.id,
      title: store.title,
      telephone: store.telephone,
      address: `吉隆坡${store.address}`,
      logo: origin + store.logo,
      cn: { pack_fee: '包装费' },
      pageShowType: store.traits.layout ?? 1,
      is_haodian: kindOf(store),
      delivery_title: store.traits.ownRiders ? '商家自送' : 'Korrin配送',
    },
    goods: lines.map(line => ({
      thumb: origin + line.picture,
      goods_title: line.title,
      goods_options_title: line.spec,
      goods_price: writtenCents(line.price),
      goods_num: line.num,
    })),
    log: { note: stage.info },
    deliveryer: order.type === DELIVERY ? riderOf(platform, order, store) : undefined,
    send_platform: 'Korrin',
    activityed: orders.flatMap(row =>
      row.price.discounts.map(({ name, fee }) => ({ name, fee: writtenCents(fee) })),
    ),
    is_finishMeal: order.table && store.traits.table?.paysAfterMeal ? 1 : 0,
    is_clothes: 0,
    clothes: { delivery_status_cn: '' },
    ...mealRecord(platform, order, origin),
  }
}

/** The newest first, with the reminders between. */
export function orderLog(platform: Platform, order: Order): OrderLogEntry[] {
  const reminders = order.reminders.map(at => ({ at, info: '用户催单' }))
  // Stages arrive oldest first and the sort keeps equal times in place, so reversing beforehand
  // puts the later of two simultaneous entries on top. Reminders were appended after the stages
  // and therefore stand above a stage of the same moment.
  return [...stagesOf(platform, order), ...reminders]
    .toReversed()
    .toSorted((a, b) => b.at - a.at)
    .map(({ at, info }) => ({ info, time: platform.clock.text(at) }))
}
