import type { InvoiceFile } from '@/api/invoice'
import type { OwnPage } from '@/base/useOwnPage'
import { downloadFile, openFile } from '@/platform/files'
import { isWebAddress } from '@/utils/route'
import { showLoading, showToast } from '@/utils/toast'

/** Viewers know a document by its ending, which may stand in the address alone. */
function documentName({ name, url }: InvoiceFile): string {
  const ending = /\.\w{2,5}$/
  if (ending.test(name)) return name
  return name + (url.split(/[?#]/)[0]?.match(ending)?.[0] ?? '')
}

/** Says what went wrong: the way to the file, or the device that can't show it. */
async function tryToOpen(file: InvoiceFile, { isInFront }: OwnPage): Promise<string> {
  let document: Blob
  try {
    if (!isWebAddress(file.url)) throw new Error(`no web address: ${file.url}`)
    document = await downloadFile(file.url)
  } catch (error) {
    console.error('[invoice]文件下载失败', error)
    return '文件下载失败'
  }
  if (!isInFront()) return ''
  try {
    await openFile(document, documentName(file))
    return ''
  } catch (error) {
    console.error('[invoice]文件打开失败', error)
    return '仅可预览.doc,.docx,.xls,.xlsx,.pdf等文件'
  }
}

export async function previewFile(file: InvoiceFile, own: OwnPage) {
  const endLoading = showLoading({ title: '正在加载文件...', mask: true })
  const failure = await tryToOpen(file, own)
  endLoading()
  if (failure) showToast({ title: failure })
}
