/*
 * Lets the user cancel a request or answer its quote. The three actions differ only in their
 * question, API call, new status and closing message, and share one guarded run: ask, send, then
 * change the record in place. When sending fails, the records are loaded again and the status is
 * left as it was.
 */
import {
  ACCEPT_QUOTE,
  cancelRequestApi,
  editRecoveryApi,
  REJECT_QUOTE,
  type RecyclingStatus,
} from '@/api/recycling'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { showModal, showToast } from '@/utils/toast'

/**
 * The run writes `status_text` on the very object it gets, so pass the record that the page shows,
 * not a copy.
 */
interface Answerable {
  id: Id
  status_text: RecyclingStatus
}

/** What the user can do with offered goods. The status changes in place; `reload` fetches what the server says. */
export function useRecyclingActions(reload: () => Promise<unknown>) {
  const { run } = useGuardedAction(
    async (
      order: Answerable,
      {
        question,
        send,
        status,
        done,
      }: {
        question: string
        send: () => Promise<unknown>
        status: RecyclingStatus
        done: string
      },
    ) => {
      const isSure = await showModal({
        title: '提示',
        content: question,
        showCancel: true,
        confirmText: '确定',
      })
      if (!isSure) return
      try {
        await send()
      } catch (error) {
        // The staff may have been quicker.
        reload()
        // Thrown on so that the guard learns of the failure; the reload isn't awaited and doesn't
        // delay it.
        throw error
      }
      // Reached only after the server has agreed, so a refused or declined action never shows the
      // new status.
      order.status_text = status
      showToast({ title: done, icon: 'success' })
    },
    { log: '[recycling]操作失败' },
  )

  const cancelRecord = (order: Answerable) =>
    run(order, {
      question: '确定要取消该回收申请吗？',
      send: () => cancelRequestApi({ o_id: order.id }),
      status: 'cancelled',
      done: '取消成功',
    })
  const acceptQuote = (order: Answerable) =>
    run(order, {
      question: '确定接受该报价吗？',
      send: () => editRecoveryApi({ o_id: order.id, status: ACCEPT_QUOTE }),
      status: 'accepted',
      done: '已接受报价',
    })
  const rejectQuote = (order: Answerable) =>
    run(order, {
      question: '确定拒绝该报价吗？',
      send: () => editRecoveryApi({ o_id: order.id, status: REJECT_QUOTE }),
      status: 'rejected',
      done: '已拒绝报价',
    })

  return { cancelRecord, acceptQuote, rejectQuote }
}
