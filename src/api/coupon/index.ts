/*
 * Lists the vouchers that can be claimed and those a member holds, and claims, gives away or
 * refunds them. The two lists differ in their records and in their defaults. Calls that change
 * something go through `outgoing`; the reading ones do not.
 */
import type { Amount, Id, Page } from '@/api/wire'
import { orEmpty } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

export interface ClaimableVoucher {
  aid: Id
  sid: Id
  title: string
  logo?: string
  endtime?: string
  /** Share already claimed, 0 to 100 */
  percent: number
  discount: Amount
  /** Limits of use */
  couponInfo: string
  type?: string
}

/**
 * `endtime` needs a strict comparison: 0 and the empty text are both falsy, yet one means expired
 * and the other without end.
 */
export interface MemberVoucher {
  aid: Id
  sid: Id
  title: string
  logo?: string
  /** The number 0: expired; an empty text: no end */
  endtime: string | number
  discount: Amount
  condition: Amount
  is_multiple?: boolean
  /** "tuangouquan" for a group-buy voucher */
  type?: string
  text?: string
  /** 1 to use, 2 used, 3 expired */
  status: number
  tuangouquan_order_id?: Id
  encrypted_data?: string
  is_show_use_now?: number
  is_show_refund?: number
  is_show_offline?: number
}

export interface VoucherCounts {
  wait_receive_num?: number
  wait_use_num?: number
  has_use_num?: number
  has_expire_num?: number
}

/**
 * Look at `id` before the rest: the other fields are typed as present even though an answer may
 * stand for no voucher.
 */
export interface GroupBuyVoucher {
  /** Missing or 0: there is no such voucher. */
  id?: Id
  goods_id?: Id
  title: string
  /** Redemption code */
  write_off: string
  start_time_cn: string
  end_time_cn: string
  endtime_cn: string
  storeInfo: { title: string; logo: string }
  goodsInfo?: { old_price?: Amount }
}

/**
 * Page and size fall back to 1 and 20 when missing or zero. `sid` is handed on as it is, even when
 * undefined.
 */
export const getBeCollectedTicketListApi = ({ page, psize, sid }: Page & { sid?: Id } = {}) =>
  request.get<{ coupons?: ClaimableVoucher[] }>('api/user.channel.coupon/list', {
    page: page || 1,
    psize: psize || 20,
    sid,
  })

/**
 * A status of 0 cannot be asked for, since it falls back to 1 just as a missing one does. Unlike
 * in the list of claimable vouchers, `sid` passes through `orEmpty`.
 */
export const getBeUsedTicketListApi = ({
  status,
  page,
  psize,
  sid,
}: Page & { status?: number; sid?: Id } = {}) =>
  request.get<{ coupons?: MemberVoucher[] }>('api/user.member.coupon/list', {
    status: status || 1,
    page: page || 1,
    psize: psize || 20,
    sid: orEmpty(sid),
  })

/**
 * Claims by store: no single voucher is named in the request.
 */
export const collectedTicketApi = ({ sid }: { sid: Id }) =>
  outgoing(() => request.post('api/user.channel.coupon/receive', { sid }))

export const numInfoApi = () => request.get<VoucherCounts>('api/user.member.coupon/numInfo')

export const sendToFriendApi = (gift: { id: Id; to_uid: string; to_mobile: string }) =>
  outgoing(() => request.post('api/user.member.coupon/sendToFriend', gift))

export const refundTicketApi = (refund: { order_id: Id }) =>
  outgoing(() => request.post('api/user.tuangouquan.order/refund', refund))

/**
 * The id travels under another name: `{ id: 5 }` is sent as `coupon_id` 5.
 */
export const getCouponDetailsApi = ({ id }: { id: Id }) =>
  request.get<GroupBuyVoucher>('api/user.tuangouquan.order/detail', { coupon_id: id })
