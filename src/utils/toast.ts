import {
  allowMultipleToast,
  closeDialog,
  showConfirmDialog,
  showDialog,
  showLoadingToast,
  type ToastWrapperInstance,
  showToast as vantToast,
} from 'vant'
import 'vant/es/toast/style'
import 'vant/es/dialog/style'
import { registerOverlay } from '@/platform/pages'

// The wait indicator and a toast are two things: the end of one must not take away the other.
allowMultipleToast()

const TOAST_TIME = 1500
let toast: ToastWrapperInstance | null = null
let loading: ToastWrapperInstance | null = null

/** Covers the page from further taps; resolves 1500 ms later, when what follows a message may happen. */
export function showToast({ title, icon = 'none' }: { title: string; icon?: 'none' | 'success' | 'error' }) {
  toast?.close()
  toast = vantToast({
    message: title,
    type: icon === 'none' ? 'text' : icon === 'error' ? 'fail' : 'success',
    forbidClick: true,
    duration: TOAST_TIME,
    wordBreak: 'break-word',
  })
  return new Promise<void>(resolve => setTimeout(resolve, TOAST_TIME))
}

export interface ModalOptions {
  title?: string
  content: string
  showCancel?: boolean
  cancelText?: string
  confirmText?: string
}

let answered: Promise<unknown> = Promise.resolve()

/** Resolves with true when the user confirms, with false when the user cancels or goes back. */
export function showModal(options: ModalOptions): Promise<boolean> {
  // There is one dialog: a second question waits, for it would take the place of the first unanswered.
  const answer = answered.then(() => openDialog(options))
  answered = answer
  return answer
}

function openDialog({
  title = '操作提示',
  content,
  showCancel = false,
  cancelText = '取消',
  confirmText = '确认',
}: ModalOptions): Promise<boolean> {
  const open = showCancel ? showConfirmDialog : showDialog
  return new Promise(resolve => {
    const signOff = registerOverlay(() => {
      closeDialog()
      resolve(false)
    })
    open({
      title,
      message: content,
      cancelButtonText: cancelText,
      confirmButtonText: confirmText,
      closeOnPopstate: false,
    })
      .then(() => resolve(true))
      .catch(() => resolve(false))
      .finally(signOff)
  })
}

export function showLoading({ title = '', mask = false }: { title?: string; mask?: boolean } = {}) {
  loading?.close()
  loading = showLoadingToast({ message: title, forbidClick: mask, duration: 0 })
}

export function closeLoading() {
  loading?.close()
  loading = null
}
