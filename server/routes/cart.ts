/*
 * Serves the cart routes: reading, changing and emptying a store's cart, and listing the user's
 * carts over all stores. cartOwner decides whose cart a call means, the functions of the cart
 * module do the counting and pricing, and cartRecord shapes the result for the app. Routes on open
 * also answer guests; the others rely on a signed-in user.
 */
import type { CartList } from '@/api/cart'
import type { CartLine, StoreCart } from '@/api/store'
import type { Api, GuestCall } from '../api'
import { cartLines, cartOwner, countGoods, priceCart, setCart, stepCart } from '../cart'
import type { Platform } from '../platform'
import { isInBusiness } from '../records'
import { round, unitPrice } from '../specs'

/** A store's cart as the app reads it. */
export function cartRecord(
  platform: Platform,
  owner: string,
  sid: number,
  { origin, user }: GuestCall,
): StoreCart & { data: CartLine[][] } {
  // Each line goes out as a list of its own with one entry. old_price adds the goods' reduction to
  // the price of the choice: with an old price of 18, a unit price of 15 and a line at 16.5, it is
  // 19.5. A negative reduction counts as 0.
  const { lines, goodsTotal, boxTotal } = priceCart(platform, owner, sid)
  return {
    // Around a table every phone has its own number for the cart, by which it knows its own changes.
    id: user?.uid ?? 0,
    price: goodsTotal,
    cart_price: goodsTotal,
    box_price: boxTotal,
    discount_by_num_id: 0,
    discount_by_num_price: 0,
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
        price,
        old_price: round(price + Math.max(0, (goods.oldPrice || goods.price) - unitPrice(goods))),
        total_discount_price: total,
        caigou_discount_price: price,
        bargain_type: goods.specialPrice ? 'bargain' : '',
        origin_discount_num: 0,
        is_single_no_delivery: 0,
        buy_limit: goods.buyLimit,
      },
    ]),
  }
}

export function cartRoutes({ open, get, post }: Api, platform: Platform) {
  open.get('api/user.store.goods/cartIndex', call => ({
    cart: cartRecord(platform, cartOwner(call), call.input.number('sid'), call),
  }))
  // Answers how many of one goods are in the cart for each choice, keyed by the choice.
  open.get('api/user.store.goods/cartOption', call => {
    const lines = cartLines(platform, cartOwner(call), call.input.number('sid'))
    const chosen = lines.filter(({ goodsId }) => goodsId === call.input.number('goods_id'))
    return { cartOptions: Object.fromEntries(chosen.map(({ choice, num }) => [choice, { num }])) }
  })

  post('api/user.store.goods/cart', call => ({ num: stepCart(platform, cartOwner(call), call.input) }))
  post('api/user.store.table/cart', call => {
    // The news goes out after the change, so a refused step tells the other phones nothing.
    // current_cart_id is the uid, the same number that cartRecord gives as the cart's id.
    const num = stepCart(platform, cartOwner(call), call.input)
    platform.tell({
      type: 'update_cart',
      table_id: call.input.number('table_id'),
      current_cart_id: call.user.uid,
    })
    return { num }
  })
  post('api/user.store.goods/updateCart', call => ({ num: setCart(platform, cartOwner(call), call.input) }))
  get('api/user.store.goods/truncate', call => {
    // The whole list is replaced, so code that kept the old array would still see the removed
    // lines.
    const lines = cartLines(platform, cartOwner(call), call.input.number('sid'))
    platform.state.cartLines = platform.state.cartLines.filter(line => !lines.includes(line))
  })

  open.get('api/user.cart.cart/count', ({ user }) => ({
    cartTotal: user ? countGoods(cartLines(platform, String(user.uid))) : 0,
  }))
  get('api/user.cart.cart/list', (call): CartList => {
    // Uses the uid itself rather than cartOwner, as the count above does.
    const owner = String(call.user.uid)
    const sids = new Set(cartLines(platform, owner).map(({ sid }) => sid))
    // Stores that no longer exist drop out here. onetouch below counts the rest before paging, so
    // it doesn't depend on the page asked for.
    const stores = [...sids].flatMap(sid => platform.state.store(sid) ?? [])
    return {
      cartsInfo: call.input.page(stores, 20).map(store => {
        // Goods and boxes together make final_fee: 47.7 and 1.5 give 49.2, rounded because decimal
        // sums can drift.
        const { price, box_price, data } = cartRecord(platform, owner, store.id, call)
        return {
          sid: store.id,
          storeName: store.title,
          logo: call.origin + store.logo,
          is_rest: store.traits.resting ? 1 : 0,
          is_in_business: isInBusiness(store, platform.clock) ? 1 : 0,
          final_fee: round(Number(price) + Number(box_price)),
          cart: { box_price, data },
        }
      }),
      onetouch: { status: stores.length > 1 ? 1 : 0 },
      lastOrderInfo: null,
    }
  })
}
