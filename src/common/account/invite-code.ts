import { readClipboard } from '@/platform/clipboard'
import { getStorageSync, setStorageSync } from '@/platform/storage'

const KEY = 'is_invite_code'

/** The user has answered the question for an invitation code, whichever way. */
export const isInvitationSettled = () => Boolean(getStorageSync(KEY))
export const settleInvitation = () => setStorageSync(KEY, true)

/** A run of exactly 7 or 10 digits that stands on its own. */
export const findInviteCode = (text: string) => /\b(?:\d{7}|\d{10})\b/.exec(text)?.[0] ?? ''

export async function copiedInviteCode() {
  try {
    return findInviteCode(await readClipboard())
  } catch (error) {
    console.warn('[clipboard]读取失败', error)
    return ''
  }
}
