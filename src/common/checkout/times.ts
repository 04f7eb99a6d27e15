import type { OrderPreview, SpellriceSlot, TimeRange } from '@/api/order/create'
import type { CheckoutEntry } from './entry'

export interface OrderTime {
  /** As shown */
  text: string
  /** The chosen day as the server names it; empty when there is none */
  day: string
  /** A new group meal's slot as the server gave it, in JSON */
  spellrice_time: string
}

type Group = Pick<CheckoutEntry, 'spellrice' | 'spellrice_oid'>
export const startsGroupMeal = ({ spellrice, spellrice_oid }: Group) => spellrice === 1 && !spellrice_oid
const joinsGroupMeal = ({ spellrice, spellrice_oid }: Group) => spellrice === 1 && Boolean(spellrice_oid)

const asJson = (slot?: SpellriceSlot) => (slot ? JSON.stringify(slot) : '')

/** The times to choose from, each with its delivery fee. */
export function timeRange(preview: OrderPreview, entry: Group): TimeRange {
  if (startsGroupMeal(entry))
    return (preview.spellrice?.times ?? []).map(({ days, times }) => ({
      date: days,
      times: times.map(({ sendtime }) => ({ time: sendtime, price: 0 })),
    }))
  const { spellrice_delivery_day: date = '', spellrice_delivery_time: time = '' } = preview
  if (joinsGroupMeal(entry)) return [{ date, times: [{ time, price: 0 }] }]
  return Object.values(preview.order.deliveryTimes.times).map(({ days, times }) => ({
    date: days,
    times: times.map(({ time_cn, total_delivery_price }) => ({
      time: time_cn,
      price: Number(total_delivery_price) || 0,
    })),
  }))
}

/** The time that the server has priced the order for. */
export function predictedTime(preview: OrderPreview, entry: Group): OrderTime {
  const { spellrice, spellrice_delivery_day: day = '', spellrice_delivery_time: time = '' } = preview
  if (joinsGroupMeal(entry)) return { text: `${day}-${time}`, day, spellrice_time: '' }
  if (startsGroupMeal(entry)) {
    const first = spellrice?.times[0]
    const slot = first?.times[spellrice?.predict_index ?? 0]
    return {
      text: slot ? `${first?.days} ${slot.endtime}-${slot.sendtime}` : '',
      day: spellrice?.days[0] ?? '',
      spellrice_time: asJson(slot),
    }
  }
  const { predict_year_day, predict_time_cn } = preview.order.deliveryTimes
  return { text: `${predict_year_day} ${predict_time_cn}`, day: predict_year_day, spellrice_time: '' }
}

/** The slot behind a choice in the time sheet, for a new group meal. */
export const groupMealSlot = (preview: OrderPreview | null, day: string, index: number) =>
  asJson(preview?.spellrice?.times.find(({ days }) => days === day)?.times[index])
