import { type ToastWrapperInstance, showToast as vantToast } from 'vant'
import 'vant/es/toast/style'
import { currentPage, type Question, type Wait } from '@/platform/pages'

const TOAST_TIME = 1500
let toast: ToastWrapperInstance | null = null
let standsUntil = 0

interface Message {
  title: string
  icon?: 'none' | 'success' | 'error'
  /** Where the middle of the page has to be seen */
  position?: 'bottom'
}

/** Covers the page from further taps; resolves 1500 ms later, when what follows a message may happen. */
export function showToast({ title, icon = 'none', position }: Message) {
  toast?.close()
  toast = vantToast({
    message: title,
    type: icon === 'none' ? 'text' : icon === 'error' ? 'fail' : 'success',
    position: position ?? 'middle',
    forbidClick: true,
    duration: TOAST_TIME,
    wordBreak: 'break-word',
  })
  standsUntil = Date.now() + TOAST_TIME
  return new Promise<void>(resolve => setTimeout(resolve, TOAST_TIME))
}

/** Another message would take the place of one that is still being read. */
export const isToastStanding = () => Date.now() < standsUntil

export type ModalOptions = Pick<Question, 'content'> & Partial<Omit<Question, 'answer'>>

/**
 * Asks on a page, the current one unless told otherwise. True when the user confirms; false when the user
 * cancels or goes back, or when the page goes away.
 */
export function showModal(options: ModalOptions, page = currentPage()): Promise<boolean> {
  return new Promise(resolve => {
    if (!page || page.isGone) return resolve(false)
    const question: Question = {
      title: '操作提示',
      showCancel: false,
      cancelText: '取消',
      confirmText: '确认',
      ...options,
      answer: isConfirmed => {
        page.questions.value = page.questions.value.filter(other => other !== question)
        resolve(isConfirmed)
      },
    }
    page.questions.value = [...page.questions.value, question]
  })
}

/** Shows the wait on a page, the current one unless told otherwise; returns what ends it. */
export function showLoading({ title = '', mask = false }: Partial<Wait> = {}, page = currentPage()) {
  const wait = { title, mask }
  if (page) page.waits.value = [...page.waits.value, wait]
  return () => {
    if (page) page.waits.value = page.waits.value.filter(other => other !== wait)
  }
}
