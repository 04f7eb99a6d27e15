import { goodsPath } from '../../kit/pictures/paths'

export interface MallGoods {
  id: number
  cid: number
  title: string
  picture: string
  points: number
  /** In cents, both */
  fee: number
  worth: number
  specs?: string[]
  note: string
  /** A red packet instead of something to hold */
  packet?: { discount: number; condition: number }
}

/** The first holds everything. */
export const CATEGORIES = ['全部', '红包', '厨房', '出行', '数码', '家居'].map((title, id) => ({ id, title }))
export const LIMIT = 3

type Row = [
  id: number,
  cid: number,
  title: string,
  icon: string,
  price: [points: number, fee: number, worth: number],
  note: string,
  specs?: string[],
]

const ROWS: Row[] = [
  [711, 2, '手冲咖啡壶', 'teapot', [800, 0, 8900], '细口慢冲，六百毫升', ['曜石黑', '奶油白']],
  [712, 3, '折叠晴雨伞', 'closed-umbrella', [300, 500, 3500], '一键开合，黑胶防晒'],
  [713, 2, '双层保温饭盒', 'bento-box', [500, 1200, 5900], '带饭也热乎，可进微波炉', ['单人', '双人']],
  [714, 4, '头戴式耳机', 'headphone', [2600, 9900, 29900], '降噪，续航四十小时'],
  [715, 5, '桌面绿植', 'potted-plant', [260, 0, 1900], '耐阴好养，一周一水'],
  [716, 3, '轻便双肩包', 'backpack', [900, 2900, 12900], '防泼水，装得下十四寸电脑', ['灰', '蓝', '橙']],
  [717, 5, '香薰蜡烛', 'candle', [420, 0, 3900], '雪松与佛手柑'],
  [718, 4, '快充插头', 'electric-plug', [380, 990, 4900], '三口同充，英标三脚'],
  [719, 2, '随行杯', 'cup-with-straw', [350, 0, 2900], '七百毫升，不漏水'],
  [720, 5, '洗护套装', 'lotion-bottle', [560, 800, 6900], '旅行装三件'],
  [721, 3, '太阳镜', 'sunglasses', [680, 1500, 8900], '偏光镜片'],
  [722, 4, '智能手表', 'watch', [0, 19900, 25900], '心率、睡眠、步数'],
  [723, 5, '抱抱熊', 'teddy-bear', [480, 0, 4500], '三十厘米，软得不像话'],
  [724, 2, '曲奇礼盒', 'cookie', [320, 600, 3200], '黄油曲奇四种口味'],
  [725, 5, '复古闹钟', 'alarm-clock', [300, 0, 2500], '双铃，不怕睡过头'],
]

const goods = ROWS.map(
  ([id, cid, title, icon, [points, fee, worth], note, specs]): MallGoods => ({
    ...{ id, cid, title, picture: goodsPath(icon, title), points, fee, worth, note, specs },
  }),
)

const packet = (id: number, points: number, discount: number, condition: number): MallGoods => ({
  id,
  cid: 1,
  title: condition ? `满${condition / 100}可用` : '无门槛红包',
  picture: goodsPath('red-envelope', `红包${id}`),
  points,
  fee: 0,
  worth: discount,
  note: '全平台通用，三十天内有效',
  packet: { discount, condition },
})
export const PACKETS = [packet(701, 100, 200, 0), packet(702, 200, 500, 2500), packet(703, 350, 1000, 5000)]

export const MALL_GOODS = [...goods, ...PACKETS]
