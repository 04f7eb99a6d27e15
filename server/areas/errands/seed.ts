/*
 * Fills a platform with sample errands in different stages, from finished to unpaid. Each row
 * gives the facts as an order would have recorded them and a course in hours after the bill was
 * opened. seedErrands makes a past order from the row, turns the hours into times and adds the
 * errand to the same list that new orders join. Their status then follows from statusOf like that
 * of any other.
 */
import { goodsPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { pastOrder } from '../payments/line-orders'
import { type Errand, errands } from './orders'

const DAY = 86_400_000
const HOUR = DAY / 24

/**
 * Spread into both places below, so the recipient is the same wherever the goods go.
 */
const USER = { accept_username: '陈小满', accept_mobile: '0123456789' }
const HOME = { accept_address: '吉隆坡安邦路 183 号双子星公寓 B 座 18-06', ...USER }
const OFFICE = { accept_address: '吉隆坡武吉免登路168号柏威年写字楼 22 层', ...USER }

/**
 * Fees are in cents, days may be fractions and the course counts in hours: 0.05 days are 72
 * minutes, so a rider after 0.2 hours has been on the way for an hour. The errand done 18 days ago
 * is past its appeal period, and the one from 2 days ago is still within it. A rider after 24
 * hours keeps a paid errand waiting, where the default would send one after a minute.
 */
const ERRANDS: [
  id: number,
  title: string,
  fee: number,
  daysAgo: number,
  facts: Errand['facts'],
  course?: { unpaid?: true; riderAfter?: number; doneAfter?: number; closed?: true },
][] = [
  [
    401,
    '代取快递',
    600,
    18,
    {
      ...HOME,
      order_type: 'takeExpress',
      order_type_cn: '代取快递',
      buy_address: '双子星公寓快递站',
      pickup_code_arr: JSON.stringify([{ note: '8-2-3016' }]),
    },
    { riderAfter: 0.1, doneAfter: 1 },
  ],
  [
    402,
    '寄快递到新山',
    1850,
    12,
    {
      order_type: 'express_delivery',
      order_type_cn: '寄快递',
      buy_address: HOME.accept_address,
      buy_username: '陈小满',
      buy_mobile: '0123456789',
      accept_address: '新山市中心 Jalan Wong Ah Fook 106 号',
      accept_username: '林秋雨',
      accept_mobile: '0167782045',
      goods_name: '书籍',
      options: '中号箱',
      options_fee: '2.00',
      packings: '气泡膜',
      packings_fee: '1.50',
      weight_fee: '5.00',
      logistics_sn: 'MY8830571264',
      note: '请勿折叠',
    },
    { unpaid: true, closed: true },
  ],
  [
    403,
    '代取快递（两件）',
    900,
    2,
    {
      ...HOME,
      order_type: 'takeExpress',
      order_type_cn: '代取快递',
      buy_address: '双子星公寓快递站',
      delivery_time: '今天 18:00-19:00',
      pickup_code_arr: JSON.stringify([{ note: '5-1-2207' }, { note: '9-4-1180' }]),
    },
    { riderAfter: 0.1, doneAfter: 2 },
  ],
  [
    404,
    '文件送到公司',
    1200,
    0.05,
    {
      ...OFFICE,
      order_type: 'delivery',
      order_type_cn: '帮我送',
      code: '5820',
      buy_address: HOME.accept_address,
      buy_username: '陈小满',
      buy_mobile: '0123456789',
      goods_name: '合同文件',
      goods_weight: 1,
      goods_price: '100.00',
      delivery_tips: '2.00',
      delivery_time: '立即配送',
      img_list: [goodsPath('page-facing-up', '合同文件'), goodsPath('envelope', '信封')],
    },
    { riderAfter: 0.2 },
  ],
  [
    405,
    '帮买生日蜡烛',
    1500,
    0.02,
    {
      ...HOME,
      order_type: 'social_errands',
      order_type_cn: '帮我买',
      buy_address: '阳光广场 Suria KLCC',
      goods_name: '生日蜡烛一盒',
      delivery_tips: '1.00',
      note: '要数字 3 和 0',
    },
    { riderAfter: 24 },
  ],
  [
    406,
    '帮买两杯拿铁',
    1000,
    0.01,
    {
      ...OFFICE,
      order_type: 'social_errands',
      order_type_cn: '帮我买',
      buy_address: '柏威年广场 Pavilion KL',
      goods_name: '热拿铁两杯',
      note: '少糖',
    },
    { unpaid: true },
  ],
]

export function seedErrands(platform: Platform) {
  // The course may be left out; the empty default lets the fields be read all the same.
  for (const [id, title, fee, daysAgo, facts, course = {}] of ERRANDS) {
    const { unpaid, riderAfter, doneAfter, closed } = course
    const order = pastOrder(platform, { id, type: 'errander', title, fee, daysAgo, unpaid })
    // Tests for undefined rather than for a falsy value, so 0 hours would mean the moment of
    // opening. An undefined `riderAt` makes statusOf fall back to a minute after payment.
    const after = (hours?: number) => (hours === undefined ? undefined : order.bill.openedAt + hours * HOUR)
    // The time goes on the bill, not on the errand, because that is where statusOf looks for a
    // cancellation.
    if (closed) order.bill.closedAt = after(1)
    errands(platform).push({ ...order, facts, riderAt: after(riderAfter), doneAt: after(doneAfter) })
  }
}
