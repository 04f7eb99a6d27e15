import { computed, type Ref, reactive } from 'vue'
import { isText, recordOf } from '@/platform/shape'
import { isLoginExpired, toApiError } from '@/utils/request'
import { type UploadedFile, uploadFile } from '@/utils/upload'

/** A picture of the upload grid. It follows its upload by itself, also while the grid is not drawn. */
export interface PickedFile extends UploadedFile {
  status: 'uploading' | 'done' | 'failed'
  /** Why the server doesn't take it: no other try will help. */
  refusal?: string
  /** Missing for pictures that the page held before. */
  source?: File
  /** Address of the source in this app run, for drawing */
  localUrl?: string
}

export interface PickedVideo extends PickedFile {
  /** Picture address; empty when the phone cannot draw the video's first frame */
  cover: string
}

const fromPhone = (source: File): PickedFile => ({
  url: '',
  uri: '',
  status: 'uploading',
  source,
  localUrl: URL.createObjectURL(source),
})

export const pickFile = (source: File) => reactive(fromPhone(source))
export const pickVideo = (source: File): PickedVideo => reactive({ ...fromPhone(source), cover: '' })

/** A picture that the server already has. */
export const heldFile = (url: string, uri = url): PickedFile => ({ url, uri, status: 'done' })

export const isUploading = (files: PickedFile[]) => files.some(({ status }) => status === 'uploading')
/** Why the pictures can't be sent yet; empty when they can. None is left out without a word. */
export function uploadObstacle(files: PickedFile[]) {
  if (isUploading(files)) return '图片上传中，请稍候'
  if (files.some(({ refusal }) => refusal)) return '有图片无法上传，请删除后重新选择'
  return files.some(({ status }) => status === 'failed') ? '有图片上传失败，请重试或删除' : ''
}
export const uploadedFiles = (files: PickedFile[]) => files.filter(({ status }) => status === 'done')
const isUploaded = recordOf<UploadedFile>({ url: isText, uri: isText })
/** The pictures as entries that are kept: the server has them already, so their addresses will do. */
export const keptPictures = (files: Ref<PickedFile[]>) =>
  computed({
    get: () => uploadedFiles(files.value).map(({ url, uri }) => ({ url, uri })),
    set: kept => {
      files.value = kept.filter(isUploaded).map(({ url, uri }) => heldFile(url, uri))
    },
  })
export const fileAddress = ({ localUrl, url }: PickedFile) => localUrl || url

export async function sendFile(file: PickedFile) {
  if (!file.source) return
  file.status = 'uploading'
  try {
    const { url, uri } = await uploadFile(file.source)
    Object.assign(file, { url, uri, status: 'done' })
  } catch (error) {
    console.error('[upload]上传文件失败', error)
    const { answered, msg } = toApiError(error)
    if (answered && !isLoginExpired(error)) file.refusal = msg
    file.status = 'failed'
  }
}

export function releaseFile(file: PickedFile) {
  if (file.localUrl) URL.revokeObjectURL(file.localUrl)
  file.localUrl = ''
}
