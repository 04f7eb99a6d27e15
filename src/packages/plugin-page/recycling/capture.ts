import { navigateTo } from '@/platform/pages'
import { pageUrl } from '@/utils/route'
import type { UploadedFile } from '@/utils/upload'
import type { PhotoSlot } from './goods'

/** What the capture page tells its opener after each picture */
export const PHOTO_EVENT = 'photo'
export interface SlotPhoto extends UploadedFile {
  index: number
}

const isPhoto = (value: unknown): value is SlotPhoto =>
  typeof value === 'object' && value !== null && 'index' in value && 'uri' in value

/** Opens the camera on one of the views; every picture taken there goes into its slot at once. */
export async function capturePhotos(slots: PhotoSlot[], index: number) {
  const query = { imageTypes: JSON.stringify(slots), currentIndex: index }
  const channel = await navigateTo(pageUrl('/plugin-page/recycling/takePhoto', query))
  channel.on(PHOTO_EVENT, photo => {
    const slot = isPhoto(photo) && slots[photo.index]
    if (slot) fillSlot(slot, photo)
  })
}

export const fillSlot = (slot: PhotoSlot, { url, uri }: UploadedFile) =>
  Object.assign(slot, { image: url, uri, tmp: true })

/** The next view without a picture, from the start again after the last; the same one when all are taken. */
export function nextEmpty(slots: readonly PhotoSlot[], current: number): number {
  const isEmpty = ({ tmp }: PhotoSlot) => !tmp
  const after = slots.findIndex((slot, place) => place > current && isEmpty(slot))
  if (after !== -1) return after
  const first = slots.findIndex(isEmpty)
  return first === -1 ? current : first
}
