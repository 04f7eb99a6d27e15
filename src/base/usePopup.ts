import { onScopeDispose, type Ref, watch } from 'vue'
import { usePage } from '@/platform/page-hooks'
import { registerOverlay } from '@/platform/pages'

/** What every sheet and dialog shares: its place on the page, and the back key that closes it. */
export function usePopup(open: Ref<boolean>, close: () => void) {
  const page = usePage()
  let signOff: (() => void) | null = null

  watch(
    open,
    isOpen => {
      signOff?.()
      signOff = isOpen ? registerOverlay(close, page) : null
    },
    { immediate: true },
  )
  onScopeDispose(() => signOff?.())

  return { host: page.root }
}
