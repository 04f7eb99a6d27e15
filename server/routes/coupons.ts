/*
 * Lets users claim, list, count and give away store vouchers, and list their red packets. Both
 * kinds are benefits kept in the platform's state and go through heldBy, which picks those of one
 * user in one status. What can still be claimed is worked out from CLAIMABLE less the claims
 * already noted, so claiming adds a note as well as a voucher. Amounts are held in cents and leave
 * in ringgit.
 */
import type { ClaimableVoucher, MemberVoucher, VoucherCounts } from '@/api/coupon'
import type { Redpacket } from '@/api/meal-redpacket'
import { type Api, type GuestCall, Refusal, type UserCall } from '../api'
import { type Benefit, benefitStatus, benefitsOf } from '../benefits'
import { CLAIMABLE } from '../data/past-orders'
import { toCents, toRinggit } from '../money'
import type { Platform } from '../platform'
import type { User } from '../state'

const DAY = 86_400_000
const TERM = 30 * DAY
/**
 * The status of a benefit that can still be used; numInfo below counts 2 as used and 3 as expired.
 */
const TO_USE = 1

/** What the user may still take, by store. */
const claimableFor = ({ state }: Platform, user?: User) =>
  CLAIMABLE.filter(([sid]) => !state.claimedVouchers.has(`${user?.uid}:${sid}`))

/**
 * The status is asked of benefitStatus at each call, so lists and counts that use this agree with
 * each other.
 */
const heldBy = (platform: Platform, benefits: Benefit[], uid: number, status: number) =>
  benefitsOf(platform, benefits, uid).filter(benefit => benefitStatus(platform, benefit) === status)

/** The numbers that the personal centre shows. */
export function benefitCounts(platform: Platform, user: User) {
  const { redPackets, vouchers } = platform.state
  return {
    redpacketTotal: heldBy(platform, redPackets, user.uid, TO_USE).length,
    waitReceiveNum: claimableFor(platform, user).length,
    noUseNum: heldBy(platform, vouchers, user.uid, TO_USE).length,
  }
}

/** Red packets and store vouchers of the user. */
export function couponRoutes({ open, get, post }: Api, platform: Platform) {
  const { clock } = platform
  // Keeps the date and drops the time of day.
  const dateOf = ({ endsAt }: Benefit) => clock.text(endsAt).slice(0, 10)
  // A benefit may name a store that isn't found, which gives an empty logo instead of an error.
  const logoOf = (sid: number, { origin }: GuestCall) => {
    const store = platform.state.store(sid)
    return store ? origin + store.logo : ''
  }

  open.get('api/user.channel.coupon/list', (call): { coupons: ClaimableVoucher[] } => {
    const sid = call.input.number('sid')
    // Without a sid the rows of all stores stay. A guest has no claims noted and so sees
    // everything that can be claimed.
    const rows = claimableFor(platform, call.user).filter(row => !sid || row[0] === sid)
    return {
      coupons: call.input.page(rows, 20).map(([id, discount, condition, percent]) => ({
        aid: id,
        sid: id,
        title: platform.state.store(id)?.title ?? '',
        logo: logoOf(id, call),
        endtime: clock.text(clock.now() + TERM).slice(0, 10),
        percent,
        discount,
        couponInfo: `满${condition}元可用`,
        type: '',
      })),
    }
  })
  post('api/user.channel.coupon/receive', ({ input, user }) => {
    // Searches what is still claimable, so a second claim finds no row. A store that offers no
    // voucher gets the same refusal.
    const row = claimableFor(platform, user).find(([id]) => id === input.number('sid'))
    if (!row) throw new Refusal('您已领取过该代金券')
    // The offer is in ringgit and the voucher in cents, so a discount of 5 is stored as 500. The
    // 30 days run from the moment of claiming.
    const [sid, discount, condition] = row
    platform.state.claimedVouchers.add(`${user.uid}:${sid}`)
    platform.state.vouchers.push({
      id: platform.state.nextId(),
      uid: user.uid,
      sid,
      title: platform.state.store(sid)?.title ?? '',
      discount: toCents(discount),
      condition: toCents(condition),
      endsAt: clock.now() + TERM,
    })
  })

  get('api/user.member.coupon/list', (call): { coupons: MemberVoucher[] } => {
    const { input, user } = call
    const status = input.number('status', TO_USE)
    const sid = input.number('sid')
    // The status filter comes first, then the store, then the page, so pages stay full as long as
    // vouchers are left.
    const rows = heldBy(platform, platform.state.vouchers, user.uid, status)
    return {
      coupons: input
        .page(
          rows.filter(voucher => !sid || voucher.sid === sid),
          20,
        )
        .map(voucher => ({
          aid: voucher.id,
          sid: voucher.sid,
          title: voucher.title,
          logo: logoOf(voucher.sid, call),
          endtime: status === 3 ? 0 : dateOf(voucher),
          discount: toRinggit(voucher.discount),
          condition: toRinggit(voucher.condition),
          status,
          is_show_use_now: 1,
          is_show_refund: 0,
          is_show_offline: 0,
        })),
    }
  })
  get('api/user.member.coupon/numInfo', ({ user }): VoucherCounts => {
    const count = (status: number) => heldBy(platform, platform.state.vouchers, user.uid, status).length
    return {
      wait_receive_num: claimableFor(platform, user).length,
      wait_use_num: count(1),
      has_use_num: count(2),
      has_expire_num: count(3),
    }
  })
  // Giving changes the owner of the same voucher, which keeps its id and its end date. The claim
  // stays noted for the giver, who can't take another from that store, while the friend may still
  // claim one.
  post('api/user.member.coupon/sendToFriend', (call: UserCall) => {
    const { input, user } = call
    const voucher = heldBy(platform, platform.state.vouchers, user.uid, TO_USE).find(
      ({ id }) => id === input.number('id'),
    )
    // An account without a mobile is skipped in the second test; otherwise an empty to_mobile
    // could match it.
    const friend = platform.state.users.find(
      ({ uid, mobile }) => uid === input.number('to_uid') || (mobile && mobile === input.text('to_mobile')),
    )
    // Both checks come before the change, so a refusal leaves the voucher where it was. Giving to
    // oneself counts as not finding a friend.
    if (!voucher) throw new Refusal('代金券不存在或已使用')
    if (!friend || friend === user) throw new Refusal('未找到该好友')
    voucher.uid = friend.uid
  })

  // A condition of 0 means no minimum spend and is worded so; any other is shown in ringgit.
  get('api/user.member.redpacket/list', ({ input, user }): { redPackets: Redpacket[] } => ({
    redPackets: input
      .page(heldBy(platform, platform.state.redPackets, user.uid, input.number('status', TO_USE)), 20)
      .map(packet => ({
        id: packet.id,
        sid: packet.sid,
        title: packet.title,
        endtime: dateOf(packet),
        discount: toRinggit(packet.discount),
        condition: toRinggit(packet.condition),
        limit_cn: packet.condition ? `满${toRinggit(packet.condition)}元可用` : '无门槛',
      })),
  }))
}
