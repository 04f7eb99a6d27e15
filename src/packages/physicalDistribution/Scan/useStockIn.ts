/*
 * Sends parcel numbers to storage through a guarded action, whose pending state is shared with the
 * caller.
 */
import { putInStorageApi } from '@/api/logistics'
import { useGuardedAction } from '@/base/useGuardedAction'
import { showModal } from '@/utils/toast'

/** Takes parcels into the warehouse's stock; true once they are in. */
export function useStockIn() {
  const { run, pending } = useGuardedAction(
    async (tracking_no_list: string[], storage_id?: string) => {
      await putInStorageApi({ tracking_no_list, storage_id })
      return true
    },
    { log: '[logistics]入库失败', loading: '', dialog: true },
  )

  async function stockIn(text: string, numbers: string[], storageId?: string) {
    // The text only decides whether to send; the numbers are what is sent. Empty text shows a
    // dialog and yields undefined, not true.
    if (text) return run(numbers, storageId)
    showModal({ title: '提示', content: '请输入包裹单号' })
  }
  return { stockIn, pending }
}
