import { computed, type Ref, watch } from 'vue'
import { registerOverlay } from '@/platform/pages'
import { closeLoading, showLoading } from '@/utils/toast'

/** Stays on top of the sheet: the back key neither closes it nor leaves the page. */
function holdBackKey() {
  let signOff = () => {}
  const hold = () => {
    signOff = registerOverlay(hold)
  }
  hold()
  return () => signOff()
}

/**
 * While the server takes a payment, and until its outcome has been told, the user cannot leave unawares.
 * Whoever owns the stage ends it before it goes away.
 */
export function useWaitGuard(stage: Ref<string>, sheet: Ref<boolean>) {
  const guarded = computed(() => stage.value === 'starting' || stage.value === 'reporting')
  let release: (() => void) | null = null

  watch(
    stage,
    (now, before) => {
      // On the sheet the row that is being paid shows the wait.
      if (now === 'starting' && !sheet.value) showLoading({ mask: true })
      else if (before === 'starting') closeLoading()
    },
    { flush: 'sync' },
  )
  watch(
    guarded,
    isGuarded => {
      release?.()
      release = isGuarded ? holdBackKey() : null
    },
    { flush: 'sync' },
  )

  return { guarded }
}
