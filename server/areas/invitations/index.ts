/*
 * Answers the calls of the red packet campaign: today's packet, the state of each invitation,
 * merging packets and the stores nearby. The calls read and change the records kept by the
 * campaign module, while rewards for inviters are paid through catchUp and not by the calls
 * themselves. Amounts are kept in cents and leave here in ringgit.
 */
import type * as client from '@/api/award'
import { Refusal } from '../../kit/api'
import type { Area } from '../../kit/area'
import { toRinggit } from '../../kit/money'
import { bannerPath } from '../../kit/pictures/paths'
import { byDistance } from '../../kit/places'
import { userById } from '../../kit/users'
import { stores } from '../stores/catalog'
import { kindOf, storeRow, takesOrders } from '../stores/records'
import {
  bringFriends,
  CAMPAIGN,
  hasReceived,
  invitations,
  isOpen,
  merge,
  mergeable,
  receive,
  rewardInviters,
  rewardStatus,
} from './campaign'

/** A red packet for every visitor, and one more for each friend who spends theirs. */
export const invitationsArea: Area = {
  catchUp: rewardInviters,
  calls({ get, post }, platform) {
    const { clock } = platform
    const discount = toRinggit(CAMPAIGN.discount)
    const list = (uid: number, kind: 'open' | 'earned' | 'failed') =>
      invitations(platform)
        .filter(row => {
          if (row.uid !== uid) return false
          // The reward is looked at first, so an earned invitation stays earned after its three
          // days. Each row therefore falls under exactly one kind.
          return (row.reward ? 'earned' : isOpen(platform, row) ? 'open' : 'failed') === kind
        })
        .map(row => ({
          id: row.id,
          nickname: row.nickname,
          discount,
          granttime: clock.text(row.at).slice(0, 16),
          status: row.reward ? rewardStatus(platform, row) : undefined,
        }))

    get<typeof client.getPacketApi>('api/user.award.index/index', ({ user, origin }) => {
      // Has to run before the lists are built, as it may add the first friends to them. It does
      // nothing for a visitor who already has invitations.
      bringFriends(platform, user)
      const earnedList = list(user.uid, 'earned')
      return {
        homeredpacket: hasReceived(platform, user) ? [{ discount }] : [],
        redpacketInfo: { id: CAMPAIGN.id, data: { redpacket: { thumb: origin + bannerPath('invite') } } },
        memberInfo: { uid: user.uid },
        redbacketCount: earnedList.length * discount,
        earnedList,
        onthewayList: list(user.uid, 'open'),
      }
    })
    // One packet a day for each visitor. An unknown inviter, or the visitor's own uid, still
    // brings the packet but no invitation.
    post('api/user.award.index/receive', ({ input, user }) => {
      if (input.number('id') !== CAMPAIGN.id) throw new Refusal('活动已结束')
      if (hasReceived(platform, user)) throw new Refusal('今天已领取过红包')
      receive(platform, user, userById(platform, input.number('parent_uid')))
    })
    get<typeof client.getErrPacketUserApi>('api/user.award.index/getfail', ({ user }) => ({
      invitationList: list(user.uid, 'failed'),
    }))
    get<typeof client.getIssuingPacketApi>('api/user.award.index/ontheway', ({ user }) => ({
      onthewayList: list(user.uid, 'open'),
    }))

    get<typeof client.getRedListApi>('api/user.award.index/recordall', ({ user }) => ({
      recordList: mergeable(platform, user).map(packet => ({
        id: packet.id,
        discount: toRinggit(packet.discount),
        title: packet.title,
        starttime: clock.text().slice(0, 10),
        endtime: clock.text(packet.endsAt).slice(0, 10),
        select: false,
      })),
    }))
    post('api/user.award.index/merge', ({ input, user }) => {
      const ids = input.ids('recordList')
      // Narrows the request to the visitor's own campaign packets that can still be used.
      const packets = mergeable(platform, user).filter(({ id }) => ids.includes(id))
      // Finding fewer packets than ids means that one was unusable or repeated: ids 5, 5 and 6
      // match two packets at most and are refused.
      if (packets.length < 2 || packets.length < ids.length) throw new Refusal('请选择至少两个可用的红包')
      // Discounts add up while the highest condition stays: two packets of 6 from 25 ringgit
      // become one of 12 from 25.
      merge(platform, user, packets)
    })

    get<typeof client.getPushStoreListApi>('api/user.award.index/store', call => {
      const found = stores(platform).filter(store => !kindOf(store) && takesOrders(store, clock))
      // Sorted before paging, so the first page holds the nearest stores of all.
      const near = byDistance(found, call.position)
      return { stores: call.input.page(near, 10).map(store => storeRow(store, call, clock)) }
    })
  },
}
