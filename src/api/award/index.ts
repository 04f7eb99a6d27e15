import type { StoreRow } from '@/api/store'
import type { Amount, Id } from '@/api/wire'
import request from '@/utils/request'

/** A friend who came through the user's link, and what the user gets for it */
export interface AwardInvitation {
  id: Id
  nickname: string
  discount: Amount
  granttime: string
  /** 1 usable, 2 used, 3 expired; none while nothing is earned */
  status?: number
}

/** A red packet that can be merged with others */
export interface AwardRecord {
  id: number
  discount: Amount
  title: string
  starttime: string
  endtime: string
  /** Ticked from the start */
  select: boolean
}

export interface AwardInfo {
  /** The campaign's packets that the visitor holds */
  homeredpacket: { discount: Amount }[]
  redpacketInfo?: { id: Id; data?: { redpacket?: { thumb?: string } } }
  memberInfo?: { uid: Id }
  /** Sum of the rewards earned */
  redbacketCount?: Amount
  earnedList: AwardInvitation[]
  onthewayList: AwardInvitation[]
}

export const getPacketApi = ({ id, parent_uid }: { id: Id; parent_uid: Id }) =>
  request.get<AwardInfo>('api/user.award.index/index', { id, parent_uid })

export const postGetPacketApi = ({ id, parent_uid }: { id: Id; parent_uid: Id }) =>
  request.post('api/user.award.index/receive', { id, parent_uid })

export const getErrPacketUserApi = ({ id }: { id: Id }) =>
  request.get<{ invitationList: AwardInvitation[] }>('api/user.award.index/getfail', { id })

export const postConcatPacketApi = ({ recordList }: { recordList: number[] }) =>
  request.post('api/user.award.index/merge', { recordList })

export const getIssuingPacketApi = ({ id }: { id: Id }) =>
  request.get<{ onthewayList: AwardInvitation[] }>('api/user.award.index/ontheway', { id })

export const getRedListApi = ({ id }: { id: Id }) =>
  request.get<{ recordList: AwardRecord[] }>('api/user.award.index/recordall', { id })

export const getPushStoreListApi = ({ id, page, limit }: { id: Id; page: number; limit: number }) =>
  request.get<{ stores: StoreRow[] }>('api/user.award.index/store', { id, page, limit })
