import { getTakeoutOrderListApi } from '@/api/order'
import type { Id } from '@/api/wire'
import { usePagedList } from '@/base/usePagedList'
import { toTakeoutOrderRow } from './takeout-order-row'

/** The user's store orders, of one status or all. */
export const useTakeoutOrders = (status_index?: Id) =>
  usePagedList({
    async load(page, psize) {
      const { orders = [] } = await getTakeoutOrderListApi({ page, psize, status_index })
      return orders.map(toTakeoutOrderRow)
    },
    key: ({ id }) => id,
  })
