import { ref, shallowRef, watch } from 'vue'
import { getTableShoppingCardApi, type TableBatch } from '@/api/order/create'
import type { Id } from '@/api/wire'
import { useOwnPage } from '@/base/useOwnPage'
import { usePageQuery } from '@/platform/page-hooks'
import { pageUrl } from '@/utils/route'
import type { StoreCartProps } from './store-cart-props'
import { notePaidMeal } from './table-visit'

export const tableCheckout = (table: { sid?: Id; table_id?: Id; personNum?: Id }) =>
  pageUrl('/order-page/submit-tangshi-order/index', table)

/** What a table has ordered before; its page opens the checkout by itself, once, while something is unpaid. */
export function useTableBatches(props: StoreCartProps) {
  const own = useOwnPage()
  const tableBatch = shallowRef<TableBatch[]>([])
  const is_show_batch = ref(false)
  // Whoever comes from the table's order wants to add dishes, not to pay.
  let is_toPage = !props.inTab && !('is_scan' in usePageQuery())

  function openTableCheckout() {
    is_toPage = false
    const { sid, tableId, personNum } = props
    own.open(tableCheckout({ sid, table_id: tableId, personNum }))
  }

  async function getTableShoppingCard() {
    const { sid, tableId } = props
    if (!sid || !tableId) {
      tableBatch.value = []
      return
    }
    try {
      const { batch, unpaid_amount } = await getTableShoppingCardApi({ sid, table_id: tableId })
      tableBatch.value = batch
      // Whoever paid, the others may go as well.
      if (batch.length && batch.every(({ is_pay }) => is_pay)) notePaidMeal(sid)
      // Another guest's order is no reason to cover what the user looks at meanwhile.
      if (Number(unpaid_amount) > 0 && is_toPage && own.isInFront()) openTableCheckout()
    } catch (error) {
      console.error('[shoppingCart]获取桌台已下单商品失败', error)
    }
  }
  watch(() => props.sid, getTableShoppingCard, { immediate: true })

  return { tableBatch, is_show_batch, getTableShoppingCard, openTableCheckout }
}
