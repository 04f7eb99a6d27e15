import type { MENUS } from './menus'

export type Cuisine = keyof typeof MENUS | '超市'

export interface StoreSeed {
  title: string
  cuisine: Cuisine
  lat: number
  lng: number
  address: string
  icon: string
  traits: Traits
}

/** How a store serves its tables; without them guests eat there and pay each order at once. */
interface TableTerms {
  /** Guests may take the food away, for this much. */
  packing?: number
  /** One order grows through the meal and is paid at its end. */
  paysAfterMeal?: boolean
  /** Asked at the checkout */
  question?: string
  asksPhone?: boolean
}

/** What sets a store apart; the rest follows from its name and cuisine. */
export interface Traits {
  /** 1 and 2: category rail beside the list; 3: tabs above a grid */
  layout?: 1 | 2 | 3
  /** Style of the page's header, 1 to 3 */
  header?: 1 | 2 | 3
  resting?: boolean
  hours?: [open: string, close: string]
  minimumOrder?: number
  deliveryFee?: number
  freeDeliveryFrom?: number
  /** The fee depends on the distance */
  feeByDistance?: boolean
  /** 1 delivery only, 2 pickup only, 3 both */
  modes?: 1 | 2 | 3
  /** 1 take away only, 2 dine in only */
  pickupModes?: 1 | 2
  boxFee?: number
  /** Charged once an order */
  packFee?: number
  serviceFee?: number
  /** Sends its goods by post too */
  posts?: boolean
  /** Its own people bring the orders. */
  ownRiders?: boolean
  /** Its people come to the door, at an appointment. */
  visits?: boolean
  /** Orders go out together, a few times a day. */
  batches?: boolean
  /** Riders leave its orders in the smart locker. */
  locker?: boolean
  /** Smallest amount of goods to order from the first section */
  sectionMinimum?: number
  notice?: string
  link?: string
  diyPage?: number
  cardDiscount?: [takeout: number, inStore: number]
  vip?: boolean
  brand?: number
  /** Found through its goods alone */
  unlisted?: boolean
  /** It stands for a branch of an outside brand, whose system cooks the orders. */
  outside?: { brand: string; code: string }
  hidesFees?: boolean
  table?: TableTerms
}

const store = (
  title: string,
  cuisine: Cuisine,
  lat: number,
  lng: number,
  address: string,
  icon: string,
  traits: Traits = {},
): StoreSeed => ({ title, cuisine, lat, lng, address, icon, traits })

