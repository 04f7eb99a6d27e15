import { computed, shallowRef } from 'vue'
import type { SimPackageTree } from '@/api/sim'
import { useLoad } from '@/base/usePageData'
import { FIRST_PLAN, type PlanPlaces, planAt } from './plans'

/**
 * The plans on offer and the chosen one, which is always one of those on the screen. Those of a top-up have
 * labels of their own.
 */
export function usePlans(ask: () => Promise<SimPackageTree>, isTopUp = false) {
  const tree = useLoad(ask, '[sim]获取套餐失败')
  const places = shallowRef<PlanPlaces>(FIRST_PLAN)
  const chosen = computed(() => planAt(tree.data.value ?? [], places.value))

  /** For another card or destination: the plans of the last one go at once. */
  function reload() {
    tree.data.value = undefined
    places.value = FIRST_PLAN
    return tree.load()
  }

  return { tree, places, chosen, isTopUp, reload }
}

export type Plans = ReturnType<typeof usePlans>
