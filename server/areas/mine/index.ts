/*
 * Serves the personal centre: the user's record, its menu and banner, the balances by brand and
 * the binding to an inviter. The main record is put together from benefits, premium membership
 * and, if switched on, the partner programme. Settings are read on each call, so a switch takes
 * effect with the next request. Binding an inviter is the one step here that gives something away,
 * and it works once per user.
 */
import type { BrandChainRecharge } from '@/api/credit'
import type { MineEntry } from '@/api/home'
import type { MineUserRecord } from '@/api/user'
import { type Api, Refusal } from '../../kit/api'
import type { Area } from '../../kit/area'
import { toRinggit } from '../../kit/money'
import { avatarPath, bannerPath, gridIconPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { type User, users } from '../../kit/users'
import { pictureOf } from '../accounts/calls'
import { commissionOf, teamOf, yuan } from '../affiliate/promoters'
import { giveRedPackets } from '../benefits/benefits'
import { benefitCounts } from '../benefits/calls'
import { settings } from '../dev/settings'
import { premiumOf } from '../memberships/premium'
import { brandBalance } from '../payments/bills'
import { stores } from '../stores/catalog'

/**
 * The order is that of the menu, and a row's position also sets the hue number passed for its
 * icon.
 */
const MENU: [title: string, icon: string, link: string][] = [
  ['我的收藏', 'red-heart', '/system-page/faviate/index'],
  ['收货地址', 'round-pushpin', '/system-page/address-list/index'],
  ['我的红包', 'red-envelope', '/plugin-page/redpacket/index'],
  ['代金券', 'ticket', '/plugin-page/ticket/index?index=1'],
  ['余额充值', 'money-bag', '/system-page/balance-recharge/index'],
  ['我的评论', 'speech-balloon', '/system-page/my-comment/index'],
  ['开票助手', 'receipt', '/plugin-page/invoice/order_invoicing'],
  ['我的回收', 'handbag', '/plugin-page/recycling/recyclingList'],
  ['邀请好友', 'wrapped-gift', '/spread-page/spread/index'],
  ['帮助中心', 'light-bulb', '/system-page/help-center/index'],
  ['商户入驻', 'convenience-store', '/shoppingunit/index'],
  ['高级会员', 'crown', '/user-info-page/becomeMember2/becomeMember2'],
  ['商会登记', 'handshake', '/member-page/index'],
]

/**
 * Its fields are spread over the user's record when partners are switched on, replacing the
 * default isShowCard there. The count in down takes in both direct and indirect members.
 */
function partner(platform: Platform, user: User) {
  const { earned, left, today, month } = commissionOf(platform, user)
  const { direct, indirect, orders } = teamOf(platform, user)
  return {
    isShowCard: true,
    cardInfo: {
      spread_group_name: '城市合伙人',
      down: direct.length + indirect.length,
      orderCount: orders,
      todayCommision: yuan(today),
      totalCommision: yuan(earned),
    },
    is_service: 1,
    wait_income: yuan(left),
    today_income: yuan(today),
    month_income: yuan(month),
  }
}
/** What whoever was invited gets; amounts in ringgit */
const FRIEND_PACKET = { title: '好友红包', discount: 10, condition: 30 }
/**
 * Thirty days in milliseconds, counted from the moment of binding.
 */
const FRIEND_PACKET_TERM = 30 * 86_400_000
const TUTOR = { nickname: '林老师', contact_mobile: '0198765432', contact_wechat: 'lin_velnora' }

/** Balances by brand, as the tenant has switched them on. */
function rechargeModel(platform: Platform, user: User | undefined, origin: string): BrandChainRecharge {
  const { brandBalances } = settings(platform)
  if (!brandBalances) return { is_open: 0, brandList: [] }
  // One entry per brand: for several stores of a brand the last one supplies title and logo, while
  // the place in the list stays that of the first.
  const houses = new Map(stores(platform).map(store => [store.traits.brand, store]))
  // Stores without a brand share one entry under an empty key, which is dropped here. Visitors who
  // are not signed in see a balance of 0.
  const brands = [...houses].flatMap(([id, { title, logo }]) =>
    id
      ? {
          type: 'brand' as const,
          id,
          title,
          logo: origin + logo,
          balance: user ? toRinggit(brandBalance(platform, user, id)) : 0,
        }
      : [],
  )
  // The platform's own balance goes first under id 0, which the check above keeps free of brands.
  const own = {
    type: 'platform' as const,
    id: 0,
    title: 'Velnora',
    logo: `${origin}/static/brand/logo.svg`,
    balance: user?.balance ?? 0,
  }
  // The setting 2 singles out the first brand. If there is none, the answer falls back to
  // is_only_brand 0. The list itself is the same in both cases.
  const only = brandBalances === 2 ? brands[0] : undefined
  return {
    is_open: 1,
    brandList: [own, ...brands],
    is_only_brand: only ? 1 : 0,
    only_brand_id: only?.id,
    only_brand_balance: only?.balance,
  }
}

/** The user's own record and what the personal centre shows around it. */
function mineCalls({ open, get, post }: Api, platform: Platform) {
  // The order of the spreads matters: partner comes after isShowCard: false and turns it to true.
  // With partners switched off, nothing is spread and the defaults stand.
  get('api/user.member.mine/index', ({ user, origin }): { userInfo: MineUserRecord } => ({
    userInfo: {
      avatar: pictureOf(user, origin),
      nickname: user.nickname,
      mobile: user.mobile,
      uid: user.uid,
      credit1: user.points.toFixed(2),
      credit2: user.balance,
      ...benefitCounts(platform, user),
      balance_agency_chain_is_open: Boolean(settings(platform).chainBalance),
      user_balance: { credit2: user.balance, agentid: 1 },
      ...premiumOf(platform, user),
      isShowCard: false,
      flow_lack_num: 0,
      is_invited: Boolean(user.inviter),
      inviter: user.inviter,
      contact_mobile: user.contactMobile,
      contact_wechat: user.contactWechat,
      ...(settings(platform).partners && {
        ...partner(platform, user),
        parentServiceUserInfo: { ...TUTOR, avatar: origin + avatarPath('owl', 200) },
      }),
    },
  }))
  post('api/user.member.mine/setContact', ({ user, input }) => {
    // Neither field falls back to its stored value, unlike in completeInfo, so callers should send
    // both.
    user.contactMobile = input.text('contact_mobile')
    user.contactWechat = input.text('contact_wechat')
  })
  post('api/user.member.account/completeInfo', ({ user, input, origin }) => {
    // The app sends back a full address; cutting off the origin leaves the path, to which the
    // origin of a later request can be added again. A field that was not sent keeps its present
    // value.
    user.avatar = input.text('avatar', user.avatar).replace(origin, '')
    user.nickname = input.text('nickname', user.nickname)
  })

  // With the layout switched off the list is empty. The hue steps by 53 and wraps at 360, so place
  // 7 gets 371 % 360 = 11 and neighbouring icons differ clearly.
  open.get('api/user.member.mine/home', ({ origin }): { lists: MineEntry[] } => ({
    lists: settings(platform).mineLayout
      ? MENU.map(([title, icon, link], place) => ({
          title,
          thumb: origin + gridIconPath(icon, (place * 53) % 360),
          link,
        }))
      : [],
  }))
  open.get('api/user.member.mine/homeImg', ({ origin }): { lists: Omit<MineEntry, 'title'>[] } => ({
    lists: [{ thumb: origin + bannerPath('invite'), link: '/spread-page/spread/index' }],
  }))

  open.get('api/user.spread.index/scanTipsInfo', ({ input }) => {
    // Only looks up the name for the invitation; the binding itself is a separate call.
    const inviter = users(platform).find(({ uid }) => uid === input.number('uid'))
    if (!inviter) throw new Refusal('邀请人不存在')
    return { data: `${inviter.nickname}邀请您加入 Velnora` }
  })
  get('api/user.spread.index/member_spread_bind', ({ user, input }) => {
    const uid = input.number('uid')
    // Refusing a second binding also keeps the packet from being given twice.
    if (user.inviter) throw new Refusal('您已绑定过邀请人')
    // Users can't invite themselves, and the inviter must have an account here.
    if (uid === user.uid || !users(platform).some(other => other.uid === uid)) throw new Refusal('邀请码无效')
    user.inviter = String(uid)
    // The packet goes to the invited user, not to the inviter, and the answer repeats the same
    // constant so that the app announces what was given.
    giveRedPackets(platform, user.uid, [FRIEND_PACKET], platform.clock.now() + FRIEND_PACKET_TERM)
    return { data: { redpacket_data: [FRIEND_PACKET] } }
  })

  // The offers that the personal centre and the store pages ask about on the way; none is running.
  open.post('api/user.home.Vadozedid/getVadoZedidListNotReceiveByStudentNo', () => ({ data: 0 }))
  open.post('api/user.discountCard.member/interview', () => undefined)
  // Open to visitors as well, so user may be undefined and the balances are then 0.
  open.get(
    'api/user.member.credit.RechargeOrderCreate/getBrandChainRechargeModel',
    ({ user, origin }): BrandChainRecharge => rechargeModel(platform, user, origin),
  )
}

export const mineArea: Area = { calls: mineCalls }
