import { toCents } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { isCancelled, orders } from '../orders/orders'
import type { Store } from '../stores/catalog'

/** A red packet of the platform, or a store's voucher. Amounts are in cents. */
export interface Benefit {
  id: number
  uid: number
  /** 0: usable in every store */
  sid: number
  title: string
  discount: number
  /** Smallest amount of goods */
  condition: number
  endsAt: number
  /** The order that it was bought with */
  from?: number
  /** Came with the membership or one of its add-on packs */
  isMemberOnly?: true
}

export const redPackets = owned((): Benefit[] => [])
export const vouchers = owned((): Benefit[] => [])

/** Gives the user red packets for every store; their amounts are in ringgit. */
export function giveRedPackets(
  platform: Platform,
  uid: number,
  packets: Pick<Benefit, 'title' | 'discount' | 'condition'>[],
  endsAt: number,
) {
  for (const { title, discount, condition } of packets)
    redPackets(platform).push({
      id: platform.nextId(),
      uid,
      sid: 0,
      title,
      discount: toCents(discount),
      condition: toCents(condition),
      endsAt,
    })
}

const orderOf = (platform: Platform, id?: number) => orders(platform).find(order => order.id === id)

/** A cancelled order gives back what was taken off it. */
export const isUsed = (platform: Platform, { id }: Benefit) =>
  orders(platform).some(order => order.benefits.includes(id) && !isCancelled(platform, order))

const isOwned = (platform: Platform, { from }: Benefit) => {
  const order = orderOf(platform, from)
  return !from || Boolean(order?.bill.paid && !isCancelled(platform, order))
}

/** 1 to use, 2 used, 3 expired */
export function benefitStatus(platform: Platform, benefit: Benefit) {
  if (isUsed(platform, benefit)) return 2
  return benefit.endsAt > platform.clock.now() ? 1 : 3
}

export const benefitsOf = (platform: Platform, benefits: Benefit[], uid: number) =>
  benefits.filter(benefit => benefit.uid === uid && isOwned(platform, benefit))

export const usableBenefits = (
  platform: Platform,
  benefits: Benefit[],
  { uid, store, goods }: { uid: number; store: Store; goods: number },
) =>
  benefitsOf(platform, benefits, uid).filter(
    benefit =>
      (!benefit.sid || benefit.sid === store.id) &&
      benefit.condition <= goods &&
      benefitStatus(platform, benefit) === 1,
  )
