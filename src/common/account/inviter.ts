import { bindingPromotionRelationship } from '@/api/spread'
import { getUserInfoApi } from '@/api/user'
import type { Id } from '@/api/wire'
import { mayBeDone, nextStep, send } from '@/base/sent'
import { appEvents } from '@/common/events'
import { isId } from '@/platform/shape'
import { getStorageSync, removeStorageSync, setStorageSync } from '@/platform/storage'
import { isLoggedIn } from '@/utils/auth'
import { isLoginExpired, toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'
import { settleInvitation } from './invite-code'

const KEY = 'spread'

/** Who invited the user by a link: waits on the device until an account can be joined to them. */
export const waitingInviter = () => getStorageSync(KEY, isId)
export const keepInviter = (uid: Id) => setStorageSync(KEY, uid)

/** Whom the account is joined to; empty: to nobody */
export const findInviter = async () => String((await getUserInfoApi()).userInfo.inviter ?? '')

/** Whoever has typed a code means that inviter, not the one of a link. */
export const forgetInviter = () => removeStorageSync(KEY)

/** The home's red-packet sheet shows what the invitation brought. */
export const joinInviter = (uid: Id) =>
  bindingPromotionRelationship({ uid }).map(({ data: won }) => {
    forgetInviter()
    if (won?.redpacket_data) {
      setStorageSync('redpacket_data', won.redpacket_data)
      appEvents.emit('redpacketsWon')
    }
    return won
  })

/** The server may have joined them although its answer was lost. */
async function isJoined(uid: Id) {
  try {
    return (await findInviter()) === String(uid)
  } catch (error) {
    console.warn('[invitation]查询邀请人失败', error)
    return false
  }
}

/** Whether the server refuses the inviter of the newest binding */
let refusal = Promise.resolve(false)
let isBinding = false

/** Joins the two, once; without a login or an answer the inviter waits on. */
export async function bindInviter() {
  const uid = waitingInviter()
  if (isBinding) return
  refusal = Promise.resolve(false)
  if (!uid || !isLoggedIn()) return
  isBinding = true
  refusal = bind(uid)
  await refusal
}

async function bind(uid: Id) {
  const what = `inviter:${uid}`
  const isRepeated = nextStep(what).do === 'ask'
  try {
    if (!(await isJoined(uid))) await send({ what }, joinInviter(uid))
    forgetInviter()
    return false
  } catch (error) {
    console.warn('[invitation]绑定邀请人失败', error)
    if (mayBeDone(error) || isLoginExpired(error)) return false
    forgetInviter()
    if (!isRepeated) showToast({ title: toApiError(error).msg })
    return true
  } finally {
    isBinding = false
  }
}

export const isInviterRefused = () => refusal

/** After a sign-in: an inviter whom the server refuses leaves the question for a code open. */
export async function settleUnlessRefused() {
  if (!(await refusal)) settleInvitation()
}
