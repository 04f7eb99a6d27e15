/** Amounts in cents */
export interface WashProduct {
  /**
   * Orders and the seeded rows refer to products by this id, so it must stay unique and stable.
   */
  id: number
  name: string
  /**
   * Without a kind the app gets no `visaType` at all.
   */
  kind?: string
  icon: string
  /**
   * Price, visit fee and tax are added up for the bill: 8800 + 2000 + 0 = 10800 for product 1.
   */
  price: number
  visitFee: number
  tax: number
  /**
   * Five texts in a fixed order; swapping two would put them under each other's heading.
   */
  steps: [check: string, plan: string, care: string, wash: string, finish: string]
}

export const BUY_NOTES = `1. 服务时间为每天 10:00 - 20:00，下单后 30 分钟内与您确认上门时间。
2. 请准备好可用热水的浴室，洗护用品由护理师携带。
3. 未打疫苗、怀孕或术后两周内的猫咪暂不建议洗澡。
4. 护理师出发后取消订单，上门费不予退还。`

/**
 * The app receives the products in this order.
 */
export const PRODUCTS: WashProduct[] = [
  {
    id: 1,
    name: '短毛猫上门洗护',
    kind: '短毛',
    icon: 'cat',
    price: 8800,
    visitFee: 2000,
    tax: 0,
    steps: [
      '体温、皮肤与耳道检查',
      '按毛质选择洗剂',
      '剪指甲、清洁耳道与眼周',
      '温水两遍精洗',
      '吸水、低噪吹干与梳毛',
    ],
  },
  {
    id: 2,
    name: '长毛猫上门洗护',
    kind: '长毛',
    icon: 'cat-face',
    price: 12800,
    visitFee: 2000,
    tax: 888,
    steps: [
      '体温、皮肤与打结检查',
      '长毛专用护理方案',
      '剪指甲、修脚底毛',
      '手工开结后两遍精洗',
      '护毛素、吹干与蓬松梳理',
    ],
  },
  {
    id: 3,
    name: '药浴与除蚤护理',
    icon: 'soap',
    price: 15800,
    visitFee: 2000,
    tax: 1068,
    steps: [
      '跳蚤与皮肤状况评估',
      '选择温和药浴配方',
      '全程安抚，避开敏感部位',
      '药浴静置十分钟后洗净',
      '吹干并检查残留',
    ],
  },
  {
    id: 4,
    name: '幼猫第一次洗澡',
    icon: 'paw-prints',
    price: 7800,
    visitFee: 1500,
    tax: 0,
    steps: [
      '体重与健康状况确认',
      '适应水温与环境',
      '玩具陪伴、零食奖励',
      '无泪洗剂轻柔清洗',
      '毛巾擦干、暖风慢吹',
    ],
  },
]