/** A store's id is its place in this list, from 1. */
export const STORES: StoreSeed[] = [
  store(
    '南洋小厨（KLCC店）',
    '中餐',
    3.1572,
    101.7124,
    '安邦路 Suria KLCC 地下层 C15',
    'shallow-pan-of-food',
    {
      freeDeliveryFrom: 40,
      minimumOrder: 15,
      boxFee: 0.5,
      brand: 1,
    },
  ),
  store('茶里茶气（柏威年店）', '奶茶', 3.1486, 101.7129, '武吉免登路168号 柏威年广场 L1.12', 'bubble-tea', {
    layout: 2,
    freeDeliveryFrom: 25,
    brand: 2,
  }),
  store('榴香满屋·榴莲甜品', '甜品', 3.1459, 101.7094, '亚罗街 32 号 Jalan Alor', 'soft-ice-cream', {
    layout: 3,
    deliveryFee: 3,
  }),
  store('福建巷肉骨茶', '小吃烧烤', 3.1447, 101.6983, '苏丹街 57 号 Jalan Sultan', 'pot-of-food', {
    hours: ['08:00', '16:00'],
    minimumOrder: 20,
  }),
  store('哈密嘛嘛档（24小时）', '嘛嘛档', 3.1633, 101.6978, '东姑阿都拉曼路 409 号', 'flatbread', {
    hours: ['00:00', '23:59'],
    deliveryFee: 2,
    table: { packing: 2, question: '辣度', asksPhone: true },
  }),
  store('峇峇娘惹·外婆的厨房', '娘惹菜', 3.1309, 101.6716, '孟沙直落魏路 28 号 Jalan Telawi 3', 'amphora', {
    cardDiscount: [9, 8.5],
    minimumOrder: 25,
    freeDeliveryFrom: 60,
  }),
  store('兴记茶餐室', '茶餐室', 3.1441, 101.6972, '茨厂街 93 号 Jalan Petaling', 'hot-beverage', {
    layout: 1,
    boxFee: 0.5,
    sectionMinimum: 4,
    minimumOrder: 10,
    hours: ['07:00', '23:00'],
  }),
  store('川渝里·鸳鸯火锅', '火锅', 3.1422, 101.7111, '燕美路 1 号 成功时代广场 L10', 'fondue', {
    minimumOrder: 50,
    deliveryFee: 6,
    freeDeliveryFrom: 120,
    boxFee: 1,
    packFee: 2,
    serviceFee: 3,
    ownRiders: true,
    table: { paysAfterMeal: true },
    notice: '外送附锅具与便携炉，押金 RM50，归还时退回。',
  }),
  store('小菜园生鲜超市', '水果生鲜', 3.1562, 101.7061, '华联花园 Jalan P. Ramlee 21 号', 'leafy-green', {
    batches: true,
    layout: 2,
    minimumOrder: 30,
    freeDeliveryFrom: 60,
  }),
  store('日日便利超市（24小时）', '超市', 3.1512, 101.7102, '苏丹依斯迈路 60 号', 'shopping-cart', {
    layout: 2,
    hours: ['00:00', '23:59'],
    minimumOrder: 15,
    freeDeliveryFrom: 50,
    posts: true,
  }),
  store('康宁药房（双峰塔店）', '药房', 3.1588, 101.7141, '安邦路 142 号 Jalan Ampang', 'pill', {
    layout: 2,
    header: 1,
    deliveryFee: 2.5,
  }),
  store('炭烧阿伯沙爹', '小吃烧烤', 3.1456, 101.7085, '亚罗街 49 号', 'oden', {
    hours: ['16:00', '23:59'],
    deliveryFee: 3,
  }),
  store('大师傅西餐厅', '西式快餐', 3.1492, 101.7119, '武吉免登路 Lot 10 对面 45 号', 'hamburger', {
    locker: true,
    layout: 1,
    cardDiscount: [9.5, 9],
  }),
  store('江户前寿司', '日韩料理', 3.1541, 101.7147, '会展中心旁 Jalan Pinang 12 号', 'sushi', {
    minimumOrder: 30,
    freeDeliveryFrom: 80,
    header: 3,
  }),
  store('老钟福建面', '小吃烧烤', 3.1462, 101.6991, '汉卡斯杜里路 18 号', 'cooking', {
    hours: ['11:00', '22:00'],
  }),
  store('阿嬷云吞面', '茶餐室', 3.1438, 101.6981, '苏丹街 103 号', 'dumpling', { resting: true }),
  store('一粒椰子·泰式甜品', '甜品', 3.1404, 101.7083, 'LaLaport 吉隆坡 G 层 K22', 'coconut', {
    layout: 3,
    cardDiscount: [9, 9],
  }),
  store('茶里茶气（孟沙店）', '奶茶', 3.1313, 101.6709, '孟沙直落魏路 17 号', 'bubble-tea', {
    layout: 2,
    brand: 2,
  }),
  store(
    '南洋小厨（孟沙店）',
    '中餐',
    3.1301,
    101.6721,
    '孟沙村 Bangsar Village II L2',
    'shallow-pan-of-food',
    {
      brand: 1,
      freeDeliveryFrom: 40,
    },
  ),
  store('安娜香蕉叶饭', '嘛嘛档', 3.1296, 101.6849, '十五碑 Jalan Scott 44 号', 'curry-rice', {
    deliveryFee: 2.5,
  }),
  store('中央厨房·韩国料理', '日韩料理', 3.1344, 101.6871, 'NU Sentral L5.18', 'hot-pepper', {
    minimumOrder: 20,
  }),
  store(
    '十五碑榕树头咖啡店',
    '茶餐室',
    3.1288,
    101.6858,
    '十五碑 Jalan Tun Sambanthan 4',
    'teacup-without-handle',
    {
      hours: ['07:00', '18:00'],
    },
  ),
  store('秋杰印度煎饼大王', '嘛嘛档', 3.1668, 101.6987, '秋杰路 35 号 Jalan Chow Kit', 'stuffed-flatbread', {
    hours: ['17:00', '04:00'],
  }),
  store('果然鲜·水果专卖', '水果生鲜', 3.1641, 101.6995, '秋杰巴刹 1 楼 A20', 'watermelon', {
    layout: 2,
    minimumOrder: 20,
    freeDeliveryFrom: 50,
  }),
  store('马来风光·甘榜小馆', '娘惹菜', 3.1637, 101.7063, '甘榜峇鲁 Jalan Raja Alang 60 号', 'leafy-green', {
    deliveryFee: 3,
  }),
  store('满家乐日式食堂', '日韩料理', 3.1659, 101.6533, '1 Mont Kiara L1.08', 'bento-box', {
    visits: true,
    minimumOrder: 25,
    freeDeliveryFrom: 70,
  }),
  store('绿光轻食沙拉', '西式快餐', 3.1705, 101.6659, 'Publika A3-UG1-08', 'green-salad', {
    layout: 3,
    feeByDistance: true,
    deliveryFee: 4,
  }),
  store('康宁药房（满家乐店）', '药房', 3.1648, 101.6541, 'Jalan Kiara 3, Mont Kiara', 'stethoscope', {
    layout: 2,
    header: 1,
  }),
  store('糖水公（半山芭店）', '甜品', 3.1351, 101.7122, '半山芭路 76 号 Jalan Pasar', 'bowl-with-spoon', {
    layout: 1,
    hours: ['13:00', '01:00'],
  }),
  store('新记海鲜大排档', '中餐', 3.1329, 101.7139, '新街场路 Jalan Sungai Besi 12 号', 'crab', {
    minimumOrder: 40,
    feeByDistance: true,
    deliveryFee: 5,
  }),
  store('云顶阁港式点心', '中餐', 3.1424, 101.7187, 'TRX 敦拉萨国际贸易中心 C2.16', 'dumpling', {
    modes: 2,
    pickupModes: 1,
    hours: ['10:00', '21:30'],
  }),
  store('咖啡研究所', '奶茶', 3.1411, 101.7009, '默迪卡118 大楼 G 层', 'hot-beverage', {
    layout: 3,
    modes: 2,
    hours: ['08:00', '20:00'],
  }),
  store('大树下椰浆饭', '茶餐室', 3.1474, 101.7027, '拉惹朱兰路 Jalan Raja Chulan 8 号', 'rice-ball', {
    hours: ['06:30', '14:30'],
  }),
  store('蜀香阁麻辣烫', '火锅', 3.1277, 101.7226, '双威伟乐广场 L3.05', 'hot-pepper', {
    minimumOrder: 20,
    feeByDistance: true,
    deliveryFee: 4,
  }),
  store('快乐炸鸡研究社', '西式快餐', 3.1183, 101.6778, '谷中城美佳广场 T-021', 'poultry-leg', {
    vip: true,
    freeDeliveryFrom: 35,
  }),
  store('云端自助餐厅', '团购', 3.1529, 101.7034, '吉隆坡塔 Jalan Puncak', 'fork-and-knife-with-plate', {
    modes: 2,
    pickupModes: 2,
  }),
  store('椰林温泉SPA', '团购', 3.1478, 101.7138, '武吉免登路 Starhill L4', 'lotus', {
    modes: 2,
    pickupModes: 2,
  }),
  store('本地鲜果合作社', '水果生鲜', 3.1771, 101.7047, '蒂蒂旺沙 Jalan Temerloh 5 号', 'mango', {
    link: '/store-page/store-list/index?cid=30',
    deliveryFee: 3,
  }),
  store('Velnora 精选厨房', '中餐', 3.1531, 101.7121, 'Jalan Kia Peng 3 号', 'cooking', {
    diyPage: 2,
    freeDeliveryFrom: 30,
  }),
  store('蕉赖夜市小食', '小吃烧烤', 3.0911, 101.7432, '蕉赖皇冠城 Jalan Manis 4', 'takeout-box', {
    hours: ['17:30', '23:30'],
    deliveryFee: 4,
    hidesFees: true,
  }),
]

/** Sells the pieces of the brands. */
export const BRAND_STORE = store(
  '典藏名品寄卖',
  '名品',
  3.1495,
  101.7135,
  '武吉免登路 Fahrenheit 88 L2.18',
  'handbag',
  { unlisted: true, freeDeliveryFrom: 200 },
)

/** Cooks from the evening until long after midnight. */
export const SUPPER_STORE = store(
  'Nasi Kandar Pak Rahman（孟沙宵夜）',
  '嘛嘛档',
  3.1305,
  101.6712,
  'Lot 21, Jalan Telawi 3, Bangsar Baru',
  'curry-rice',
  { hours: ['18:00', '03:00'], deliveryFee: 5 },
)
