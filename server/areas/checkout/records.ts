// A checkout as it travels to the app.
import type { OrderPreview, PreviewCoupon, PreviewOrder, PreviewRedPacket } from '@/api/order/create'
import { formatCents, writtenCents } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { type Benefit, redPackets, usableBenefits, vouchers } from '../benefits/benefits'
import { priceOf } from '../orders/pricing'
import { isInBusiness } from '../stores/records'
import { type Checkout, isInRange } from './checkout'
import type { Slot } from './slots'
import { visitFields } from './visits'

/**
 * Modes that a store doesn't set are sent as 3, the same fallback as in readService, where the
 * call's order_type then decides. Yes and no travel as 1 and 0. For a store without visits,
 * visitFields gives nothing to spread and its keys are absent.
 */
export function previewStore({ store }: Checkout, platform: Platform): OrderPreview['store'] {
  const { traits } = store
  return {
    title: store.title,
    address: `吉隆坡${store.address}`,
    delivery_type: traits.modes ?? 3,
    delivery_mode: traits.ownRiders ? 1 : 2,
    selfpickup_type: traits.pickupModes ?? 0,
    express_open: traits.posts ? 1 : 0,
    is_rest: traits.resting ? 1 : 0,
    is_in_business: isInBusiness(store, platform.clock) ? 1 : 0,
    cn: { box_price: '餐盒费', pack_fee: '包装费' },
    ...visitFields(platform, store),
  }
}

/**
 * Undefined when the user has no address. The one shown may be a mere default, so the app has to
 * send its id back as address_id: checkOrder refuses a delivery without it.
 */
export const previewAddress = ({ address }: Checkout) =>
  address && {
    id: address.id,
    address: address.address,
    realname: address.realname,
    mobile: address.mobile,
  }

/** What the user may take off the order. */
export function previewBenefits(platform: Platform, { store, fees }: Checkout, uid: number) {
  // This asks with the same user, store and goods amount as readBenefits, so what is listed here
  // is accepted there as long as the cart and the benefits stay the same. Amounts are matched
  // against the goods alone, without fees.
  const usable = (benefits: Benefit[]) =>
    usableBenefits(platform, benefits, { uid, store, goods: fees.goods }).map(benefit => ({
      id: benefit.id,
      title: benefit.title,
      discount: writtenCents(benefit.discount),
      condition: writtenCents(benefit.condition),
      remark: '',
      day_cn: `${platform.clock.text(benefit.endsAt).slice(0, 10)} 前有效`,
    }))
  const answer: { redPackets: PreviewRedPacket[]; coupons: PreviewCoupon[] } = {
    redPackets: usable(redPackets(platform)),
    coupons: usable(vouchers(platform)),
  }
  return answer
}

/** The amounts; `deliveryAt` tells what a time costs. */
export function previewOrder(checkout: Checkout, deliveryAt: (slot: Slot) => number): PreviewOrder {
  // Each slot is sent with its whole delivery price, not with the extra for its hour: where
  // deliveryAt adds a rush of 150 cents to a base of 400, the slot shows 550 cents.
  const { store, service, address, fees, discounts, days, day, slot } = checkout
  // Only the checkout's own discounts are in these totals. Surcharges are listed in member_choice
  // and benefits come from previewBenefits; neither changes the amounts here.
  const price = priceOf(fees, discounts)
  // This merely adds a notice to the list and leaves the amounts as they are; checkOrder is what
  // refuses such an address.
  const isFar = service.delivers && address && !isInRange(store, address)
  return {
    price: writtenCents(fees.goods),
    box_price: writtenCents(fees.box),
    pack_fee: writtenCents(fees.pack),
    packing_price: '0.00',
    delivery_fee: writtenCents(fees.delivery),
    total_fee_show: writtenCents(price.total),
    discount_fee: writtenCents(price.discount),
    final_fee_show: writtenCents(price.final),
    store_extra_fee_detail: fees.service ? [{ name: '商户服务费', fee: writtenCents(fees.service) }] : [],
    member_choice: checkout.surcharges.map(({ name, fee }) => ({ name, fee: writtenCents(fee) })),
    activityed: {
      list: [
        ...price.discounts.map(({ type, name, fee }) => ({ type, name, text: `-${formatCents(fee)}` })),
        ...(isFar ? [{ type: 'range', name: '收货地址超出配送范围', text: '请更换地址' }] : []),
      ],
    },
    deliveryTimes: {
      times: Object.fromEntries(
        days.map(({ date, name, slots }) => [
          date,
          {
            days: name,
            times: slots.map(row => ({
              time_cn: row.time,
              total_delivery_price: writtenCents(deliveryAt(row)),
            })),
          },
        ]),
      ),
      predict_year_day: day?.name ?? '',
      predict_time_cn: slot?.time ?? '',
    },
  }
}
