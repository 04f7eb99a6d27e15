import { onScopeDispose, ref, watch } from 'vue'
import { staticUrl } from '@/config'
import { previewImages } from '@/platform/media'
import { removeStorageSync, setStorageSync } from '@/platform/storage'
import { showModal } from '@/utils/toast'

export const NOTICES = ['images_175671235224510.jpg', 'images_175671235981485.jpg'].map(
  name => `${staticUrl}api/images/20250901/${name}`,
)

interface PinRevealOptions {
  /** What the user gets at the end; usually the PIN is shown. */
  give?: (pin: string) => unknown
  /** Who has been warned on this page gets the next PIN at once. */
  onlyOnce?: boolean
}

const showPin = (pin: string) => showModal({ title: 'PIN码', content: pin })

/** Hands the PIN of a card to a user who has waited and has seen what swindlers do with it. */
export function usePinReveal({ give = showPin, onlyOnce }: PinRevealOptions = {}) {
  const isOpen = ref(false)
  let pin = ''
  let hasSeen = false
  let isWarned = false

  function open(cardPin: string) {
    if (isWarned) return void give(cardPin)
    pin = cardPin
    hasSeen = false
    isOpen.value = true
  }

  function look(place: number) {
    hasSeen = true
    // The orders below are no older for it.
    setStorageSync('preview_image', true)
    return previewImages(NOTICES, place)
  }

  async function close() {
    if (!hasSeen) return void showModal({ title: '提示', content: '请点击查看两张图片' })
    isOpen.value = false
    isWarned = Boolean(onlyOnce)
    await give(pin)
  }

  const forgetPreview = () => removeStorageSync('preview_image')
  watch(isOpen, opened => opened || forgetPreview(), { flush: 'sync' })
  onScopeDispose(forgetPreview)

  return { isOpen, open, look, close }
}

export type PinReveal = ReturnType<typeof usePinReveal>
