import type { Area } from '../../kit/area'
import type { Platform } from '../../kit/platform'
import { TEST_USER } from '../accounts/test-user'
import { balanceCalls, memberCards } from './balances'
import { movements, type Wallet } from './ledger'
import { cashier, payCodeCalls } from './pay-codes'
import { rechargeCalls } from './recharge'

const DAY = 86_400_000
const LUNCHES = ['员工餐厅 午餐', '椰浆饭早餐', '下午茶 拉茶', '便利店 饮料']

/** Some weeks of lunches and two recharges; a balance at a chain's store and one at a campus. */
function seed(platform: Platform) {
  const { uid } = TEST_USER.user
  const now = platform.clock.now()
  const add = (daysAgo: number, wallet: Wallet, title: string, cents: number, gift = 0) =>
    movements(platform).push({ uid, wallet, title, cents, gift, at: now - daysAgo * DAY })

  for (let day = 24; day > 0; day--)
    add(day * 1.3, 'platform', LUNCHES[day % LUNCHES.length] ?? '', -(620 + ((day * 170) % 900)))
  add(18.2, 'platform', '余额充值', 10_800, 0)
  add(4.1, 'platform', '余额充值', 5300, 300)
  add(12, 'agent2', '余额充值', 11_200, 1200)
  add(9.4, 'agent2', '校园餐厅 晚餐', -1480)
  add(20, 'store1', '余额充值', 8800, 800)
  add(6.2, 'store1', '到店消费', -2650)
  memberCards(platform).push({ uid, agency: '吉隆坡市区联营', number: 'KL880126' })
}

/** What users hold with the platform, with agencies, stores and brands. */
export const walletArea: Area = {
  calls(api, platform) {
    rechargeCalls(api, platform)
    balanceCalls(api, platform)
    payCodeCalls(api, platform)
  },
  seed,
  web: cashier,
}
