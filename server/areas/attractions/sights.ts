/*
 * Holds the fixed catalogue of sights with their categories and ticket kinds, which the calls read
 * and orders point into. Nothing here changes as tickets are sold: stock is a quota from which
 * stockOf subtracts the orders. A sight with validDays sells tickets for a period, one without it
 * sells them for a chosen day.
 */
import { coverPath } from '../../kit/pictures/paths'

/** Amounts in cents */
export interface Sight {
  /**
   * Sent by clients as goods_id; seedOrders also relies on 1, 4 and 5.
   */
  id: number
  name: string
  about: string
  icon: string
  hue: number
  /**
   * The id of an entry in CATS, from 1 to 4.
   */
  cat: number
  /**
   * Compared letter by letter by the list call, so one region needs one spelling throughout.
   */
  region: string
  address: string
  at: [lat: number, lng: number]
  tags: string[]
  /**
   * A fixed figure for display and sorting; new orders don't raise it.
   */
  sales: number
  /** How long a ticket is valid that needs no day of its own */
  validDays?: number
  /** 1 Monday to 7 Sunday */
  closedOn?: number
  /**
   * The order matters: a cart names a kind by its position, counted from 1, and seedOrders takes
   * the first.
   */
  kinds: Kind[]
}
export interface Kind {
  name: string
  /**
   * Before the weekend extra, which priceOn adds.
   */
  price: number
  /** Tickets a day, or in all when they are for no day */
  stock: number
}

/**
 * Ids follow the position, so a new title belongs at the end; inserting one earlier would shift
 * the categories of the sights.
 */
export const CATS = ['主题乐园', '自然风光', '博物馆', '城市观光'].map((title, place) => ({
  id: place + 1,
  title,
}))

/**
 * Short form for the catalogue: ['成人票', 4990, 120] is a ticket of RM49.90 with a quota of 120.
 */
const kinds = (...rows: [name: string, price: number, stock: number][]): Kind[] =>
  rows.map(([name, price, stock]) => ({ name, price, stock }))

/**
 * Sights 3 and 8 have a period, so weekends and closing days don't affect them. A stock of 0, as
 * in sights 2 and 6, shows a kind as sold out.
 */
export const SIGHTS: Sight[] = [
  {
    id: 1,
    name: '吉隆坡塔观景台',
    about: '276 米高处看城市全景，傍晚最美',
    icon: 'tokyo-tower',
    hue: 210,
    cat: 4,
    region: '吉隆坡',
    address: 'Jalan Puncak, 50250 Kuala Lumpur',
    at: [3.1528, 101.7037],
    tags: ['随时入园', '电子票', '亲子'],
    sales: 3260,
    kinds: kinds(['成人票', 4990, 120], ['儿童票', 2990, 18], ['长者票', 2990, 60]),
  },
  {
    id: 2,
    name: '双威水上乐园',
    about: '冲浪池、漂流河和二十多条滑道',
    icon: 'water-wave',
    hue: 190,
    cat: 1,
    region: '雪兰莪',
    address: '3, Jalan PJS 11/11, Bandar Sunway, 47500 Subang Jaya',
    at: [3.0734, 101.6068],
    tags: ['一日畅玩', '电子票'],
    sales: 5120,
    closedOn: 2,
    kinds: kinds(['早鸟票', 15800, 0], ['成人票', 19800, 200], ['儿童票', 16800, 200]),
  },
  {
    id: 3,
    name: '吉隆坡飞禽公园',
    about: '世界最大的散养鸟园之一，三千只鸟',
    icon: 'parrot',
    hue: 120,
    cat: 2,
    region: '吉隆坡',
    address: '920, Jalan Cenderawasih, 50480 Kuala Lumpur',
    at: [3.1431, 101.6884],
    tags: ['亲子', '有效期长'],
    sales: 1880,
    validDays: 60,
    kinds: kinds(['成人票', 8500, 300], ['儿童票', 6000, 300]),
  },
  {
    id: 4,
    name: '伊斯兰艺术博物馆',
    about: '十二个展厅，建筑模型与手抄本',
    icon: 'mosque',
    hue: 40,
    cat: 3,
    region: '吉隆坡',
    address: 'Jalan Lembah, Tasik Perdana, 50480 Kuala Lumpur',
    at: [3.1419, 101.6899],
    tags: ['安静', '含语音导览'],
    sales: 640,
    closedOn: 1,
    kinds: kinds(['门票', 2000, 80]),
  },
  {
    id: 5,
    name: '云顶天空缆车',
    about: '十分钟穿过云雾，可中途下车看寺庙',
    icon: 'aerial-tramway',
    hue: 280,
    cat: 4,
    region: '彭亨',
    address: 'Genting Highlands, 69000 Pahang',
    at: [3.4236, 101.7932],
    tags: ['往返', '电子票'],
    sales: 7430,
    kinds: kinds(['标准车厢', 2000, 400], ['玻璃车厢', 3600, 40]),
  },
  {
    id: 6,
    name: '国家水族馆夜场',
    about: '闭馆后的水下隧道，限量入场',
    icon: 'tropical-fish',
    hue: 200,
    cat: 2,
    region: '吉隆坡',
    address: 'Kuala Lumpur Convention Centre, 50088 Kuala Lumpur',
    at: [3.1536, 101.7133],
    tags: ['限量'],
    sales: 310,
    kinds: kinds(['夜场票', 9900, 0]),
  },
  {
    id: 7,
    name: '黑风洞暗洞探险',
    about: '戴头灯走八百米石灰岩洞',
    icon: 'flashlight',
    hue: 20,
    cat: 2,
    region: '雪兰莪',
    address: 'Gombak, 68100 Batu Caves, Selangor',
    at: [3.2379, 101.684],
    tags: ['含向导', '含装备'],
    sales: 920,
    closedOn: 1,
    kinds: kinds(['教育团', 3500, 30], ['探险团', 8000, 12]),
  },
  {
    id: 8,
    name: '马六甲河游船',
    about: '四十五分钟，两岸壁画与老桥',
    icon: 'passenger-ship',
    hue: 220,
    cat: 4,
    region: '马六甲',
    address: 'Jalan Merdeka, 75000 Melaka',
    at: [2.1906, 102.2465],
    tags: ['夜景', '有效期长'],
    sales: 2750,
    validDays: 30,
    kinds: kinds(['成人票', 3000, 500], ['儿童票', 2500, 500]),
  },
]

/**
 * Gives a path without a host; callers put the origin of the request in front.
 */
export const pictureOf = ({ icon, hue }: Sight) => coverPath(icon, hue)
