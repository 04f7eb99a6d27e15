/*
 * Answers the calls a diner makes at a table: a preview of the next order, its submission, and a
 * look at what the table has ordered. Preview and submission both go through openTable, which
 * prices the cart together with the caller's unpaid orders, so they arrive at the same sum from
 * the same state. Submission then closes those unpaid bills and carries their lines into one new
 * order. No state is kept here: orders are found afresh in platform.state by sid and table_id.
 */
import type { CreatedOrder, OpenTableOrder, TableCart, TableOrderPreview } from '@/api/order/create'
import { type Api, type GuestCall, Refusal, type UserCall } from '../api'
import { cartOwner, priceCart } from '../cart'
import { sum, toCents, toRinggit } from '../money'
import { DINE_IN, isCancelled, type Order } from '../orders'
import { createOrder, orderLines } from '../placing'
import type { Platform } from '../platform'
import { priceOf } from '../pricing'
import { takesOrders } from '../records'
import { cartRecord } from './cart'
import { findStore } from './store'

/**
 * The comparison in ordersAt is strict: at 15:00 an order placed at 12:00 no longer counts, one
 * placed at 12:01 does.
 */
const MEAL_TIME = 3 * 3_600_000
const DINE_IN_ONLY = 2

/** A table's order is paid before it is cooked. What was ordered and not paid joins the next order. */
export function tableRoutes({ open, post }: Api, platform: Platform) {
  const { clock } = platform

  const ordersAt = ({ input }: GuestCall) =>
    platform.state.orders.filter(
      order =>
        order.sid === input.number('sid') &&
        order.table === input.number('table_id') &&
        order.placedAt > clock.now() - MEAL_TIME &&
        !isCancelled(platform, order),
    )
  // Another diner's unpaid orders at the same table stay out, so nobody takes over someone else's
  // bill.
  const unpaidBy = (call: UserCall) =>
    ordersAt(call).filter(({ bill, uid }) => !bill.paid && uid === call.user.uid)

  function openTable(call: UserCall) {
    const store = findStore(platform, call.input.number('sid'))
    const table = call.input.number('table_id')
    if (!table) throw new Refusal('请先扫描桌码')
    const cart = priceCart(platform, cartOwner(call), store.id)
    const waiting = unpaidBy(call)
    // The cart total is in ringgit and stored prices are in cents, so only the first is converted:
    // 12.50 in the cart and a waiting order of 800 give 2050.
    const goods = toCents(cart.goodsTotal) + sum(waiting.map(({ price }) => price.goods))
    const price = priceOf({ goods, box: 0, pack: 0, delivery: 0, service: 0 }, [])
    return { store, table, cart, waiting, price }
  }

  post('api/user.store.table/create', (call): TableOrderPreview => {
    const { store, table, cart, price } = openTable(call)
    // With no cart lines the cart key is left out, yet the order can still have a total from
    // waiting orders.
    return {
      ...(cart.lines.length
        ? { cart: { data: cartRecord(platform, cartOwner(call), store.id, call).data } }
        : {}),
      order: {
        serve_fee: 0,
        packing_price: 0,
        box_price: 0,
        total_fee: toRinggit(price.total),
        discount_fee: 0,
        final_fee: toRinggit(price.final),
        data: { extra_fee: [] },
      },
      store: {
        title: store.title,
        logo: call.origin + store.logo,
        selfpickup_type: DINE_IN_ONLY,
        data: { tangshi: { is_ziti: 0 } },
      },
      table: { title: `A${table}`, tablearea: { title: '大厅' } },
      tangshi_setting: { is_ziti: 0, mobile_status: 0, is_custom: 0, order_note_show: 1 },
      is_finishMeal: false,
    }
  })

  post('api/user.store.table/submit', (call): CreatedOrder => {
    const { store, table, cart, waiting, price } = openTable(call)
    const { input, user } = call
    if (!takesOrders(store, clock)) throw new Refusal('店铺休息中，暂时无法下单')
    // The total includes waiting orders, so an empty cart passes while something unpaid is left to
    // submit again.
    if (!price.total) throw new Refusal('购物车是空的，请先选择商品')
    // The refusals come before this, so a refused call leaves the earlier bills open.
    for (const { bill } of waiting) bill.closedAt = clock.now()
    const draft = {
      id: platform.state.nextId(),
      uid: user.uid,
      sid: store.id,
      type: DINE_IN,
      takesAway: false,
      lines: [...waiting.flatMap(({ lines }) => lines), ...orderLines(cart)],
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
    return { order_id: createOrder(platform, draft, cart).id }
  })

  open.get('api/user.store.table/tableShoppingCard', (call): TableCart => {
    // Guests may ask too and get 0 as unpaid. The paid sum covers the whole table, the unpaid one
    // only the caller: if A paid 20 and B owes 15, A sees 20 and 0, B sees 20 and 15.
    const { user } = call
    const orders = ordersAt(call)
    const total = (rows: Order[]) => toRinggit(sum(rows.map(({ price }) => price.final)))
    return {
      batch: orders.map(({ bill, lines }) => ({
        is_pay: bill.paid ? 1 : 0,
        goods: lines.map(line => ({
          thumb: call.origin + line.picture,
          goods_title: line.title,
          goods_options_title: line.spec,
          goods_price: toRinggit(line.price),
          goods_num: line.num,
        })),
      })),
      unpaid_amount: user ? total(unpaidBy({ ...call, user })) : 0,
      paid_amount: total(orders.filter(({ bill }) => bill.paid)),
    }
  })

  // Orders that stay open until the end of the meal; no store takes them.
  post('api/user.store.table/getIngOrder', (): OpenTableOrder => ({ data: false }))
  post('api/user.store.table/addOrder', () => {
    throw new Refusal('餐桌没有进行中的订单')
  })
}
