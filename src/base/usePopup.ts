import { computed, nextTick, onMounted, onScopeDispose, type Ref, ref, watch } from 'vue'
import { usePage } from '@/platform/page-hooks'
import { registerOverlay } from '@/platform/pages'

/** From the moment a tap takes the focus from a field to its click, in ms */
const SAME_TAP = 300

/**
 * What every sheet and dialog shares: its place on the page, the focus that it takes, and the back key
 * that closes it. `popup` is for the `van-popup`, `leavesField` for the taps on its mask; what unfolds in the
 * page itself (`isInPage`) needs neither, and leaves the page its taps.
 */
export function usePopup(open: Ref<boolean>, close: () => void, { isInPage = false } = {}) {
  const page = usePage()
  let signOff: (() => void) | null = null
  let isGone = false
  /** A sheet that the back key may not close yet keeps its place. */
  function signOn() {
    signOff = registerOverlay(
      async () => {
        signOff = null
        close()
        await nextTick()
        if (open.value && !signOff && !isGone) signOn()
      },
      page,
      { isInPage },
    )
  }
  // One that is made open opens like any other: with its animation, and taking the focus.
  const shown = ref(false)
  onMounted(() => {
    shown.value = open.value
  })

  watch(
    open,
    (isOpen, wasOpen) => {
      signOff?.()
      signOff = null
      if (isOpen) signOn()
      if (wasOpen !== undefined) shown.value = isOpen
    },
    { immediate: true },
  )
  onScopeDispose(() => {
    isGone = true
    signOff?.()
  })

  let leftFieldAt = -SAME_TAP
  const onFocusout = ({ target }: FocusEvent) => {
    if (target instanceof HTMLElement && target.matches('input, textarea')) leftFieldAt = performance.now()
  }
  /** The tap beside the sheet only puts the keyboard away: what was just typed isn't given up. */
  const leavesField = () => performance.now() - leftFieldAt < SAME_TAP

  const popup = computed(() => ({
    show: shown.value,
    teleport: page.root.value ?? undefined,
    closeOnPopstate: false,
    // The mask is no button: whoever allows it to close listens to its taps.
    closeOnClickOverlay: false,
    role: 'dialog',
    'aria-modal': true,
    tabindex: 0,
    onFocusout,
  }))
  return { popup, leavesField }
}
