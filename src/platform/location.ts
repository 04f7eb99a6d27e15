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

/** Whether the location service is on and the app is not refused; what was never asked may still be granted. */
export async function isLocationAllowed(): Promise<boolean> {
  try {
    // Safari has this question from 16 on; before, only asking for the position tells.
    if (isBrowser()) return (await navigator.permissions?.query({ name: 'geolocation' }))?.state !== 'denied'
    const { location } = await (await plugin()).Geolocation.checkPermissions()
    return location !== 'denied'
  } catch {
    // The device reports a switched-off location service as a failure of the question itself.
    return false
  }
}

export async function getLocation(): Promise<Position> {
  const options = { enableHighAccuracy: true, timeout: 8000, maximumAge: 30000 }
  const { coords } = isBrowser()
    ? await new Promise<GeolocationPosition>((resolve, reject) =>
        navigator.geolocation.getCurrentPosition(resolve, reject, options),
      )
    : await (await plugin()).Geolocation.getCurrentPosition(options)
  return { latitude: coords.latitude, longitude: coords.longitude, altitude: coords.altitude }
}
