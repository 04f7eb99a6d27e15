import type { OneTouchStore } from '@/api/order/create'
import type { Id } from '@/api/wire'
import { toCents } from '@/common/money'
import { type BenefitOption, toCoupon, toRedPacket } from './red-packets'

/** What the user takes off at each store, by the store's id */
export type StoreChoices = Record<Id, Id>
type Option = BenefitOption & { select: boolean }

/** What each store offers: a red packet or voucher that serves one store is gone for the others. */
function offers(stores: { id: Id; options: BenefitOption[] }[], choices: StoreChoices): Option[][] {
  const holderOf = (option: BenefitOption) =>
    stores.find(({ id, options }) => choices[id] === option.id && options.some(own => own.id === option.id))
  return stores.map(({ id: sid, options }) =>
    options.flatMap(option => {
      const holder = holderOf(option)?.id
      return holder === undefined || holder === sid ? { ...option, select: holder === sid } : []
    }),
  )
}

export const redPacketOffers = (stores: OneTouchStore[], choices: StoreChoices) =>
  offers(
    stores.map(({ id, redPackets = [] }) => ({ id, options: redPackets.map(toRedPacket) })),
    choices,
  )

export const couponOffers = (stores: OneTouchStore[], choices: StoreChoices) =>
  offers(
    stores.map(({ id, coupons = [] }) => ({ id, options: coupons.map(toCoupon) })),
    choices,
  )

export const chosenOf = (options: Option[] = []) => options.find(({ select }) => select)

/** A tap on the chosen one gives it back. */
export function choose(choices: StoreChoices, sid: Id, tapped?: Option): StoreChoices {
  const { [sid]: _, ...others } = choices
  return tapped && !tapped.select ? { ...others, [sid]: tapped.id } : others
}

/** In whole cents */
export const takenOff = (offered: Option[][]) =>
  offered.reduce((total, options) => total + toCents(chosenOf(options)?.discount), 0)
