import { expect, it } from 'vitest'
import type { RentalOrder } from '@/api/car-rental'
import { feeRows } from './fees'

const rm = (value: number) => ({ value, unit: 'RM' })
const fees = { product_price: rm(576.1), handling_fee: rm(15.2) }

it.each<[string, Partial<RentalOrder>, string]>([
  [
    'paid',
    { price_detail: { ...fees, pay_amount: rm(891.3) } },
    '基本租车费 576.1 车行手续费 15.2 押金 300.00 实付款 891.3',
  ],
  [
    'unpaid',
    { order_status: 10, order_amount: rm(891.3), price_detail: fees },
    '基本租车费 576.1 车行手续费 15.2 押金 300.00',
  ],
  [
    'without a deposit',
    { price_detail: { ...fees, pay_amount: rm(591.3) } },
    '基本租车费 576.1 车行手续费 15.2 实付款 591.3',
  ],
  [
    'paid in another currency',
    { price_detail: { ...fees, pay_amount: { value: 1365, unit: '¥' } } },
    '基本租车费 576.1 车行手续费 15.2 实付款 1365',
  ],
  ['without its fees', { price_detail: { pay_amount: rm(891.3) } }, '实付款 891.3'],
])('the fees of an order %s add up to its total', (_, order, rows) => {
  const record = { order_sn: '1', order_status: 20, order_status_text: '', create_time: '', product_name: '' }
  expect(
    feeRows({ ...record, ...order })
      .map(({ title, fee }) => `${title} ${fee.value}`)
      .join(' '),
  ).toBe(rows)
})
