import type { PriceIncrease } from '@/api/movie'
import type { Amount } from '@/api/wire'
import { timesMoney, twoDecimals } from '@/common/money'
import { state } from '@/state'

/** How the supplier gets the tickets: 0 cheaper, 1 sooner */
export type IssueMode = 0 | 1

/** What the user pays for a price of the supplier; undefined until both are known. */
export function markedUp(price?: number | null, increase?: PriceIncrease, mode: IssueMode = 0) {
  const rate = mode ? increase?.fast_put_ticket_increase : increase?.slow_put_ticket_increase
  if (typeof price !== 'number' || rate === undefined) return undefined
  return timesMoney(price, 1 + rate)
}

/** "RM14.58", and "-" for what is not known. */
export const priceText = (amount?: number) =>
  amount === undefined ? '-' : `${state.currencyUnit}${twoDecimals(amount)}`

/** A price without markup, and what was paid, as the server writes it */
export const plainText = (amount: Amount) => `${state.currencyUnit}${amount}`
