import { Capacitor } from '@capacitor/core'

export interface SystemInfo {
  platform: 'android' | 'ios' | 'web'
  statusBarHeight: number
  windowWidth: number
  windowHeight: number
  safeAreaBottom: number
}

const isPlatform = (name: string): name is SystemInfo['platform'] => ['android', 'ios', 'web'].includes(name)

function insets() {
  const probe = document.createElement('div')
  probe.style.cssText =
    'position:fixed;visibility:hidden;padding:env(safe-area-inset-top,0px) 0 env(safe-area-inset-bottom,0px)'
  document.body.append(probe)
  const { paddingTop, paddingBottom } = getComputedStyle(probe)
  probe.remove()
  return [Number.parseFloat(paddingTop) || 0, Number.parseFloat(paddingBottom) || 0] as const
}

/** Sizes in px; the window is the app's own, which is narrower than a wide browser's. */
export function getSystemInfo(): SystemInfo {
  const name = Capacitor.getPlatform()
  const [statusBarHeight, safeAreaBottom] = insets()
  return {
    platform: isPlatform(name) ? name : 'web',
    statusBarHeight,
    safeAreaBottom,
    windowWidth: Math.min(window.innerWidth, MAX_WIDTH),
    windowHeight: window.innerHeight,
  }
}

/** The app's width in a wide window; the style sheet's --app-width says the same. */
const MAX_WIDTH = 480

/** Layout units (750 to the app's width) in px. */
export const rpxToPx = (units: number) => (units * Math.min(window.innerWidth, MAX_WIDTH)) / 750

/** The platform code that pay-type and pay requests carry. */
export function getEnvironmentCode(): 0 | 2 | 4 {
  const { platform } = getSystemInfo()
  if (platform === 'android') return 2
  if (platform === 'ios') return 4
  console.warn('未知的运行环境')
  return 0
}
