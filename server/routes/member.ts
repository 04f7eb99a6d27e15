/*
 * Serves the user's own record, the menu of the personal centre and the binding to an inviter. The
 * user in a call is the shared record itself, so the handlers change it by plain assignment and a
 * later request for the record shows the new values. Invitation takes two steps: scanTipsInfo
 * names the inviter without a login, and member_spread_bind ties the logged-in user to that uid.
 */
import type { BrandChainRecharge } from '@/api/credit'
import type { MineEntry } from '@/api/home'
import type { MineUserRecord } from '@/api/user'
import { type Api, Refusal } from '../api'
import { bannerPath, gridIconPath } from '../pictures/paths'
import type { Platform } from '../platform'
import { pictureOf } from './account'
import { benefitCounts } from './coupons'

/**
 * The order here is the order on screen, and an entry's place also goes into its icon path.
 */
const MENU: [title: string, icon: string, link: string][] = [
  ['我的收藏', 'red-heart', '/system-page/faviate/index'],
  ['收货地址', 'round-pushpin', '/system-page/address-list/index'],
  ['我的红包', 'red-envelope', '/plugin-page/redpacket/index'],
  ['代金券', 'ticket', '/plugin-page/ticket/index?index=1'],
  ['余额充值', 'money-bag', '/system-page/balance-recharge/index'],
  ['我的评论', 'speech-balloon', '/system-page/my-comment/index'],
  ['开票助手', 'receipt', '/plugin-page/invoice/order_invoicing'],
  ['邀请好友', 'wrapped-gift', '/spread-page/spread/index'],
  ['帮助中心', 'light-bulb', '/system-page/help-center/index'],
  ['商户入驻', 'convenience-store', '/shoppingunit/index'],
]

/** The user's own record and what the personal centre shows around it. */
export function memberRoutes({ open, get, post }: Api, platform: Platform) {
  // The names differ on the two sides: credit1 carries the points and credit2 the balance.
  get('api/user.member.mine/index', ({ user, origin }): { userInfo: MineUserRecord } => ({
    userInfo: {
      avatar: pictureOf(user, origin),
      nickname: user.nickname,
      mobile: user.mobile,
      uid: user.uid,
      credit1: user.points,
      credit2: user.balance,
      ...benefitCounts(platform, user),
      balance_agency_chain_is_open: false,
      svip_status: 0,
      svip_endtime: '',
      isShowCard: false,
      flow_lack_num: 0,
      is_invited: Boolean(user.inviter),
      inviter: user.inviter,
      contact_mobile: user.contactMobile,
      contact_wechat: user.contactWechat,
      parentServiceUserInfo: null,
    },
  }))
  // Both contacts are written at each call, whereas completeInfo falls back to the present values.
  post('api/user.member.mine/setContact', ({ user, input }) => {
    user.contactMobile = input.text('contact_mobile')
    user.contactWechat = input.text('contact_wechat')
  })
  post('api/user.member.account/completeInfo', ({ user, input, origin }) => {
    // The app sends back a full address, but the record keeps the path: origin + "/a.png" is
    // stored as "/a.png". The origin is added again when the picture is shown, so the record does
    // not depend on the host.
    user.avatar = input.text('avatar', user.avatar).replace(origin, '')
    user.nickname = input.text('nickname', user.nickname)
  })

  open.get('api/user.member.mine/home', ({ origin }): { lists: MineEntry[] } => ({
    lists: MENU.map(([title, icon, link], place) => ({
      title,
      thumb: origin + gridIconPath(icon, (place * 53) % 360),
      link,
    })),
  }))
  open.get('api/user.member.mine/homeImg', ({ origin }): { lists: Omit<MineEntry, 'title'>[] } => ({
    lists: [{ thumb: origin + bannerPath('invite'), link: '/spread-page/spread/index' }],
  }))

  open.get('api/user.spread.index/scanTipsInfo', ({ input }) => {
    const inviter = platform.state.users.find(({ uid }) => uid === input.number('uid'))
    if (!inviter) throw new Refusal('邀请人不存在')
    return { data: `${inviter.nickname}邀请您加入 Velnora` }
  })
  get('api/user.spread.index/member_spread_bind', ({ user, input }) => {
    const uid = input.number('uid')
    // Checked first, so an existing inviter is not replaced, whatever uid is sent.
    if (user.inviter) throw new Refusal('您已绑定过邀请人')
    // Users cannot invite themselves, and the uid must belong to a known user.
    if (uid === user.uid || !platform.state.users.some(other => other.uid === uid))
      throw new Refusal('邀请码无效')
    // Kept as a string, the form in which the personal record passes it on.
    user.inviter = String(uid)
    return { data: { redpacket_data: [{ title: '好友红包', discount: 10, condition: 30 }] } }
  })

  // The offers that the personal centre and the store pages ask about on the way; none is running.
  open.get('api/user.mealRedpacket.meal_redpacket/index', () => ({ status: 2 }))
  open.get('api/user.mealRedpacket.meal_redpacket_order/checkSvip', () => ({ data: '' }))
  open.post('api/user.home.Vadozedid/getVadoZedidListNotReceiveByStudentNo', () => ({ data: 0 }))
  open.post('api/user.discountCard.member/interview', () => undefined)
  open.get(
    'api/user.member.credit.RechargeOrderCreate/getBrandChainRechargeModel',
    (): BrandChainRecharge => ({ is_open: 0, brandList: [] }),
  )
}
