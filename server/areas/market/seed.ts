/*
 * Fills the market with goods and orders in various stages, so that the pages have something to
 * show. Offers of other people come first, then the test user's own goods with their sales, then
 * what the test user has bought. Goods ids follow from the order in which offer is called, so
 * moving or inserting a row renumbers those after it. Orders go through the same sell as real
 * ones, with ids and times from the past.
 */
import { goodsPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { TEST_USER } from '../accounts/test-user'
import { personAt } from '../circle/people'
import { OFF_SHELF, type SaleGoods, SOLD, saleGoods } from './goods'
import { sell } from './orders'

const HOUR = 3_600_000
const ME = TEST_USER.user.uid
const FIRST_ID = 3101

/**
 * Both amounts are in ringgit, and icons holds one or more names separated by spaces.
 */
type Offer = [category: number, icons: string, title: string, price: number, express: number, text: string]

/**
 * The fourteen rows get the ids 3101 to 3114. The first row matters beyond its id, as the unpaid
 * order at the end is for the first goods in the list.
 */
const OFFERS: Offer[] = [
  [
    1,
    'camera camera-with-flash',
    '微单相机 双镜头套机',
    1680,
    15,
    '快门不到五千次，镜头无霉无划痕，送两块电池和相机包。',
  ],
  [
    2,
    'couch-and-lamp',
    '布艺双人沙发 米白色',
    320,
    60,
    '搬家转让，沙发套刚洗过。可以来蕉赖看货，二楼有电梯。',
  ],
  [4, 'badminton', '碳素羽毛球拍一对', 138.5, 10, '去年比赛后换了新拍，线是上个月拉的，24 磅。'],
  [6, 'guitar', '民谣吉他 41 寸面单', 450, 25, '音色温暖，适合初学者进阶。附送琴包、变调夹和备用弦。'],
  [3, 'books blue-book', '马来语入门教材全套 6 本', 58, 8, '只在第一册上用铅笔做过笔记，都可以擦掉。'],
  [5, 'teddy-bear', '毛绒小熊 60 厘米', 35.9, 8, '孩子长大了，已经清洗消毒，抱起来很软。'],
  [1, 'headphone', '头戴式降噪耳机', 299, 8, '九成新，耳罩今年换过，续航还有二十多个小时。'],
  [
    4,
    'bicycle',
    '折叠自行车 20 寸 7 速',
    380,
    45,
    '通勤骑了半年，刹车和链条刚保养过，折起来可以放进后备箱。',
  ],
  [7, 'handbag', '真皮单肩包 焦糖色', 220, 10, '专柜购入，带防尘袋。四角没有磨损，内衬干净。'],
  [1, 'keyboard', '机械键盘 87 键 茶轴', 115, 10, '换了静音键盘所以转让，键帽已经拔下来洗过。'],
  [2, 'potted-plant', '龟背竹大盆 连盆带走', 48, 20, '养了两年，高约一米。回国前想给它找个新家。'],
  [4, 'tent', '三人自动帐篷', 168, 18, '只在云顶露营用过两次，防水布完好，配件齐全。'],
  [1, 'video-game', '掌上游戏机 送三张卡带', 720, 12, '屏幕一直贴着膜，手柄不漂移，支持当面验货。'],
  [3, 'closed-book notebook', '雅思备考书 含真题', 42, 8, '上岸了，祝下一位也顺利。真题没有写过答案。'],
]

/**
 * The rows are taken apart by position in seedMarket: the third must be the one to send and the
 * fourth the one already received.
 */
const MINE: [hoursAgo: number, ended: SaleGoods['ended'], offer: Offer][] = [
  [30, undefined, [1, 'printer', '彩色喷墨打印机', 150, 18, '换了激光机，墨盒还剩一半，说明书也在。']],
  [70, OFF_SHELF, [2, 'chair', '人体工学椅 黑色', 260, 40, '气杆正常，扶手有轻微使用痕迹。']],
  [120, SOLD, [6, 'violin', '小提琴 4/4 练习琴', 380, 20, '送琴盒、琴弓和松香。']],
  [200, SOLD, [4, 'tennis', '网球拍 280 克', 165, 10, '只打过几次，手胶是新的。']],
]

const RECEIVER = { uid: personAt(2), address: '八打灵再也SS2路', number: '24 号', mobile: '0176650321' }

export function seedMarket(platform: Platform) {
  const now = platform.clock.now()
  // Rounding removes floating-point remainders: 1.1 * 100 gives 110.00000000000001, which has to
  // become 110.
  const cents = (price: number) => Math.round(price * 100)
  let id = FIRST_ID
  // Returns the very object that it pushed, so marking the result as ended also changes the listed
  // goods.
  function offer(
    uid: number,
    hoursAgo: number,
    [category, icons, title, price, express, text]: Offer,
  ): SaleGoods {
    // Two icons give an album of two pictures, the first of which is also the thumbnail.
    const album = icons.split(' ').map(icon => goodsPath(icon, `${title}${icon}`))
    const goods = {
      id: id++,
      uid,
      title,
      price: cents(price),
      express: cents(express),
      category,
      thumb: album[0] ?? '',
      album,
      description: text,
      address: '吉隆坡市中心',
      at: now - hoursAgo * HOUR,
    }
    saleGoods(platform).push(goods)
    return goods
  }
  // Gives the fields with which sell overrides a fresh bill: opened and paid at the same moment.
  const past = (orderId: number, hoursAgo: number) => {
    const at = now - hoursAgo * HOUR
    return { id: orderId, openedAt: at, paid: { at, method: 'alipay' } }
  }

  // Each row is five hours older than the one before, from 1 hour for the first to 66 for the
  // last.
  for (const [place, row] of OFFERS.entries()) offer(personAt(place), place * 5 + 1, row)
  const [shown, , toShip, shipped] = MINE.map(([hoursAgo, ended, row]) =>
    Object.assign(offer(ME, hoursAgo, row), { ended }),
  )
  if (!shown || !toShip || !shipped) return
  // Paid 20 hours ago without a parcel. As long as the seller has an account, parcelOf makes up no
  // number and the order waits to be sent.
  sell(platform, toShip, RECEIVER, past(3201, 20))
  Object.assign(sell(platform, shipped, RECEIVER, past(3202, 150)), {
    parcel: 'MYKUL20261108',
    received: true,
  })

  const [home] = TEST_USER.addresses
  if (!home) return
  // Adds the goods as already sold and listed 30 hours before the order, so an order 26 hours old
  // is for goods 56 hours old.
  const bought = (orderId: number, hoursAgo: number, row: Offer) => {
    const goods = Object.assign(offer(personAt(orderId), hoursAgo + 30, row), { ended: SOLD })
    return sell(platform, goods, home, past(orderId, hoursAgo))
  }
  bought(3203, 26, [2, 'alarm-clock', '复古双铃闹钟', 28, 6, '走时准，铃声很响。'])
  bought(3204, 300, [7, 'backpack', '帆布双肩包', 65.5, 8, '能放 15 寸电脑。']).received = true
  const [camera] = saleGoods(platform)
  // Without a paid entry the order starts out unpaid, and the goods stay on sale for others.
  if (camera) sell(platform, camera, home, { id: 3205, openedAt: now - HOUR / 2 })
}
