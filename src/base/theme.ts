import { computed } from 'vue'
import { isTheme } from '@/state/theme'

/** A page's bar wears the skin's colours, unless it has its own and no theme of the server is in force. */
export function useTheme() {
  return {
    isThemed: computed(isTheme),
    barColors: { background: 'var(--theme-general-color)', color: 'var(--general-color-text)' },
  }
}
