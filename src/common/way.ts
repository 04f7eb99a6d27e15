/*
 * Shortcuts for page changes and messages; `toPath` logs a failed jump instead of rejecting.
 */
import { navigateBack, navigateTo } from '@/platform/pages'
import { showToast } from '@/utils/toast'

export const toPath = (url: string) =>
  navigateTo(url).catch(error => console.error('[navigateTo]跳转页面失败', error))
export const back = (delta = 1) => navigateBack(delta)
export const toast = (title: string) => showToast({ title })
