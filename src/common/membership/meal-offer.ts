import type { MealRedpacketIndex } from '@/api/meal-redpacket'
import { timesMoney } from '@/common/money'
import { toRedpacketStoreSummary } from '@/common/store/summary'

/** The membership as its screen shows it; nothing when none is on sale. */
export function toMealOffer({
  mealRedpacket,
  dosages,
  can_buy_meal_redpacket,
  exchanges,
}: MealRedpacketIndex) {
  if (!mealRedpacket) return undefined
  const { id, data } = mealRedpacket
  const packets = Object.values(data.redpackets)
  return {
    id,
    packets,
    /** What a month brings */
    worth: timesMoney(packets[0]?.discount, packets.length),
    price: data.params?.new_person_price,
    regularPrice: data.params?.price,
    addOns: dosages,
    canBuy: can_buy_meal_redpacket,
    stores: (exchanges?.stores ?? []).map(store => toRedpacketStoreSummary(store)),
  }
}

export type MealOffer = NonNullable<ReturnType<typeof toMealOffer>>
