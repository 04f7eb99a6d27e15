import { Capacitor } from '@capacitor/core'
import { handleBackKey } from './pages'
import { isSecondPress } from './second-tap'
import { setStorageSync } from './storage'
import { listenForSwipeBack } from './swipe-back'

/** What only a phone has: its back key, its launch screen and the addresses that other apps call. */
export async function connectShell(openWebAddress: (address: string) => void) {
  const [{ App }, { SplashScreen }] = await Promise.all([
    import('@capacitor/app'),
    import('@capacitor/splash-screen'),
  ])
  App.addListener('backButton', async () => {
    if (!isSecondPress() && !(await handleBackKey())) App.exitApp()
  })
  if (Capacitor.getPlatform() === 'ios') listenForSwipeBack(handleBackKey)
  App.addListener('appUrlOpen', ({ url }) =>
    url.startsWith('https:') ? openWebAddress(url) : takeReturn(url),
  )
  await SplashScreen.hide()
}

/** The cashier program comes back with the word that its payment was made, others to an open payment sheet. */
async function takeReturn(url: string) {
  const [, query] = url.split('?')
  if (new URLSearchParams(query).get('sorvikPaySuccess')) setStorageSync('sorvikPaySuccess', 1)
  else (await import('./payment')).returnToStripe(url)
}
