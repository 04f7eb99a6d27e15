import { getTakeoutOrderListApi } from '@/api/order'
import type { Id } from '@/api/wire'
import { usePagedList } from '@/base/usePagedList'
import { toTakeoutOrderRow } from './takeout-order-row'

/** The user's store orders, of one status or all; `onlyLatest` ends them after the first page. */
export const useTakeoutOrders = (status_index?: Id, onlyLatest = false) =>
  usePagedList({
    async load(page, psize) {
      if (onlyLatest && page > 1) return []
      const { orders = [] } = await getTakeoutOrderListApi({ page, psize, status_index })
      return orders.map(toTakeoutOrderRow)
    },
    key: ({ id }) => id,
  })
