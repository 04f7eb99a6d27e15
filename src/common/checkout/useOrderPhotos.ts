import { computed, type Ref, ref } from 'vue'
import type { OrderPhotoSet } from '@/api/order/create'
import {
  heldFile,
  type PickedFile,
  uploadedFiles,
  uploadObstacle,
} from '@/components/image-upload-drag/picked-files'

export interface PhotoSet {
  title: string
  max: number
  isRequired: boolean
  files: PickedFile[]
}

/** Photos that a room-service store asks for, such as of what is to be cleaned. */
export function useOrderPhotos(isDelivery: Ref<boolean>) {
  const sets = ref<PhotoSet[]>([])
  /** The user has changed the mode of an order that could be brought. */
  const hasSwitched = ref(false)
  /** Neither shown nor sent until the order is to be brought again */
  const isAside = computed(() => hasSwitched.value && !isDelivery.value)
  const shown = () => (isAside.value ? [] : sets.value)

  /** Later previews know nothing of what was uploaded since. */
  function settle(wanted: OrderPhotoSet[] = []) {
    sets.value = wanted.map(({ title, max, require, fileList }) => ({
      title,
      max,
      isRequired: require === 1,
      files: fileList.map(({ url }) => heldFile(url)),
    }))
  }

  const imageSet = (): OrderPhotoSet[] =>
    shown().map(({ title, max, isRequired, files }) => ({
      title,
      max,
      require: isRequired ? 1 : 0,
      fileList: uploadedFiles(files).map(({ uri }) => ({ url: uri })),
    }))

  const obstacle = () => uploadObstacle(shown().flatMap(({ files }) => files))

  return { sets, hasSwitched, isAside, settle, imageSet, obstacle }
}
