import { postInterviewApi } from '@/api/discount-card'
import { bindingPromotionRelationship, getScanTipsInfo } from '@/api/spread'
import { setStorageSync } from '@/platform/storage'
import { isLoggedIn } from '@/utils/auth'
import { toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'
import { invitationsOf } from './deep-links'

const tell = (text: string) => text && showToast({ title: text })

/** Shows who invited the user and, with a login, joins the two. */
async function acceptPromoter(uid: string) {
  setStorageSync('spread', uid)
  try {
    await tell((await getScanTipsInfo({ uid })).data)
    if (!isLoggedIn()) return
    const { data } = await bindingPromotionRelationship({ uid })
    // The home's red-packet sheet shows what the invitation brought.
    if (data?.redpacket_data) setStorageSync('redpacket_data', data.redpacket_data)
  } catch (error) {
    tell(toApiError(error).msg)
  }
}

export function acceptInvitations(scene?: string) {
  const { promoter, member } = invitationsOf(scene)
  if (promoter) acceptPromoter(promoter)
  if (member)
    postInterviewApi({ member_id: member }).catch(error => console.warn('[index]会员邀请未记录', error))
}
