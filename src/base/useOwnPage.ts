import { hasInjectionContext, type InjectionKey, inject } from 'vue'
import { usePage } from '@/platform/page-hooks'
import { closePage, currentPage, replacePage } from '@/platform/pages'
import { navPage, tellMissingPage } from '@/utils/route'
import { type ModalOptions, showModal } from '@/utils/toast'

/** A page that keeps several contents side by side tells each of them whether it is the one that shows. */
export const showsKey: InjectionKey<() => boolean> = Symbol('shows')

/**
 * Where an answer leads, however late it comes: what follows a wait belongs to the page that began it, and
 * the user may be on another one by then. Plain functions take the whole of it as an argument.
 */
export function useOwnPage() {
  const page = usePage()
  const shows = hasInjectionContext() ? inject(showsKey, undefined) : undefined
  const isInFront = () => page === currentPage() && shows?.() !== false

  return {
    isInFront,
    /** It was left, not only covered: what hasn't gone out yet stays unsent, and what has is told in passing. */
    isGone: () => page.isGone,
    /** Opens a page or any link; nothing when the user has gone on. */
    open: (link: string) => void (isInFront() && navPage(link)),
    /** Leaves all pages for one; nothing when the user has gone on. */
    relaunch: (url: string) => void (isInFront() && navPage(url, 'reLaunch')),
    /** Another page takes this one's place, also below the page that is in front. */
    replace: (url: string) => void replacePage(page, url).catch(tellMissingPage),
    /** Only this page goes. */
    close: () => closePage(page),
    /** Asks on this page; a page that is gone answers false. */
    ask: (question: ModalOptions) => showModal(question, page),
  }
}

export type OwnPage = ReturnType<typeof useOwnPage>
