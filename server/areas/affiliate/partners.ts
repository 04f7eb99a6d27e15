/*
 * Tells a promoter which agencies they hold and how those agencies traded over a span of days. No
 * trade is stored: a hash of day and agency yields the order count and the average order value.
 * One list of day and agency pairs is built per request, and the same pairs are summed as a whole,
 * by day and by agency. Money is reckoned in cents and turned into text at the end.
 */
import type * as client from '@/api/spread'
import { type Api, Refusal } from '../../kit/api'
import { sum } from '../../kit/money'
import { hash } from '../../kit/pictures/icons'
import type { Platform } from '../../kit/platform'
import { stores } from '../stores/catalog'
import { isPromoter, yuan } from './promoters'

const AGENCIES = [
  { id: 1, title: '吉隆坡市区联营' },
  { id: 2, title: '八打灵校园联营' },
  { id: 3, title: '梳邦新村联营' },
]
const DAY = 86_400_000
const LONGEST = 92
const DAYS: Record<string, number> = { day: 1, week: 7, month: 30 }

/**
 * With a whole, non-negative hash this gives 18 to 57 orders.
 */
const ordersOn = (day: string, agency: number) => 18 + (hash(`${day}/${agency}`) % 40)

function figures(rows: { day: string; agency: number }[]) {
  const counts = rows.map(({ day, agency }) => ordersOn(day, agency))
  // Each count is multiplied by an average of 1900 to 2799 cents. Counts and rows are matched by
  // position, so both must keep the same order.
  const turnover = sum(
    rows.map(({ day, agency }, place) => (counts[place] ?? 0) * (1900 + (hash(day + agency) % 900))),
  )
  return {
    orderCount: sum(counts),
    store_final_fee: yuan(Math.round(turnover * 0.82)),
    agent_final_fee: yuan(Math.round(turnover * 0.06)),
    total_fee: yuan(turnover),
  }
}

/** The business of the agencies that a partner holds; the test user has three. */
export function partnerCalls({ get, post }: Api, platform: Platform) {
  get<typeof client.agentList>('api/user.partner.index/agentList', ({ user }) =>
    isPromoter(platform, user) ? AGENCIES : [],
  )
  post<typeof client.multipleAgentData>('api/user.partner.index/multipleAgentData', ({ input }) => {
    const type = input.text('timeType')
    const end = Date.parse(input.text('end_date'))
    // The end date counts too: a week ending on 2026-03-07 starts on 2026-03-01. An unknown type
    // covers one day.
    const start =
      type === 'custom' ? Date.parse(input.text('start_date')) : end - ((DAYS[type] ?? 1) - 1) * DAY
    // Comparisons with NaN are false, so an unreadable date would slip through both checks below.
    if (Number.isNaN(start) || Number.isNaN(end)) throw new Refusal('请选择日期')
    if (start > end) throw new Refusal('开始日期不能晚于结束日期')
    if (end - start > LONGEST * DAY) throw new Refusal('最多查询三个月的数据')

    // Newest day first. Plain dates parse as UTC midnight and toISOString writes UTC, so no day
    // shifts with the server's time zone.
    const days = Array.from({ length: (end - start) / DAY + 1 }, (_, place) =>
      new Date(end - place * DAY).toISOString().slice(0, 10),
    )
    const ids = input.ids('agentids')
    const agencies = AGENCIES.filter(({ id }) => ids.includes(id))
    const rows = days.flatMap(day => agencies.map(({ id }) => ({ day, agency: id })))
    const goods = (stores(platform)[0]?.goods ?? []).slice(0, 12)
    return {
      ...figures(rows),
      business_data: days.map(day => ({ stat_day: day, ...figures(rows.filter(row => row.day === day)) })),
      agent_data: agencies.map(({ id, title }) => ({
        title,
        ...figures(rows.filter(row => row.agency === id)),
      })),
      goods_data: goods
        .map(({ id, title, price }) => ({
          goods_id: id,
          goods_title: title,
          goods_num: rows.length * (1 + (hash(title) % 9)),
          goods_price: price.toFixed(2),
        }))
        .toSorted((a, b) => b.goods_num - a.goods_num),
    }
  })
}
