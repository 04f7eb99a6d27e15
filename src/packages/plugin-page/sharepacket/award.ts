import { type AwardInfo, getPacketApi, postGetPacketApi } from '@/api/award'
import type { Id } from '@/api/wire'
import { tellFailure } from '@/base/failure'
import { isLoginExpired, toApiError } from '@/utils/request'
import { pageUrl } from '@/utils/route'
import { offerPage } from '@/utils/share'

/**
 * The campaign as its visitor meets it: who holds no packet of it is given one. One answer is enough for each
 * page, so a campaign that gives nothing more is not asked for ever.
 */
export function awardOf(visit: { id: Id; parent_uid: Id }) {
  let isAnswered = false

  return async () => {
    const award = await getPacketApi(visit)
    if (award.homeredpacket.length || isAnswered) return award
    try {
      await postGetPacketApi({ id: award.redpacketInfo?.id ?? 0, parent_uid: visit.parent_uid })
    } catch (error) {
      // The packet may have been given all the same, or wants a login first: the next load finds out.
      if (!toApiError(error).answered || isLoginExpired(error)) throw error
      tellFailure(error, '[sharepacket]领取红包失败')
    }
    isAnswered = true
    return getPacketApi(visit)
  }
}

/** The link names the sharer, never whoever had invited them. */
export const sharedAward = ({ redpacketInfo, memberInfo }: AwardInfo) => ({
  title: '分享红包',
  path: pageUrl('/plugin-page/sharepacket/index', { id: redpacketInfo?.id, parent_uid: memberInfo?.uid }),
})

export const shareAward = (award: AwardInfo) => offerPage(sharedAward(award))
