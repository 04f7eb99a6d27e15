/*
 * Acts on the invitations in a link's scene: a promoter is stored, announced and bound to the
 * user, and a visit to a member's discount card is reported. The caller waits for none of it.
 */
import { postInterviewApi } from '@/api/discount-card'
import { getScanTipsInfo } from '@/api/spread'
import { bindInviter, keepInviter } from '@/common/account/inviter'
import { toApiError } from '@/utils/request'
import { showToast } from '@/utils/toast'
import { invitationsOf } from './deep-links'

const tell = (text?: string) => text && showToast({ title: text })

/** Shows who invited the user; whether that can be told or not, the two are joined. */
async function acceptPromoter(uid: string) {
  // Stored before the first request, so that the inviter outlasts a failed greeting or binding.
  keepInviter(uid)
  try {
    await tell((await getScanTipsInfo({ uid })).data)
  } catch (error) {
    tell(toApiError(error).msg)
  }
  await bindInviter()
}

export function acceptInvitations(scene?: string) {
  const { promoter, member } = invitationsOf(scene)
  // A link without a promoter still gives an inviter kept from earlier another chance to be bound.
  if (promoter) acceptPromoter(promoter)
  else bindInviter()
  if (member)
    postInterviewApi({ member_id: member }).catch(error => console.warn('[index]会员邀请未记录', error))
}
