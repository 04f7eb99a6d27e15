/*
 * Registers the calls with which users see, claim, give away and enlarge their vouchers and red
 * packets, and counts them for the personal centre. Store vouchers come from the benefits lists
 * and group-buying vouchers from their own module; the voucher calls merge both into one shape.
 * Claimable offers are in ringgit and stored benefits in cents, so amounts are converted on the
 * way in and out. Whether a benefit is usable, used or expired is worked out at each call and not
 * stored.
 */
import type { ClaimableVoucher, MemberVoucher, VoucherCounts } from '@/api/coupon'
import type { checkExchangeApi, Redpacket } from '@/api/meal-redpacket'
import { type Api, type GuestCall, Refusal, type UserCall } from '../../kit/api'
import { toCents, toRinggit } from '../../kit/money'
import type { Platform } from '../../kit/platform'
import { marks, type User, users } from '../../kit/users'
import { groupVouchersOf } from '../group-buying/vouchers'
import { storeById } from '../stores/catalog'
import { kindOf } from '../stores/records'
import { type Benefit, benefitStatus, benefitsOf, redPackets, vouchers } from './benefits'
import { CLAIMABLE, UPGRADE } from './start'

const DAY = 86_400_000
/**
 * A claimed voucher is valid for 30 days from the moment of the claim.
 */
const TERM = 30 * DAY
/**
 * The status that benefitStatus gives a benefit which is neither used nor expired; groupVouchersOf
 * is asked with the same number.
 */
const TO_USE = 1

/**
 * Remembers claims by user and store, so a store can have one claimable offer for each user.
 */
const claimedVouchers = marks()

/** What the user may still take, by store. */
export const claimableFor = (platform: Platform, user?: User) =>
  CLAIMABLE.filter(([sid]) => !claimedVouchers.has(platform, user, sid))

/**
 * benefitsOf first drops benefits whose order is unpaid or cancelled. A benefit that is used and
 * also past its end counts as 2, not 3, since benefitStatus tests use first.
 */
const heldBy = (platform: Platform, benefits: Benefit[], uid: number, status: number) =>
  benefitsOf(platform, benefits, uid).filter(benefit => benefitStatus(platform, benefit) === status)

/** The numbers that the personal centre shows. */
export function benefitCounts(platform: Platform, user: User) {
  return {
    redpacketTotal: heldBy(platform, redPackets(platform), user.uid, TO_USE).length,
    waitReceiveNum: claimableFor(platform, user).length,
    noUseNum:
      heldBy(platform, vouchers(platform), user.uid, TO_USE).length +
      groupVouchersOf(platform, user.uid, TO_USE).length,
  }
}

