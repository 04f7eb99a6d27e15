import type { PetCondition, PetWashOrder } from '@/api/order'
import type { Amount } from '@/api/wire'
import { sumMoney } from '@/common/money'

/** What the groomer needs to know, as the form asks it and the order shows it. */
export const PET_QUESTIONS = [
  ['is_bite_people', '是否咬人'],
  ['is_skin_sensitive', '是否皮肤敏感'],
  ['is_has_flea', '是否有跳蚤'],
  ['is_knotting', '是否严重打结'],
] as const

export type PetAnswers = Omit<PetCondition, 'pet_name'>

/** Only 2 is a no. */
export const answerText = (answer?: number) => (answer === 2 ? '否' : '是')

/** The wash alone, without the visit and the tax that the order's amount holds. */
export function washPrice({ order_amount, visit_fee, tax, product_price }: PetWashOrder): Amount | undefined {
  const rest = sumMoney(order_amount?.value, -Number(visit_fee?.value || 0), -Number(tax?.value || 0))
  return rest > 0 ? rest : product_price?.value
}
