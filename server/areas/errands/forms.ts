/*
 * Defines the errand services on offer and the hourly slots in which they can be had. Each entry
 * of FORMS joins an id that requests refer to, a kind that selects the pricing and checks, and the
 * settings that the order page receives. Amounts in the settings are in ringgit, as numbers or
 * text, and become cents only when priced. deliveryDays and SURCHARGES both build on slotsFrom, so
 * the times offered and the times with a surcharge have the same wording.
 */
import type { ErranderPageParams, PickupStation } from '@/api/errander'
import type { Clock } from '../../kit/clock'
import { timeOf } from '../../kit/clock'
import { goodsPath, storefrontPath } from '../../kit/pictures/paths'

/** How an errand is ordered, and what its order is called. */
export interface ErrandForm {
  id: number
  /**
   * The kind decides which parts make up the price and which checks an order must pass. Several
   * forms may share one.
   */
  kind: 'errand' | 'modes' | 'express' | 'parcels'
  orderType: string
  /**
   * The two omitted settings are added for each request, since the days depend on the clock.
   */
  settings: Omit<ErranderPageParams, 'deliveryinfo' | 'times'>
}

/**
 * In minutes since midnight, so the day runs from 540 to 1320.
 */
const [OPENS, CLOSES, HOUR] = [9 * 60, 22 * 60, 60]
const RUSH: Record<string, string> = { '12:00-13:00': '2.00', '18:00-19:00': '3.00' }

/**
 * The last slot starts at 21:00, and a start of 22:00 or later gives an empty list. A later start
 * must fall on a full hour, or its slots won't match those in SURCHARGES.
 */
const slotsFrom = (start: number) => {
  const slots = []
  for (let minutes = Math.max(OPENS, start); minutes < CLOSES; minutes += HOUR)
    slots.push(`${timeOf(minutes)}-${timeOf(minutes + HOUR)}`)
  return slots
}

/** Days without a time left are not offered. */
export function deliveryDays(clock: Clock) {
  const day = 86_400_000
  // Leaves at least 30 minutes, then rounds up to a full hour: at 14:20 the first slot is 15:00,
  // at 14:40 it is 16:00.
  const soon = Math.ceil((clock.local().minutes + 30) / HOUR) * HOUR
  const days = [0, 1, 2].map(ahead => ({
    day: clock.dayName(clock.now() + ahead * day),
    times: slotsFrom(ahead ? OPENS : soon),
  }))
  // Filtering comes before numbering, so the keys have no gaps. After 20:30 today has no slot left
  // and tomorrow gets key 0.
  return Object.fromEntries(days.filter(({ times }) => times.length).entries())
}

/**
 * Lists every slot of a day, with status 1 and a fee only for those in RUSH. The keys there must
 * be spelled exactly as slotsFrom writes them, or the surcharge is lost.
 */
export const SURCHARGES = slotsFrom(OPENS).map(slot => {
  const [start = '', end = ''] = slot.split('-')
  return { start, end, status: slot in RUSH ? 1 : 0, fee: RUSH[slot] ?? 0 }
})

const station = (id: number, address: string, number: string, mobile: string): PickupStation => ({
  id,
  address,
  number,
  username: '驿站服务台',
  mobile,
  sex: '',
})
/**
 * Orders send a station's id in the same field that may hold the id of one of the user's
 * addresses, so the two sets of ids must not overlap.
 */
const STATIONS = [
  station(71, '双子星公寓快递站', 'B1 层', '0321664071'),
  station(72, '武吉免登快递站', '168 号底楼', '0321443072'),
  station(73, '安邦公园站包裹柜', '2 号出口', '0321617073'),
]
const ALL_ROWS = {
  is_show_description: 1,
  is_show_upload_image: 1,
  is_show_send_time: 1,
  is_show_send_address: 1,
  is_show_receive_address: 1,
}
/**
 * Forms with other limits or another label spread this and override single fields, which leaves
 * the shared object as it is.
 */
const tips = { showtips: 1, minfee: 0, maxfee: 50, tipsname: '骑手小费' }
const fees = (...rows: [fee_name: string, fee: number][]) =>
  rows.map(([fee_name, fee]) => ({ fee_name, fee }))
