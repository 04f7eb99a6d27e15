import { getTakeoutOrderListApi } from '@/api/order'
import type { Id } from '@/api/wire'
import { useOwnPage } from '@/base/useOwnPage'
import { TABLE_ORDER } from './order-kinds'

const DINE_IN = 3
const COMPLETED = 5
const CANCELLED = 6

/** The open order that took over the dishes of a closed one; undefined when there is none. */
async function findNewOrder(id: Id) {
  const { orders = [] } = await getTakeoutOrderListApi({ page: 1, psize: 10 })
  const rows = orders.map(row => ({ ...row, id: row.id || row.aid || 0 }))
  const own = rows.find(row => String(row.id) === String(id))
  if (own?.status !== CANCELLED || own.order_type !== DINE_IN) return undefined
  const open = rows.filter(
    ({ sid, order_type, status }) => sid === own.sid && order_type === DINE_IN && status < COMPLETED,
  )
  // What a table has not paid is one order. Once another guest has paid it, its time tells it from earlier rounds.
  const { addtime: closedFrom } = own
  const isLater = ({ addtime = '' }) => closedFrom !== undefined && addtime >= closedFrom
  return open.find(({ is_pay }) => !is_pay) ?? open.find(isLater)
}

/**
 * A table's unpaid dishes move into the next order that is placed there, which closes their own: whoever was
 * about to pay is led on to the new one.
 */
export function useMovedDishes() {
  const own = useOwnPage()
  let running: Promise<boolean> | undefined

  async function lead(id: Id, onMoved: () => void) {
    try {
      const order = await findNewOrder(id)
      if (!order) return false
      onMoved()
      await own.ask({
        title: '提示',
        content: '本桌有人加菜，您的菜品已并入新订单',
        confirmText: '查看新订单',
      })
      own.replace(TABLE_ORDER.detailUrl(order.id))
      return true
    } catch (error) {
      console.warn('[table-order]查询新订单失败', error)
      return false
    }
  }

  /** True when the dishes have moved; `onMoved` clears away what belongs to the old order. */
  function followDishes(id: Id, onMoved: () => void) {
    running ??= lead(id, onMoved).finally(() => {
      running = undefined
    })
    return running
  }
  return { followDishes }
}
