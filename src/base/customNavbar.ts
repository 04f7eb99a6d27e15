import { getSystemInfo } from '@/platform/system-info'

const BAR_HEIGHT = 45

/** Geometry of the bar that a tab or an overlay draws by itself, without the page frame. */
export function useCustomNavbar() {
  const { statusBarHeight } = getSystemInfo()
  const height = statusBarHeight + BAR_HEIGHT
  return {
    /** In px, the status bar included */
    navBarInfo: { height, statusHeight: statusBarHeight },
    navBarStyle: { height: `${height}px` },
    navbarContentStyle: { top: `${statusBarHeight + 6}px`, height: '32px' },
  }
}
