/*
 * Works out which SIM plans exist and what they cost, and shapes them into the trees that the app
 * picks from. Plans are not stored: plansOf crosses the offers with a region's factor on each
 * call, so the ids must come out the same every time. Products only name regions and card types,
 * and their prices come from plansOf too. Boosts are a fixed list with prices that don't depend on
 * the region.
 */
import type { SimPackageTree } from '@/api/sim'
import { toRinggit } from '../../kit/money'

/**
 * Both numbers go into the plan ids, so another value here would move those ids.
 */
export const PHYSICAL = 1
export const ESIM = 2
export const CARD_TYPES = [
  { id: PHYSICAL, val: '实体卡', express_fee: 8 },
  { id: ESIM, val: 'eSIM', express_fee: 0 },
]

/** Destinations, and how dear their networks are */
const REGIONS: Record<string, number> = {
  新加坡: 1,
  泰国: 0.9,
  日本: 1.3,
  韩国: 1.25,
  中国大陆: 1.1,
  中国香港: 1.15,
  印度尼西亚: 0.95,
  越南: 0.85,
  澳大利亚: 1.6,
  英国: 1.8,
  法国: 1.8,
  美国: 1.9,
}
/**
 * The order matters: a region's position goes into its plan ids, and the first eight names make up
 * product 1. A new region is best put last.
 */
export const REGION_NAMES = Object.keys(REGIONS)

export interface Plan {
  id: number
  region: string
  limit: string
  flow: string
  days: number
  /** Volume of the whole plan */
  gigabytes: number
  /** In cents */
  price: number
}

const OFFERS: { limit: string; perDay: boolean; volumes: number[]; days: number[] }[] = [
  { limit: '每日流量', perDay: true, volumes: [1, 2, 3], days: [3, 5, 7, 10, 15, 30] },
  { limit: '总流量', perDay: false, volumes: [5, 10, 20, 50], days: [7, 15, 30] },
]

/**
 * Whole ringgit less ten cents. For 3 GB over 3 days at factor 1: 6 + 2.7 + 3.3 = 12, so 1190
 * cents.
 */
const priceOf = (gigabytes: number, days: number, factor: number) =>
  Math.round((6 + gigabytes * 0.9 + days * 1.1) * factor) * 100 - 10

export function plansOf(region: string, cardType: number): Plan[] {
  const factor = REGIONS[region]
  if (!factor) return []
  // 日本 stands at position 2, so its eSIM plans begin at 2201. The offers make 30 plans for a
  // region and card type, well within the 100 ids set apart for each type.
  const first = REGION_NAMES.indexOf(region) * 1000 + cardType * 100
  return OFFERS.flatMap(({ limit, perDay, volumes, days }) =>
    volumes.flatMap(volume =>
      days.map(count => {
        const gigabytes = perDay ? volume * count : volume
        const flow = perDay ? `${volume}GB/天` : `${volume}GB`
        // The card itself costs something.
        const price = priceOf(gigabytes, count, factor) + (cardType === PHYSICAL ? 500 : 0)
        // The id has to wait for the outer map, where the position runs on through both offers.
        return { region, limit, flow, days: count, gigabytes, price }
      }),
    ),
  ).map((plan, place) => ({ ...plan, id: first + place + 1 }))
}

/**
 * Groups stand in the order in which their first rows came, because a Map keeps insertion order.
 */
const groupBy = <T>(rows: T[], key: (row: T) => string) => {
  const groups = new Map<string, T[]>()
  for (const row of rows) groups.set(key(row), [...(groups.get(key(row)) ?? []), row])
  return [...groups]
}

/**
 * Compares with the text in OFFERS, so the two must be changed together.
 */
const noteOf = ({ limit, flow }: Plan) =>
  limit === '每日流量'
    ? `每天${flow.replace('/天', '')}高速流量，用完后降速至128kbps，次日恢复。`
    : `${flow}高速流量在有效期内用完即止，支持热点分享。`

export const planTree = (plans: Plan[]): SimPackageTree =>
  groupBy(plans, ({ limit }) => limit).map(([data_limit_type, group]) => ({
    data_limit_type,
    flow_list: groupBy(group, ({ flow }) => flow).map(([flow, tier]) => ({
      flow,
      day_list: tier.map(plan => ({
        package_id: plan.id,
        day: plan.days,
        desc: noteOf(plan),
        sale_price: { val: toRinggit(plan.price), unit: 'RM' },
      })),
    })),
  }))

/**
 * Nine boosts, priced in cents: 3 GB for 1 day is 900 + 100 + 90 = 1090.
 */
export const BOOSTS = [1, 3, 5].flatMap(gigabytes =>
  [1, 3, 7].map(days => ({ gigabytes, days, price: gigabytes * 300 + days * 100 + 90 })),
)

export const boostTree = (): SimPackageTree => [
  {
    data_limit_type: '加油包',
    flow_list: groupBy(BOOSTS, ({ gigabytes }) => String(gigabytes)).map(([gigabytes, tier]) => ({
      flow_value: gigabytes,
      show_flow: `${gigabytes}GB`,
      day_list: tier.map(({ days, price }) => ({
        day_val: days,
        show_day: `${days}天`,
        desc: '支付后立即生效，与原套餐流量叠加使用。',
        sale_price: { val: toRinggit(price), unit: 'RM' },
      })),
    })),
  },
]

export interface Product {
  id: number
  name: string
  icon: string
  regions: string[]
  cardTypes: number[]
}

const single = (id: number, region: string, icon: string, cardTypes = [ESIM, PHYSICAL]): Product => ({
  id,
  name: `${region}流量卡 · 落地即用`,
  icon,
  regions: [region],
  cardTypes,
})

/**
 * Region names must match the keys of REGIONS letter for letter, as plansOf answers an empty list
 * for an unknown one.
 */
export const PRODUCTS: Product[] = [
  {
    id: 1,
    name: '亚洲多国流量卡 · 免换卡',
    icon: 'globe-showing-asia-australia',
    regions: REGION_NAMES.slice(0, 8),
    cardTypes: [PHYSICAL, ESIM],
  },
  {
    id: 2,
    name: '全球通用 eSIM · 扫码激活',
    icon: 'globe-with-meridians',
    regions: REGION_NAMES,
    cardTypes: [ESIM],
  },
  {
    id: 3,
    name: '欧洲旅行流量卡',
    icon: 'globe-showing-europe-africa',
    regions: ['英国', '法国'],
    cardTypes: [PHYSICAL, ESIM],
  },
  single(4, '新加坡', 'ferris-wheel'),
  single(5, '泰国', 'elephant'),
  single(6, '日本', 'mount-fuji'),
  single(7, '韩国', 'tiger-face'),
  single(8, '中国大陆', 'panda'),
  single(9, '印度尼西亚', 'beach-with-umbrella', [ESIM]),
  single(10, '越南', 'motor-scooter', [ESIM]),
  single(11, '澳大利亚', 'kangaroo'),
  single(12, '美国', 'statue-of-liberty'),
]

/**
 * In cents. Product 1 comes to 990, from 3 GB over 3 days on an eSIM in 越南: 12 × 0.85 rounds to
 * 10. Without a single plan the result would be Infinity.
 */
export const lowestPrice = ({ regions, cardTypes }: Product) =>
  Math.min(
    ...regions.flatMap(region => cardTypes.flatMap(type => plansOf(region, type).map(({ price }) => price))),
  )
