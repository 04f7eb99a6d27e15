import { nextTick } from 'vue'
import { currentPage, registerOverlay } from './pages'

let isPreviewing = false

export async function previewImages(urls: string[], current = 0) {
  const page = currentPage()
  const { showImagePreview } = await import('./image-preview')
  // Tapped twice, or the user has gone on, while the viewer came.
  if (isPreviewing || !page || page !== currentPage()) return
  isPreviewing = true
  const close = () => preview.close()
  const signOff = registerOverlay(close)
  const preview = showImagePreview({
    images: urls,
    startPosition: current,
    closeable: true,
    closeOnPopstate: false,
    teleport: page.root.value ?? undefined,
    onClose() {
      isPreviewing = false
      page.hooks.unload.delete(close)
      signOff()
    },
  })
  // It goes with the page that showed it.
  page.hooks.unload.add(close)
  await nextTick()
  document.querySelector('.van-image-preview__close-icon')?.setAttribute('aria-label', '关闭')
}
