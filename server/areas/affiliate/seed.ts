/*
 * Gives the test user a past as an accepted promoter by filling the lists that promoters.ts
 * derives its figures from. Times are counted back from the platform's clock, so the history ends
 * at the moment of seeding.
 */
import type { Platform } from '../../kit/platform'
import { TEST_USER } from '../accounts/test-user'
import { accounts, applications, changes, members, withdrawals } from './promoters'

const HOUR = 3_600_000
const DAY = 24 * HOUR
const NAMES = [
  '阿May',
  '林志豪',
  '小雨',
  '陈美玲',
  'Jason Lim',
  '黄家乐',
  '吴佩珊',
  '大山',
  '郑文杰',
  '糖糖',
  'Aisyah',
  '李思源',
]

/** Half a year as a promoter: twelve people, their orders' commission and three payouts */
export function seed(platform: Platform) {
  const { uid } = TEST_USER.user
  const now = platform.clock.now()
  const { nickname: name, mobile } = TEST_USER.user
  applications(platform).push({ uid, name, mobile, remark: '', status: 1, at: now - 180 * DAY })
  accounts(platform).push({ uid, account: 'xiaoman@velnora.test', realname: '陈小满' })

  for (const [place, nickname] of NAMES.entries()) {
    // Between 2 and 12 orders: place 3 gets 2 + 15 % 11 = 6, and spends 6 * 2060 = 12360 cents.
    const orders = 2 + ((place * 5) % 11)
    const spent = orders * (1850 + place * 70)
    // The first joined 170 days ago, the last 27.
    const at = now - (170 - place * 13) * DAY
    // Every third person is level 2.
    members(platform).push({ uid, level: place % 3 === 2 ? 2 : 1, nickname, orders, spent, at })
  }

  // The three hours keep even a change of today in the past.
  const change = (kind: 1 | 2 | 3, cents: number, daysAgo: number) =>
    changes(platform).push({ uid, kind, cents, at: now - daysAgo * DAY - 3 * HOUR })
  // Weekly credits of 2400 to 6499 cents, oldest first.
  for (let week = 24; week >= 0; week--) change(1, 2400 + ((week * 930) % 4100), week * 7)
  change(3, 2000, 60)

  const payout = (cents: number, daysAgo: number, status: 1 | 2 | 3, channel = 'alipay') => {
    const at = now - daysAgo * DAY
    withdrawals(platform).push({ uid, number: `TX${String(at).slice(0, 10)}`, cents, channel, status, at })
    // Mirrors withdraw(), which also enters a withdrawal together with its negative change.
    change(2, -cents, daysAgo)
    // A cancelled one comes back.
    if (status === 3) change(3, cents, daysAgo - 1)
  }
  payout(50_000, 90, 1)
  payout(12_000, 45, 3, 'bank')
  payout(30_000, 20, 1, 'wechat')
}
