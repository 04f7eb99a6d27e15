/*
 * Logs a video error and tells the user in a toast.
 */
import { showToast } from './toast'

export function videoErrorCallback(error: unknown) {
  console.error('视频加载错误:', error)
  showToast({ title: '视频加载失败' })
}
