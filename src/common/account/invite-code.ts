import { Capacitor } from '@capacitor/core'
import { getStorageSync, setStorageSync } from '@/platform/storage'

const KEY = 'is_invite_code'

/** The user has answered the question for an invitation code, whichever way. */
export const isInvitationSettled = () => Boolean(getStorageSync(KEY))
export const settleInvitation = () => setStorageSync(KEY, true)

/** A run of exactly 7 or 10 digits that stands on its own. */
export const findInviteCode = (text: string) => /\b(?:\d{7}|\d{10})\b/.exec(text)?.[0] ?? ''

/** A browser would ask the user whether the page may read the clipboard: only where that is answered. */
async function mayReadClipboard() {
  if (Capacitor.isNativePlatform()) return true
  // The DOM types do not know this name yet.
  const { state } = await navigator.permissions.query({ name: 'clipboard-read' as PermissionName })
  return state === 'granted'
}

export async function copiedInviteCode() {
  try {
    if (!(await mayReadClipboard())) return ''
    const { Clipboard } = await import('@capacitor/clipboard')
    return findInviteCode((await Clipboard.read()).value)
  } catch (error) {
    console.warn('[clipboard]读取失败', error)
    return ''
  }
}
