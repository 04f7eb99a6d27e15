import { computed, shallowRef } from 'vue'
import { getBrandChainRechargeModelApi } from '@/api/credit'
import { getMemberCenterInfoApi } from '@/api/discount-card'
import { countStudentRedpacketsApi } from '@/api/home'
import { checkSvipApi, getMealRedpacket } from '@/api/meal-redpacket'
import { getUserInfoApi, type MineUserRecord } from '@/api/user'
import type { Amount } from '@/api/wire'
import { tellFailure } from '@/base/failure'
import { remindOfUnpaidTray } from '@/common/order/unpaid-tray'
import { usePage } from '@/platform/page-hooks'
import type { OpenPage } from '@/platform/pages'
import { setStorageSync } from '@/platform/storage'
import { getTokenFromCache, getUserInfoFromCache, setUserInfoToCache } from '@/utils/user-cache'
import { figure } from './rules'
import { noted, useAnswer } from './useAnswer'

/** What other pages read from the device before the server has answered them */
function remember({ avatar, nickname, mobile, uid, is_invited, inviter = '' }: MineUserRecord) {
  const fields = Object.entries({ avatar, nickname, mobile, uid }).filter(([, value]) => value !== undefined)
  setUserInfoToCache(Object.fromEntries(fields))
  setStorageSync('is_invited', is_invited)
  setStorageSync('invited', inviter)
}

/** All that the server tells about one login. */
function openAccount(page: OpenPage) {
  const token = getTokenFromCache()
  let hasStudentPackets = false

  /** Once offered, their shortcut stays: it also leads to those that were claimed. */
  async function askStudentPackets() {
    hasStudentPackets ||= ((await countStudentRedpacketsApi()).data ?? 0) > 0
    return hasStudentPackets
  }

  async function askUser(): Promise<MineUserRecord> {
    const { userInfo, user_balance } = await getUserInfoApi()
    if (getTokenFromCache() === token) {
      remember(userInfo)
      if (userInfo.balance_agency_chain_is_open) remindOfUnpaidTray(page).catch(noted('获取未支付订单失败'))
    }
    return { user_balance, ...userInfo }
  }

  return {
    token,
    isLogin: Boolean(token),
    remembered: token ? getUserInfoFromCache() : null,
    user: useAnswer(askUser, error => tellFailure(error, '[mine-page]获取用户信息失败', '获取用户信息失败')),
    premium: useAnswer(checkSvipApi, noted('获取会员状态失败')),
    studentPackets: useAnswer(askStudentPackets, noted('获取天降红包失败')),
    recharge: useAnswer(getBrandChainRechargeModelApi, noted('获取充值模式失败')),
    mealPackets: useAnswer(getMealRedpacket, noted('获取套餐红包首页数据失败')),
    discountCard: useAnswer(getMemberCenterInfoApi, noted('获取折扣卡失败')),
  }
}

/**
 * The user's account. Every login has a record of its own: nothing of the last user stands under the next
 * one's name, and an answer that comes late belongs to nobody.
 */
export function useAccount() {
  const page = usePage()
  const account = shallowRef(openAccount(page))

  /** The user's own records; the rest of the account is loaded by whoever shows it. */
  function load() {
    if (account.value.token !== getTokenFromCache()) account.value = openAccount(page)
    const { isLogin, user, premium, studentPackets } = account.value
    return isLogin ? Promise.all([user, premium, studentPackets].map(part => part.load())) : undefined
  }

  const isLogin = computed(() => account.value.isLogin)
  const user = computed(() => account.value.user.answer.value)
  const identity = computed(() => ({ ...account.value.remembered, ...user.value }))
  const isChain = computed(() => Boolean(user.value?.balance_agency_chain_is_open))
  const premiumEnd = computed(() => account.value.premium.answer.value?.data)
  const premiumBadge = computed(() => (premiumEnd.value ? `吃货SVIP ${premiumEnd.value}到期` : ''))
  const badge = computed(() =>
    user.value?.svip_status ? `SVIP ${user.value.svip_endtime}` : premiumBadge.value,
  )
  const hasCrown = computed(() => Boolean(premiumEnd.value))
  const hasStudentPackets = computed(() => Boolean(account.value.studentPackets.answer.value))

  /** A guest has 0, and nothing is claimed about an account that is still on its way. */
  const isWaiting = computed(() => isLogin.value && !user.value)
  const amountOf = (amount?: Amount) => (isWaiting.value ? '' : figure(amount))

  return {
    account,
    load,
    isLogin,
    user,
    identity,
    isChain,
    badge,
    premiumBadge,
    hasCrown,
    hasStudentPackets,
    amountOf,
  }
}
