/*
 * Each function hands its request to a plugin that is imported when needed, except calls, which go
 * through a tel: address. Outside the native app, permissions count as granted and opening the
 * settings rejects.
 */
import { Capacitor } from '@capacitor/core'

type Permission = 'camera' | 'photos'

/** Opens the dialler; resolves once it is asked to. */
export async function callPhone(phone: string) {
  // "+60 12-345" becomes "+6012345"; a text without any of these characters rejects below.
  const number = phone.replace(/[^\d+*#]/g, '')
  if (!number) throw new Error('makePhoneCall:fail')
  // A bare # would begin the address's fragment and be lost to the dialler: "*100#" is sent as
  // "*100%23".
  location.assign(`tel:${number.replaceAll('#', '%23')}`)
}

export async function vibrate() {
  const { Haptics } = await import('@capacitor/haptics')
  await Haptics.vibrate({ duration: 15 })
}

/** In a browser the user changes permissions beside the address bar; no page can open that. */
export async function openAppSettings() {
  if (!Capacitor.isNativePlatform()) throw new Error('openSetting:fail')
  const returned = new Promise<void>(resolve => {
    const listen = () => {
      // Leaving for the settings fires this event too, as hidden; the listener stays until the app
      // is visible again.
      if (document.visibilityState !== 'visible') return
      document.removeEventListener('visibilitychange', listen)
      resolve()
    }
    document.addEventListener('visibilitychange', listen)
  })
  const { AndroidSettings, IOSSettings, NativeSettings } = await import('capacitor-native-settings')
  await NativeSettings.open({ optionAndroid: AndroidSettings.ApplicationDetails, optionIOS: IOSSettings.App })
  await returned
}

export async function requestPermission(permission: Permission): Promise<boolean> {
  if (!Capacitor.isNativePlatform()) return true
  const { Camera } = await import('@capacitor/camera')
  const status = await Camera.requestPermissions({ permissions: [permission] })
  return status[permission] === 'granted' || status[permission] === 'limited'
}
