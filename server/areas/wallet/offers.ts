import type { RechargeItem } from '@/api/credit'
import { toCents } from '../../kit/money'

/** Recharge amounts with what comes on top, in ringgit or points */
export const PLATFORM_OFFERS: RechargeItem[] = [
  { charge: 30, back: 1, type: 'credit2' },
  { charge: 50, back: 3, type: 'credit2' },
  { charge: 100, back: 8, type: 'credit2' },
  { charge: 200, back: 20, type: 'credit2' },
  { charge: 300, back: 600, type: 'credit1' },
  { charge: 500, back: 60, type: 'credit2' },
]
export const AGENCY_OFFERS: RechargeItem[] = [
  { charge: 50, back: 5, type: 'credit2' },
  { charge: 100, back: 12, type: 'credit2' },
  { charge: 200, back: 400, type: 'credit1' },
]
export const STORE_OFFERS: RechargeItem[] = [
  { charge: 80, back: 8, type: 'credit2' },
  { charge: 150, back: 20, type: 'credit2' },
  { charge: 300, back: 50, type: 'credit2' },
]

/** What a payment of this amount is given on top: cents, or points. */
export function giftFor(offers: RechargeItem[], cents: number) {
  const offer = offers.find(({ charge }) => toCents(Number(charge)) === cents)
  const back = Number(offer?.back ?? 0)
  return offer?.type === 'credit1' ? { cents: 0, points: back } : { cents: toCents(back), points: 0 }
}