/**
 * The first 5 kg are free and the steps must stay in ascending order. 8 kg cost 3 * 1.00 = 3.00,
 * and 11 kg cost 6 * 1.50 = 9.00, since the higher step covers all of the excess.
 */
const WEIGHTS = {
  weight_status: 1,
  weight_basic: 5,
  list: [
    { over_kgs: 5, pre_kg_fees: '1.00' },
    { over_kgs: 10, pre_kg_fees: '1.50' },
  ],
}

/**
 * Orders name options, packings and extras by their position in these lists. Inserting or moving a
 * row changes what an index means to a client that loaded the page earlier, so new rows belong at
 * the end.
 */
export const FORMS: ErrandForm[] = [
  {
    id: 1,
    kind: 'errand',
    orderType: 'delivery',
    settings: {
      ...ALL_ROWS,
      title: '帮我送',
      base_fee: '6.00',
      tips,
      placeholderTitle: '物品描述',
      tipsText: '送什么？例如：一份合同，请勿折叠',
      upload_image_title: '物品图片',
      weight_max: 20,
      weight_result: WEIGHTS,
      extra_fee: [
        { title: '物品类型', min: 0, max: 1, list: fees(['文件', 0], ['鲜花', 2], ['蛋糕', 3.5]) },
        { title: '附加服务', min: 0, max: 2, list: fees(['保温箱', 1.5], ['送上楼', 2], ['拍照回传', 0.5]) },
      ],
    },
  },
  {
    id: 2,
    kind: 'errand',
    orderType: 'takeExpress',
    settings: {
      ...ALL_ROWS,
      title: '帮我取',
      base_fee: '4.00',
      tips,
      placeholderTitle: '取件信息',
      tipsText: '取件码和包裹大小，例如：8-2-3016，鞋盒大小',
      pickup: { pickup_location_open: 1, pickup_locations: STATIONS },
      notice_page: {
        is_notice: 1,
        noticeThumb: [storefrontPath('package', '快递站')],
        notice1_title: '取件须知',
        notice1_description: '<p>请先确认包裹已经到站，并备好取件码。</p><p>骑手最多等候 10 分钟。</p>',
        notice2_title: '不能代取',
        notice2_description: '<p>现金、证件、活体动物和易燃易爆物品。</p>',
      },
    },
  },
  {
    id: 3,
    kind: 'modes',
    orderType: 'delivery',
    settings: {
      ...ALL_ROWS,
      title: '1对1直送',
      type: 3,
      base_fee: '2.00',
      tips,
      tipsText: '给骑手的话，例如：放在前台',
      weight_max: 30,
      weight_result: WEIGHTS,
      itemTypes: [
        { title: '文件', image: goodsPath('page-facing-up', '文件') },
        { title: '鲜花', image: goodsPath('bouquet', '鲜花') },
        { title: '生鲜', image: goodsPath('leafy-green', '生鲜') },
        { title: '数码', image: goodsPath('laptop', '数码') },
      ],
    },
  },
  {
    id: 4,
    kind: 'errand',
    orderType: 'social_errands',
    settings: {
      ...ALL_ROWS,
      title: '帮我买',
      base_fee: '7.00',
      tips: { ...tips, minfee: 1 },
      is_sex_ask: 1,
      placeholderTitle: '购买清单',
      tipsText: '买什么、买多少，例如：热拿铁两杯，少糖',
    },
  },
  {
    id: 5,
    kind: 'express',
    orderType: 'express_delivery',
    settings: {
      title: '寄快递',
      base_fee: '3.00',
      weight_max: 30,
      options: fees(['小号箱', 1], ['中号箱', 2], ['大号箱', 3.5]),
      packings: fees(['气泡膜', 1.5], ['防水袋', 0.8]),
    },
  },
  {
    id: 6,
    kind: 'parcels',
    orderType: 'takeExpress',
    settings: {
      title: '代取快递',
      base_fee: '3.00',
      is_show_upload_image: 1,
      is_sex_ask: 1,
      tips: { ...tips, tipsname: '小费', maxfee: 10 },
      placeholderTitle: '取件码',
      tipsText: '例如：8-2-3016',
      timesTitle: '送达时间',
      extra_fee: [{ title: '包裹大小', min: 1, max: 1, list: fees(['小件', 1], ['中件', 2], ['大件', 4]) }],
      pickup: { pickup_location_open: 1, pickup_locations: STATIONS },
    },
  },
]
