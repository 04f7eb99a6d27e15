/** Amounts in cents; the minutes are what the customer books. */
export interface CleaningService {
  /**
   * Seeded orders refer to services by this id, so removing one they use makes seeding throw.
   */
  id: number
  name: string
  icon: string
  kind: string
  area: string
  people: string
  price: number
  /**
   * An amount, not a rate; it is added to the price for the bill but shown separately.
   */
  tax: number
  /**
   * Only shown as the service time; the pace of an order comes from its course.
   */
  hours: number
}

const service = (
  id: number,
  name: string,
  icon: string,
  [kind, area, people]: [string, string, string],
  [price, tax, hours]: [number, number, number],
): CleaningService => ({ id, name, icon, kind, area, people, price, tax, hours })

export const SERVICES = [
  service(1, '日常保洁 · 两小时', 'broom', ['日常保洁', '80㎡ 以内', '1 人'], [8000, 0, 2]),
  service(2, '日常保洁 · 四小时', 'bucket', ['日常保洁', '150㎡ 以内', '1 人'], [15000, 900, 4]),
  service(3, '全屋深度清洁', 'sponge', ['深度清洁', '120㎡ 以内', '2 人'], [32800, 1968, 5]),
  service(4, '新房开荒保洁', 'house-with-garden', ['开荒保洁', '150㎡ 以内', '3 人'], [58800, 3528, 8]),
  service(5, '厨房重油污清洗', 'soap', ['厨房清洁', '', '1 人'], [16800, 1008, 3]),
  service(6, '冷气机清洗（两台）', 'snowflake', ['家电清洗', '', '1 人'], [14000, 840, 2]),
  service(
    7,
    '沙发与床垫除螨',
    'couch-and-lamp',
    ['布艺清洁', '三座沙发或双人床垫', '1 人'],
    [18800, 1128, 2],
  ),
]

/**
 * The price is the whole fee, as no tax is added to extra time.
 */
export const EXTRA_TIMES = [
  { id: 1, name: '加时 1 小时', price: 4000 },
  { id: 2, name: '加时 2 小时', price: 7600 },
  { id: 3, name: '加时 3 小时', price: 10800 },
]

export const REVIEW_LABELS = [
  '准时上门',
  '打扫仔细',
  '态度亲切',
  '工具齐全',
  '收纳整齐',
  '沟通顺畅',
  '物有所值',
]
