import { Capacitor } from '@capacitor/core'

interface SystemInfo {
  platform: 'android' | 'ios' | 'web'
  statusBarHeight: number
  windowHeight: number
}

/** Installed, not a page in a browser */
export const isPhone = () => Capacitor.isNativePlatform()

const isPlatform = (name: string): name is SystemInfo['platform'] => ['android', 'ios', 'web'].includes(name)

let probe: HTMLElement | undefined
let barHeight: number | undefined

/** Asking for a style makes the browser work out the whole page: it is asked again only after a change. */
function statusBarHeight() {
  if (!probe) {
    probe = document.createElement('div')
    probe.style.cssText = 'position:fixed;visibility:hidden;padding-top:env(safe-area-inset-top,0px)'
    document.body.append(probe)
    new ResizeObserver(() => {
      barHeight = undefined
    }).observe(probe, { box: 'border-box' })
  }
  barHeight ??= Number.parseFloat(getComputedStyle(probe).paddingTop) || 0
  return barHeight
}

/** Sizes in px */
export function getSystemInfo(): SystemInfo {
  const name = Capacitor.getPlatform()
  return {
    platform: isPlatform(name) ? name : 'web',
    statusBarHeight: statusBarHeight(),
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
