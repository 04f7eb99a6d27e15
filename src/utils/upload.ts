import { BASE_URL, UNIACID } from '@/config'
import { httpRequest } from '@/platform/http'
import { getSystemInfo } from '@/platform/system-info'
import request, { ApiError } from './request'
import { getTokenFromCache } from './user-cache'

export interface UploadedFile {
  url: string
  uri: string
}

const isUploaded = (data: unknown): data is UploadedFile =>
  typeof data === 'object' && data !== null && 'url' in data

/** What the way to the server doesn't let through: the same file fails again. */
const TOO_LARGE = 413
const tooLarge = () => new ApiError({ code: TOO_LARGE, msg: '文件过大，请重新选择' })
/** Android takes a file to its native HTTP as one text: a longer one ends the app. */
const LONGEST_ON_ANDROID = 40 * 1024 * 1024

/** Sends one picked file. The server says why it refuses one; `failure` is told when it gave no answer. */
export async function uploadFile(file: Blob, failure = '上传文件失败'): Promise<UploadedFile> {
  if (file.size > LONGEST_ON_ANDROID && getSystemInfo().platform === 'android') throw tooLarge()
  const body = new FormData()
  body.append('file', file, file instanceof File ? file.name : 'image.jpg')
  const token = getTokenFromCache()
  const headers = { uniacid: String(UNIACID), ...(token && { token }) }
  const url = `${BASE_URL}api/upload/image`
  const answer = await httpRequest({ method: 'POST', url, headers, body, timeout: 60000 }).catch(() => null)
  if (answer?.status === TOO_LARGE) throw tooLarge()
  const envelope = answer?.status === 200 ? answer.body : null
  if (typeof envelope === 'object' && envelope !== null && 'code' in envelope) {
    if (Number(envelope.code) !== 1) throw request.refusal(envelope, token)
    if ('data' in envelope && isUploaded(envelope.data)) return envelope.data
  }
  throw new ApiError({ code: answer?.status ?? 0, msg: failure, answered: false })
}
