/*
 * Answers the app's calls about carts: one store's cart, changes to it, and the overview of all of
 * a user's carts. Reading a store's cart goes through cartOwner and may mean a table's shared
 * cart, while changes and the overview use the user's id as the owner. Prices are worked out by
 * priceCart on each read, and cartRecord turns its numbers into the text that the app expects. The
 * overview also carries a reminder of an unpaid order.
 */
import type { CartList, UnpaidOrder } from '@/api/cart'
import type { CartLine, StoreCart } from '@/api/store'
import type { Api, GuestCall } from '../../kit/api'
import { sum, written, writtenCents } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { orders } from '../orders/orders'
import { cartLines, cartOwner, countGoods, dropLines, priceCart, setCart, stepCart } from './cart'
import { storeById } from './catalog'
import { isInBusiness } from './records'
import { unitPrice } from './specs'
import { cartIdOf } from './table-phones'

/** A store's cart as the app reads it. */
export function cartRecord(
  platform: Platform,
  owner: string,
  sid: number,
  call: GuestCall,
): StoreCart & { data: CartLine[][] } {
  const { origin } = call
  const { lines, goodsTotal, boxTotal } = priceCart(platform, owner, sid)
  // The boxes are not part of the price; whoever needs the full sum adds box_price. In each line,
  // old_price is the current price plus the reduction on the goods, so extras for a choice stay
  // in: usual price 12, now 10, line at 11.5 gives 13.5.
  return {
    id: cartIdOf(call),
    price: written(goodsTotal),
    cart_price: written(goodsTotal),
    box_price: written(boxTotal),
    discount_by_num_id: 0,
    discount_by_num_price: '0.00',
    encrypted_data: '',
    data: lines.map(({ line, goods, title, price, total }) => [
      {
        cid: goods.cid,
        sid,
        goods_id: goods.id,
        option_id: line.choice || '0',
        title: goods.title,
        thumb: origin + goods.picture,
        option_title: title,
        num: line.num,
        price: written(price),
        old_price: written(price + Math.max(0, (goods.oldPrice || goods.price) - unitPrice(goods))),
        total_discount_price: written(total),
        caigou_discount_price: written(price),
        bargain_type: goods.specialPrice ? 'bargain' : '',
        origin_discount_num: 0,
        is_single_no_delivery: 0,
        buy_limit: goods.buyLimit,
      },
    ]),
  }
}

const HOUR = 3_600_000

/**
 * The order that the user left unpaid today, at one store or at several; after a deadline its goods are only to
 * be had anew. Once they are in the cart again or were ordered again, there is nothing left to remind of.
 */
function unpaidOrder(platform: Platform, uid: number): UnpaidOrder | undefined {
  const now = platform.clock.now()
  const own = orders(platform).filter(order => order.uid === uid)
  // The last 24 hours count, not the calendar day.
  const unpaid = own.filter(
    ({ bill, placedAt }) => !bill.paid && !bill.closedAt && placedAt > now - 24 * HOUR,
  )
  // Takes the last in the list as the newest, so orders have to be added in the order of time.
  const last = unpaid.at(-1)
  if (!last) return undefined
  // Orders with the same group are reminded of as one, with their lines and fees put together.
  const together = last.group ? unpaid.filter(({ group }) => group === last.group) : [last]
  const lines = together.flatMap(({ sid, lines }) => lines.map(line => ({ ...line, sid })))
  const later = own.slice(own.indexOf(last) + 1).flatMap(({ lines }) => lines)
  // Only the goods are compared: the same goods with another choice count as taken.
  const taken = new Set([...cartLines(platform, String(uid)), ...later].map(({ goodsId }) => goodsId))
  // One missing item is enough for a reminder: with goods 3 and 8 left unpaid and only 3 back in
  // the cart, the whole order is still offered.
  if (lines.every(({ goodsId }) => taken.has(goodsId))) return undefined
  // Never less than one hour: 20 minutes would round to 0 and become 1, and 90 minutes become 2.
  // The fee is the one fixed in the orders, not today's price.
  return {
    hours: Math.max(1, Math.round((now - last.placedAt) / HOUR)),
    final_fee: writtenCents(sum(together.map(({ price }) => price.final))),
    goods_title: lines.map(({ title }) => title).join('、'),
    options: lines.map(({ sid, goodsId, choice = '', num }) => ({
      sid,
      goods_id: goodsId,
      option_id: choice,
      num,
    })),
  }
}

export function cartCalls({ open, get, post }: Api, platform: Platform) {
  open.get('api/user.store.goods/cartIndex', call => ({
    cart: cartRecord(platform, cartOwner(call), call.input.number('sid'), call),
  }))
  open.get('api/user.store.goods/cartOption', call => {
    // Keyed by choice below, so of two lines with the same choice the later one would win.
    const lines = cartLines(platform, cartOwner(call), call.input.number('sid'))
    const chosen = lines.filter(({ goodsId }) => goodsId === call.input.number('goods_id'))
    return { cartOptions: Object.fromEntries(chosen.map(({ choice, num }) => [choice, { num }])) }
  })

  // These change the user's own cart, wherever the user sits.
  post('api/user.store.goods/cart', ({ user, input }) => ({
    num: stepCart(platform, String(user.uid), input),
  }))
  // Sets the amount instead of stepping it; 0 takes the line out.
  post('api/user.store.goods/updateCart', ({ user, input }) => ({
    num: setCart(platform, String(user.uid), input),
  }))
  get('api/user.store.goods/truncate', ({ user, input }) =>
    dropLines(platform, cartLines(platform, String(user.uid), input.number('sid'))),
  )

  // Open to guests, who have no cart of their own here and get 0.
  open.get('api/user.cart.cart/count', ({ user }) => ({
    cartTotal: user ? countGoods(cartLines(platform, String(user.uid))) : 0,
  }))
  get('api/user.cart.cart/list', (call): CartList => {
    const owner = String(call.user.uid)
    const sids = new Set(cartLines(platform, owner).map(({ sid }) => sid))
    // Stores that can't be found any more fall out instead of failing the whole list. The onetouch
    // status below looks at all the stores left, not just those on the page.
    const stores = [...sids].flatMap(sid => storeById(platform, sid) ?? [])
    return {
      cartsInfo: call.input.page(stores, 20).map(store => {
        const { price, box_price, data } = cartRecord(platform, owner, store.id, call)
        // Here the price is the usual one, beside what the goods cost now.
        const lines = data.map(group =>
          group.map(line => ({ ...line, price: line.old_price ?? line.price, discount_price: line.price })),
        )
        // The sums arrive as text, so they are turned into numbers first; with + alone, "10.00"
        // and "1.00" would be joined.
        return {
          sid: store.id,
          storeName: store.title,
          logo: call.origin + store.logo,
          is_rest: store.traits.resting ? 1 : 0,
          is_in_business: isInBusiness(store, platform.clock) ? 1 : 0,
          final_fee: written(Number(price) + Number(box_price)),
          cart: { box_price, data: lines },
        }
      }),
      onetouch: { status: stores.length > 1 ? 1 : 0 },
      lastOrderInfo: unpaidOrder(platform, call.user.uid),
    }
  })
}
