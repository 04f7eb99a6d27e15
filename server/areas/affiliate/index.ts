/*
 * Serves the affiliate programme: levels, applications, team, commission, withdrawals and posters.
 * The figures come from the helpers in ./promoters, which count in cents, and `yuan` turns them
 * into text for the client. `work` is the area's catch-up step, so it runs before each /api call
 * and delayed changes show up in that call's answer. The `affiliateOff` and `affiliateInvoice`
 * settings are read on each request and take effect at once.
 */
import type * as client from '@/api/spread'
import { type Api, Refusal } from '../../kit/api'
import type { Area } from '../../kit/area'
import { toCents } from '../../kit/money'
import { gridIconPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import type { User } from '../../kit/users'
import { settings } from '../dev/settings'
import { stores } from '../stores/catalog'
import { partnerCalls } from './partners'
import { CODE_PLACE, giftPack, invitation, invitationCode } from './pictures'
import {
  accounts,
  applicationOf,
  applications,
  CHARGE,
  changesOf,
  chargeOf,
  commissionOf,
  isPromoter,
  keepAccount,
  teamOf,
  withdraw,
  withdrawalsOf,
  work,
  yuan,
} from './promoters'
import { seed } from './seed'

/**
 * Has to stay sorted by `members`, since levelOf takes the last level that fits. The first needs 0
 * members, so everybody has a level.
 */
const LEVELS = [
  { name: '青铜推广员', medal: '3rd-place-medal', hue: 24, members: 0 },
  { name: '白银推广员', medal: '2nd-place-medal', hue: 210, members: 5 },
  { name: '黄金推广员', medal: '1st-place-medal', hue: 44, members: 20 },
]
/**
 * The smallest withdrawal, in whole currency units; it is turned into cents before it is compared.
 */
const SMALLEST = 10

function programme({ get, post }: Api, platform: Platform) {
  const teamSize = (user: User) => {
    const { direct, indirect } = teamOf(platform, user)
    return direct.length + indirect.length
  }
  // Returns a place counted from 0: a team of 7 gives 1, because 5 fits and 20 does not. Where the
  // client expects a group id, 1 is added.
  const levelOf = (user: User) => LEVELS.findLastIndex(({ members }) => members <= teamSize(user))

  get<typeof client.allGroupsApi>('api/user.spread.index/allGroups', ({ user, origin }) => ({
    current: levelOf(user),
    list: LEVELS.map(({ name, medal, hue }, place) => {
      // Undefined for the top level, which therefore cannot be upgraded and shows 100 percent.
      const next = LEVELS[place + 1]
      const size = teamSize(user)
      // A team of 7 sees 13 more to invite and 35 percent on the second level. On the first level
      // it has passed the 5 needed, so the limits turn -2 into 0 and 140 percent into 100.
      return {
        id: place + 1,
        name,
        url: `${origin}/static/backdrops/${hue}.svg`,
        can_upgrade: Boolean(next),
        upgrade_text: next ? `再邀请${Math.max(0, next.members - size)}人，升级为${next.name}` : '',
        percent: next ? Math.min(100, Math.round((size / next.members) * 100)) : 100,
        grade1: origin + gridIconPath('star', hue),
        grade2: origin + gridIconPath(medal, hue),
      }
    }),
  }))
  get<typeof client.getSpreadIndex>('api/user.spread.index/index', ({ user }) => {
    // Checked before the promoter test, so switching the programme off hides it from promoters as
    // well. `become` is 1 only for a user who could still apply.
    if (settings(platform).affiliateOff) return { spread_status: 0, become: 0 }
    if (!isPromoter(platform, user)) return { spread_status: 1, become: 1 }
    const { earned, waiting, paid } = commissionOf(platform, user)
    return {
      spread_status: 1,
      become: 0,
      member: { spread_groupid: levelOf(user) + 1 },
      spread: {
        commission_grandtotal: yuan(earned),
        commission_getcash_apply: yuan(waiting),
        commission_getcash_success: yuan(paid),
      },
      down: teamSize(user),
      order: teamOf(platform, user).orders,
    }
  })

  get<typeof client.myApplyApi>('api/user.spread.apply/myApply', ({ user }) => {
    const application = applicationOf(platform, user)
    if (!application) return { data: null }
    const { name, mobile, remark, status } = application
    // Passes on just these four fields, so the uid and the time of the application stay on the
    // server.
    return { data: { name, mobile, remark, status } }
  })
  post('api/user.spread.apply/apply', ({ user, input }) => {
    const name = input.text('name')
    const mobile = input.text('mobile')
    if (!name) throw new Refusal('请输入姓名')
    if (!mobile) throw new Refusal('请输入手机号')
    // No application counts like status 2, turned down, and both may apply. A waiting or accepted
    // one, status 0 or 1, blocks another.
    if ((applicationOf(platform, user)?.status ?? 2) !== 2) throw new Refusal('您已提交过申请')
    const at = platform.clock.now()
    // Applying again adds a row beside the one turned down instead of reopening it; the new one
    // starts waiting at status 0.
    applications(platform).push({ uid: user.uid, name, mobile, remark: input.text('remark'), status: 0, at })
  })

  get<typeof client.getSpreadMyTeam>('api/user.spread.index/down', ({ user, input }) => {
    const { direct, indirect } = teamOf(platform, user)
    // Both tiers are counted in each answer, but only one is listed: the indirect members for
    // spread2, the direct ones for other values.
    return {
      level1: direct.length,
      level2: indirect.length,
      config: { level: 2 },
      members: (input.text('spreadid') === 'spread2' ? indirect : direct).map(member => ({
        nickname: member.nickname,
        addtime: platform.clock.text(member.at),
        price: yuan(member.spent),
        frquency: member.orders,
      })),
    }
  })
}

function money({ get, post }: Api, platform: Platform) {
  get<typeof client.getCurrentLogList>('api/user.spread.current_log/list', ({ user, input }) => {
    // A kind of 0, or one that is not a number, is falsy and lets changes of each kind through.
    const kind = input.number('trade_type')
    return changesOf(platform, user)
      .filter(change => !kind || change.kind === kind)
      .map(change => ({
        trade_type: change.kind,
        fee: `${change.cents < 0 ? '' : '+'}${yuan(change.cents)}`,
        amount: yuan(change.left),
        addtime: platform.clock.text(change.at),
      }))
  })

  get<typeof client.getSpreadWithdrawal>('api/user.spread.get_cash/index', ({ user }) => ({
    config: {
      withdraw: SMALLEST.toFixed(2),
      withdrawcharge: CHARGE,
      cashcredit: ['credit', 'alipay', 'wechat', 'bank'],
      upload_invoice_status: settings(platform).affiliateInvoice,
    },
    member: { spreadcredit2: yuan(commissionOf(platform, user).left) },
  }))
  post('api/user.spread.get_cash/apply', ({ user, input }) => {
    // Limits are compared in cents, so fractions cannot blur them: a fee of 100 is 10000 against a
    // minimum of 1000.
    const cents = toCents(input.number('fee'))
    const channel = input.text('channel')
    if (cents < toCents(SMALLEST)) throw new Refusal('提现金额不能小于最低可提现金额')
    // `left` no longer contains withdrawals that are still waiting, so the same commission cannot
    // be requested twice.
    if (cents > commissionOf(platform, user).left) throw new Refusal('可提现佣金不足')
    // Bank is among the channels that get_cash/index offers, yet choosing it ends here with a
    // maintenance message.
    if (channel === 'bank') throw new Refusal('银行卡提现维护中，请选择其他方式')
    // Alipay needs an account that the user has saved through setAccount beforehand.
    if (channel === 'alipay' && !accounts(platform).some(({ uid }) => uid === user.uid))
      throw new Refusal('请先设置支付宝账户')
    // Only the presence of an invoice is checked; it is not handed on to `withdraw`.
    if (settings(platform).affiliateInvoice && !input.text('invoice')) throw new Refusal('请上传发票')
    withdraw(platform, user, cents, channel)
  })
  get<typeof client.getWithdrawalRecord>('api/user.spread.get_cash/list', ({ user, input }) => {
    const status = input.number('status')
    // Filters by status, with 0 meaning no filter, and puts the newest first. toSorted returns a
    // new array, so the order of the source rows is untouched. A row with status 3 shows 0 as both
    // payout and charge; for the others the two add up to the requested fee, such as 99 and 1 for
    // 100.
    return withdrawalsOf(platform, user)
      .filter(row => !status || row.status === status)
      .toSorted((a, b) => b.at - a.at)
      .map(row => ({
        trade_no: row.number,
        get_fee: yuan(row.cents),
        final_fee: yuan(row.status === 3 ? 0 : row.cents - chargeOf(row.cents)),
        take_fee: yuan(row.status === 3 ? 0 : chargeOf(row.cents)),
        addtime: platform.clock.text(row.at),
        status: row.status,
      }))
  })

  post<typeof client.getAccount>('api/user.spread.get_cash/getAccount', ({ user }) => {
    // The defaults make sure that both fields are present even when the user has not saved an
    // account.
    const { account = '', realname = '' } = accounts(platform).find(({ uid }) => uid === user.uid) ?? {}
    return { account, realname }
  })
  post('api/user.spread.get_cash/setAccount', ({ user, input }) =>
    keepAccount(platform, user, { account: input.text('account'), realname: input.text('realname') }),
  )
}

function posters({ get, post }: Api, platform: Platform) {
  // Background and code are separate pictures, and the client lays one over the other at
  // CODE_PLACE. The paths have to match the routes registered in `web`.
  post<typeof client.getSpreadPoster>('api/user.spread.poster/index', ({ user, origin }) => ({
    bg: `${origin}/uploads/affiliate/invitation.svg`,
    qrcode: `${origin}/uploads/affiliate/codes/${user.uid}`,
    qrcode_position_x: CODE_PLACE.x,
    qrcode_position_y: CODE_PLACE.y,
    qrcode_size: CODE_PLACE.size,
  }))
  get<typeof client.getPosterGoodsApi>('api/user.spread.service_provider/index', ({ origin }) => {
    const shop = stores(platform).find(({ cuisine }) => cuisine === '超市')
    // The gift pack is found by words in the catalogue, a cuisine and part of a title. If either
    // is renamed there, this answers undefined, as it does when the programme is off.
    const goods = shop?.goods.find(({ title }) => title.includes('咖椰酱'))
    if (!shop || !goods || settings(platform).affiliateOff) return undefined
    return {
      poster_image: `${origin}/uploads/affiliate/gift-pack.svg`,
      giftPack: { sid: shop.id, goods_id: goods.id },
    }
  })
}

/** Users who bring others earn on their orders. */
export const affiliateArea: Area = {
  calls(api, platform) {
    programme(api, platform)
    money(api, platform)
    posters(api, platform)
    partnerCalls(api, platform)
  },
  seed,
  catchUp: work,
  // These routes lie outside /api, so neither the catch-up work nor the dialect step runs for
  // them. The wildcard header lets pages from other origins read the pictures.
  web(app) {
    const headers = { 'Content-Type': 'image/svg+xml', 'Access-Control-Allow-Origin': '*' }
    app.get('/uploads/affiliate/invitation.svg', context => context.body(invitation(), 200, headers))
    app.get('/uploads/affiliate/gift-pack.svg', context => context.body(giftPack(), 200, headers))
    // The code is drawn for the origin of this request, so it follows whichever host the server
    // was reached by.
    app.get('/uploads/affiliate/codes/:uid', context =>
      context.body(invitationCode(new URL(context.req.url).origin, context.req.param('uid')), 200, headers),
    )
  },
}
