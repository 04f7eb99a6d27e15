import { onScopeDispose, shallowRef } from 'vue'
import type { GoodsItem } from '@/api/store'
import type { Id } from '@/api/wire'
import { appEvents } from '@/common/events'
import { usePage } from '@/platform/page-hooks'

/** How many of each goods the store's cart holds, in all its specs together. */
export function useCartCounts() {
  const page = usePage()
  const counts = shallowRef<Map<Id, number> | null>(null)

  const stop = appEvents.on('historyCart', lines => {
    // A store page below another hears of that one's cart.
    if (!page.shown) return
    const sums = new Map<Id, number>()
    for (const { goodId, num } of lines) sums.set(goodId, (sums.get(goodId) ?? 0) + num)
    counts.value = sums
  })
  onScopeDispose(stop)

  /** Until the cart has arrived, the menu's own count stands. */
  const countOf = ({ id, num }: GoodsItem) => (counts.value ? (counts.value.get(id) ?? 0) : num)

  return { countOf }
}
