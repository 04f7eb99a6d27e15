import { toRinggit } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import type { Errand } from './orders'

const APPEAL_TIME = 7 * 86_400_000

/** The most that can be claimed, in ringgit; below 0 the reason why nothing can. */
export function isCanAppeal({ clock }: Platform, { appealed, bill, doneAt }: Errand) {
  if (appealed) return -1
  if (!doneAt || bill.closedAt) return -3
  return clock.now() - doneAt > APPEAL_TIME ? -2 : toRinggit(bill.fee)
}
