import { onPullDownRefresh, onReconnect, onShow, useView } from '@/platform/page-hooks'

/**
 * Loads what a page shows: when it opens, when the user comes back to it from another page or after a long time,
 * when they pull it down, and when a lost connection is back. Not after a look at the camera or a wallet.
 */
export function useLoadOnShow(
  load: () => Promise<unknown>,
  /** Once it says yes, coming back loads nothing anew. */
  { isSettled = () => false }: { isSettled?: () => boolean } = {},
) {
  const { refreshing } = useView()
  let isDone = false

  onShow(reason => {
    if (isDone && (reason === 'resume' || isSettled())) return
    isDone = true
    load()
  })
  onReconnect(() => {
    if (isDone && !isSettled()) load()
  })
  onPullDownRefresh(async () => {
    try {
      await load()
    } finally {
      refreshing.value = false
    }
  })
}
