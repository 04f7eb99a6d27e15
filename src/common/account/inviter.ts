import { bindingPromotionRelationship } from '@/api/spread'
import type { Id } from '@/api/wire'
import { isId } from '@/platform/shape'
import { getStorageSync, removeStorageSync, setStorageSync } from '@/platform/storage'
import { isLoggedIn } from '@/utils/auth'
import { isLoginExpired, toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'

const KEY = 'spread'

/** Who invited the user by a link: waits on the device until an account can be joined to them. */
export const waitingInviter = () => getStorageSync(KEY, isId)
export const keepInviter = (uid: Id) => setStorageSync(KEY, uid)

let isBinding = false

/** Joins the two, once; without a login or an answer the inviter waits on. */
export async function bindInviter() {
  const uid = waitingInviter()
  if (!uid || isBinding || !isLoggedIn()) return
  isBinding = true
  try {
    const { data } = await bindingPromotionRelationship({ uid })
    removeStorageSync(KEY)
    // The home's red-packet sheet shows what the invitation brought.
    if (data?.redpacket_data) setStorageSync('redpacket_data', data.redpacket_data)
  } catch (error) {
    console.warn('[invitation]绑定邀请人失败', error)
    const { answered, msg } = toApiError(error)
    if (!answered || isLoginExpired(error)) return
    removeStorageSync(KEY)
    showToast({ title: msg })
  } finally {
    isBinding = false
  }
}
