import type { VipLevel } from '@/api/store'

/** How a level is reached and what it gives. `discount` is the price paid in percent: 95 reads "9.5折". */
export function levelText({ name, price_sum, discount }: VipLevel) {
  const way = price_sum === 0 ? `加入即为${name}` : price_sum && `累计消费满${price_sum}元`
  return [name, way, discount && `买单可享${discount / 10}折`].filter(Boolean).join('，')
}
