/*
 * Serves ordering from a table: a cart, the orders made from it and what is still owed. The
 * preview, submit, getIngOrder and addOrder calls each start with openTable, which reads the cart
 * and the unpaid orders afresh and prices them together. From there submit makes a new order that
 * swallows the unpaid ones, while addOrder extends the one open order of a store that is paid
 * after the meal. Changes to the cart and orders are followed by tellTable, so that the table's
 * phones hear of them.
 */
import type { CreatedOrder, OpenTableOrder, TableCart, TableOrderPreview } from '@/api/order/create'
import { type Api, type GuestCall, Refusal, type UserCall } from '../../kit/api'
import { sum, toCents, written, writtenCents } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { closeCancelled, DINE_IN, isCancelled, type Order, orders } from '../orders/orders'
import { priceOf } from '../orders/pricing'
import { concerns } from '../payments/bills'
import { cartOwner, priceCart, stepCart } from '../stores/cart'
import { cartRecord } from '../stores/cart-calls'
import { findStore, type Store } from '../stores/catalog'
import { takesOrders } from '../stores/records'
import { tellTable } from '../stores/table-phones'
import { checkGoods } from './checkout'
import { addToOrder, createOrder, orderLines, roundsOf } from './placing'

/**
 * Three hours, used in two ways that belong together: how far back a table's orders are looked
 * for, and how long an order paid after the meal may stay unpaid. Such an order thus drops out of
 * sight just when its bill is due.
 */
const MEAL_TIME = 3 * 3_600_000
const DINE_IN_ONLY = 2
const BOTH = 3
const TAKE_AWAY = 1

/**
 * Most tables pay an order before it is cooked; what was ordered and not paid joins the next order. At some
 * stores one order grows through the meal and is paid at its end.
 */
