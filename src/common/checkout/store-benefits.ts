import type { OneTouchStore } from '@/api/order/create'
import type { Id } from '@/api/wire'
import { toCents } from '@/common/money'
import { type BenefitOption, toCoupon, toRedPacket } from './red-packets'

/** What the user takes off at each store, by the store's id */
export type StoreChoices = Record<Id, Id>
type Option = BenefitOption & { select: boolean }

// Discounts stand here as the server writes them.

/** What each store offers: a red packet that serves one store is gone for the others. */
export function redPacketOffers(stores: OneTouchStore[], choices: StoreChoices): Option[][] {
  const holderOf = (packet: Id) =>
    stores.find(
      ({ id, redPackets = [] }) => choices[id] === packet && redPackets.some(own => own.id === packet),
    )
  return stores.map(({ id: sid, redPackets = [] }) =>
    redPackets.flatMap(packet => {
      const holder = holderOf(packet.id)?.id
      if (holder !== undefined && holder !== sid) return []
      return { ...toRedPacket(packet), discount: packet.discount, select: holder === sid }
    }),
  )
}

/** One voucher may serve several stores. */
export const couponOffers = (stores: OneTouchStore[], choices: StoreChoices): Option[][] =>
  stores.map(({ id, coupons = [] }) =>
    coupons.map(coupon => ({
      ...toCoupon(coupon),
      discount: coupon.discount,
      select: choices[id] === coupon.id,
    })),
  )

export const chosenOf = (options: Option[] = []) => options.find(({ select }) => select)

/** Another tap on what is chosen gives it back: the choice stays from one visit to the next. */
export const tappedOf = (option?: Option): Id => (option && !option.select ? option.id : '')

/** In whole cents */
export const takenOff = (offered: Option[][]) =>
  offered.reduce((total, options) => total + toCents(chosenOf(options)?.discount), 0)
