import type { CleaningAttributes, HouseholdOrder } from '@/api/household'
import type { Money } from '@/api/wire'
import { sumMoney } from '@/common/money'
import { pageUrl } from '@/utils/route'
import { isUnpaid } from './order-texts'

const COMPLETED = 30

export const attributesText = ({ type, area, people }: CleaningAttributes = {}) =>
  [type, area, people].filter(Boolean).join('/')

/** What the user pays for the cleaning: the order's own amount is without its tax. */
export const payable = ({ order_amount, tax }: Pick<HouseholdOrder, 'order_amount' | 'tax'>): Money => ({
  value: sumMoney(order_amount?.value, tax?.value),
  unit: order_amount?.unit ?? '',
})

/** A completed order is reviewed, once; any other before its end is paid or extended. */
export function nextStep(order: HouseholdOrder): 'pay' | 'addTime' | 'review' | null {
  if (isUnpaid(order)) return 'pay'
  if (order.order_status !== COMPLETED) return 'addTime'
  return order.is_evaluate === 1 ? null : 'review'
}

export const orderUrl = (order_sn: string, type?: 'pay' | 'addTime') =>
  pageUrl('/order-page/household-order-detail/index', { order_sn, type })

export const reviewUrl = ({ order_sn, product_img, product_name }: HouseholdOrder) =>
  pageUrl('/housewifery/evaluate', { order_sn, img: product_img ?? '', name: product_name })
