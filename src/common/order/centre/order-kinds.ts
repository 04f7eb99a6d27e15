import { isText, listOf } from '@/platform/shape'
import { getStorageSync } from '@/platform/storage'
import { pageUrl } from '@/utils/route'

export interface CentreKind {
  id: number
  name: string
}

export const TAKEOUT = 1
export const ERRAND = 2
export const PAYBILL = 3
export const MALL = 4
export const CINEMA = 5
export const BUFFET = 6
export const POINTS_MALL = 7
export const VISA = 9
export const AIRPORT = 10
export const TOP_UP = 11
export const PET_WASH = 12
export const CLEANING = 13
export const GUIDE = 14
export const CAR_RENTAL = 15

/** Every kind of order that the platform keeps, as the order centre lists them. */
export const orderTypes: CentreKind[] = [
  { id: TAKEOUT, name: '外卖' },
  { id: VISA, name: '签证' },
  { id: CAR_RENTAL, name: '租车' },
  { id: TOP_UP, name: '手机充值' },
  { id: GUIDE, name: '地陪' },
  { id: ERRAND, name: '跑腿' },
  { id: AIRPORT, name: '接送机' },
  { id: PET_WASH, name: '洗猫' },
  { id: CLEANING, name: '家政' },
  { id: POINTS_MALL, name: '积分商城' },
  { id: PAYBILL, name: '当面付' },
  { id: MALL, name: '电商/接龙' },
  { id: CINEMA, name: '电影票' },
  { id: BUFFET, name: '自助餐' },
]

const ALWAYS = new Set([VISA, AIRPORT, TOP_UP, CAR_RENTAL, GUIDE, PET_WASH, CLEANING])

/** The kinds of the order centre: those of the service lines, and what the tenant names besides. */
export function centreKinds(): CentreKind[] {
  const named = getStorageSync('store_order_filter', listOf(isText)) ?? []
  return orderTypes.filter(({ id, name }) => ALWAYS.has(id) || named.includes(name))
}

/** The order centre, opened at a kind wherever the tenant's choice has put it. */
export const centreUrl = (kind: number) =>
  pageUrl('/system-page/order/index', { index: centreKinds().findIndex(({ id }) => id === kind) })
