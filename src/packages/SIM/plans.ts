import type { DataUsage, SimPackageTree } from '@/api/sim'
import type { Money } from '@/api/wire'

/** The chosen plan by its places in the tree: group, volume, days. */
export type PlanPlaces = readonly [group: number, volume: number, days: number]

export const FIRST_PLAN: PlanPlaces = [0, 0, 0]

/** What stands at these places; a missing level leaves those below it empty. */
export function planAt(tree: SimPackageTree, [group, volume, days]: PlanPlaces) {
  const chosenGroup = tree[group]
  const chosenVolume = chosenGroup?.flow_list?.[volume]
  const option = chosenVolume?.day_list?.[days]
  const price: Money = { value: option?.sale_price?.val ?? 0, unit: option?.sale_price?.unit ?? '' }
  return { group: chosenGroup, volume: chosenVolume, option, price }
}

/** "7" and "7天" are both seven days. */
export function daysText(days?: number | string | null, none = '-') {
  if (!days) return none
  return String(days).includes('天') ? String(days) : `${days}天`
}

/** How much of the data is gone, in per cent. */
export function usedPercent({ value }: DataUsage = {}) {
  const [used, total] = [Number(value?.used), Number(value?.total)]
  return total > 0 && used > 0 ? Math.min(100, (used / total) * 100) : 0
}
