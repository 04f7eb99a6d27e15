import { onReconnect, onShow } from '@/platform/page-hooks'

/**
 * Loads what a block shows now, and anew when the user comes back from another page or
 * a lost connection does. Most blocks arrive after
 * the page has first been shown: they would wait for that moment in vain.
 */
export function useBlockLoad(load: () => unknown) {
  load()
  onShow(reason => {
    if (reason === 'return') load()
  })
  onReconnect(load)
}
