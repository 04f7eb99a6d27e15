import type { CityRecord } from '@/api/movie'
import type { SeckillGoods, SeckillSlot } from '@/api/seckill'
import type { CashbackTier, SpellriceOrder } from '@/api/spellrice'
import type { Amount, Id } from '@/api/wire'
import { fromCents, toCents } from '@/common/money'
import { DEFAULT_CINEMA_CITY } from '@/config'

export const SELLING = 1
export const COMING = 3

type Slot = Pick<SeckillSlot, 'status'> | undefined

export const canBuyNow = ({ stock }: Pick<SeckillGoods, 'stock'>, slot: Slot) =>
  stock > 0 && slot?.status === SELLING

export function seckillButton({ stock }: Pick<SeckillGoods, 'stock'>, slot: Slot) {
  if (stock === 0) return '已售罄'
  return slot?.status === COMING ? '待开始' : '立即抢购'
}

/** From which amount on an offer counts, in the place's own words for one that has such an amount. */
export const conditionText = (condition: Amount, text: string) => (Number(condition) > 0 ? text : '无门槛')

/** What an order saves when its group reaches a tier: the meal's lowest price less the refund. */
export function groupSaving(goods: SpellriceOrder['goods'], tier: CashbackTier) {
  const lowest = Math.min(...goods.map(({ discount_price }) => toCents(discount_price)))
  return Number.isFinite(lowest) ? fromCents(lowest - toCents(tier.discount_price)).toFixed(1) : '0.0'
}

export const GROUP_MEAL_STATES: Record<number, string> = { 0: '拼饭中', 1: '拼饭成功', 2: '拼饭失败' }

export const mealDistance = (metres?: number) =>
  metres === undefined ? '--' : metres > 1000 ? `${(metres / 1000).toFixed(2)}km` : `${metres}m`

/** The cinema city whose name is part of the located one; of several the last. */
export const cinemaCityOf = (cities: readonly CityRecord[], located = ''): Id =>
  cities.findLast(({ cityName }) => cityName && located.includes(cityName))?.cityId ?? DEFAULT_CINEMA_CITY
