import { computed } from 'vue'
import { useTheme } from '@/base/theme'

/** The ground of a checkout page: the bar's colour goes on below it and fades. */
export function useCheckoutGround() {
  const { themeBgColor } = useTheme()
  return computed(
    () =>
      `linear-gradient(${themeBgColor.value} calc(45px + env(safe-area-inset-top)), transparent 240px) top / 100% 240px no-repeat var(--ground)`,
  )
}
