import { Capacitor } from '@capacitor/core'

interface Position {
  /** WGS-84 degrees. */
  latitude: number
  longitude: number
  altitude: number | null
}

// The plugin itself must not be what a promise resolves with: it takes every call, `then` too, as its own.
const plugin = () => import('@capacitor/geolocation')
// A browser needs no plugin: the first start waits for the position, and the detour would come before it.
const isBrowser = () => !Capacitor.isNativePlatform()
const OPTIONS = { enableHighAccuracy: true, timeout: 8000, maximumAge: 30000 }
/** The plugin asks Google's services, which not every phone has. */
const NO_SERVICES = ['OS-PLUG-GLOC-0014', 'OS-PLUG-GLOC-0015']

/** Whether the location service is on and the app is not refused; what was never asked may still be granted. */
export async function isLocationAllowed(): Promise<boolean> {
  try {
    // Safari has this question from 16 on; before, only asking for the position tells.
    if (isBrowser()) return (await navigator.permissions?.query({ name: 'geolocation' }))?.state !== 'denied'
    // Android lets the user grant only the approximate position.
    const { coarseLocation } = await (await plugin()).Geolocation.checkPermissions()
    return coarseLocation !== 'denied'
  } catch {
    // The device reports a switched-off location service as a failure of the question itself.
    return false
  }
}

const askBrowser = () =>
  new Promise<GeolocationPosition>((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(resolve, reject, OPTIONS),
  )

async function askPlugin() {
  const { Geolocation } = await plugin()
  try {
    return await Geolocation.getCurrentPosition(OPTIONS)
  } catch (error) {
    // After a failure an iPhone's plugin hears of no position any more: this has it listen anew.
    if (Capacitor.getPlatform() === 'ios') await Geolocation.clearWatch({ id: '' })
    if (error instanceof Error && 'code' in error && NO_SERVICES.includes(String(error.code)))
      return askBrowser()
    throw error
  }
}

export async function getLocation(): Promise<Position> {
  const { coords } = await (isBrowser() ? askBrowser() : askPlugin())
  return { latitude: coords.latitude, longitude: coords.longitude, altitude: coords.altitude }
}
