import { Capacitor } from '@capacitor/core'
import { handleBackKey } from './pages'
import { setStorageSync } from './storage'

/** What only a phone has: its back key, its launch screen and the addresses that other apps call. */
export async function connectShell() {
  if (!Capacitor.isNativePlatform()) return
  const [{ App }, { SplashScreen }] = await Promise.all([
    import('@capacitor/app'),
    import('@capacitor/splash-screen'),
  ])
  App.addListener('backButton', () => {
    if (!handleBackKey()) App.exitApp()
  })
  App.addListener('appUrlOpen', ({ url }) => takeReturn(url))
  await SplashScreen.hide()
}

/** The cashier program comes back with the word that its payment was made. */
export function takeReturn(url: string) {
  if (URL.canParse(url) && new URL(url).searchParams.get('sorvikPaySuccess'))
    setStorageSync('sorvikPaySuccess', 1)
}
