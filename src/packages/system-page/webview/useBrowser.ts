import { onUnload } from '@/platform/page-hooks'
import { showToast } from '@/utils/toast'

/** On a phone a web page opens in the system's in-app browser: many sites refuse to stand in a frame. */
export function useBrowser() {
  let stopListening = () => {}
  onUnload(() => stopListening())

  /** Resolves when the user has closed the page, or when it did not open. */
  async function openBrowser(url: string) {
    try {
      const { Browser } = await import('@capacitor/browser')
      let handleClosed = () => {}
      const closed = new Promise<void>(resolve => {
        handleClosed = resolve
      })
      const listener = await Browser.addListener('browserFinished', handleClosed)
      stopListening = () => void listener.remove()
      await Browser.open({ url, toolbarColor: '#FFFFFF' })
      await closed
    } catch (error) {
      console.error('[webview]打开网页失败', error)
      await showToast({ title: '网页打开失败' })
    }
  }

  return { openBrowser }
}
