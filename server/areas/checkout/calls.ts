/*
 * Takes carts to orders in two forms, for one store or for several at once. Each form has a
 * preview and a submit that open their checkouts the same way, so the amounts shown have the same
 * source as those charged. For several stores, openCheckouts adjusts the separate checkouts to one
 * delivery fee and one time, and together adds them up for the preview. Both submits run their
 * checks before the first placeOrder. The calls at the end answer side questions, such as whether
 * a store has delivery batches.
 */
import type { CreatedOrder, OneTouchPreview, OrderPreview } from '@/api/order/create'
import type { CutTime } from '@/api/order/operation'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import type { Input } from '../../kit/input'
import { sum } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { packOffer, readPack } from '../benefits/meal-packs'
import { mealTimes } from '../group-meals/meals'
import type { Fees } from '../orders/pricing'
import { cartRecord } from '../stores/cart-calls'
import { storeById } from '../stores/catalog'
import { batchRows } from './batches'
import { type Checkout, checkOrder, openCheckout, readBenefits, readSurcharges } from './checkout'
import { placeOrder } from './placing'
import { previewAddress, previewBenefits, previewOrder, previewStore } from './records'

/** An outside brand's system takes orders for a branch of its own only. */
function checkBranch({ store }: Checkout, input: Input) {
  // Stores without an outside brand pass. For the others brand and branch code must both match, so
  // the right brand with another branch's code is refused.
  const { outside } = store.traits
  if (outside && (input.text('api_brand') !== outside.brand || input.text('storeCode') !== outside.code))
    throw new Refusal('请从品牌店铺进入下单')
}

