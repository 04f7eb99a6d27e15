import { computed, onScopeDispose, type Ref, watch } from 'vue'
import { registerOverlay } from '@/platform/pages'
import { showLoading } from '@/utils/toast'

/** While it is held, the back key neither closes the sheet nor leaves the page. */
export function useBackHold(isHeld: Ref<boolean>) {
  let signOff = () => {}
  // Pressed, it comes back to the top of the sheet.
  const hold = () => {
    signOff = registerOverlay(hold)
  }
  watch(isHeld, held => (held ? hold() : signOff()), { flush: 'sync' })
  onScopeDispose(() => signOff())
}

/**
 * While the server takes a payment, and until its outcome has been told, the user cannot leave unawares.
 * Whoever owns the stage ends it before it goes away.
 */
export function useWaitGuard(stage: Ref<string>, sheet: Ref<boolean>) {
  const guarded = computed(() => stage.value === 'starting' || stage.value === 'reporting')
  useBackHold(guarded)
  let endLoading = () => {}

  watch(
    stage,
    (now, before) => {
      // On the sheet the row that is being paid shows the wait.
      if (now === 'starting' && !sheet.value) endLoading = showLoading({ mask: true })
      else if (before === 'starting') endLoading()
    },
    { flush: 'sync' },
  )

  return guarded
}
