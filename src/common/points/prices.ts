import type { PointsGoods } from '@/api/creditshop'
import type { Amount } from '@/api/wire'

/** Names of the specs to choose from; none when there is nothing to choose. */
export const specsOf = ({ options }: Pick<PointsGoods, 'options'>) => (Array.isArray(options) ? options : [])

interface PointsPrice {
  use_credit1: number
  use_credit2: Amount
}

const pointsPart = ({ use_credit1 }: PointsPrice) => (use_credit1 > 0 ? `${use_credit1}积分` : '')
const cashPart = ({ use_credit2 }: PointsPrice) => (Number(use_credit2) > 0 ? `${use_credit2}元` : '')

/** What a goods of the points mall costs: points, cash or both. */
export const goodsPriceText = (goods: PointsPrice) =>
  [pointsPart(goods), cashPart(goods)].filter(Boolean).join('+')

/** The same of an order, whose cash always follows a plus. */
export const orderPriceText = (order: PointsPrice) =>
  pointsPart(order) + (Number(order.use_credit2) > 0 ? `+${cashPart(order)}` : '')

export const payMethodText = ({ use_credit1, use_credit2 }: PointsPrice) =>
  (use_credit1 > 0 ? '积分' : '') + (Number(use_credit2) > 0 ? '+余额' : '')
