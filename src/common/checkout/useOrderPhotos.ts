import { ref } from 'vue'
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
export function useOrderPhotos() {
  const sets = ref<PhotoSet[]>([])
  /** Neither shown nor sent until the order is to be brought again */
  const isAside = ref(false)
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

  return { sets, isAside, settle, imageSet, obstacle }
}
