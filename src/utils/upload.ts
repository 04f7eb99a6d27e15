import { BASE_URL, UNIACID } from '@/config'
import { httpRequest } from '@/platform/http'
import { getTokenFromCache } from './user-cache'

export interface UploadedFile {
  url: string
  uri: string
}

const isUploaded = (data: unknown): data is UploadedFile =>
  typeof data === 'object' && data !== null && 'url' in data

/** Sends one picked file; any failure rejects with the text to show. */
export async function uploadFile(file: Blob): Promise<UploadedFile> {
  const body = new FormData()
  body.append('file', file, file instanceof File ? file.name : 'image.jpg')
  const token = getTokenFromCache()
  const headers = { uniacid: String(UNIACID), ...(token && { token }) }
  const url = `${BASE_URL}api/upload/image`
  const answer = await httpRequest({ method: 'POST', url, headers, body, timeout: 60000 }).catch(() => null)
  const envelope = answer?.status === 200 ? answer.body : null
  if (typeof envelope === 'object' && envelope !== null && 'code' in envelope && 'data' in envelope) {
    if (Number(envelope.code) === 1 && isUploaded(envelope.data)) return envelope.data
  }
  throw '上传文件失败'
}
