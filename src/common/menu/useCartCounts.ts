import { onScopeDispose, shallowRef } from 'vue'
import type { GoodsItem } from '@/api/store'
import { appEvents } from '@/common/events'
import { usePage } from '@/platform/page-hooks'

/** How many of each goods the store's cart holds, in all its specs together. */
export function useCartCounts() {
  const page = usePage()
  const counts = shallowRef<Map<string, number> | null>(null)

  const stop = appEvents.on('historyCart', lines => {
    // A store page below another hears of that one's cart.
    if (!page.shown) return
    const sums = new Map<string, number>()
    for (const { goodId, num } of lines) {
      const key = String(goodId)
      sums.set(key, (sums.get(key) ?? 0) + Number(num))
    }
    counts.value = sums
  })
  onScopeDispose(stop)

  /** Until the cart has arrived, the menu's own count stands. */
  const countOf = ({ id, num }: GoodsItem) =>
    counts.value ? (counts.value.get(String(id)) ?? 0) : Number(num)

  return { countOf }
}
