/*
 * Holds the fixed data of the service, namely the warehouse address, the shipping lines and the
 * goods categories, with the arithmetic on them. A price is made in two steps: chargedWeight picks
 * the larger of real and volume weight, and freightOf turns that into cents for a line. Estimates
 * and real shipments use the same two functions, so they agree for equal weight and size.
 */
import type { ItemCategoryGroup, LineInfo } from '@/api/logistics'

export const WAREHOUSE = {
  name: 'Velnora 集运仓',
  address: '广东省东莞市虎门镇北栅社区振兴路 68 号 3 栋 Velnora 集运仓',
  zip_code: '523900',
  phone: '0769-8230 6618',
}

export interface Line extends LineInfo {
  id: number
  name: string
  icon: string
  hue: number
  transport: string
  /** In cents: the first kilogram, and each further half */
  first: number
  /**
   * A half kilogram that is only begun counts in full: 2.8 kg at 2800 and 900 has 3.6 halves after
   * the first kilogram, charged as 4, which makes 6400 cents.
   */
  further: number
  arrival: string
}

const line = (
  [id, name, transport]: [id: number, name: string, transport: string],
  [icon, hue]: [icon: string, hue: number],
  [first, further]: [first: number, further: number],
  arrival: string,
  terms: Pick<LineInfo, 'weight_limit' | 'length_limit' | 'limit_desc' | 'line_desc'>,
): Line => ({
  id,
  name,
  transport,
  icon,
  hue,
  first,
  further,
  arrival,
  first_weight: `1KG / RM${first / 100}`,
  continue_weight: `0.5KG / RM${further / 100}`,
  ...terms,
})

export const LINES = [
  line([1, '空运普货专线', '空运'], ['airplane', 210], [2800, 900], '5-7 个工作日', {
    weight_limit: '单件不超过 30KG',
    length_limit: '单边不超过 120CM',
    limit_desc: '只收服饰、鞋包、日用百货等普通货物，不收带电、液体、粉末及品牌商品。',
    line_desc: '每周一、三、五发航班，含清关与派送，送货上门。',
  }),
  line([2, '空运敏感货专线', '空运'], ['high-voltage', 28], [3600, 1200], '6-9 个工作日', {
    weight_limit: '单件不超过 20KG',
    length_limit: '单边不超过 100CM',
    limit_desc: '可收带电产品、化妆品与食品，不收纯电池、酒类与药品。',
    line_desc: '敏感货专用舱位，每周二、五发出，含清关与派送。',
  }),
  line([3, '海运经济专线', '海运'], ['ship', 195], [1200, 300], '18-25 个工作日', {
    weight_limit: '单件不超过 50KG',
    length_limit: '单边不超过 200CM',
    limit_desc: '适合家具、家电与大件货物，不收易碎品与生鲜。',
    line_desc: '每周六开船，按实重与体积重中较大者计费，价格实惠。',
  }),
]

/** Kilograms that are charged: light parcels count by their room (cm). */
export const chargedWeight = (weight: number, [length, width, height]: number[] = []) =>
  Math.max(weight, ((length || 0) * (width || 0) * (height || 0)) / 6000)

/** In cents */
export const freightOf = ({ first, further }: Line, kilograms: number) =>
  first + Math.ceil(Math.max(0, kilograms - 1) * 2) * further

/**
 * Ids follow from the position, so the second name of a group starting at 11 gets 12. Add new
 * names at the end: one put in between would shift the ids that parcels refer to.
 */
const group = (parent_name: string, first: number, names: string[]): ItemCategoryGroup => ({
  parent_name,
  child_list: names.map((name, place) => ({ id: first + place, name })),
})
export const CATEGORIES = [
  group('服饰鞋包', 11, ['衣服', '鞋子', '箱包', '配饰']),
  group('家居日用', 21, ['厨具', '床品', '收纳用品', '灯具', '小家具']),
  group('数码家电', 31, ['手机配件', '耳机音响', '小家电']),
  group('食品美妆', 41, ['零食', '茶叶', '护肤品', '彩妆']),
  group('其他', 51, ['书籍文具', '玩具', '汽车用品', '宠物用品']),
]
/**
 * Names come in the order of CATEGORIES, not of the ids given, and unknown ids are dropped.
 */
export const categoryNames = (ids: number[]) =>
  CATEGORIES.flatMap(({ child_list = [] }) => child_list)
    .filter(({ id }) => ids.includes(Number(id)))
    .map(({ name }) => name)
    .join('，')
