/*
 * Checks single fields of an errand form: undefined lets the form pass, otherwise the result
 * carries the words for a toast or a dialog.
 */
import { isChineseMobile } from '@/common/account/phone'
import type { ErrandForm } from './useErrandForm'

export function mobileObstacle({ settings, mobile }: ErrandForm) {
  if (!settings.value.hasMobile) return undefined
  if (!mobile.value) return { toast: '手机号不能为空' }
  return isChineseMobile(mobile.value) ? undefined : { toast: '手机号格式不正确,请输入11位手机格式' }
}

/**
 * Spaces alone count as empty.
 */
export const noteObstacle = ({ settings, note }: ErrandForm) =>
  note.value.trim() ? undefined : { dialog: `${settings.value.noteTitle}必填` }