/** Red packets and store vouchers of the user. */
export function benefitCalls({ open, get, post }: Api, platform: Platform) {
  const { clock } = platform
  const dateOf = ({ endsAt }: Benefit) => clock.text(endsAt).slice(0, 10)
  // An unknown store gives an empty text, so no origin is left standing without a path.
  const logoOf = (sid: number, { origin }: GuestCall) => {
    const store = storeById(platform, sid)
    return store ? origin + store.logo : ''
  }

  // The store's id serves as the offer's id too. Amounts go out as they are, being in ringgit
  // already, and the end date is the one a claim made now would get.
  open.get('api/user.channel.coupon/list', (call): { coupons: ClaimableVoucher[] } => {
    const sid = call.input.number('sid')
    const rows = claimableFor(platform, call.user).filter(row => !sid || row[0] === sid)
    return {
      coupons: call.input.page(rows, 20).map(([id, discount, condition, percent]) => ({
        aid: id,
        sid: id,
        title: storeById(platform, id)?.title ?? '',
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
    // Searching what is still claimable covers two cases at once: a voucher that was taken and a
    // store that offers none are refused alike.
    const row = claimableFor(platform, user).find(([id]) => id === input.number('sid'))
    if (!row) throw new Refusal('您已领取过该代金券')
    const [sid, discount, condition] = row
    // Without this mark the offer would stay in claimableFor and could be taken again.
    claimedVouchers.set(platform, user, sid)
    // Stored in cents: the offer of store 1, 3 off from 20, becomes 300 off from 2000.
    vouchers(platform).push({
      id: platform.nextId(),
      uid: user.uid,
      sid,
      title: storeById(platform, sid)?.title ?? '',
      discount: toCents(discount),
      condition: toCents(condition),
      endsAt: clock.now() + TERM,
    })
  })

  get('api/user.member.coupon/list', (call): { coupons: MemberVoucher[] } => {
    const { input, user } = call
    const status = input.number('status', TO_USE)
    const sid = input.number('sid')
    // heldBy has already selected by status, so the requested status can be written into each row.
    // Expired vouchers carry 0 instead of an end date.
    const storeVouchers = heldBy(platform, vouchers(platform), user.uid, status).map(
      (voucher): MemberVoucher => ({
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
      }),
    )
    // Group vouchers take the same shape, but their discount is the old price of the goods, or the
    // price if there is none, and they have no condition. Those with a bill can be refunded and
    // name its order.
    const groupVouchers = groupVouchersOf(platform, user.uid, status).map(
      ({ id, goods, endsAt, bill }): MemberVoucher => ({
        aid: id,
        sid: goods.sid,
        title: storeById(platform, goods.sid)?.title ?? '',
        logo: logoOf(goods.sid, call),
        endtime: status === 3 ? 0 : clock.text(endsAt).slice(0, 10),
        discount: goods.oldPrice || goods.price,
        condition: 0,
        type: 'tuangouquan',
        text: [goods.title, goods.content].filter(Boolean).join('，'),
        status,
        tuangouquan_order_id: bill?.id,
        is_show_use_now: 0,
        is_show_refund: bill ? 1 : 0,
        is_show_offline: 1,
      }),
    )
    // Both kinds are merged and filtered by store before paging, so a page counts them together. A
    // sid of 0 keeps all stores.
    const rows = [...groupVouchers, ...storeVouchers].filter(voucher => !sid || voucher.sid === sid)
    return { coupons: input.page(rows, 20) }
  })
  get('api/user.member.coupon/numInfo', ({ user }): VoucherCounts => {
    // Counts from the same two sources as the list call, so the numbers match its unfiltered rows.
    const count = (status: number) =>
      heldBy(platform, vouchers(platform), user.uid, status).length +
      groupVouchersOf(platform, user.uid, status).length
    return {
      wait_receive_num: claimableFor(platform, user).length,
      wait_use_num: count(1),
      has_use_num: count(2),
      has_expire_num: count(3),
    }
  })
  post('api/user.member.coupon/sendToFriend', (call: UserCall) => {
    const { input, user } = call
    // Looks among the user's own usable vouchers, so one that is used, expired or another user's
    // isn't found.
    const voucher = [
      ...heldBy(platform, vouchers(platform), user.uid, TO_USE),
      ...groupVouchersOf(platform, user.uid, TO_USE),
    ].find(({ id }) => id === input.number('id'))
    // The mobile must be non-empty before it is compared; otherwise an empty to_mobile would match
    // a user without a number.
    const friend = users(platform).find(
      ({ uid, mobile }) => uid === input.number('to_uid') || (mobile && mobile === input.text('to_mobile')),
    )
    if (!voucher) throw new Refusal('代金券不存在或已使用')
    // Nobody can send a voucher to themselves; both sides are compared as objects from the user
    // list.
    if (!friend || friend === user) throw new Refusal('未找到该好友')
    // For a store voucher this changes the stored object itself, as the filters above don't copy,
    // so it moves from one user's list to the other's.
    voucher.uid = friend.uid
  })

  /** A packet that any order may use grows for one store. */
  const growing = (user?: User) =>
    user &&
    heldBy(platform, redPackets(platform), user.uid, TO_USE).find(({ sid, condition }) => !sid && !condition)
  open.get<typeof checkExchangeApi>(
    'api/user.mealRedpacket.meal_redpacket/checkExchange',
    ({ input, user }) => {
      const packet = growing(user)
      // A guest has no packet and gets 0 like a user without a fitting one. Just the store named
      // in UPGRADE takes part.
      if (!packet || input.number('sid') !== UPGRADE.sid) return { data: 0 }
      return {
        data: 1,
        redpacket: { id: packet.id, discount: toRinggit(packet.discount) },
        exchange: { ...UPGRADE, redpacketid: 1, condition: 0 },
      }
    },
  )
  post('api/user.mealRedpacket.meal_redpacket/exchange', ({ input, user }) => {
    const packet = growing(user)
    // Without a growing packet the left side is undefined, which equals no number, so the call is
    // refused.
    if (packet?.id !== input.number('redpacket_id') || input.number('sid') !== UPGRADE.sid)
      throw new Refusal('红包不可膨胀')
    // Binding the packet to a store also stops it from growing twice, since growing looks for a
    // sid of 0. The seeded packet of 2 ringgit goes from 200 to 500 cents.
    packet.sid = UPGRADE.sid
    packet.discount = toCents(UPGRADE.discount)
  })

  // Gives undefined when no store is found; spreading that into a packet's row adds no fields.
  const linkOf = (sid: number) => {
    const store = storeById(platform, sid)
    return store && { is_haodian: kindOf(store), custom_links: store.traits.link }
  }
  get('api/user.member.redpacket/list', ({ input, user }): { redPackets: Redpacket[] } => ({
    redPackets: input
      .page(heldBy(platform, redPackets(platform), user.uid, input.number('status', TO_USE)), 20)
      .map(packet => ({
        id: packet.id,
        sid: packet.sid,
        title: packet.title,
        endtime: dateOf(packet),
        discount: toRinggit(packet.discount),
        condition: toRinggit(packet.condition),
        ...linkOf(packet.sid),
        limit_cn: packet.sid ? `仅限${storeById(platform, packet.sid)?.title}使用` : '全平台商家可用',
      })),
  }))
}
