import type { LiveTrayOrder, TrayOrderRow } from '@/api/tray'
import { toDate } from '@/utils/util'

/** The scales may still be at work for this long after the last change. */
const SETTLING_TIME = 120_000

/** The energy of a meal in kcal: an unpaid order names it differently. */
export const energyOf = ({ stat }: Pick<LiveTrayOrder, 'stat'>) => stat.calorie ?? stat.total ?? 0

/** Whether nothing has been weighed for two minutes; a time that can't be read holds nobody up. */
export const isSettled = (modifyTime: string, now: number) =>
  !(now - toDate(modifyTime).getTime() < SETTLING_TIME)

export const isUnderWay = ({ order_status }: Pick<TrayOrderRow, 'order_status'>) =>
  order_status === 1 || order_status === 3

/** The number in the code on a plate or, where cards are taken too, on a canteen card. */
export function plateOf(code: string, keys: readonly string[] = ['plate_no', 'card_no']) {
  for (const key of keys) {
    const value = code.split(`${key}=`)[1]?.split('&')[0]
    if (value) return value
  }
  return ''
}