export function tableCalls({ open, post }: Api, platform: Platform) {
  const { clock } = platform

  // The table's current orders, paid or not. The age limit keeps those of earlier guests out.
  const ordersAt = ({ input }: GuestCall) =>
    orders(platform).filter(
      order =>
        order.sid === input.number('sid') &&
        order.table === input.number('table_id') &&
        order.placedAt > clock.now() - MEAL_TIME &&
        !isCancelled(platform, order),
    )
  const unpaidAt = (call: GuestCall) => ordersAt(call).filter(({ bill }) => !bill.paid)
  /** At the end of a meal any guest may pay for all. */
  const owedBy = (call: UserCall, { traits }: Store) =>
    unpaidAt(call).filter(({ uid }) => traits.table?.paysAfterMeal || uid === call.user.uid)

  function openTable(call: UserCall) {
    const store = findStore(platform, call.input.number('sid'))
    const table = call.input.number('table_id')
    if (!table) throw new Refusal('请先扫描桌码')
    const terms = store.traits.table ?? {}
    const cart = priceCart(platform, cartOwner(call), store.id)
    const waiting = owedBy(call, store)
    // Set only where the meal is paid at its end. The first unpaid order then takes all additions,
    // whoever placed it; elsewhere this is undefined and submit goes ahead.
    const growing = terms.paysAfterMeal ? waiting[0] : undefined
    // Submitting merges the waiting orders, so their goods count here: a cart of 18.00 and a
    // waiting order of 2200 cents make 4000. The total can be above zero with an empty cart.
    const goods = toCents(cart.goodsTotal) + sum(waiting.map(({ price }) => price.goods))
    // Packing is charged once for the merged order, not once for each order that went into it.
    const pack = call.input.number('ziti_type') === TAKE_AWAY ? toCents(terms.packing ?? 0) : 0
    const price = priceOf({ goods, box: 0, pack, delivery: 0, service: 0 }, [])
    return { store, table, terms, cart, waiting, growing, price }
  }

  // Only the cart is checked against the stock, not the lines of waiting orders.
  function checkTable({ store, cart }: ReturnType<typeof openTable>) {
    if (!takesOrders(store, clock)) throw new Refusal('店铺休息中，暂时无法下单')
    checkGoods(clock, { store, cart })
  }

  post('api/user.store.table/cart', call => {
    const num = stepCart(platform, cartOwner(call), call.input)
    tellTable(platform, call)
    return { num }
  })
  post('api/user.store.table/create', (call): TableOrderPreview => {
    const { store, table, terms, cart, price } = openTable(call)
    // A packing price is what lets a table take food away; without one, or with 0, the app is told
    // that the store is dine-in only.
    const takesAway = terms.packing ? 1 : 0
    return {
      ...(cart.lines.length
        ? { cart: { data: cartRecord(platform, cartOwner(call), store.id, call).data } }
        : {}),
      order: {
        serve_fee: '0.00',
        // Added by the app once the user takes the food away
        packing_price: written(terms.packing ?? 0),
        box_price: '0.00',
        total_fee: writtenCents(price.total),
        discount_fee: '0.00',
        final_fee: writtenCents(price.final),
        data: { extra_fee: [] },
      },
      store: {
        title: store.title,
        logo: call.origin + store.logo,
        selfpickup_type: takesAway ? BOTH : DINE_IN_ONLY,
        data: { tangshi: { is_ziti: takesAway } },
      },
      table: { title: `A${table}`, tablearea: { title: '大厅' } },
      tangshi_setting: {
        is_ziti: takesAway,
        mobile_status: terms.asksPhone ? 1 : 0,
        is_custom: terms.question ? 1 : 0,
        custom_title: terms.question ?? '',
        order_note_show: 1,
      },
      is_finishMeal: Boolean(terms.paysAfterMeal),
    }
  })

  post('api/user.store.table/submit', (call): CreatedOrder => {
    const opened = openTable(call)
    const { store, table, terms, cart, waiting, growing, price } = opened
    const { input, user } = call
    if (growing) throw new Refusal('餐桌已有进行中的订单，请直接加菜')
    // This looks at the merged goods, so a user with an empty cart can still submit what was
    // ordered earlier and not paid.
    if (!price.goods) throw new Refusal('购物车是空的，请先选择商品')
    // The checks come before the waiting bills are closed, so a refusal leaves those orders as
    // they were.
    checkTable(opened)
    // The old bills have to be closed before createOrder runs, because it takes stock for their
    // lines again. Otherwise the same goods would be held and owed twice.
    for (const { bill } of waiting) bill.closedAt = clock.now()
    // What they held back is ordered anew.
    closeCancelled(platform)
    // The old lines keep their rounds and come first. With nothing waiting the cart becomes round
    // 0; after one earlier round it becomes round 1.
    const before = waiting.flatMap(({ lines }) => lines)
    const draft = {
      id: platform.nextId(),
      uid: user.uid,
      sid: store.id,
      type: DINE_IN,
      takesAway: input.number('ziti_type') === TAKE_AWAY,
      lines: [...before, ...orderLines(cart, roundsOf(before).length)],
      price,
      dueAt: clock.now(),
      day: '',
      time: clock.text().slice(11, 16),
      mobile: input.text('mobile', user.mobile),
      note: input.text('note'),
      people: Math.max(1, input.number('person_num')),
      table,
      benefits: [],
    }
    // Passing undefined makes createOrder use its default, PAYMENT_TIME.
    const order = createOrder(platform, draft, cart, terms.paysAfterMeal ? MEAL_TIME : undefined)
    // Payment comes later and through another call, so this one is kept to reach the right table.
    // Since addToOrder keeps the same bill, the callback outlives additions.
    order.bill.onPaid = () => tellTable(platform, call)
    tellTable(platform, call)
    return { order_id: order.id }
  })

  // Each round of each order becomes one batch. Its is_pay is 0 while unpaid, 1 when paid and the
  // order had a single round, and 2 when paid after several. Someone without a user sees 0.00 as
  // unpaid, as owedBy needs to know who asks.
  open.get('api/user.store.table/tableShoppingCard', (call): TableCart => {
    const { user } = call
    const store = findStore(platform, call.input.number('sid'))
    // Within this call the name hides the imported orders: it holds only those of this table.
    const orders = ordersAt(call)
    const total = (rows: Order[]) => writtenCents(sum(rows.map(({ price }) => price.final)))
    return {
      batch: orders.flatMap(({ bill, lines }) =>
        roundsOf(lines).map((round, _, { length }) => ({
          is_pay: bill.paid ? (length > 1 ? 2 : 1) : 0,
          goods: round.map(line => ({
            thumb: call.origin + line.picture,
            goods_title: line.title,
            goods_options_title: line.spec,
            goods_price: writtenCents(line.price),
            goods_num: line.num,
          })),
        })),
      ),
      unpaid_amount: user ? total(owedBy({ ...call, user }, store)) : '0.00',
      paid_amount: total(orders.filter(({ bill }) => bill.paid)),
    }
  })

  // Answers with data false at stores that are paid before cooking, and also once the open order
  // is paid. Otherwise it does more than read: a user whom the bill doesn't concern yet is added
  // to its guests.
  post('api/user.store.table/getIngOrder', (call): OpenTableOrder => {
    const { growing } = openTable(call)
    if (!growing) return { data: false }
    const { id, bill, lines, price } = growing
    // Whoever sits at the table may pay for it.
    if (!concerns(bill, call.user)) bill.guests = [...(bill.guests ?? []), call.user.uid]
    return {
      id,
      data: { person_num: growing.people },
      order_items: lines.map(({ title, num }) => ({ goods_title: title, goods_num: num })),
      total_fee: writtenCents(price.total),
      final_fee: writtenCents(price.final),
    }
  })
  // Once the open order is paid it no longer counts as growing, so further dishes need a new
  // submit.
  post('api/user.store.table/addOrder', call => {
    const opened = openTable(call)
    if (!opened.growing) throw new Refusal('餐桌没有进行中的订单')
    if (!opened.cart.lines.length) throw new Refusal('购物车是空的，请先选择商品')
    checkTable(opened)
    // The order found by openTable is the stored one itself, so changing it in place is enough.
    addToOrder(platform, opened.growing, opened.cart)
    tellTable(platform, call)
  })
}