/** From a store's cart, or from several, to the order. */
export function checkoutCalls({ open, get, post }: Api, platform: Platform) {
  post('api/user.order.orderCreate/index', (call): OrderPreview => {
    const checkout = openCheckout(platform, call)
    const { uid, mobile } = call.user
    return {
      address: previewAddress(checkout),
      store: previewStore(checkout, platform),
      order: previewOrder(checkout, checkout.deliveryAt),
      cart: { data: cartRecord(platform, String(uid), checkout.store.id, call).data },
      ...previewBenefits(platform, checkout, uid),
      ...mealTimes(platform, call, checkout),
      mobile,
      isShowMemberChoice: checkout.surcharges.length > 0,
      is_api: Boolean(checkout.store.traits.outside),
      storeCode: checkout.store.traits.outside?.code,
    }
  })

  post('api/user.order.orderCreate/submit', (call): CreatedOrder => {
    const { input, user } = call
    const checkout = openCheckout(platform, call)
    // This and the two refusals after it come before placeOrder, so a refused request leaves no
    // order behind.
    checkOrder(platform, checkout, input)
    checkBranch(checkout, input)
    if (input.number('select_recharge_exemption_price')) throw new Refusal('免单活动已结束')
    const order = placeOrder(platform, call, checkout, {
      benefits: readBenefits(platform, checkout, user.uid, {
        redPacket: input.number('redpacket_id'),
        voucher: input.number('coupon_id'),
      }),
      surcharges: readSurcharges(checkout, call),
      pack: readPack(input),
    })
    return { order_id: order.id }
  })

  /** One way for all goods: only the dearest delivery is charged, and no time costs more than another. */
  function openCheckouts(call: UserCall) {
    const checkouts = call.input.ids('sids').map(sid => openCheckout(platform, call, sid))
    const [first] = checkouts
    // An empty list of stores stops here; the reduce below has no start value and would throw on
    // it.
    if (!first) throw new Refusal('请选择店铺')
    // The comparison is strict, so among equal fees the earlier store stays the dearest.
    const dearest = checkouts.reduce((most, next) => (next.deliveryAt() > most.deliveryAt() ? next : most))
    for (const checkout of checkouts) {
      // Fees of 300, 500 and 400 become 0, 500 and 0. The checkouts are changed in place, and
      // oneTouchSubmit passes these same objects to placeOrder.
      checkout.fees.delivery = checkout === dearest ? dearest.deliveryAt() : 0
      // The time was chosen among the first store's.
      checkout.day = first.day
      checkout.slot = first.slot
    }
    return { checkouts, first, dearest }
  }

  // Address, time and whatever else isn't a fee or discount come from the first store. The sums
  // need the fees as openCheckouts leaves them: delivery then adds up to the dearest one, 0 + 500
  // + 0.
  const together = (checkouts: Checkout[], first: Checkout): Checkout => {
    const total = (name: keyof Fees) => sum(checkouts.map(({ fees }) => fees[name]))
    return {
      ...first,
      fees: {
        goods: total('goods'),
        box: total('box'),
        pack: total('pack'),
        delivery: total('delivery'),
        service: total('service'),
      },
      discounts: checkouts.flatMap(({ discounts }) => discounts),
    }
  }

  post('api/user.order.orderCreate/oneTouchIndex', (call): OneTouchPreview => {
    const { checkouts, first, dearest } = openCheckouts(call)
    const { uid, mobile } = call.user
    // Carts and benefits are shown store by store, since each store becomes an order of its own.
    // The address, the fees and the choice of surcharges appear once.
    return {
      address: previewAddress(first),
      stores: checkouts.map(checkout => ({
        ...previewStore(checkout, platform),
        id: checkout.store.id,
        cart: { data: cartRecord(platform, String(uid), checkout.store.id, call).data },
        ...previewBenefits(platform, checkout, uid),
      })),
      order: previewOrder(together(checkouts, first), () => dearest.deliveryAt()),
      max_delivery_fee_sid: dearest.store.id,
      mobile,
      isShowMemberChoice: first.surcharges.length > 0,
    }
  })

  post('api/user.order.orderCreate/oneTouchSubmit', (call): CreatedOrder => {
    const { input, user } = call
    const { checkouts, first } = openCheckouts(call)
    // The stores are all checked before any order is placed, so one that fails stops the whole
    // group.
    for (const checkout of checkouts) checkOrder(platform, checkout, input)
    // Ids belong to stores by place: the second red packet goes with the second checkout. Stores
    // without one need a placeholder, or later ids would move to the wrong store.
    const [redPackets, vouchers] = [input.ids('redpackets'), input.ids('coupons')]
    const benefits = checkouts.map((checkout, place) =>
      readBenefits(platform, checkout, user.uid, { redPacket: redPackets[place], voucher: vouchers[place] }),
    )
    // Places without a red packet are dropped, as two of them would look like a duplicate. [7, 0,
    // 7] becomes [7, 7], whose set has one member, and is refused.
    const taken = redPackets.filter(Boolean)
    if (new Set(taken).size < taken.length) throw new Refusal('每个红包只能用于一家店铺')

    // The orders share this id, and the client gets it back where a single order would give its
    // own.
    const group = platform.nextId()
    checkouts.forEach((checkout, place) => {
      // Surcharges go on the first store's order alone, or they would be charged once for each
      // store.
      placeOrder(platform, call, checkout, {
        benefits: benefits[place] ?? [],
        surcharges: checkout === first ? readSurcharges(checkout, call) : 0,
        group,
      })
    })
    return { order_id: group }
  })

  get('api/user.mealRedpacket.meal_redpacket/mealRedpacket_build_virtual', ({ user }) =>
    packOffer(platform, user.uid),
  )
  open.post('api/user.store.store/getRechargeFreChargeStatus', () => ({ status: false, rechargeMul: 1 }))

  // An unknown store answers 0, just like one without batches.
  open.get('api/user.order.cut_time/getOpen', ({ input }) => ({
    data: storeById(platform, input.number('sid'))?.traits.batches ? 1 : 0,
  }))
  open.get('api/user.order.cut_time/list', (): CutTime[] => batchRows(platform.clock))
}
