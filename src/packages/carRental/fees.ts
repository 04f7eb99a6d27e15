import type { RentalOrder } from '@/api/car-rental'
import type { Money } from '@/api/wire'

const ROWS = [
  ['基本租车费', 'product_price'],
  ['车行手续费', 'handling_fee'],
  ['送车上门服务费', 'delivery_fee'],
  ['上门取车服务费', 'pickup_fee'],
  ['实付款', 'pay_amount'],
] as const

/** What an order's price is made of, as far as the server names it. */
export const feeRows = ({ price_detail: prices = {} }: Pick<RentalOrder, 'price_detail'>) =>
  ROWS.flatMap(([title, name]): { title: string; fee: Money }[] => {
    const fee = prices[name]
    return fee ? [{ title, fee }] : []
  })
