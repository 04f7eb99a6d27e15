/*
 * Turns a store's cart into an order sent by post. Both the preview and the submission go through
 * openParcel, so they price the same cart and freight in the same way. Submitting then applies the
 * stricter checks, opens a bill, records the purchase and clears the bought lines. A chain id in
 * the call can change whether an address or a remark is needed.
 */
import type * as client from '@/api/order/mall'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import { sum, toCents, written, writtenCents } from '../../kit/money'
import { distanceBetween } from '../../kit/places'
import type { Platform } from '../../kit/platform'
import { type Address, addressesOf } from '../accounts/addresses'
import { checkGoods } from '../checkout/checkout'
import { orderLines } from '../checkout/placing'
import { openBill } from '../payments/bills'
import { dropLines, priceCart } from '../stores/cart'
import { findStore, type Store } from '../stores/catalog'
import { chainOf, checkChain } from './chains'
import { mallPurchases } from './orders'

/** Cents for a parcel to the store's neighbourhood, and for each further stretch of the way */
const FREIGHT = 600
/**
 * Freight is in cents; the two distances below are in the unit that distanceBetween returns.
 */
const FURTHER = 200
const NEIGHBOURHOOD = 3000
const STRETCH = 5000

const chainConfig = ({ input }: UserCall) => chainOf(input.number('jielong_id'))?.config

/**
 * A begun stretch counts in full. A distance of 9000 lies 6000 beyond the neighbourhood, which is
 * 1.2 stretches and so 2, giving 600 + 2 * 200 = 1000 cents. Up to 3000 the base of 600 applies.
 * Without an address the freight is 0.
 */
function freightTo(store: Store, address?: Address) {
  if (!address) return 0
  const further = Math.max(0, distanceBetween(store, address) - NEIGHBOURHOOD)
  return FREIGHT + Math.ceil(further / STRETCH) * FURTHER
}

/** A store's cart, priced as a parcel to the address of the call. */
function openParcel(platform: Platform, call: UserCall) {
  const { input, user } = call
  const store = findStore(platform, input.number('sid'))
  const cart = priceCart(platform, String(user.uid), store.id)
  if (!cart.lines.length) throw new Refusal('购物车是空的，请先选择商品')
  // Without a chain the config is undefined, which is not 0, so an ordinary order needs an
  // address. Only a chain that sets is_address to 0 lifts this.
  const needsAddress = chainConfig(call)?.is_address !== 0
  const address = needsAddress
    ? addressesOf(platform, user).find(({ id }) => id === input.number('address_id'))
    : undefined
  return { store, cart, needsAddress, address, freight: freightTo(store, address) }
}

export function mallCheckoutCalls({ get, post }: Api, platform: Platform) {
  post<typeof client.getOrderPreInfoApi>('api/user.order.mall_order_create/indexBefore', call => {
    // A missing address is not refused here, so the page can show the cart before one is chosen;
    // the freight is then 0.
    const { store, cart, freight } = openParcel(platform, call)
    return [
      {
        store: { title: store.title },
        goods_list: cart.lines.map(({ line, goods, title, price }) => ({
          goods_image: call.origin + goods.picture,
          goods_title: goods.title,
          goods_sku_text: title,
          goods_price: written(price),
          goods_num: line.num,
          bragin_num: goods.specialPrice ? line.num : 0,
        })),
        price: written(cart.goodsTotal),
        total_delivery_price: writtenCents(freight),
        total_price: writtenCents(toCents(cart.goodsTotal) + freight),
        discount_fee: '0.00',
      },
    ]
  })

  post<typeof client.submitOrderApi>('api/user.order.mall_order_create/createOrder', call => {
    const { input, user } = call
    const { store, cart, needsAddress, address, freight } = openParcel(platform, call)
    // The checks stand before openBill, so an order refused by them leaves neither a bill nor an
    // emptied cart behind.
    if (needsAddress && !address) throw new Refusal('请选择收货地址')
    if (chainConfig(call)?.is_buyer_message === 1 && !input.text('remark'))
      throw new Refusal('请输入买家留言')
    checkChain(platform, input.number('jielong_id'))
    checkGoods(platform.clock, { store, cart })
    const lines = orderLines(cart)
    // The fee is in cents and includes the freight. The freight is also stored on its own, since
    // the order's detail adds it to the goods again.
    const bill = openBill(platform, {
      type: 'mall',
      uid: user.uid,
      title: store.title,
      fee: sum(lines.map(({ price, num }) => price * num)) + freight,
    })
    mallPurchases(platform).push({
      uid: user.uid,
      bill,
      sid: store.id,
      lines,
      freight,
      remark: input.text('remark'),
      chain: input.number('jielong_id'),
    })
    // Comes last, as the lines and the fee above are taken from this cart.
    dropLines(
      platform,
      cart.lines.map(({ line }) => line),
    )
    return { data: { id: bill.id } }
  })

  get<typeof client.getJieLongConfigApi>('api/user.order.mall_order/jielongConfig', ({ input }) => {
    const chain = chainOf(input.number('id'))
    if (!chain) throw new Refusal('接龙活动不存在')
    return chain.config
  })
}
