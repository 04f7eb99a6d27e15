import { getTakeoutOrderListApi } from '@/api/order'
import { usePagedList } from '@/base/usePagedList'
import { toTakeoutOrderRow } from './takeout-order-row'

const PAGE_SIZE = 10

/** The user's store orders. A refresh brings as many as were shown, so that the list keeps its place. */
export function useTakeoutOrders() {
  /** How many pages the first load of this run takes together. */
  let firstPages = 1

  const ask = async (page: number) => {
    const { orders = [] } = await getTakeoutOrderListApi({ page, psize: PAGE_SIZE })
    return orders.map(toTakeoutOrderRow)
  }
  const list = usePagedList({
    load: async page => {
      if (page > 1) return ask(page + firstPages - 1)
      return (await Promise.all(Array.from({ length: firstPages }, (_, index) => ask(index + 1)))).flat()
    },
    pageSize: PAGE_SIZE,
  })

  const refresh = () => {
    firstPages = Math.max(1, Math.ceil(list.items.value.length / PAGE_SIZE))
    return list.restart({ keep: true })
  }
  const restart = () => {
    firstPages = 1
    return list.restart()
  }

  return { ...list, refresh, restart }
}
