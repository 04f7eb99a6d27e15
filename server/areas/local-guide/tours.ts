/*
 * Lists the tours on offer with their packages and prices. A small builder turns compact rows into
 * full records and derives the package ids, so ids follow from the order in which the packages are
 * written. Bookings, seeded orders and pictures all refer to these same objects.
 */
import { coverPath } from '../../kit/pictures/paths'

/** Amounts in cents; the first package is the cheapest. */
export interface Tour {
  /**
   * Package ids and the picture are derived from it, so changing it changes those too.
   */
  id: number
  name: string
  about: string
  icon: string
  /**
   * The order matters: the first price stands for the whole tour in the list, and the seed books
   * the first package.
   */
  packages: TourPackage[]
}
export interface TourPackage {
  id: number
  name: string
  brief: string
  price: number
}

/**
 * The labels have no effect at run time; the rows are read by position.
 */
type PackageRow = [name: string, brief: string, price: number]
/**
 * A package id is ten times the tour id plus its position from one: tour 1 has 11, 12 and 13, and
 * tour 10 starts at 101. An eleventh package of tour 1 would get 21, the first id of tour 2.
 * Putting a package in the middle shifts the ids after it.
 */
const tour = (id: number, name: string, icon: string, about: string, ...packages: PackageRow[]): Tour => ({
  id,
  name,
  icon,
  about,
  packages: packages.map(([title, brief, price], place) => ({
    id: id * 10 + place + 1,
    name: title,
    brief,
    price,
  })),
})

/**
 * Clients get the tours in this order, and the seeded orders take the first three by place, so new
 * tours fit best at the end.
 */
export const TOURS = [
  tour(
    1,
    '马六甲古城一日',
    'classical-building',
    '荷兰红屋、鸡场街与河边壁画，听土生华人的故事',
    ['轻松游', '八小时 · 专车 · 中文地陪', 52000],
    ['含娘惹午餐', '八小时 · 专车 · 两人娘惹套餐', 64000],
    ['含日落游船', '十小时 · 专车 · 两张船票', 69800],
  ),
  tour(
    2,
    '吉隆坡老街寻味',
    'steaming-bowl',
    '茨厂街到阿罗街，跟着本地人吃三餐',
    ['步行团', '四小时 · 步行 · 含三处小吃', 26800],
    ['夜市加场', '六小时 · 步行 · 含五处小吃', 35800],
  ),
  tour(
    3,
    '黑风洞与云顶高原',
    'monkey',
    '早上登彩虹阶梯，午后上山吹凉风',
    ['专车一日', '十小时 · 专车 · 中文地陪', 46800],
    ['含缆车', '十小时 · 专车 · 四张缆车票', 58800],
  ),
  tour(4, '双子塔夜景摄影', 'cityscape', '摄影师带路，三个机位拍全家福', [
    '夜拍',
    '三小时 · 步行 · 二十张精修',
    32000,
  ]),
  tour(
    5,
    '布城与粉红清真寺',
    'mosque',
    '湖边行政中心，含礼貌着装说明',
    ['半日', '五小时 · 专车 · 中文地陪', 29800],
    ['含游湖', '六小时 · 专车 · 两张船票', 39800],
  ),
  tour(6, '瓜拉雪兰莪观鸟看萤', 'butterfly', '黄昏喂银叶猴，入夜划船看萤火虫', [
    '傍晚',
    '七小时 · 专车 · 含船票',
    43800,
  ]),
  tour(7, '怡保白咖啡之旅', 'teapot', '旧街场、石灰岩洞庙与豆芽鸡', [
    '一日',
    '十一小时 · 专车 · 中文地陪',
    65800,
  ]),
  tour(8, '金马仑茶园', 'national-park', '高原茶园、草莓园和苔藓森林', [
    '一日',
    '十二小时 · 专车 · 含茶点',
    72000,
  ]),
  tour(9, '槟城乔治市壁画', 'camera', '骑三轮车找壁画，傍晚到姓氏桥', [
    '半日',
    '五小时 · 三轮车 · 中文地陪',
    31800,
  ]),
  tour(10, '巴生港口肉骨茶早餐', 'curry-rice', '清早出发，吃完逛渔村', [
    '早餐团',
    '四小时 · 专车 · 含早餐',
    25800,
  ]),
  tour(11, '波德申海边一日', 'desert-island', '灯塔步道、沙滩和海鲜晚餐', [
    '一日',
    '九小时 · 专车 · 中文地陪',
    48800,
  ]),
]

/**
 * The number depends on the tour alone, 47 for tour 1 and 517 for tour 11, so the list, the
 * details and the orders show the same picture.
 */
export const pictureOf = ({ icon, id }: Tour) => coverPath(icon, id * 47)
