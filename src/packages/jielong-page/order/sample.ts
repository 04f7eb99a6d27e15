import { staticUrl } from '@/config'

export interface ChainOrder {
  id: number
  order_no: string
  status: number
  order_status_name: string
  goods_num: number
  pay_money: number
  is_pay: number
  order_goods: { price: number; num: number; goods_name: string; thumb: string }[]
}

const registration = {
  price: 8.88,
  num: 6,
  goods_name: '周末城市健行 5 公里 · 活动报名',
  thumb: `${staticUrl}goods/running-shoe-24.svg`,
}

/** The server lists no orders of group chains yet. While developing, one stands for how they will look. */
export const chainOrders: ChainOrder[] = import.meta.env.DEV
  ? [
      {
        id: 120005,
        order_no: '202222332223',
        status: 0,
        order_status_name: '待付款',
        goods_num: 12,
        pay_money: 13.68,
        is_pay: 0,
        order_goods: [registration, registration],
      },
    ]
  : []
