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
    sets.value.map(({ title, max, isRequired, files }) => ({
      title,
      max,
      require: isRequired ? 1 : 0,
      fileList: uploadedFiles(files).map(({ uri }) => ({ url: uri })),
    }))

  return { sets, settle, imageSet, obstacle: () => uploadObstacle(sets.value.flatMap(({ files }) => files)) }
}
