import { computed } from 'vue'
import { state } from '@/state'
import { isTheme } from '@/state/theme'

/** Accent colours of pages and components: the store colours, or the theme's variables while one is in force. */
export function useTheme() {
  const themed = computed(isTheme)
  const themeBgColor = computed(() => (themed.value ? 'var(--theme-general-color)' : state.storeBgColor))
  const themeFontColor = computed(() => (themed.value ? 'var(--general-color-text)' : state.storeTextColor))

  return {
    themeBgColor,
    themeFontColor,
    /** Also a white brand's button can be seen on a white page. */
    themeBtnStyle: computed(() =>
      themed.value
        ? { backgroundColor: 'var(--general-btn-bg)', color: 'var(--general-btn-color)' }
        : { backgroundColor: state.storeBgColor, color: state.storeTextColor },
    ),
  }
}
