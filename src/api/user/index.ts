/*
 * Gives the profile, contact, pay-code and account endpoints of a user one typed function each.
 * The functions keep no state and catch nothing, so whatever the request helper answers or rejects
 * with reaches the caller as it is. The types are promises about the answers; nothing here checks
 * them at run time.
 */
import type { Amount, Id } from '@/api/wire'
import request from '@/utils/request'
import type { UserInfo } from '@/utils/user-cache'

export interface PartnerCard {
  spread_group_name: string
  /** Team size */
  down: number
  orderCount: number
  /**
   * May be decimal text, so convert before adding: '5.00' + 1 gives '5.001', not 6.
   */
  todayCommision: Amount
  totalCommision: Amount
}

/** The balance that a user holds with a chain of stores. */
export interface ChainBalance {
  credit2: Amount
  agentid: Id
}

interface ServiceContact {
  avatar: string
  nickname: string
  contact_mobile: string
  contact_wechat: string
}

export interface MineUserRecord extends UserInfo {
  /** Points */
  credit1: Amount
  /** Platform balance */
  credit2: Amount
  redpacketTotal: number
  waitReceiveNum: number
  noUseNum: number
  /** Replaces the platform balance by `user_balance`. */
  balance_agency_chain_is_open?: boolean
  user_balance?: ChainBalance
  svip_status: number
  svip_endtime: string
  isShowCard?: boolean
  cardInfo?: PartnerCard
  flow_lack_num?: number
  is_invited: boolean
  inviter?: string
  contact_mobile: string
  contact_wechat: string
  /** The user's tutor */
  parentServiceUserInfo?: ServiceContact
  /**
   * A number where is_invited is a boolean, so a strict comparison with true never holds.
   */
  is_service?: number
  is_logistics_supplier?: number
  wait_income?: Amount
  today_income?: Amount
  month_income?: Amount
}

export interface MemberAuthCode {
  /** What the pay code shows as a QR code. */
  md5_data: string
  avatar: string
  mobile: string
  uid: Id
  credit1: Amount
  credit2: Amount
  redpacketTotal: number
}

/**
 * The chain balance can stand beside the record as well as inside it, optional in both places, so
 * a caller has to cope with either and with neither.
 */
export const getUserInfoApi = () =>
  request.get<{ userInfo: MineUserRecord; user_balance?: ChainBalance }>('api/user.member.mine/index')

/**
 * Pick narrows the type only: a variable with more fields still compiles, and all of them are
 * handed to the post.
 */
export const updateUserInfoApi = (profile: Pick<UserInfo, 'avatar' | 'nickname'>) =>
  request.post('api/user.member.account/completeInfo', profile)

export const wechatGetPhoneNumberApi = (authorisation: { code: string }) =>
  request.post<{ data?: { phoneNumber?: string } }>(
    'api/user.member.account/wechatGetPhoneNumber',
    authorisation,
  )

export const setContactApi = (contact: { contact_mobile: string; contact_wechat: string }) =>
  request.post('api/user.member.mine/setContact', contact)

export const deleteAccountApi = () => request.post('api/user.member.account/deleteAccount')

export const myAuthcode = (wallet: { brandId: Id }) =>
  request.post<MemberAuthCode>('api/user.member.credit.credit_authcode/myAuthcode', wallet)

/** Answers -1 once the balance need not be watched any longer. */
export const currentCredit2Api = (wallet: { brandId: Id }) =>
  request.get<{ data?: Amount }>('api/user.member.credit.credit_authcode/currentCredit2', wallet)

export const checkPwdSetApi = () => request.post<{ pwd_set: boolean }>('api/user.member.account/checkPwdSet')
